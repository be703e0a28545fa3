/*
 * Gives a message popup one or two buttons with their own actions, and an optional offer to report
 * a fault. The setters decide whether the second button is seen, so the first button's text has to
 * be set before the second button. Presses arrive through PressButton and Obey, which run the
 * stored action, if there is one, and do not hide the popup themselves.
 */
#include "shell/popups/InfoMessagePopup.h"

#include "platform/core/scene/Object.h"
#include "shell/widgets/ButtonWithTextMesh.h"

using platform::Operation;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

using This = InfoMessagePopup;

// How far below the popup the offer to report a fault lies: out of sight, and in its place.
constexpr Vector3 hidden{0, -5000, 0};
constexpr Vector3 shown{0, -500, 0};

const zub::Member members[] = {
    Field<&This::button2>("button2"),
    Field<&This::bugReport>("bugReport"),
    Operation<&This::SetButtonText>("SetButtonText"),
    Operation<&This::SetButton2Text>("SetButton2Text"),
    Operation<&This::ShowInstantlyWithBugReport>("ShowInstantlyWithBugReport"),
};

} // namespace

const zub::MemberTable InfoMessagePopup::Members{"InfoMessagePopup", &MessagePopup::Members, members};

void InfoMessagePopup::SetButton(std::string text, Action action) {
    SetButtonText(std::move(text));
    SetButtonAction(std::move(action));
}

// Hides the second button, so a message with one button shows no leftover from the message before.
// Its stored action is kept, though, until SetButton2Action replaces it.
void InfoMessagePopup::SetButtonText(std::string text) {
    button->SetText(std::move(text));
    ShowButton2(false);
}

void InfoMessagePopup::SetButton2(std::string text, Action action) {
    SetButton2Text(std::move(text));
    SetButton2Action(std::move(action));
}

void InfoMessagePopup::SetButton2Text(std::string text) {
    if (button2) button2->SetText(std::move(text));
    ShowButton2(true);
}

void InfoMessagePopup::SetButton2Action(Action action) {
    _button2Action = std::move(action);
    ShowButton2(true);
}

void InfoMessagePopup::ShowButton2(bool isShown) {
    if (button2) button2->Owner().SetActive(isShown);
}

// Moves the offer away at each opening, so it does not linger from an earlier one. A popup at y
// 540 puts it at -4460.
void InfoMessagePopup::PopupOpened() {
    if (bugReport) bugReport->Place().SetPosition(Place().Position() + hidden);
    MessagePopup::PopupOpened();
}

// The offer is placed after ShowInstantly, so that a PopupOpened during the showing cannot move it
// away again.
void InfoMessagePopup::ShowInstantlyWithBugReport() {
    ShowInstantly();
    if (bugReport) bugReport->Place().SetLocalPosition(Place().Position() + shown);
}

void InfoMessagePopup::PressButton() {
    // A copy: the action may ask the next question.
    if (const Action action = _buttonAction) action();
}

// Handles its own word and leaves the others to MessagePopup. The word counts as obeyed even when
// there is no action to run.
bool InfoMessagePopup::Obey(const std::string& word) {
    if (word != "button2click") return MessagePopup::Obey(word);
    if (const Action action = _button2Action) action();
    return true;
}

} // namespace quelt
