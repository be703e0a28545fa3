/*
 * Shows a large face for the card under the pointer, with delays made by scheduled calls. PointAt
 * keeps the card in card_ and decides whether Show comes late, or at once because the sheet is
 * already open, or whether Hide is due.
 */
#include "online/gloamdraft/board/DraftCloseUp.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/RawImage.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = DraftCloseUp;

// A pointer that only passes by opens nothing, and on the way to the next strip nothing closes.
constexpr double OpeningDelay = 0.14, ClosingDelay = 0.06;

const zub::Member members[] = {
    Required(Field<&This::sheet>("sheet")),
    Required(Field<&This::face>("face")),
    Field<&This::farthest>("farthest"),
};

} // namespace

const zub::MemberTable This::Members{"DraftCloseUp", &Component::Members, members};

void This::PointAt(const DraftViewCard& card, bool isPointedAt) {
    // When the pointer is already on a new strip, word that it left the old one must not close the
    // picture.
    if (!isPointedAt && card_ != Handle<const DraftViewCard>(card)) return;
    // At most one call stays pending, so coming back within ClosingDelay keeps the sheet open.
    CancelAllCalls();
    card_ = isPointedAt ? &card : nullptr;
    if (!isPointedAt)
        Schedule<&This::Hide>(ClosingDelay);
    else if (sheet->IsActiveSelf())
        Show();
    else
        Schedule<&This::Show>(OpeningDelay);
}

void This::Show() {
    if (!card_) return Hide();
    face->Texture = loader_ ? loader_(card_->CardId()) : nullptr;
    Vector3 place = sheet->Place().Position();
    // With the default limit, a strip at 6 gets its picture at 4.8.
    place.x = std::clamp(card_->Place().Position().x, -farthest, farthest);
    sheet->Place().SetPosition(place);
    sheet->SetActive(true);
}

void This::Hide() {
    // Called from outside, this must also stop an opening that is still pending.
    CancelAllCalls();
    card_ = nullptr;
    sheet->SetActive(false);
    face->Texture = nullptr;
}

} // namespace quelt
