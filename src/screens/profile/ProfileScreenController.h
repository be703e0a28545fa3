#pragma once

#include "platform/core/scene/Handle.h"
#include "screens/profile/IProfileScreenNet.h"
#include "screens/profile/IProfileScreenView.h"

namespace quelt {

// Shows the player's profile as the server keeps it, and has the rest of the game know it, too.
class ProfileScreenController {
public:
    static constexpr const char* LOG_OUT_CONFIRMATION_TEXT = "Are you sure you want to log out?";

    void Startup(IProfileScreenView& view, IProfileScreenNet& net);
    void SetProfileData(const JsonProfile_Root& data);
    static void SaveProfileData(const JsonProfile_Root& data);

private:
    void TellFailure(const HttpStatusException& failure);
    static void LogOut();

    platform::Handle<IProfileScreenView> view_;
    platform::Handle<IProfileScreenNet> net_;
};

} // namespace quelt
