/*
 * Carries out what keys do on a form. Each command reports through ExecuteCommand whether it did
 * something, and a chain uses that answer to decide whether to try its next command. Chains pass
 * Activate and Deactivate on to all their commands, whichever of them would run. The field command
 * works out its target from the live selection at each call.
 */
#include "shell/input/KeyCommand.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"

#include <algorithm>

using zub::Field;

namespace quelt {

namespace {

const zub::Member commandMembers[] = {Field<&KeyCommand::CommandPriority>("CommandPriority")};
const zub::Member pressMembers[] = {Field<&PressButtonCommand::button>("button")};
const zub::Member chainMembers[] = {Field<&KeyCommandsChain::commandsChan>("commandsChan")};
const zub::Member selectMembers[] = {
    Field<&SelectNextInputStringCommand::selectableFields>("selectableFields")};

} // namespace

const zub::MemberTable KeyCommand::Members{"KeyCommand", &Component::Members, commandMembers};
const zub::MemberTable PressButtonCommand::Members{"PressButtonCommand", &KeyCommand::Members, pressMembers};
const zub::MemberTable KeyCommandsChain::Members{"KeyCommandsChain", &KeyCommand::Members, chainMembers};
const zub::MemberTable SelectNextInputStringCommand::Members{"SelectNextInputStringCommand",
                                                             &KeyCommand::Members, selectMembers};

bool PressButtonCommand::ExecuteCommand() {
    // Returning false for a missing or disabled button lets a chain go on to its next command.
    if (!button || !button->IsInteractable()) return false;
    button->OnClick.Raise();
    return true;
}

bool KeyCommandsChain::ExecuteCommand() {
    // Stops at the first command that returns true, so the order of the list is the order of
    // preference. If the first returns false and the second true, the third isn't called. Empty
    // entries are skipped, and an empty chain returns false.
    return std::ranges::any_of(commandsChan,
                               [](const auto& command) { return command && command->ExecuteCommand(); });
}
void KeyCommandsChain::Activate() {
    for (const auto& command : commandsChan)
        if (command) command->Activate();
}
void KeyCommandsChain::Deactivate() {
    for (const auto& command : commandsChan)
        if (command) command->Deactivate();
}

bool SelectNextInputStringCommand::ExecuteCommand() {
    // NextIndex gives 0 for an empty list, which would be out of range below.
    if (selectableFields.empty()) return false;
    currentFieldIdx = NextIndex();
    // The entries are used without a check, here and in NextIndex, so each one must be set.
    selectableFields[static_cast<std::size_t>(*currentFieldIdx)]->Select();
    return true;
}

// The selected field comes first, then the first empty one, then index 0. With three fields, a
// selected index 0 gives 1 and a selected index 2 gives (2 + 1) % 3 = 0, back to the top.
// currentFieldIdx isn't read, so a field the user picked by hand is where the next step starts.
int SelectNextInputStringCommand::NextIndex() const {
    const auto selected =
        std::ranges::find_if(selectableFields, [](const auto& field) { return field->IsSelected(); });
    const auto size = std::ssize(selectableFields);
    if (selected != selectableFields.end())
        return static_cast<int>((selected - selectableFields.begin() + 1) % size);
    const auto empty =
        std::ranges::find_if(selectableFields, [](const auto& field) { return field->Text().empty(); });
    return empty == selectableFields.end() ? 0 : static_cast<int>(empty - selectableFields.begin());
}

} // namespace quelt
