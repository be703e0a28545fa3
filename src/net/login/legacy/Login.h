#pragma once

#include "net/login/sso/GCIdentityPlugin.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Label;
}

namespace quelt {

// Tries the sign-in with the platform's account, for developers: it only tells and logs what came of it.
class Login : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> statusField;
    platform::Handle<platform::Label> platformField;

    void Authorize();
    void AuthGameCenter(const GCIdentityPlugin::IdentityResult& identity);

protected:
    void OnStart() override { Authorize(); }

private:
    void AuthGooglePlay(const std::string& serverCode);
    // Tells the game server what proves who the player is.
    void Post(const char* path, platform::WebPairs proof);
};

} // namespace quelt
