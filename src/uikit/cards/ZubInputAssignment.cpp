/*
 * Hands a prepared set of pointer handlers to one card at a time. The caller sets target first and
 * then calls Assign.
 */
#include "uikit/cards/ZubInputAssignment.h"

#include "platform/core/scene/Object.h"
#include "uikit/input/FlexEventTrigger.h"

using platform::Handle;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubInputAssignment::InputStateIsName>("InputStateIsName"),
    Field<&ZubInputAssignment::InputState>("InputState"),
    Field<&ZubInputAssignment::flexEvents>("flexEvents"),
    Field<&ZubInputAssignment::OnAssignTarget>("OnAssignTarget"),
};

} // namespace

const zub::MemberTable ZubInputAssignment::Members{"ZubInputAssignment", &Component::Members, members};

void ZubInputAssignment::OnWake() {
    // Overwrites an InputState from the scene file.
    if (InputStateIsName) InputState = Owner().Name();
}

void ZubInputAssignment::Assign() {
    // Replaces the whole list, so no handlers of an earlier mode remain. A card without a trigger
    // still gets the event.
    if (Handle<FlexEventTrigger> trigger = target->Get<FlexEventTrigger>()) trigger->triggers = flexEvents;
    OnAssignTarget.Raise(target);
}

} // namespace quelt
