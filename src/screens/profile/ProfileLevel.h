#pragma once

#include "platform/core/scene/Component.h"

#include <string>
#include <utility>

namespace platform {
class Image;
class Label;
} // namespace platform

namespace quelt {

// The way to the next level as a ring that fills.
class ProfileLevel : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> levelValueText;
    platform::Handle<platform::Image> progressImage;
    // Parts the ring between two steps; stands in the middle of the ring.
    platform::Handle<platform::Object> notch;

    // So many steps of so many.
    void Setup(std::string text, std::pair<int, int> progress);
};

} // namespace quelt
