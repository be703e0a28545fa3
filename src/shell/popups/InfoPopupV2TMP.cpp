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

void InfoPopupV2TMP::Show(std::string text, std::string button1Text, Action button1Click,
                          std::string button2Text, Action button2Click, bool allowClose, std::string header,
                          PopupAnswer harmless) {
    if (button2Text.empty()) harmless = PopupAnswer::First;
    _button1->TakesEscape = !allowClose && harmless == PopupAnswer::First;
    _button2->TakesEscape = !allowClose && harmless == PopupAnswer::Second;
    closePopupButton->Owner().SetActive(allowClose);

    if (headerText) {
        headerText->Owner().SetActive(!header.empty());
        headerText->SetText(std::move(header));
    }
    _text->SetText(std::move(text));
    _button1->SetText(std::move(button1Text));
    FlexEvents::SetAction(_button1->OnClick, CloseAnd(std::move(button1Click)));
    _button2->Owner().SetActive(!button2Text.empty());
    _button2->SetText(std::move(button2Text));
    FlexEvents::SetAction(_button2->OnClick, CloseAnd(std::move(button2Click)));
    FlexEvents::SetAction(closePopupButton->OnClick, [this, allowClose] { Owner().SetActive(!allowClose); });
    Owner().SetActive(true);
}

InfoPopupV2TMP::Action InfoPopupV2TMP::CloseAnd(Action action) {
    return [this, action = std::move(action)] {
        Close();
        if (action) action();
    };
}

void InfoPopupV2TMP::Close() {
    Owner().SetActive(false);
}

} // namespace quelt
