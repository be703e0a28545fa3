/*
 * Runs a single card of the deck builder, as a cell or as a line. Quantity, back and flash change
 * its look, while pointer events go to the dragger that was set when the drag began, until it ends
 * or is cancelled.
 */
#include "screens/deckbuilder/view/DeckEntry.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Panel.h"
#include "platform/ui/RawImage.h"
#include "screens/deckbuilder/view/CardDragger.h"

using platform::PointerRecord;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

// Parts that are not Required may be missing; SetQuantity and Flash test for theirs first.
const zub::Member members[] = {
    Required(Field<&DeckEntry::rawImage>("rawImage")), Required(Field<&DeckEntry::qtyText>("qtyText")),
    Required(Field<&DeckEntry::zoomBtn>("zoomBtn")),   Required(Field<&DeckEntry::text>("text")),
    Field<&DeckEntry::inactiveFade>("inactiveFade"),   Field<&DeckEntry::back>("back"),
    Field<&DeckEntry::headerImage>("headerImage"),     Field<&DeckEntry::typeImage>("typeImage"),
    Field<&DeckEntry::foilSign>("foilSign"),           Field<&DeckEntry::flash>("flash"),
};

} // namespace

const zub::MemberTable DeckEntry::Members{"DeckEntry", &Component::Members, members};

void DeckEntry::SetQuantity(std::optional<int> quantity) {
    quantity_ = quantity;
    qtyText->SetText(quantity ? std::to_string(*quantity) : "");
    if (!inactiveFade) return;
    // None and 0 both fade and disable a cell; a later 2 enables it again.
    const bool isGone = quantity.value_or(0) == 0;
    inactiveFade->SetActive(isGone);
    SetEnabled(!isGone);
}

void DeckEntry::ShowBack() {
    // Until then it is a single pixel.
    back->SetActive(!rawImage->Texture || rawImage->Texture->Width() == 1);
}

void DeckEntry::Flash() {
    if (!flash) return;
    // A flash still running would keep lowering the alpha, so it has to go before the new one
    // starts at 1.
    platform::Tweens::Kill(flash);
    flash->SetAlpha(1);
    Animate(platform::Change(*flash, &platform::Graphic::Alpha, &platform::Graphic::SetAlpha, 0.f), 0.6);
}

void DeckEntry::OnBeginDrag(PointerRecord& record) {
    current_ = Dragger;
    if (current_) current_->BeginDrag(record);
}

void DeckEntry::OnDrag(PointerRecord& record) {
    if (current_) current_->Drag(*this, record);
}

void DeckEntry::OnEndDrag(PointerRecord& record) {
    // The exchange empties current_ first: a second end does nothing, and `ended` keeps the
    // dragger alive during the call.
    if (const auto ended = std::exchange(current_, nullptr)) ended->EndDrag(record);
}

void DeckEntry::OnDragCancelled(PointerRecord& record) {
    if (const auto ended = std::exchange(current_, nullptr)) ended->CancelDrag(record);
}

} // namespace quelt
