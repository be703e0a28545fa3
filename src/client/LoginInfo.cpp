#include "client/LoginInfo.h"

#include "foundation/Prefs.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

namespace {

const zub::PrefString userToken("login_info.usertoken", true);
const zub::PrefBool isDeveloper("login_info.isdeveloper", false, true);

} // namespace

const zub::MemberTable LoginInfo::Members{"LoginInfo", &Component::Members};

platform::Handle<LoginInfo> LoginInfo::Instance() {
    static platform::Handle<LoginInfo> instance;
    if (!instance) instance = platform::Find<LoginInfo>();
    return instance;
}

std::string LoginInfo::UserToken() const {
    return userToken.StringValue().value_or("");
}

bool LoginInfo::IsLoggedIn() const {
    return userToken.HasKey();
}

bool LoginInfo::IsDev() const {
    return isDeveloper.Value();
}

} // namespace quelt
