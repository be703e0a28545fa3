#pragma once

#include "platform/core/scene/Handle.h"

#include <functional>

namespace platform {
class Component;
}

namespace quelt {

class LoginInfo;

// Follows the session as long as it lives: a member of whatever does something only while somebody is signed
// in.
class SessionListener {
public:
    SessionListener() = default;
    ~SessionListener();
    SessionListener(const SessionListener&) = delete;
    SessionListener& operator=(const SessionListener&) = delete;

    // To be called once; either may be empty. The player's name and token are still there at the logout.
    // What was destroyed hears nothing more, though its memory lasts until the next frame.
    void Follow(platform::Component& owner, std::function<void()> onLogin, std::function<void()> onLogout);

private:
    platform::Handle<LoginInfo> session_;
    int login_ = 0;
    int logout_ = 0;
};

} // namespace quelt
