#pragma once

#include "platform/core/scene/Event.h"
#include "platform/core/scene/Geometry.h"

namespace quelt {

// Something that has a direction, such as a swipe.
using OrvelVector2Event = platform::Event<platform::Vector2>;

} // namespace quelt
