#pragma once

#include "platform/core/scene/SharedAsset.h"
#include "platform/core/WebRequest.h"

#include <map>
#include <string>

namespace quelt {

// The settings of one web server, shared by all that talks to it.
class WwwCallSettings : public platform::SharedAsset {
public:
    using Headers = std::map<std::string, std::string>;

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string ServerUrl;
    // For builds for developers; empty when they use the same server.
    std::string DevServerUrl;
    bool forceProductionInEditor = false;

    // Whether this build is one for developers, which is not to be confused with the player's choice of the
    // development servers (QueltClientConfig).
    static bool IsDevEnvironment();
    // The address that all paths on this server begin with.
    virtual std::string GetServerUrl() const;
    // Adds what this server wants to know with each call.
    virtual void PreCall(Headers&) const {}

    // Starts the post of a form to any address, with the headers for this server.
    platform::Www Post(const std::string& url, const platform::WebPairs& formPost) const;
};

// The game server, as the client's configuration names it. It learns who is signed in.
class WwwQueltSettings : public WwwCallSettings {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string GetServerUrl() const override;
    void PreCall(Headers& headers) const override;
};

// The notification server, likewise.
class WwwQueltNotifySettings : public WwwCallSettings {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string GetServerUrl() const override;
    void PreCall(Headers& headers) const override;
};

} // namespace quelt
