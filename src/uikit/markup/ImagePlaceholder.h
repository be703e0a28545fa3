#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class AspectFitter;
class Image;
} // namespace platform

namespace quelt {

// For templates whose picture is an object within them: lets pages set it as if it were the object itself.
class ImagePlaceholder : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> target;
    platform::Handle<platform::AspectFitter> fitter;
};

} // namespace quelt
