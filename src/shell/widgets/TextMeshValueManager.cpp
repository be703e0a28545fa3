/*
 * Shows a text on a label and hides it by switching off the whole owner, once for the 3D world and
 * once for the user interface. Show with a text fills the label before the owner is switched on.
 * Events reach both forms of Show through ShowFor, which is bound under the name "Show".
 */
#include "shell/widgets/TextMeshValueManager.h"

#include "platform/core/scene/Object.h"

using platform::Operation;
using platform::Quaternion;
using platform::Required;
using platform::Vector3;
using zub::Field;

namespace quelt {

namespace {

const zub::Member worldMembers[] = {
    Required(Field<&TextMeshValueManager::textValue>("textValue")),
    Field<&TextMeshValueManager::textValue2>("textValue2"),
    Field<&TextMeshValueManager::hideOnStart>("hideOnStart"),
    Field<&TextMeshValueManager::defValue>("defValue"),
    Operation<&TextMeshValueManager::ShowFor>("Show"),
    Operation<&TextMeshValueManager::Hide>("Hide"),
    Operation<&TextMeshValueManager::UpdateRotation>("UpdateRotation"),
};
const zub::Member uiMembers[] = {
    Required(Field<&TextMeshValueManagerUI::textValue>("textValue")),
    Field<&TextMeshValueManagerUI::hideOnStart>("hideOnStart"),
    Field<&TextMeshValueManagerUI::defValue>("defValue"),
    Operation<&TextMeshValueManagerUI::ShowFor>("Show"),
    Operation<&TextMeshValueManagerUI::Hide>("Hide"),
    Operation<&TextMeshValueManagerUI::UpdateRotation>("UpdateRotation"),
};

} // namespace

const zub::MemberTable TextMeshValueManager::Members{"TextMeshValueManager", &Component::Members,
                                                     worldMembers};
const zub::MemberTable TextMeshValueManagerUI::Members{"TextMeshValueManagerUI", &Component::Members,
                                                       uiMembers};

// An empty defValue leaves the label's own text alone.
void TextMeshValueManager::OnStart() {
    if (!defValue.empty()) SetTextDisplay(defValue);
    if (hideOnStart) Hide();
}

// The optional label gets a copy first, because the move into the required one leaves the text
// unspecified.
void TextMeshValueManager::SetTextDisplay(std::string text) {
    if (textValue2) textValue2->SetText(text);
    textValue->SetText(std::move(text));
}

void TextMeshValueManager::Show(std::string text) {
    SetTextDisplay(std::move(text));
    Show();
}
void TextMeshValueManager::Show() {
    Owner().SetActive(true);
}
void TextMeshValueManager::Hide() {
    Owner().SetActive(false);
}

// Worked out from the card alone, so repeated calls do not add up: card angles of (0, 90, 0) give
// the label (0, -90, 0).
void TextMeshValueManager::UpdateRotation(Quaternion card) {
    const Vector3 angles = card.ToEuler();
    Place().SetLocalRotation(Quaternion::FromEuler({-angles.x, -angles.y, -angles.z}));
}

void TextMeshValueManagerUI::OnStart() {
    // Show has already run: going on would replace its text with defValue, or hide it again.
    if (_inited) return;
    if (!defValue.empty()) textValue->SetText(defValue);
    if (hideOnStart) Hide();
}

void TextMeshValueManagerUI::Show(std::string text) {
    textValue->SetText(std::move(text));
    Show();
}
void TextMeshValueManagerUI::Show() {
    // Marked before the owner is switched on, so that a start that follows finds it set.
    _inited = true;
    Owner().SetActive(true);
}
void TextMeshValueManagerUI::Hide() {
    Owner().SetActive(false);
}

void TextMeshValueManagerUI::UpdateRotation(Quaternion card) {
    // The card's y angle becomes the turn around z, and its x and z are dropped: (0, 90, 0) gives
    // (0, 0, 90).
    Place().SetLocalRotation(Quaternion::FromEuler({0, 0, card.ToEuler().y}));
}

} // namespace quelt
