#include "board/input/damage/AssignDamagePhasePopup.h"

#include "board/input/damage/AssignDamageInput.h"
#include "foundation/CommonUtils.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/ButtonWithTextMesh.h"

using platform::Required;
using zub::Field;

namespace quelt {

using Popup = AssignDamagePhasePopup;

const zub::Member Popup::members_[] = {
    Required(Field<&Popup::buttonApply>("buttonApply")),
    Required(Field<&Popup::buttonReset>("buttonReset")),
    Required(Field<&Popup::buttonCancel>("buttonCancel")),
    Required(Field<&Popup::title>("title")),
    Required(Field<&Popup::description>("description")),
    Field<&Popup::rest>("rest"),
};
const zub::MemberTable Popup::Members{"AssignDamagePhasePopup", &PopupBase::Members, Popup::members_};

void Popup::Init(platform::Handle<AssignDamageInput> component, bool withCancel) {
    _component = component;
    buttonCancel->Owner().SetActive(withCancel);
    SetTexts("Assign Damage Phase",
             "Drag a line from your champion to an opposing champion to assign damage.");
}

void Popup::SetTexts(const std::string& titleText, const std::string& descriptionText) {
    title->SetText(titleText);
    description->SetText(zub::CommonUtils::TextIconsMatcher(descriptionText));
}

void Popup::AllowApplyStatus(bool status) {
    buttonApply->SetInteractable(status);
}

void Popup::ShowRest(int damage) {
    if (rest) rest->SetText(damage > 0 ? std::to_string(damage) + " damage left to assign" : "");
}

void Popup::DoAction(std::string actionType) {
    const std::string action = zub::ToLower(zub::Trim(actionType));
    if (action == "apply") {
        _component->ApplyDamage();
    } else if (action == "reset") {
        _component->Reset();
    } else if (action == "cancel") {
        _component->Cancel();
    } else {
        zub::ZubLogger::LogWarning("[AssignDamagePhasePopup] [DoAction] actionType '" + actionType +
                                   "' is not recognized");
    }
}

} // namespace quelt
