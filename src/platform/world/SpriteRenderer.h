#pragma once

#include "platform/world/WorldRenderer.h"

namespace platform {

// A flat picture in the 3D world at its own proportions, seen from both sides and in any light alike: icons,
// glows, soft shadows.
class SpriteRenderer : public WorldRenderer {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    SpriteRenderer();

    // How many pixels of the picture make one unit.
    float PixelsPerUnit = 100;
    // Its size in units instead; a part that is 0 follows from the picture.
    Vector2 Size;

    void Draw(DrawList& list, const WorldLight& light) override;

private:
    Vector2 ShownSize() const;
};

// A straight line between two points of the object's own space.
class LineRenderer : public WorldRenderer {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    LineRenderer();

    Vector3 From;
    Vector3 To{1, 0, 0};
    float Width = 0.05f;
    platform::Color FromColor = White;
    platform::Color ToColor = White;

    void Draw(DrawList& list, const WorldLight& light) override;
};

} // namespace platform
