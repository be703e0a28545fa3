#pragma once

#include "platform/core/scene/Object.h"
#include "platform/ui/Graphic.h"

#include <vector>

namespace quelt {

// Makes the whole screen dim but for some things, which stay lit wherever they go.
class Spotlight : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Things = std::vector<platform::Handle<platform::Object>>;

    // Pixels around them that are lit, too, and over which it gets dark.
    float margin = 8, softness = 22;

    // None: nothing is dim.
    void Light(Things things);
    const Things& Lit() const { return lit_; }

    void Draw(const platform::DrawContext& context) override;

private:
    Things lit_;
    platform::Fading<float> darkness_{0};
};

// Shows the way from one thing to another again and again, with dots that flow along it, until the thing is
// carried there.
class GuidedWay : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::TexturePtr dot, head;
    // For the whole way.
    float seconds = 1.2f;

    // The goal can get a dashed border, as an empty slot.
    void Lead(platform::Handle<platform::Object> from, platform::Handle<platform::Object> to,
              bool hasBorder = false);
    void Clear() { Lead({}, {}); }

    void Draw(const platform::DrawContext& context) override;

private:
    void DrawBorder(const platform::DrawContext& context, const platform::Rect& place) const;

    platform::Handle<platform::Object> from_, to_;
    bool hasBorder_ = false;
};

} // namespace quelt
