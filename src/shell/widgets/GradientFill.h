#pragma once

#include "platform/ui/Graphic.h"

namespace quelt {

// Colours the picture on its object from top to bottom.
class GradientFill : public platform::Component, public platform::MeshEffect {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color topColor = platform::White;
    platform::Color bottomColor = platform::Black;

    void Reshape(platform::Mesh& mesh) override;
};

} // namespace quelt
