#pragma once

#include "platform/core/scene/Object.h"

namespace quelt {

// Takes its object out of the world after a while.
class SelfDestruct : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float selfdestruct_in = 4;

protected:
    void OnStart() override { Owner().Destroy(selfdestruct_in); }
};

} // namespace quelt
