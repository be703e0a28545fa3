#pragma once

#include "platform/core/scene/Component.h"
#include "platform/drawing/Material.h"

#include <string>

namespace platform {
class Button;
class Graphic;
class Label;
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

struct ItemViewModel;

// An offer on the store's page of items.
class ItemView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> Image;
    platform::Handle<platform::Label> goldCostText;
    platform::Handle<platform::TextMesh> ownedQty;
    platform::Handle<platform::Button> button;
    platform::Handle<platform::Graphic> outline;

    // Tiles that never have a picture of their offer need none.
    void Setup(const ItemViewModel& item, platform::TexturePtr picture = {});
    void SetFoil(const std::shared_ptr<platform::Material>& foil);
    // Of the offer that it shows.
    const std::string& StringId() const { return stringId_; }

private:
    std::string stringId_;
};

} // namespace quelt
