#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"

#include <optional>

namespace platform {
class Animator;
class TextMesh;
} // namespace platform

namespace quelt {

// Announces whose turn it is: a banner flies across the board whenever the other side gets the turn. Its
// animator needs a state "FlyTextFadeIn" that is left at its end.
class FlyingTextForNextTurn : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static constexpr const char* MY_TURN_TEXT = "Your Turn";
    static constexpr const char* ENEMY_TURN_TEXT = "Enemy Turn";
    static constexpr const char* ANIMATION_FADE_IN_NAME = "FlyTextFadeIn";

    platform::Handle<platform::Animator> animator;
    platform::Handle<platform::TextMesh> turnText;
    platform::Color myTurnColor{1, 1, 1, 100 / 255.f};
    platform::Color enemyTurnColor{1, 0, 0, 100 / 255.f};
    // What is only seen behind the words for one's own turn, and for the opponent's. May be missing.
    platform::Handle<platform::Object> myTurnBand, enemyTurnBand;

    // Lasts as long as the banner is seen.
    zub::Routine OnPhaseChanged(bool isLocalPlayer);
    void Notify(bool isLocalPlayer);

private:
    // Who was announced last.
    std::optional<bool> _isLocalPlayer;
};

} // namespace quelt
