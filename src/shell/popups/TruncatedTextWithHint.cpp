/*
 * Cuts a text off with an ellipsis where it does not fit and offers the whole of it in a hint.
 * SetText and OnFrame ask the label whether it is truncated and hand the answer to OfferHint,
 * which switches the button on or off. A click on it leads to ShowHint.
 */
#include "shell/popups/TruncatedTextWithHint.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextMesh.h"
#include "shell/popups/HintPopup.h"
#include "uikit/input/FlexEvents.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = TruncatedTextWithHint;

const zub::Member members[] = {
    Field<&This::tmp>("tmp"),
    Required(Field<&This::button>("button")),
    Required(Field<&This::hint>("hint")),
    Operation<&This::SetText>("SetText"),
    Operation<&This::ShowHint>("ShowHint"),
};

} // namespace

const zub::MemberTable TruncatedTextWithHint::Members{"TruncatedTextWithHint", &Component::Members, members};

void TruncatedTextWithHint::OnWake() {
    // The label is optional in the table; without one the owner is asked for it.
    if (!tmp) tmp = Owner().Need<platform::TextMesh>();
    // Works on a copy of the present style, so the settings not named here are kept.
    platform::TextStyle style = tmp->Writing();
    style.IsWrapped = true;
    style.Overflow = platform::TextOverflow::Ellipsis;
    tmp->SetWriting(style);
    // Brings the button and isOffered_ into agreement, since OnFrame acts only on a change.
    OfferHint(false);
}

void TruncatedTextWithHint::SetText(std::string text) {
    tmp->SetText(std::move(text));
    OfferHint(tmp->IsTruncated());
}

void TruncatedTextWithHint::OnFrame() {
    // A label that is filled at the start gets its size later, and it may change with the screen.
    if (const bool isTruncated = tmp->IsTruncated(); isTruncated != isOffered_) OfferHint(isTruncated);
}

void TruncatedTextWithHint::OfferHint(bool isOffered) {
    isOffered_ = isOffered;
    // Left empty when nothing is cut off, so that it replaces the action of an earlier offer.
    std::function<void()> showAll;
    // The text is read at the click, so the hint shows what the label holds by then.
    if (isOffered) showAll = [this] { ShowHint(tmp->Text()); };
    FlexEvents::SetAction(button->OnClick, std::move(showAll));
    button->SetInteractable(isOffered); // else Tab would stop there
}

void TruncatedTextWithHint::SetTextColor(platform::Color color) {
    tmp->SetColor(color);
}

void TruncatedTextWithHint::ShowHint(std::string text) {
    hint->Show(button->Owner(), std::move(text));
}

} // namespace quelt
