#pragma once

#include "platform/core/scene/Geometry.h"

#include <functional>
#include <string_view>

namespace platform {

class Object;

// An attribute of an object as up to four numbers: how animations read and write places, colours, sizes.
struct AnimatedValue {
    std::function<Vector4()> Get;
    std::function<void(Vector4)> Set;

    // The object's own attributes ("position", "rotation", "scale", "active", ...), else those of its
    // components. Both calls do nothing once the thing is gone. Throws a KeyNotFoundError when there is no
    // such attribute, and a FormatError when it is not made of numbers.
    static AnimatedValue Of(Object& object, std::string_view attribute);
    // "1,2,3", "#FFE0A0", "true", or a name of the theme: "$gilt 0.5".
    static Vector4 Parse(std::string_view text);
};

} // namespace platform
