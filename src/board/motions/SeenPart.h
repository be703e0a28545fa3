#pragma once

#include "platform/core/scene/Object.h"
#include "uikit/cards/CoveredCards.h"

namespace quelt {

// What is seen of a card or portrait, while its object stays in its place.
inline platform::Handle<platform::Object> SeenPart(platform::Object& thing) {
    const platform::Handle<ICoverable> card = thing.Get<ICoverable>();
    return card ? card->Picture() : platform::Handle<platform::Object>(thing);
}

} // namespace quelt
