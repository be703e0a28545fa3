#pragma once

#include "platform/ui/Graphic.h"

#include <vector>

namespace quelt {

// Light that lies in short lines on water, and comes and goes.
class Glitter : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    int Count = 60;
    int Seed = 1;
    // Units a second; who leaves on one side comes back on the other.
    float Drift = 4;

    void Draw(const platform::DrawContext& context) override;

protected:
    void OnWake() override;

private:
    struct Line {
        // In shares of the rectangle.
        platform::Vector2 Home;
        float Length, Light, Pace, Phase;
    };
    std::vector<Line> lines_;
};

} // namespace quelt
