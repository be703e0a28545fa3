/*
 * Drives a popup that shows a deck's text or takes one in. Whether onOk is given decides about the
 * paste button and the message; whether withDeck is empty decides if the field can be edited.
 */
#include "screens/deckbuilder/view/DeckExportPopup.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/Window.h"
#include "platform/ui/Button.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/UserInterface.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using zub::Field;
using This = DeckExportPopup;

namespace {

const zub::Member members[] = {
    Required(Field<&This::titleHolder>("titleHolder")),
    Required(Field<&This::resultMessage>("resultMessage")),
    Required(Field<&This::ipt>("ipt")),
    Required(Field<&This::okBtn>("okBtn")),
    Required(Field<&This::pasteButton>("pasteButton")),
    platform::Operation<&This::PasteFromClipboard>("PasteFromClipboard"),
};

} // namespace

const zub::MemberTable This::Members{"DeckExportPopup", &PopupBase::Members, members};

void This::ShowDialogue(const std::string& title, const std::string& withDeck,
                        std::function<void(const std::string& deck)> onOk) {
    pasteButton->Owner().SetActive(bool(onOk));
    // Hidden on each opening, as it may still be visible from an earlier export.
    resultMessage->SetAlpha(0);
    if (!onOk)
        platform::Animate(
            platform::Change(*resultMessage, &platform::Label::Alpha, &platform::Label::SetAlpha, 1.0f), 1);
    titleHolder->SetText(title);
    FlexEvents::SetAction(okBtn->OnClick, [this, onOk = std::move(onOk)] {
        // The text is read at the click, not at the opening, so onOk gets what was typed or pasted
        // since.
        if (onOk) onOk(ipt->Text());
        HideInstantly();
    });
    ShowInstantly();
    ipt->SetText(withDeck);
    ipt->IsReadOnly = !withDeck.empty();
}

void This::PasteFromClipboard() {
    ipt->SetText(platform::UserInterface::Current().Window().ReadClipboard());
}

} // namespace quelt
