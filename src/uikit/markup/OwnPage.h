#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace quelt {

// Lets the browser beside it begin with a page that comes with the game.
class OwnPage : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The path of the text resource.
    std::string Page;

protected:
    void OnWake() override;
};

} // namespace quelt
