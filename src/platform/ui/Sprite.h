#pragma once

#include "foundation/ValueTypes.h"
#include "platform/core/scene/Geometry.h"
#include "platform/drawing/Texture.h"

#include <memory>
#include <string>
#include <string_view>

namespace platform {

class Sprite;
using SpritePtr = std::shared_ptr<const Sprite>;

// A picture for the user interface: a texture, or a part of one, and how it may be stretched.
class Sprite {
public:
    // The whole texture. The border is left, bottom, right, top in pixels: these edges keep their width when
    // an image is stretched.
    static SpritePtr Of(TexturePtr texture, Vector4 border = {});
    static SpritePtr Of(std::string name, TexturePtr texture, Rect uv, Vector4 border = {});

    // A whole picture of the game's bundles, named as Textures tells: "icons/cog". Null when there is none.
    static SpritePtr Find(std::string_view name);
    // As Find, but what is missing is told in the log, and something bright stands for it.
    static SpritePtr Need(std::string_view name);

    std::string Name;
    TexturePtr Texture;
    // The part of the texture, from 0,0 in its lower left corner to 1,1.
    Rect Uv{0, 0, 1, 1};
    Vector4 Border;

    // In pixels of the picture.
    Vector2 Size() const;
};

// Scene files write the name that Sprite::Find takes.
const zub::ValueType& ValueTypeOf(SpritePtr*);

} // namespace platform
