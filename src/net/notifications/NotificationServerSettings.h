#pragma once

#include "client/WwwCallSettings.h"

namespace quelt {

// The notification server, as the client's configuration names it.
class NotificationServerSettings : public WwwCallSettings {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string GetServerUrl() const override;
};

} // namespace quelt
