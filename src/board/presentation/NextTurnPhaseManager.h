#pragma once

#include "engine/PhaseInfo.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Event.h"
#include "platform/core/scene/TimedCalls.h"

#include <optional>
#include <string>

namespace platform {
class TextMesh;
}

namespace quelt {

class AnimatorPropertyHelper;
class Battleboard;

// Tells the scene when a turn begins, and who has the initiative.
class NextTurnPhaseManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // A moment after the turn has begun.
    platform::Event<> yourTurnEvents, oppTurnEvents;
    platform::Handle<Battleboard> battleboard;
    // Gets 1 for the local player and 2 for the other one. May be missing.
    platform::Handle<AnimatorPropertyHelper> initiativeHelper;
    platform::Handle<platform::TextMesh> playerName, opponentName;

    void SetPlayerNames(const std::string& player, const std::string& opponent);
    void OnPhaseChange(const QueltServerCore::PhaseInfo& phase);
    // From now on nothing is told any more.
    void OnGameEnd();

private:
    bool BeginsTurn(const QueltServerCore::PhaseInfo& phase) const;

    struct Moment {
        QueltServerCore::GamePhaseEnum Phase;
        int CurrentPlayerId;
    };
    std::optional<Moment> mLastPhase;
    int mLastInitiativePlayerId = -1;
    platform::TimedCall turnEvents_;
};

} // namespace quelt
