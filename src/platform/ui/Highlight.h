#pragma once

#include "platform/ui/Graphic.h"

#include <vector>

namespace platform {

// Plain rectangles, such as those behind selected letters. They are measured in the space of the object.
class Highlight : public Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::vector<Rect> Places;

    void Draw(const DrawContext& context) override;
};

} // namespace platform
