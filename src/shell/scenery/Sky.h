#pragma once

#include "platform/ui/Graphic.h"

namespace quelt {

// A sky behind hills, with the light of what shines in it. It is the same on every shape of window: what is
// wider or higher than 1280 x 720 only sees more of it.
class Sky : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // From above (0) to below (1).
    platform::Gradient Colors;
    platform::Color Glow = platform::Transparent;
    // Where it comes from, in units from the middle.
    platform::Vector2 GlowAt;
    float GlowRadius = 620;

    void Draw(const platform::DrawContext& context) override;

private:
    platform::Color ColorAt(platform::Vector2 point) const;

    platform::Mesh mesh_;
    platform::Rect place_;
};

} // namespace quelt
