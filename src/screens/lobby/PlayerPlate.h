#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Label;
class RawImage;
} // namespace platform

namespace quelt {

// Tells who is signed in, and leads to his profile. To somebody who is not it offers to sign in.
class PlayerPlate : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // One of them is seen.
    platform::Handle<platform::Object> signedIn, signedOut;
    platform::Handle<platform::RawImage> portrait;
    platform::Handle<platform::Label> playerName, gold;

    void OpenProfile();

protected:
    void OnStart() override;
};

} // namespace quelt
