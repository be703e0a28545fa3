#pragma once

#include "platform/core/scene/Component.h"

namespace quelt {

// Tells others what a screen shows while it waits for the network.
class NetworkActivityIndicator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Object> indicator;
};

} // namespace quelt
