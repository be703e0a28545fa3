/*
 * Fills a message box from one message and shows it. Show takes the texts, click actions and
 * Escape choice out of the message and activates the object last, so the box appears ready for
 * use. An answer then goes through Close before its own action runs.
 */
#include "shell/popups/InfoPopupV2TMP.h"

#include "platform/core/scene/Object.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&InfoPopupV2TMP::headerText>("headerText"),
    Required(Field<&InfoPopupV2TMP::_text>("_text")),
    Required(Field<&InfoPopupV2TMP::_button1>("_button1")),
    Required(Field<&InfoPopupV2TMP::_button2>("_button2")),
    Required(Field<&InfoPopupV2TMP::closePopupButton>("closePopupButton")),
    platform::Operation<&InfoPopupV2TMP::Close>("Close"),
};

} // namespace

const zub::MemberTable InfoPopupV2TMP::Members{"InfoPopupV2TMP", &Component::Members, members};

void InfoPopupV2TMP::Show(PopupMessage message, bool allowClose) {
    // Must be read before button2Text is moved away further down.
    const bool hasSecond = !message.button2Text.empty();
    // With one button and no corner button there is a single way out, so Escape takes it whatever
    // the message says: an empty button2Text, allowClose false and harmless None give First.
    const PopupAnswer harmless = hasSecond || allowClose ? message.harmless : PopupAnswer::First;
    _button1->TakesEscape = harmless == PopupAnswer::First;
    _button2->TakesEscape = harmless == PopupAnswer::Second;
    closePopupButton->TakesEscape = harmless == PopupAnswer::None;
    closePopupButton->Owner().SetActive(allowClose);

    if (headerText) {
        headerText->Owner().SetActive(!message.header.empty());
        headerText->SetText(std::move(message.header));
    }
    // Hiding comes before the action, so an action that calls Show again is not undone by Close.
    // An empty action just closes the box.
    const auto closeAnd = [this](PopupMessage::Action action) {
        return [this, action = std::move(action)] {
            Close();
            if (action) action();
        };
    };
    _text->SetText(std::move(message.text));
    _button1->SetText(std::move(message.button1Text));
    FlexEvents::SetAction(_button1->OnClick, closeAnd(std::move(message.button1Click)));
    _button2->Owner().SetActive(hasSecond);
    _button2->SetText(std::move(message.button2Text));
    FlexEvents::SetAction(_button2->OnClick, closeAnd(std::move(message.button2Click)));
    // When closing is not allowed this sets the box active, which it already is, so a click that
    // still gets here changes nothing.
    FlexEvents::SetAction(closePopupButton->OnClick, [this, allowClose] { Owner().SetActive(!allowClose); });
    Owner().SetActive(true);
}

void InfoPopupV2TMP::Close() {
    Owner().SetActive(false);
}

} // namespace quelt
