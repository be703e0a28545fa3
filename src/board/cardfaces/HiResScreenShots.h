#pragma once

#include "board/ViewCard.h"
#include "platform/core/scene/Component.h"
#include "platform/drawing/Texture.h"

#include <filesystem>
#include <memory>
#include <vector>

namespace platform {
class Picture;
}

namespace quelt {

zub::EnumNames NamesOf(CardTextureSize);

// One size of pictures: its height in pixels.
struct CardSize : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    CardTextureSize size = CardTextureSize::Normal;
    int side = 0;
};

// Takes pictures of a part of the user interface that nobody needs to see for that.
class HiResScreenShots : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<CardSize> textureSizes;
    // What is on the pictures. May be inactive in between.
    platform::Handle<platform::Object> target;

    // A new one each time, in the proportions of the target. Throws for a size that is not listed.
    platform::TexturePtr ShotToTexture(CardTextureSize size) const;
    // The same as a picture in memory.
    std::shared_ptr<platform::Picture> Shoot(CardTextureSize size) const;
    // For developers: saves it among the program's data.
    void TakeHiResShot(CardTextureSize size);
    static std::filesystem::path ScreenShotName(int width, int height);

private:
    int SideOf(CardTextureSize size) const;
};

} // namespace quelt
