/*
 * Gathers the panels of the board in one component, so that other code can reach them through its
 * handles, and switches the info layer on and off.
 */
#include "board/ui/BattleboardPanelsManager.h"

#include "board/debug/AIDebugCardActionsPanel.h"
#include "board/ui/GameEndPanel.h"
#include "platform/core/scene/Object.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = BattleboardPanelsManager;

// The info layer is marked as required because SwitchInfoUILayer uses its handle without a check;
// the handles without that mark need one before use.
const zub::Member members[] = {
    Field<&This::cardZoomPanel>("cardZoomPanel"),
    Field<&This::cardPowersPanel>("cardPowersPanel"),
    Field<&This::aiDebugCardActionsPanel>("aiDebugCardActionsPanel"),
    Field<&This::cardViewPanel>("cardViewPanel"),
    Required(Field<&This::gameEndPanel>("gameEndPanel")),
    Required(Field<&This::infoUILayer>("infoUILayer")),
    platform::Operation<&This::SwitchInfoUILayer>("SwitchInfoUILayer"),
};

} // namespace

const zub::MemberTable This::Members{"BattleboardPanelsManager", &Component::Members, members};

void BattleboardPanelsManager::SwitchInfoUILayer(bool on) {
    infoUILayer->SetActive(on);
}

} // namespace quelt
