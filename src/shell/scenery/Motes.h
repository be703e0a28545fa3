#pragma once

#include "platform/ui/Graphic.h"

#include <vector>

namespace quelt {

// Small lights all over its rectangle: stars that twinkle, or dust that floats through the lamp's light.
class Motes : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::TexturePtr Texture;
    int Count = 50;
    int Seed = 1;
    // The smallest and the largest one.
    platform::Vector2 Size{1, 3};
    // Units a second; who leaves on one side comes back on the other.
    platform::Vector2 Drift;
    // How many times as high as wide: rain falls in lines.
    float Stretch = 1;
    // How much of their light goes and comes, 0 to 1.
    float Twinkle = 0.5f;

    void Draw(const platform::DrawContext& context) override;

protected:
    void OnWake() override;

private:
    struct Mote {
        // In shares of the rectangle.
        platform::Vector2 Home;
        float Size, Light, Pace, Phase;
    };
    std::vector<Mote> motes_;
};

} // namespace quelt
