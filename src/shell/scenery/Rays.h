#pragma once

#include "platform/drawing/Mesh.h"
#include "platform/ui/Graphic.h"

namespace quelt {

// Beams of light from the middle of its rectangle, which fade towards its edge.
class Rays : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int Count = 40;
    // Of one beam, in degrees.
    float Width = 3;
    // Where they begin, in units from the middle.
    float Start = 0;

    void Draw(const platform::DrawContext& context) override;

private:
    void Build(float radius);

    platform::Mesh mesh_;
    float radius_ = 0;
};

} // namespace quelt
