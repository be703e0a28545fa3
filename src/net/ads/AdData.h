#pragma once

#include "platform/core/scene/Event.h"
#include "platform/ui/Sprite.h"

#include <memory>
#include <string>

namespace quelt {

// One advertisement of the makers' own: a picture, or a title and a text.
struct AdData {
    // An address for the browser, or "#" and the name of something in the game.
    std::string url;
    std::string title;
    std::string description;
    std::string imageUrl;
    // The picture's checksum, as the list gives it.
    std::string md5;
    // Missing until it has been fetched.
    platform::SpritePtr image;
    float showTime = 0;
    // A filter clears it to keep the ad away.
    bool IsEnabled = true;
};
using AdPtr = std::shared_ptr<AdData>;
using HandleAdEvent = platform::Event<AdPtr>;

// Scene files can only hand one on.
const zub::ValueType& ValueTypeOf(AdPtr*);

} // namespace quelt
