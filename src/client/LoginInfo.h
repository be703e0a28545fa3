#pragma once

#include "client/UserProfile.h"
#include "foundation/Signal.h"
#include "platform/core/scene/Component.h"
#include "platform/core/WebForm.h"

#include <optional>
#include <string>

namespace quelt {

// The session: who is signed in, as it is remembered between runs. It stands among the objects that survive
// scene changes. All values lie in the store of secrets; never log the token.
class LoginInfo : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Missing when there is no such object yet: then nobody is signed in.
    static platform::Handle<LoginInfo> Instance();
    // Whether anybody is signed in; may be asked at any time.
    static bool IsSignedIn();

    bool IsLoggedIn() const;
    // Empty when nobody is signed in.
    std::string Username() const;
    // What the game server knows the player by; empty when nobody is signed in.
    std::string UserToken() const;
    // Throws when nobody is signed in.
    int UserId() const;
    // The account belongs to a developer.
    bool IsDev() const;
    // Whether consoles, debug games and test tools are for whoever sits here: in developers' builds, and for
    // those who are signed in as developers.
    static bool HasDeveloperRights();

    // Never without avatar and playmat. Each user of the device has his own.
    const UserProfile& Profile();
    void SetProfile(UserProfile profile);

    // What every request of a signed-in player brings along.
    platform::WebPairs GetAuthHeaders() const;

    // A new session; the profile and the developer flag are told after it.
    void RecordLogin(const std::string& username, const std::string& usertoken, const std::string& userid);
    void RecordAccess(bool isDev);
    void RecordLogout();

    // The game server knows the session no longer. Unlike at a logout, what the player had open stays so.
    void RecordExpiry();
    // This has happened, and nobody has signed in since.
    static bool HasExpired();
    // This has happened to somebody else than the one who is signed in now.
    bool HasTakenOver() const;

    // After a session has begun.
    zub::Signal<> OnLogin;
    // Before a session ends: name and token are still there.
    zub::Signal<> OnLogout;

protected:
    void OnWake() override;

private:
    void TellTelemetry() const;

    std::optional<UserProfile> mUserProfile;
    // Whose session has ended by itself.
    std::optional<std::string> expiredId_;
};

} // namespace quelt
