#pragma once

#include "platform/core/scene/Geometry.h"
#include "platform/core/scene/Handle.h"
#include "platform/drawing/Texture.h"

#include <functional>
#include <memory>
#include <string>

namespace platform {
class Object;
class Panel;
class RawImage;
class ScrollView;
struct PointerRecord;
} // namespace platform

namespace quelt {

class DeckEntry;

// What a drag of a card does. At first it scrolls the card's own list; pulled sideways, the card hangs at the
// pointer until it is let go: over the other list that is a drop.
class CardDragger : public std::enable_shared_from_this<CardDragger> {
public:
    // Hangs at the pointer. Has a button that Escape presses: it puts the card back.
    platform::Handle<platform::Object> dragView;
    platform::Handle<platform::RawImage> dragImage;
    std::function<platform::TexturePtr(const std::string& cardId)> picture;
    // Lies over the other list, and is seen while a card may be dropped there.
    platform::Handle<platform::Panel> dropZone;
    // The own list; missing when it does not scroll.
    platform::Handle<platform::ScrollView> passthrough;
    bool isDragging = false;

    void BeginDrag(platform::PointerRecord& pointer);
    void Drag(const DeckEntry& entry, platform::PointerRecord& pointer);
    void EndDrag(platform::PointerRecord& pointer);
    // The player has not let go, or not here.
    void CancelDrag(platform::PointerRecord& pointer);

private:
    void PickUp(const DeckEntry& entry);
    void PutDown();
    bool IsOverZone(platform::Vector2 screenPoint) const;

    // Of the card that was picked up: its cell may show another one by now.
    std::function<void()> drop_;
    bool isPutBack_ = false;
};

} // namespace quelt
