#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"
#include "platform/drawing/Texture.h"
#include "platform/ui/PointerEvents.h"
#include "uikit/input/FlexEvents.h"

namespace platform {
class MeshRenderer;
}

namespace quelt {

class DraftCardStrip;
class PrefabManager;

// From the id of a card to its picture.
using FaceLoader = std::function<platform::TexturePtr(const std::string& cardId)>;

// A card on the table of a draft: it shows a face and decides nothing.
class DraftViewCard : public platform::Component, public platform::HoverHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> turning; // the whole card, without its strip
    platform::Handle<platform::MeshRenderer> face;
    platform::Handle<PrefabManager> highlight;
    // What is seen of it in the player's own deck.
    platform::Handle<DraftCardStrip> strip;

    void SetFaceLoader(FaceLoader loader) { loader_ = std::move(loader); }
    const std::string& CardId() const { return cardId_; }
    // It shows its back until the face has been read.
    void SetCardId(std::string id);
    // Without any the card lets the pointer through.
    void SetHandlers(const FlexHandlerList& handlers);
    // A missing template takes it off.
    void SetHighlight(platform::Handle<platform::Object> highlightTemplate);
    // A little above its neighbours.
    void SetRaised(bool isRaised);
    // For the mouse as for fingers.
    std::function<void(bool isPointedAt)> OnPointedAt;

    void OnPointerEnter(platform::PointerRecord& record) override;
    void OnPointerExit(platform::PointerRecord& record) override;

protected:
    void OnFrame() override;

private:
    FaceLoader loader_;
    std::string cardId_;
    // Its picture, until it is shown.
    platform::TexturePtr coming_;
    platform::Handle<platform::Object> highlighted_;
    bool isRaised_ = false;
};

} // namespace quelt
