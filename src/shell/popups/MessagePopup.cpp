/*
 * Holds the texts and the timed press that message popups share. A click word goes through
 * DoAction and Obey to PressButton, which derived classes supply, and the timer ends in the same
 * PressButton. SetTimer only stores a value that PopupOpened uses up, so it has to come before the
 * opening it is meant for.
 */
#include "shell/popups/MessagePopup.h"

#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "shell/widgets/ButtonWithTextMesh.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&MessagePopup::title>("title"),
    platform::Required(Field<&MessagePopup::description>("description")),
    platform::Required(Field<&MessagePopup::button>("button")),
    platform::Operation<&MessagePopup::SetTitle>("SetTitle"),
    platform::Operation<&MessagePopup::SetDescription>("SetDescription"),
    platform::Operation<&MessagePopup::SetTimer>("SetTimer"),
};

} // namespace

const zub::MemberTable MessagePopup::Members{"MessagePopup", &PopupBase::Members, members};

void MessagePopup::SetTitle(std::string text) {
    // Unlike the description, the title is not marked Required, so the text is dropped with a
    // warning when there is none.
    if (!title) return Warn("SetTitle", "Error. Title is not inited.");
    title->SetText(std::move(text));
}

void MessagePopup::SetDescription(std::string text) {
    description->SetText(std::move(text));
}

void MessagePopup::PopupOpened() {
    // PopupBase::PopupOpened is not called, so its click pause does not apply here.
    clickAllowed = true;
    // One that was closed early may still wait.
    Cancel<&MessagePopup::TimerAction>();
    // Reading the value also resets it: after SetTimer(5) this opening schedules a press with 5,
    // and the next one finds 0 and schedules nothing.
    if (_timerValue > 0) Schedule<&MessagePopup::TimerAction>(std::exchange(_timerValue, 0.f));
}

void MessagePopup::TimerAction() {
    // PopupBase does not cancel this timer when it closes the popup, so the call may come while
    // the popup is hidden.
    if (Owner().IsActive()) PressButton();
}

void MessagePopup::DoAction(std::string actionType) {
    if (!clickAllowed) return Warn("DoAction", "clicking is not allowed yet");
    // The word is compared in lower case, so "ButtonClick" works too, but the warning quotes it as
    // it was given.
    if (!Obey(zub::ToLower(actionType)))
        Warn("DoAction", zub::Format("Action '{0}' is not allowed", actionType));
}

bool MessagePopup::Obey(const std::string& word) {
    if (word != "buttonclick") return false;
    PressButton();
    return true;
}

void MessagePopup::Warn(std::string_view operation, std::string_view text) const {
    zub::ZubLogger::LogWarning("[{0}] [{1}] {2}", GetMembers().ClassName, operation, text);
}

} // namespace quelt
