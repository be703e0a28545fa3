#pragma once

#include "foundation/Errors.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

namespace quelt {

// Out of use: scenes that still carry it are told so.
class BackdropSettings : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color background;

protected:
    void OnStart() override { throw zub::Error("deprecated backdrop settings"); }
};

} // namespace quelt
