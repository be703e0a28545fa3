#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/PointerEvents.h"
#include "screens/deckbuilder/IDeckBuilderView.h"

#include <memory>
#include <optional>
#include <string>

namespace platform {
class Button;
class Image;
class Label;
class Panel;
class RawImage;
} // namespace platform

namespace quelt {

class CardDragger;

// A card in the deck builder: a cell of the pool or a line of the deck. Without free copies a cell cannot be
// dragged, but still be looked at.
class DeckEntry : public platform::Component, public IDeckEntry, public platform::PointerDragHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> rawImage;
    platform::Handle<platform::Label> qtyText;
    platform::Handle<platform::Button> zoomBtn;
    platform::Handle<platform::Label> text; // on a cell it stands in for a missing face
    // Only cells have the first two, and only lines the others.
    platform::Handle<platform::Object> inactiveFade;
    platform::Handle<platform::Object> back;
    platform::Handle<platform::Panel> headerImage; // its look tells the alignment
    platform::Handle<platform::Image> typeImage;
    platform::Handle<platform::Object> foilSign;
    platform::Handle<platform::Panel> flash; // lights up when a copy has come

    std::string textureName; // the card's id
    bool isFoiled = false;
    const DeckBuilderCard* Card = nullptr;
    std::shared_ptr<CardDragger> Dragger;
    std::function<void()> DropAction; // missing: it cannot be dragged

    // None counts as no copy.
    void SetQuantity(std::optional<int> quantity);
    std::optional<int> Quantity() const { return quantity_; }
    // Shows the back of a cell as long as its face has not been read.
    void ShowBack();
    void Flash();

    void OnBeginDrag(platform::PointerRecord& record) override;
    void OnDrag(platform::PointerRecord& record) override;
    void OnEndDrag(platform::PointerRecord& record) override;
    void OnDragCancelled(platform::PointerRecord& record) override;

private:
    std::optional<int> quantity_;
    // The drag that has begun, though the cell may have got another card since.
    std::shared_ptr<CardDragger> current_;
};

} // namespace quelt
