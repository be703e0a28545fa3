#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace platform {

// Paints several pictures over each other once, and shows them as one: a table is as large as the screen, and
// each layer would cost as much as all cards together.
class LayeredPicture : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Their names with commas between, the lowest first. The others are stretched to its size.
    std::string Layers;

protected:
    void OnWake() override;
};

} // namespace platform
