#pragma once

#include "foundation/Errors.h"
#include "net/login/sso/SsoRequestData.h"
#include "platform/core/scene/Component.h"

#include <functional>
#include <string>

namespace quelt {

enum class SsoPlatform : int { Steam, GameCenter, Android, FakeSso };

// Signs the player in with the account of the platform that the game runs on.
class ISsoPlatform {
public:
    using Fetched = std::function<void(const SsoRequestData&)>;
    // The error's message is for the player.
    using Failed = std::function<void(const zub::Error&)>;

    virtual ~ISsoPlatform() = default;
    // One of them is called, once; none when the platform's client does not run or the screen is left.
    virtual void AuthorizeSocialSso(Fetched onFetchGameCenter, Failed onFail) = 0;
    // For "Login with ...".
    virtual std::string SsoName() const = 0;
};

class SteamSsoPlatform : public platform::Component, public ISsoPlatform {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void AuthorizeSocialSso(Fetched onFetchGameCenter, Failed onFail) override;
    std::string SsoName() const override { return "Steam"; }

private:
    zub::Routine FetchTicket(Fetched onFetchGameCenter, Failed onFail);
};

class IosSsoPlatform : public platform::Component, public ISsoPlatform {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void AuthorizeSocialSso(Fetched onFetchGameCenter, Failed onFail) override;
    std::string SsoName() const override { return "Game Center"; }
};

// There is no such sign-in; both throw.
class AndroidSsoPlatform : public platform::Component, public ISsoPlatform {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void AuthorizeSocialSso(Fetched onFetchGameCenter, Failed onFail) override;
    std::string SsoName() const override;
};

// Where there is no platform account.
class FakeSsoPlatform : public platform::Component, public ISsoPlatform {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void AuthorizeSocialSso(Fetched onFetchGameCenter, Failed onFail) override;
    std::string SsoName() const override { return "Fake SSO"; }
};

} // namespace quelt
