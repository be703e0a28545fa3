/*
 * Turns a message with one or two buttons into an input mode. GetInputMode shows nothing yet: it
 * packs the texts and actions into an InfoPopupInput that the mode keeps. When the mode is
 * activated, Activate writes them into the view, so several modes can share one view.
 */
#include "shell/popups/InfoPopupInputView.h"

#include "platform/core/scene/Object.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "uikit/input/FlexEvents.h"
#include "uikit/input/InputModeBehaviour.h"
#include "uikit/input/InputModes.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Required(Field<&InfoPopupInputView::inputModes>("inputModes")),
    Required(Field<&InfoPopupInputView::description>("description")),
    Required(Field<&InfoPopupInputView::button1>("button1")),
    Required(Field<&InfoPopupInputView::button2>("button2")),
};

} // namespace

const zub::MemberTable InfoPopupInputView::Members{"InfoPopupInputView", &Component::Members, members};

InputModePtr InfoPopupInputView::GetInputMode(std::string text, Action button1Action, std::string button1Text,
                                              Action button2Action, std::string button2Text) {
    InfoPopupInput input{*this,
                         std::move(text),
                         std::move(button1Action),
                         std::move(button1Text),
                         std::move(button2Action),
                         std::move(button2Text)};
    return InputModes::Create(
        "InfoPopup", [input = std::move(input)] { input.Activate(); }, InputModes::Objects{Owner()});
}

// Copies the texts and actions and moves nothing out, so the same mode can be activated again and
// fill the view anew.
void InfoPopupInput::Activate() const {
    view->description->SetText(description);
    FlexEvents::SetAction(view->button1->OnClick, button1Action);
    view->button1->SetText(button1Text);
    if (button2Action) {
        FlexEvents::SetAction(view->button2->OnClick, button2Action);
        view->button2->SetText(button2Text);
    }
    // Set both ways, since an earlier message may have left the button shown or hidden. Without an
    // action its old text and action stay in place behind the hidden button.
    view->button2->Owner().SetActive(button2Action != nullptr);
    // Comes last, so that the view appears already filled.
    view->Owner().SetActive(true);
}

} // namespace quelt
