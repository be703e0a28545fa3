#include "platform/drawing/CanvasGuest.h"

#include "platform/core/scene/Object.h"

namespace platform {

Handle<CanvasGround> CanvasGround::Of(const Object& object) {
    Handle<CanvasGround> outermost;
    for (Handle<Object> place = const_cast<Object*>(&object); place; place = place->Parent())
        if (Handle<CanvasGround> ground = place->Get<CanvasGround>()) outermost = ground;
    return outermost;
}

} // namespace platform
