#pragma once

#include "engine/PhaseInfo.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

#include <optional>
#include <vector>

namespace platform {
class TextMesh;
}

namespace quelt {

class Battleboard;

// Slides in with advice when the player has to act and there is something to say. A lamp on the board
// switches all advice off and on, for this game and those to come.
class PhaseHintPanel : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Ids = std::vector<int>;

    platform::Handle<platform::Object> rectTransform;
    platform::Handle<Battleboard> battleboard;
    platform::Handle<platform::TextMesh> text;
    float animationDuration = 0.3f;
    // Where it goes when there is nothing to say: 1 to the right, -1 to the left.
    float hidingSide = 1;
    // There while advice is on.
    platform::Handle<platform::Object> bulbLight;

    // The blockers are champions that the player has put into the fight, but not declared yet.
    void UpdatePanel(const QueltServerCore::PhaseInfo& phase, bool isMyPhase, const Ids& blockerIds = {});
    void OnCardsInCombatUpdated(const Ids& blockerIds);
    void OnBulbClick();
    void Show();
    void HidePanel();

protected:
    void OnWake() override;

private:
    struct Turn {
        QueltServerCore::PhaseInfo Phase;
        bool IsMine = false;
    };

    void Refresh(const Ids& blockerIds);
    void SlideTo(float x);

    std::optional<Turn> currentPhase;
    platform::Tween slide_;
};

} // namespace quelt
