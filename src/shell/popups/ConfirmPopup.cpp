/*
 * Puts a question to the player and runs the action that belongs to the answer. Init stores the
 * text and both actions; DoAction later picks one by word, runs it and hides the popup.
 */
#include "shell/popups/ConfirmPopup.h"

#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ConfirmPopup::buttonOk>("buttonOk"),
    Field<&ConfirmPopup::buttonCancel>("buttonCancel"),
    platform::Required(Field<&ConfirmPopup::description>("description")),
};

} // namespace

const zub::MemberTable ConfirmPopup::Members{"ConfirmPopup", &PopupBase::Members, members};

// Both actions are replaced on each call, so leaving out cancelAction also clears the one of an
// earlier question.
void ConfirmPopup::Init(std::string text, Action confirmAction, Action cancelAction) {
    _confirmAction = std::move(confirmAction);
    _cancelAction = std::move(cancelAction);
    ReturnHome();
    description->SetText(std::move(text));
}

// "OK" and "ok" both confirm. An unknown word runs nothing and leaves the popup open.
void ConfirmPopup::DoAction(std::string actionType) {
    const std::string word = zub::ToLower(actionType);
    if (word != "ok" && word != "cancel") {
        zub::ZubLogger::LogWarning("[ConfirmPopup] [DoAction] actionType '{0}' is not recognized",
                                   actionType);
        return;
    }
    // A copy: the action may call Init.
    const Action action = word == "ok" ? _confirmAction : _cancelAction;
    if (action) action();
    HideInstantly();
}

} // namespace quelt
