#pragma once

#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"
#include "screens/profile/CosmeticsStorage.h"

#include <string>

namespace platform {
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

// An avatar or playmat that the player has won.
struct CosmeticReward {
    std::string Id;
    std::string Title;
    std::string Description;
    CosmeticsType ItemType = CosmeticsType::Avatars;
};

// Shows one among other rewards.
class CosmeticRewardView : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::RawImage> image;
    platform::Handle<platform::TextMesh> name, tittle;

    void SetUp(const CosmeticReward& reward, platform::TexturePtr picture);
};

} // namespace quelt
