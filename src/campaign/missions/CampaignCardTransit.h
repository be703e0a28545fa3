#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"

#include <functional>

namespace platform {
class Button;
class RawImage;
} // namespace platform

namespace quelt {

// A picture that turns into another one, such as a card into its better one. A click then ends it.
class CampaignCardTransit : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Button> cancelBtn;
    platform::Handle<platform::RawImage> backgroundImage, image;
    float animationSpeed = 3; // seconds
    platform::Color invisibleColor{1, 1, 1, 0};

    void MakeTransit(platform::TexturePtr first, platform::TexturePtr second, std::function<void()> onEnd);
};

} // namespace quelt
