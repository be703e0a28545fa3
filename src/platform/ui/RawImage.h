#pragma once

#include "platform/drawing/Material.h"
#include "platform/ui/Graphic.h"

namespace platform {

// A texture, or any part of it, stretched over the rectangle of its object.
class RawImage : public Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // None gives plain colour.
    TexturePtr Texture;
    // Colours it and lies over it as in the 3D world, but in no light: the foil of a card. Its picture shows
    // where there is no Texture.
    std::shared_ptr<platform::Material> Material;
    // From 0,0 in the texture's lower left corner to 1,1; beyond that it repeats itself if it can.
    Rect UvRect{0, 0, 1, 1};

    void Draw(const DrawContext& context) override;

private:
    Vector4 Uv() const { return {UvRect.x, UvRect.y, UvRect.width, UvRect.height}; }
    void SetUv(Vector4 uv) { UvRect = {uv.x, uv.y, uv.z, uv.w}; }
    static const zub::Member members_[];
};

} // namespace platform
