#pragma once

#include "platform/ui/Graphic.h"

namespace quelt {

// A dark figure with light along its edge. Its picture is white.
class Silhouette : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::TexturePtr Picture;
    platform::Color Rim = platform::Transparent;
    // From where the light comes: -1 left, 1 right.
    float LightFrom = 1;
    // Looks the other way.
    bool IsMirrored = false;
    // How clearly the ground below shows it again, 0 to 1.
    float Reflection = 0;
    // How far above its place the water begins, for a turned picture that ends higher; below 0 for what sits
    // on something.
    float Waterline = 0;

    void Draw(const platform::DrawContext& context) override;

protected:
    void OnWake() override;

private:
    platform::Mesh Reflected(platform::Mesh mesh) const;

    // The water's height in the parent. It stays there when the figure moves.
    float water_ = 0;
};

} // namespace quelt
