/*
 * Hands key handling to the active input mode in each frame in which the focus reaches this
 * object. The handles bound here play no part in that: OnFrame searches the children for a mode
 * that says it is active.
 */
#include "board/input/InputModesManager.h"

#include "board/debug/AIDebugInput.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Focus.h"
#include "platform/ui/UserInterface.h"
#include "uikit/cards/ZubInputMode.h"

namespace quelt {

namespace {

using zub::Field;

const zub::Member members[] = {
    Field<&InputModesManager::nullInputMode>("nullInputMode"),
    Field<&InputModesManager::nullInputOppMode>("nullInputOppMode"),
    Field<&InputModesManager::standardInputMode>("standardInputMode"),
    Field<&InputModesManager::declareAttakersInput>("declareAttakersInput"),
    Field<&InputModesManager::declareBlockersInput>("declareBlockersInput"),
    Field<&InputModesManager::selectTargetForEffectInput>("selectTargetForEffectInput"),
    Field<&InputModesManager::selectTargetForDiscardInput>("selectTargetForDiscardInput"),
    Field<&InputModesManager::assignDamageInput>("assignDamageInput"),
    Field<&InputModesManager::assignDamageEventInput>("assignDamageEventInput"),
    Field<&InputModesManager::choiceEffectInput>("choiceEffectInput"),
    Field<&InputModesManager::viewInputMode>("viewInputMode"),
    Field<&InputModesManager::winInputMode>("winInputMode"),
    Field<&InputModesManager::aiDebugInputMode>("aiDebugInputMode"),
};

} // namespace

const zub::MemberTable InputModesManager::Members{"InputModesManager", &Component::Members, members};

void InputModesManager::OnFrame() {
    platform::Focus& focus = platform::UserInterface::Current().Focus();
    // Without the focus nothing is touched, so a selection made elsewhere stays.
    if (!focus.Reaches(Owner())) return;
    // Cleared before the keys are handled, so that no selected control competes with the mode for
    // them.
    if (focus.Selected()) focus.Select({});
    // The first active mode among the children gets the keys and ends the search; with none
    // active, nothing happens.
    for (const auto& mode : Owner().AllInChildren<ZubInputMode>())
        if (mode->IsActive()) return mode->HandleKeys();
}

} // namespace quelt
