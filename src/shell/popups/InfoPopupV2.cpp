/*
 * Fills and opens a message box and decides what Escape does in it. Show works out the harmless
 * answer, sets up the header, text and buttons, and then activates the box. Ask goes through Show
 * too, after wrapping the second button's action so that it closes the box first.
 */
#include "shell/popups/InfoPopupV2.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&InfoPopupV2::_headerText>("_headerText")),
    Field<&InfoPopupV2::headerRule>("headerRule"),
    Required(Field<&InfoPopupV2::_text>("_text")),
    Required(Field<&InfoPopupV2::_button1>("_button1")),
    Required(Field<&InfoPopupV2::_button2>("_button2")),
    Field<&InfoPopupV2::closeButton>("closeButton"),
    platform::Operation<&InfoPopupV2::Close>("Close"),
};

// A second button without work comes first, then a first button without work beside a working
// second one. If both work, the answer is None. A lone first button is chosen even if it has work.
PopupAnswer answerWithoutWork(bool hasSecond, bool firstWorks, bool secondWorks) {
    if (hasSecond && !secondWorks) return PopupAnswer::Second;
    return hasSecond && firstWorks ? PopupAnswer::None : PopupAnswer::First;
}

void offer(platform::Button& button, bool isWanted) {
    button.TakesFocus = isWanted;
    button.SetKind(isWanted ? "primary" : "secondary");
}

} // namespace

const zub::MemberTable InfoPopupV2::Members{"InfoPopupV2", &Component::Members, members};

void InfoPopupV2::Show(PopupMessage message) {
    const bool hasHeader = !message.header.empty(), hasSecond = !message.button2Text.empty();
    // Worked out before the actions are moved out of the message below, as it has to see whether
    // they are set.
    const PopupAnswer harmless =
        message.harmless == PopupAnswer::None
            ? answerWithoutWork(hasSecond, bool(message.button1Click), bool(message.button2Click))
            : message.harmless;
    _button1->TakesEscape = harmless == PopupAnswer::First;
    _button2->TakesEscape = harmless == PopupAnswer::Second;
    if (closeButton) closeButton->Owner().SetActive(harmless == PopupAnswer::None);
    offer(*_button1, message.wanted == PopupAnswer::First);
    offer(*_button2, message.wanted == PopupAnswer::Second);

    _headerText->Owner().SetActive(hasHeader);
    if (headerRule) headerRule->SetActive(hasHeader);
    _headerText->SetText(std::move(message.header));
    _text->SetText(std::move(message.text));
    _button1->SetText(std::move(message.button1Text));
    // Closing comes first, so an action that shows this box again with the next question does not
    // have it closed afterwards.
    FlexEvents::SetAction(_button1->OnClick, [this, act = std::move(message.button1Click)] {
        Close();
        if (act) act();
    });
    _button2->Owner().SetActive(hasSecond);
    if (hasSecond) {
        _button2->SetText(std::move(message.button2Text));
        // An action given here replaces the closing, so the box stays open until that action calls
        // Close.
        FlexEvents::SetAction(
            _button2->OnClick, message.button2Click ? std::move(message.button2Click) : [this] { Close(); });
    }
    Owner().SetActive(true);
}

void InfoPopupV2::Ask(PopupMessage question) {
    // An empty action is left empty: wrapped, it would count as work, and Escape would no longer
    // choose the second button for that reason.
    if (question.button2Click)
        question.button2Click = [this, act = std::move(question.button2Click)] {
            Close();
            act();
        };
    Show(std::move(question));
}

void InfoPopupV2::Close() {
    Owner().SetActive(false);
}

} // namespace quelt
