#pragma once

#include "platform/ui/Graphic.h"

namespace quelt {

// A bolt between two objects of its canvas, bright at its core. Each time it is struck anew it takes another
// way.
class LightningLine : public platform::Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> From, To;
    float Width = 5;
    platform::Color StartColor = platform::White, EndColor = platform::White;

    // Chooses the bends.
    void Strike();
    void Draw(const platform::DrawContext& context) override;

private:
    // How far each bend lies off the straight way, in shares of its length.
    std::vector<float> bends_;
};

} // namespace quelt
