#pragma once

#include "platform/core/scene/Geometry.h"

namespace platform {
class Object;
}

namespace quelt::ScreenPlace {

// Where a card or a widget is seen now, in pixels of the screen, whether it stands on the table or on the
// screen itself.
platform::Rect Of(platform::Object& thing);
platform::Rect Wider(platform::Rect place, float margin);
// The area that both share.
float Overlap(const platform::Rect& one, const platform::Rect& other);

} // namespace quelt::ScreenPlace
