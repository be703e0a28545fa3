#pragma once

#include "board/input/BoardInput.h"

#include <functional>

namespace quelt {

class Battleboard;
class ButtonWithCostsManager;

// The buttons of a panel for what a card can do, filled anew for each card.
class CardActionButtons {
public:
    using Buttons = std::vector<platform::Handle<ButtonWithCostsManager>>;
    using Action = std::function<void()>;

    void Clear(const Buttons& buttons);
    // On the first button that is still free.
    void Add(const Buttons& buttons, const std::string& text,
             const std::vector<QueltServerCore::PowerCostEnum>& costs, Action action);
    void AddPowers(const Buttons& buttons, const ActionCardPtr& card,
                   const platform::Handle<Battleboard>& board);
    void Run(int index) const;
    int Count() const { return static_cast<int>(actions_.size()); }

private:
    std::vector<Action> actions_;
};

} // namespace quelt
