#pragma once

#include "platform/core/scene/Component.h"
#include "screens/profile/ProfileScreenController.h"

namespace quelt {

class ProfileScreenNet;
class ProfileScreenView;

class ProfileScreenStarter : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<ProfileScreenView> view;
    platform::Handle<ProfileScreenNet> profileNet;

    // For a player who is signed in.
    static void Open();
    // For a scene that nobody has opened like this.
    void EditorStart();

private:
    void StartScreen();

    ProfileScreenController controller_;
};

} // namespace quelt
