/*
 * Carries a card to the other list by pointer. Until a sideways pull picks the card up, moves go
 * on to the list that scrolls; after that they move the hanging card and light the drop zone.
 * EndDrag and CancelDrag both put the card down, but only EndDrag over the zone runs the drop.
 */
#include "screens/deckbuilder/view/CardDragger.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/Panel.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/UserInterface.h"
#include "screens/deckbuilder/view/DeckEntry.h"
#include "shell/bundles/ImageCacheExtensions.h"

namespace quelt {

using platform::PointerRecord;
using platform::UserInterface;
using platform::Vector2;

namespace {

// Sideways, in units.
constexpr float PullToPickUp = 50;
constexpr float LightSeconds = 0.09f;

} // namespace

void CardDragger::BeginDrag(PointerRecord& pointer) {
    isPutBack_ = false;
    if (passthrough) passthrough->OnBeginDrag(pointer);
}

void CardDragger::Drag(const DeckEntry& entry, PointerRecord& pointer) {
    const UserInterface& ui = UserInterface::Current();
    const platform::Object& ground = *dragView->Parent();
    const auto now = ui.ToLocal(ground, pointer.Position), start = ui.ToLocal(ground, pointer.PressPosition);
    if (!now || !start) return;
    if (!isDragging) {
        const bool isPulled = std::abs(now->x - start->x) >= PullToPickUp;
        // isPutBack_ lasts until the next BeginDrag. Without it, the next move after Escape would
        // pick the card up again, as the pointer is still far from where it was pressed.
        if (!isPulled || isPutBack_ || !entry.DropAction) {
            if (passthrough) passthrough->OnDrag(pointer);
            return;
        }
        PickUp(entry);
    }
    dragView->Place().SetLocalPosition({now->x, now->y, 0});
    dropZone->ChangeLook(IsOverZone(pointer.Position) ? "zone.over" : "zone", LightSeconds);
}

void CardDragger::PickUp(const DeckEntry& entry) {
    isDragging = true;
    drop_ = entry.DropAction;
    ImageCacheExtensions::SetPicture(*dragImage, picture(entry.textureName));
    // It may still be on its way from the drop before.
    platform::Tweens::Kill(dragView);
    // The view's flight of a dropped card shrinks this same object.
    dragView->Place().SetLocalScale(1);
    dragView->SetActive(true);
    // The button keeps this action after the drag, so it must not keep the dragger alive.
    dragView->Need<platform::Button>().OnClick.ReplaceAll([self = weak_from_this()] {
        const auto dragger = self.lock();
        if (!dragger) return;
        dragger->isPutBack_ = true;
        dragger->PutDown();
    });
    dropZone->Owner().SetActive(true);
}

void CardDragger::PutDown() {
    if (!isDragging) return;
    isDragging = false;
    if (dragView) dragView->SetActive(false);
    if (dropZone) dropZone->Owner().SetActive(false);
}

bool CardDragger::IsOverZone(Vector2 screenPoint) const {
    const auto point = UserInterface::Current().ToLocal(dropZone->Owner(), screenPoint);
    return point && dropZone->Box().LocalRect().Contains(*point);
}

void CardDragger::EndDrag(PointerRecord& pointer) {
    if (passthrough) passthrough->OnEndDrag(pointer);
    // Has to be asked before PutDown, which clears isDragging.
    const bool isDropped = isDragging && IsOverZone(pointer.Position);
    PutDown();
    // Comes last: a drop may show dragView again for its flight, and PutDown would hide it.
    if (isDropped) drop_();
}

void CardDragger::CancelDrag(PointerRecord& pointer) {
    if (passthrough) passthrough->OnEndDrag(pointer);
    PutDown();
}

} // namespace quelt
