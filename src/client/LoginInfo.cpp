#include "client/LoginInfo.h"

#include "cards/ItemRepository.h"
#include "client/IOverlayManager.h"
#include "client/ITelemetry.h"
#include "engine/QueltConfig.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Prefs.h"
#include "foundation/Settings.h"
#include "foundation/Text.h"
#include "platform/core/Build.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

namespace {

zub::PrefString userName("login_info.username", true);
zub::PrefString userToken("login_info.usertoken", true);
zub::PrefString userId("login_info.userid", true);
zub::PrefBool isDeveloper("login_info.isdeveloper", false, true);
zub::UserPrefString userProfile("profile", true);

platform::Handle<LoginInfo> instance;

} // namespace

const zub::MemberTable LoginInfo::Members{"LoginInfo", &Component::Members};

platform::Handle<LoginInfo> LoginInfo::Instance() {
    if (!instance) instance = platform::Find<LoginInfo>();
    return instance;
}

bool LoginInfo::IsSignedIn() {
    const platform::Handle<LoginInfo> session = Instance();
    return session && session->IsLoggedIn();
}

void LoginInfo::OnWake() {
    zub::SignedInUser::SetNameSource([] { return userName.StringValue(); });
    TellTelemetry();
}

bool LoginInfo::IsLoggedIn() const {
    return userToken.HasKey();
}

std::string LoginInfo::Username() const {
    return userName.StringValue().value_or("");
}

std::string LoginInfo::UserToken() const {
    return userToken.StringValue().value_or("");
}

int LoginInfo::UserId() const {
    return zub::ParseInt(userId.StringValue().value_or(""));
}

bool LoginInfo::IsDev() const {
    return isDeveloper.Value();
}

bool LoginInfo::HasDeveloperRights() {
    if (platform::IsDevelopmentBuild()) return true;
    const platform::Handle<LoginInfo> session = Instance();
    return session && session->IsDev();
}

const UserProfile& LoginInfo::Profile() {
    if (mUserProfile) return *mUserProfile;
    const std::string stored = IsLoggedIn() ? userProfile.StringValue().value_or("") : "";
    if (!stored.empty())
        return mUserProfile.emplace(zub::ObjectExtensions::DeSerializeJson<UserProfile>(stored));
    mUserProfile.emplace();
    mUserProfile->UserAvatar = UserProfile::ParseAvatar("");
    mUserProfile->UserPlaymat = UserProfile::ParsePlaymat("");
    return *mUserProfile;
}

void LoginInfo::SetProfile(UserProfile profile) {
    profile.UserAvatar = UserProfile::ParseAvatar(profile.UserAvatar.value_or(""));
    profile.UserPlaymat = UserProfile::ParsePlaymat(profile.UserPlaymat.value_or(""));
    if (IsLoggedIn()) userProfile.SetStringValue(zub::ObjectExtensions::SerializeJson(profile));
    mUserProfile = std::move(profile);
}

platform::WebPairs LoginInfo::GetAuthHeaders() const {
    return {{"Auth", UserToken()},
            {"coreversion", std::to_string(QueltServerCore::QueltConfig::coreVersion)}};
}

void LoginInfo::RecordLogin(const std::string& username, const std::string& usertoken,
                            const std::string& userid) {
    userName.SetStringValue(username);
    userId.SetStringValue(userid);
    userToken.SetStringValue(usertoken);
    zub::Settings::Secure().Save();
    TellTelemetry();
    OnLogin();
}

void LoginInfo::RecordAccess(bool isDev) {
    isDeveloper.SetValue(isDev);
    zub::Settings::Secure().Save();
}

void LoginInfo::RecordLogout() {
    OnLogout();
    userName.Delete();
    userId.Delete();
    userToken.Delete();
    mUserProfile.reset();
    RecordAccess(false);
    QueltServerCore::ItemRepository::ClearAllItems();
    TellTelemetry();
    if (const auto overlay = platform::Find<IOverlayManager>()) overlay->InitializeConsole();
    expiredId_.reset();
}

void LoginInfo::RecordExpiry() {
    const std::optional<std::string> id = userId.StringValue();
    RecordLogout();
    expiredId_ = id;
}

bool LoginInfo::HasExpired() {
    return instance && instance->expiredId_ && !instance->IsLoggedIn();
}

bool LoginInfo::HasTakenOver() const {
    return expiredId_ && IsLoggedIn() && userId.StringValue() != expiredId_;
}

void LoginInfo::TellTelemetry() const {
    ITelemetry::Instance().SetProp("userid", userName.StringValue());
}

} // namespace quelt
