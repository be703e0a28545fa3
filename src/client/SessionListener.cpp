/*
 * Subscribes an owner's callbacks to the session's signals and withdraws them on destruction.
 */
#include "client/SessionListener.h"

#include "client/LoginInfo.h"
#include "platform/core/scene/Component.h"

namespace quelt {

SessionListener::~SessionListener() {
    // Nothing to withdraw when Follow found no session, or when the session object has gone first.
    if (!session_) return;
    session_->OnLogin.Unsubscribe(login_);
    session_->OnLogout.Unsubscribe(logout_);
}

void SessionListener::Follow(platform::Component& owner, std::function<void()> onLogin,
                             std::function<void()> onLogout) {
    session_ = LoginInfo::Instance();
    if (!session_) return;
    const auto whileAlive = [&owner](std::function<void()> action) {
        // The check is fetched once, while the owner is surely there, and stored with the action,
        // so the lambda keeps no reference to the owner.
        return [isThere = owner.WhileAlive(), action = std::move(action)] {
            if (isThere()) action();
        };
    };
    if (onLogin) login_ = session_->OnLogin.Subscribe(whileAlive(std::move(onLogin)));
    if (onLogout) logout_ = session_->OnLogout.Subscribe(whileAlive(std::move(onLogout)));
}

} // namespace quelt
