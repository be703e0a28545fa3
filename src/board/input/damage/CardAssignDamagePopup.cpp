/*
 * Shows the selected pair of an AssignDamageState in the popup's labels and passes clicks on to
 * the AssignDamageInput that Init was given. The two directions are separate: UpdateData only
 * reads the state, and DoAction changes no label, so a new amount is seen once UpdateData is
 * called again.
 */
#include "board/input/damage/CardAssignDamagePopup.h"

#include "board/cards/BoardLog.h"
#include "board/input/damage/AssignDamageInput.h"
#include "board/ViewCard.h"
#include "board/ViewPlayer.h"
#include "foundation/Text.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/TextMesh.h"
#include "shell/widgets/ButtonWithTextMesh.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

// A card's name goes before a player's, and an object that has neither gives an empty text. The
// handle is used without a check, so both ends of the pair must be selected.
std::string nameOf(const AssignDamageState::Object& object) {
    if (const auto card = object->Get<ViewCard>(); card && card->Card()) return card->Card()->Name.Text();
    const auto avatar = object->Get<ViewPlayer>();
    return avatar && avatar->Player() ? avatar->Player()->Name : "";
}

} // namespace

using Popup = CardAssignDamagePopup;

const zub::Member Popup::members_[] = {
    Required(Field<&Popup::buttonPlus>("buttonPlus")),
    Required(Field<&Popup::buttonMinus>("buttonMinus")),
    Required(Field<&Popup::title>("title")),
    Required(Field<&Popup::description>("description")),
    Required(Field<&Popup::damageValue>("damageValue")),
    Field<&Popup::rest>("rest"),
};
const zub::MemberTable Popup::Members{"CardAssignDamagePopup", &PopupBase::Members, Popup::members_};

void Popup::UpdateData(const AssignDamageState& state) {
    title->SetText(nameOf(state.selectedTarget));
    description->SetText("Assign damage from " + nameOf(state.selectedSource));
    damageValue->SetText(std::to_string(state.SelectedDamage()));
    // A rest below zero is shown as zero: -1 reads "0 left".
    if (rest) rest->SetText(std::to_string(std::max(state.SelectedRest(), 0)) + " left");
    // With 3 given and a rest of 0, Minus works and Plus does not; with nothing given, Minus is
    // off.
    buttonMinus->SetInteractable(state.SelectedDamage() != 0);
    buttonPlus->SetInteractable(state.SelectedRest() > 0);
}

void Popup::DoAction(std::string actionType) {
    if (!clickAllowed) BoardLog().LogWarning("[CardAssignDamagePopup] [DoAction] Click is not allowed yet");
    // Case and outer spaces do not matter, so " Done" matches "done". The warning below quotes the
    // text as it came.
    const std::string action = zub::ToLower(zub::Trim(actionType));
    if (action == "done") {
        _component->CardAssignDamageDone();
    } else if (action == "plus") {
        _component->CardAssignDamagePlus();
    } else if (action == "minus") {
        _component->CardAssignDamageMinus();
    } else {
        BoardLog().LogWarning("[CardAssignDamagePopup] [DoAction] actionType '" + actionType +
                              "' is not recognized");
    }
}

} // namespace quelt
