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

PopupAnswer answerWithoutWork(bool hasSecond, bool firstWorks, bool secondWorks) {
    if (hasSecond && !secondWorks) return PopupAnswer::Second;
    return hasSecond && firstWorks ? PopupAnswer::None : PopupAnswer::First;
}

} // namespace

const zub::MemberTable InfoPopupV2::Members{"InfoPopupV2", &Component::Members, members};

void InfoPopupV2::Show(std::string header, std::string text, std::string button1Text, Action button1Click,
                       std::string button2Text, Action button2Click, PopupAnswer harmless) {
    if (harmless == PopupAnswer::None)
        harmless = answerWithoutWork(!button2Text.empty(), bool(button1Click), bool(button2Click));
    _button1->TakesEscape = harmless == PopupAnswer::First;
    _button2->TakesEscape = harmless == PopupAnswer::Second;
    if (closeButton) closeButton->Owner().SetActive(harmless == PopupAnswer::None);

    _headerText->Owner().SetActive(!header.empty());
    if (headerRule) headerRule->SetActive(!header.empty());
    _headerText->SetText(std::move(header));
    _text->SetText(std::move(text));
    _button1->SetText(std::move(button1Text));
    FlexEvents::SetAction(_button1->OnClick, [this, act = std::move(button1Click)] {
        Close();
        if (act) act();
    });
    _button2->Owner().SetActive(!button2Text.empty());
    if (!button2Text.empty()) {
        _button2->SetText(std::move(button2Text));
        FlexEvents::SetAction(
            _button2->OnClick, button2Click ? std::move(button2Click) : [this] { Close(); });
    }
    Owner().SetActive(true);
}

InfoPopupV2::Action InfoPopupV2::CloseAnd(Action action) {
    if (!action) return {};
    return [this, act = std::move(action)] {
        Close();
        act();
    };
}

void InfoPopupV2::Close() {
    Owner().SetActive(false);
}

} // namespace quelt
