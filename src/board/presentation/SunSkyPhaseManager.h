#pragma once

#include "engine/Enums.h"
#include "platform/core/scene/Component.h"

#include <vector>

namespace QueltServerCore {
struct PhaseInfo;
}

namespace quelt {

class Battleboard;
class SunSkyTimeStepper;

enum class PlayerTurnEnum : int { MyTurn, OppTurn };
zub::EnumNames NamesOf(PlayerTurnEnum);

// The time of day for one phase of a player's turn.
struct SunSkyPhaseInfo : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    QueltServerCore::GamePhaseEnum Phase = QueltServerCore::GamePhaseEnum::Cur_MainPhase;
    PlayerTurnEnum PlayerTurn = PlayerTurnEnum::MyTurn;
    float SunSkyTime = 0;
};

// Lets the day on the board follow the phases of the game.
class SunSkyPhaseManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<SunSkyPhaseInfo> phaseInfo;
    platform::Handle<Battleboard> battleBoard;
    platform::Handle<SunSkyTimeStepper> sunSkyTimer;

    // A phase that is not listed changes nothing.
    void Apply(const QueltServerCore::PhaseInfo& phase);
};

} // namespace quelt
