#pragma once

#include "net/login/sso/SsoPlatforms.h"

namespace quelt {

// Starts a screen that offers the sign-in with a platform's account.
class SsoScreenStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<FakeSsoPlatform> fakeSso;
    platform::Handle<AndroidSsoPlatform> androidSso;
    platform::Handle<SteamSsoPlatform> steamSso;
    platform::Handle<IosSsoPlatform> iosSso;

protected:
    // That of the device that the game runs on.
    platform::Handle<ISsoPlatform> GetSsoPlatform() const;
};

} // namespace quelt
