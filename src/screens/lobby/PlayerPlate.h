#pragma once

#include "client/SessionListener.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Label;
class RawImage;
} // namespace platform

namespace quelt {

class ProfileScreenNet;

// Tells who is signed in, and leads to his profile. To somebody who is not it offers to sign in.
class PlayerPlate : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // One of them is seen.
    platform::Handle<platform::Object> signedIn, signedOut;
    platform::Handle<platform::RawImage> portrait;
    platform::Handle<platform::Label> playerName, gold;
    platform::Handle<ProfileScreenNet> profileNet;

    void OpenProfile();

protected:
    // Games, quests and tournaments may have changed what he owns.
    void OnStart() override;

private:
    void ShowSession(bool isSignedIn);
    void ShowProfile();

    SessionListener session_;
};

} // namespace quelt
