#pragma once

#include "board/input/BoardInput.h"
#include "platform/core/scene/Component.h"

#include <optional>

namespace platform {
class Selectable;
}

namespace quelt {

class BattleboardListCardsManager;

class CardsSystemManager : public platform::Component, public ICardsSystemManager {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Seconds that the buttons still rest when cards have arrived.
    static constexpr float RestTime = 1;

    platform::Handle<BattleboardListCardsManager> listCardsManager;
    std::vector<platform::Handle<platform::Selectable>> buttons;

    // Also closes an open list of cards.
    void DisableObjects() override;
    void EnableObjects(float seconds) override;
    bool AreEnabled() const override { return areEnabled_; }

protected:
    void OnFrame() override;

private:
    void SetButtons(bool interactable);

    // In real time.
    std::optional<double> _enableIn;
    bool areEnabled_ = true;
};

} // namespace quelt
