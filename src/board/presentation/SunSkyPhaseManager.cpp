/*
 * Sets the target time of the sky from a table of phases and turns. On each call Apply works out
 * whose turn it is and searches the table for an entry that fits both.
 */
#include "board/presentation/SunSkyPhaseManager.h"

#include "board/Battleboard.h"
#include "board/BoardSides.h"
#include "board/PhaseEvent.h"
#include "board/presentation/SunSkySystem.h"

using zub::Field;

namespace quelt {

namespace {

constexpr zub::EnumName turnNames[] = {{"MyTurn", 0}, {"OppTurn", 1}};

const zub::Member phaseMembers[] = {
    Field<&SunSkyPhaseInfo::Phase>("Phase"),
    Field<&SunSkyPhaseInfo::PlayerTurn>("PlayerTurn"),
    Field<&SunSkyPhaseInfo::SunSkyTime>("SunSkyTime"),
};

const zub::Member members[] = {
    Field<&SunSkyPhaseManager::phaseInfo>("phaseInfo"),
    platform::Required(Field<&SunSkyPhaseManager::battleBoard>("battleBoard")),
    platform::Required(Field<&SunSkyPhaseManager::sunSkyTimer>("sunSkyTimer")),
    platform::Operation<&SunSkyPhaseManager::Apply>("Apply"),
};

} // namespace

zub::EnumNames NamesOf(PlayerTurnEnum) {
    return turnNames;
}

const zub::MemberTable SunSkyPhaseInfo::Members{"SunSkyPhaseInfo", nullptr, phaseMembers};
const zub::MemberTable SunSkyPhaseManager::Members{"SunSkyPhaseManager", &Component::Members, members};

void SunSkyPhaseManager::Apply(const QueltServerCore::PhaseInfo& phase) {
    // Only the owner of the turn counts; a passed initiative alone does not change the result.
    const PlayerTurnEnum turn =
        IsLocalPlayer(*battleBoard, phase.CurrentPlayerId) ? PlayerTurnEnum::MyTurn : PlayerTurnEnum::OppTurn;
    for (const SunSkyPhaseInfo& entry : phaseInfo) {
        // If Block is listed with 10 for MyTurn and 15 for OppTurn, a block in the opponent's turn
        // skips the first entry and sets 15. The first match wins.
        if (entry.Phase != phase.Phase || entry.PlayerTurn != turn) continue;
        // Only the target is written here; Apply does not move the sky itself.
        sunSkyTimer->TargetTime = entry.SunSkyTime;
        return;
    }
}

} // namespace quelt
