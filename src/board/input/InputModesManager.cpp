#include "board/input/InputModesManager.h"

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
};

} // namespace

const zub::MemberTable InputModesManager::Members{"InputModesManager", &Component::Members, members};

} // namespace quelt
