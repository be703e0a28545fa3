/*
 * Runs the commands of a form while their keys are held, and switches between forms. On waking, a
 * controller makes a copy of its entries sorted by priority; each frame it walks that copy until
 * one command reports success, then pauses for InputDelta. KeyboardsController sits above several
 * controllers and turns them on and off through SetActive. An inactive controller ignores its
 * keys.
 */
#include "shell/input/KeyboardController.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Input.h"

#include <algorithm>

using zub::Field;

namespace quelt {

namespace {

const zub::Member entryMembers[] = {Field<&KeyCommandEntry::key>("key"),
                                    Field<&KeyCommandEntry::command>("command")};
const zub::Member controllerMembers[] = {
    Field<&KeyboardController::keyCommands>("keyCommands"),
    Field<&KeyboardController::InputDelta>("InputDelta"),
    Field<&KeyboardController::isActiveOnStart>("isActiveOnStart"),
};
const zub::Member formMembers[] = {Field<&KeyboardEntry::form>("form"),
                                   Field<&KeyboardEntry::keyboard>("keyboard")};
const zub::Member formsMembers[] = {
    Field<&KeyboardsController::keyboardsDictionary>("keyboardsDictionary"),
    platform::Operation<&KeyboardsController::SwitchKeyboard>("SwitchKeyboard")};

} // namespace

const zub::MemberTable KeyCommandEntry::Members{"KeyCommandEntry", nullptr, entryMembers};
const zub::MemberTable KeyboardController::Members{"KeyboardController", &Component::Members,
                                                   controllerMembers};
const zub::MemberTable KeyboardEntry::Members{"KeyboardEntry", nullptr, formMembers};
const zub::MemberTable KeyboardsController::Members{"KeyboardsController", &Component::Members, formsMembers};

zub::EnumNames NamesOf(LoginKeyboards) {
    using enum LoginKeyboards;
    static constexpr zub::EnumName names[] = {
        {"CreateAccount", int(CreateAccount)}, {"Login", int(Login)}, {"LinkPopup", int(LinkPopup)}};
    return names;
}

void KeyboardController::OnWake() {
    sortedKeyCommands_ = keyCommands;
    // The sort is stable, so entries of equal priority keep their listed order: priorities 0, 5, 5
    // become 5, 5, 0 with the two fives as they were. Every entry must have a command. Later
    // changes to keyCommands or to a priority don't reach this copy.
    std::ranges::stable_sort(sortedKeyCommands_, std::greater(),
                             [](const KeyCommandEntry& entry) { return entry.command->CommandPriority; });
    SetActive(isActiveOnStart);
}

void KeyboardController::SetActive(bool isActive) {
    // Commands hear only about real changes. As isActive_ begins false, waking with
    // isActiveOnStart false calls no Deactivate.
    if (isActive == isActive_) return;
    for (const KeyCommandEntry& entry : keyCommands)
        isActive ? entry.command->Activate() : entry.command->Deactivate();
    isActive_ = isActive;
}

void KeyboardController::OnFrame() {
    const double now = zub::Clock::Current().RealTime();
    // After a command at 3.0 s and with InputDelta 0.25, the next can run from 3.25 s on,
    // whichever key it belongs to.
    if (!isActive_ || now - inputStarted_ < InputDelta) return;
    const platform::Input& keys = platform::Input::KeysFor(Owner());
    for (const KeyCommandEntry& entry : sortedKeyCommands_) {
        // A command that returns false leaves the frame to held keys of lower priority and starts
        // no pause, so it is tried again in the next frame.
        if (!keys.WasHeld(entry.key) || !entry.command->ExecuteCommand()) continue;
        inputStarted_ = now;
        return;
    }
}

void KeyboardsController::OnStart() {
    const auto isActive = [](const KeyboardEntry& entry) { return entry.keyboard->IsActive(); };
    // This reports the conflict but turns none of them off; SwitchKeyboard does that.
    if (std::ranges::count_if(keyboardsDictionary, isActive) > 1)
        zub::ZubLogger::LogError("More than one keyboard active");
}

void KeyboardsController::SwitchKeyboard(LoginKeyboards which) {
    // Entries are switched in list order, so the new form's commands may be activated before the
    // old form's are deactivated. A form that isn't in the list turns all listed keyboards off.
    for (const KeyboardEntry& entry : keyboardsDictionary) entry.keyboard->SetActive(entry.form == which);
}

} // namespace quelt
