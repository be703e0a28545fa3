#pragma once

#include "engine/IView.h"
#include "engine/PhaseInfo.h"

#include <memory>
#include <optional>
#include <vector>

namespace QueltServerCore {
class ViewBase;
}

namespace quelt {

class Battleboard;

// Tells the local player whose turn it is and what he can do, and opens the input for it: the one of the
// phase, or the one that answers what the game asks.
//
// Everything waits for its turn in the animation queue, so it fits what has been seen.
class TurnFlow {
public:
    using PhaseInfo = QueltServerCore::PhaseInfo;
    using Prompts = std::vector<QueltServerCore::EffectInfoPtr>;
    using Queue = QueltServerCore::EffectQueueEnum;

    explicit TurnFlow(Battleboard& board) : board_(board) {}
    void Watch(QueltServerCore::ViewBase& view);

    // Null before the first.
    const PhaseInfo* LastPhaseInfo() const { return last_.get(); }

private:
    using PhasePtr = std::shared_ptr<const PhaseInfo>;

    void PhaseChanged(const PhaseInfo& phase);
    void Announce(const PhaseInfo& phase);

    void SetPhase(const PhaseInfo& phase);
    void OpenPhase(const PhaseInfo& phase);

    void ResolveEffects(const Prompts& prompts, Queue queue);
    void OpenPrompt(const Prompts& prompts, Queue queue);
    void ListChoices(const std::shared_ptr<const QueltServerCore::ChoiceEffectInfo>& choice);

    int Me() const;
    bool OnlyWatches() const;
    // Whether the player can act in it.
    bool IsForMe(const PhaseInfo& phase) const;
    void ShowWarnings(const PhaseInfo& phase) const;
    // On the buttons that pass.
    void ShowNextPhase(const PhaseInfo& phase) const;

    Battleboard& board_;
    PhasePtr last_;
    // Whose turn was announced last.
    std::optional<int> announced_;
};

} // namespace quelt
