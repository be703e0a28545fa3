#pragma once

#include "platform/core/Pump.h"
#include "platform/drawing/Texture.h"

#include <functional>
#include <string_view>

namespace zub {
struct ValueType;
}

namespace platform {

class Picture;

// The pictures of the game's bundles as textures. They are named by bundle and asset: "icons/sun". One
// texture serves all who show the picture. When nobody does any more it is kept for a while, since the next
// screen often shows the same: what was asked for last stays longest.
//
// Scene files write members of the type TexturePtr in the same way; "clouds/fog repeated" asks for a texture
// that goes on beyond its edges.
class Textures {
public:
    // The picture alone, read anew at each call. Null when there is none; throws when it is broken.
    static std::shared_ptr<Picture> ReadPicture(std::string_view name);

    // Null when there is none, which is for the caller to tell. Throws when it is broken.
    static TexturePtr Find(std::string_view name, TextureUse use = TextureUse::Scaled);
    // As Find, but what is missing or broken is told in the log once, and a bright square stands for it.
    static TexturePtr Load(std::string_view name, TextureUse use = TextureUse::Scaled);
    // As Load, for pictures so large that reading them would hold up the frame: they are read in the
    // background and handed over on the main thread; at once when they are known.
    static void LoadLater(std::string_view name, StillThere owner, std::function<void(TexturePtr)> then);

    // For all textures together that are kept without anybody showing them.
    static constexpr std::size_t MostBytesKept = 128 << 20;
};

const zub::ValueType& ValueTypeOf(TexturePtr*);

} // namespace platform
