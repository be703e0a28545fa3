#pragma once

#include "platform/core/scene/Component.h"

#include <memory>
#include <string>
#include <string_view>

namespace platform {

class Picture;

// Paints several pictures over each other once, and shows them as one: a table is as large as the screen, and
// each layer would cost as much as all cards together.
class LayeredPicture : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Their names with commas between, the lowest first. The others are stretched to its size.
    std::string Layers;

    // The same for code. Throws when there is no such picture.
    static std::shared_ptr<Picture> Paint(std::string_view layers);

protected:
    void OnWake() override;
};

} // namespace platform
