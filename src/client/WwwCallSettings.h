#pragma once

#include "platform/core/scene/SharedAsset.h"

#include <string>

namespace quelt {

// The settings of one web server, shared by all that talks to it.
class WwwCallSettings : public platform::SharedAsset {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string ServerUrl;
    // For builds for developers; empty when they use the same server.
    std::string DevServerUrl;
    bool forceProductionInEditor = false;

    // The address that all paths on this server begin with.
    virtual std::string GetServerUrl() const;
};

// The game server, as the client's configuration names it.
class WwwQueltSettings : public WwwCallSettings {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string GetServerUrl() const override;
};

} // namespace quelt
