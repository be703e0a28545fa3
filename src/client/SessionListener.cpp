#include "client/SessionListener.h"

#include "client/LoginInfo.h"

namespace quelt {

SessionListener::~SessionListener() {
    if (!session_) return;
    session_->OnLogin.Unsubscribe(login_);
    session_->OnLogout.Unsubscribe(logout_);
}

void SessionListener::Follow(std::function<void()> onLogin, std::function<void()> onLogout) {
    session_ = LoginInfo::Instance();
    if (!session_) return;
    if (onLogin) login_ = session_->OnLogin.Subscribe(std::move(onLogin));
    if (onLogout) logout_ = session_->OnLogout.Subscribe(std::move(onLogout));
}

} // namespace quelt
