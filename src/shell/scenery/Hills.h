#pragma once

#include "platform/drawing/Mesh.h"
#include "platform/ui/Graphic.h"

namespace quelt {

// A range of hills along the upper edge of its rectangle, getting darker towards the sides and the foot of
// the screen. The same seed always gives the same hills, whatever the width.
class Hills : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int Seed = 1;
    // How far the crest goes up and down from the edge.
    float Amplitude = 20;
    // How much is seen below the edge, where others stand before it; 0 for all.
    float Band = 0;
    platform::Color Top = platform::White;
    platform::Color Foot = platform::Black;

    void Draw(const platform::DrawContext& context) override;

private:
    // The crest this far to the right of the middle.
    float CrestAt(float x) const;
    void Build(platform::Rect place, float pixel);

    platform::Mesh mesh_;
    // What the mesh was made for.
    platform::Rect place_;
    float pixel_ = 0;
};

} // namespace quelt
