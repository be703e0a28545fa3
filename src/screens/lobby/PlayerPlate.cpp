#include "screens/lobby/PlayerPlate.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Format.h"
#include "net/login/LoginStarter.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/www/FailureText.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "screens/profile/ProfileScreenController.h"
#include "screens/profile/ProfileScreenNet.h"
#include "screens/profile/ProfileScreenStarter.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"

namespace quelt {

using platform::Required;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&PlayerPlate::signedIn>("signedIn")),
    Required(Field<&PlayerPlate::signedOut>("signedOut")),
    Required(Field<&PlayerPlate::portrait>("portrait")),
    Required(Field<&PlayerPlate::playerName>("playerName")),
    Required(Field<&PlayerPlate::gold>("gold")),
    Required(Field<&PlayerPlate::profileNet>("profileNet")),
    platform::Operation<&PlayerPlate::OpenProfile>("OpenProfile"),
};

} // namespace

const zub::MemberTable PlayerPlate::Members{"PlayerPlate", &Component::Members, members};

void PlayerPlate::OnStart() {
    session_.Follow(
        *this, [this] { ShowSession(true); }, [this] { ShowSession(false); });
    ShowSession(LoginInfo::IsSignedIn());
}

void PlayerPlate::ShowSession(bool isSignedIn) {
    signedIn->SetActive(isSignedIn);
    signedOut->SetActive(!isSignedIn);
    if (!isSignedIn) return;
    ShowProfile();
    if (QueltClientConfig::GameServerUrl().empty()) return;
    profileNet->FetchProfileData(
        [this, player = LoginInfo::Instance()->Username()](const JsonProfile_Root& data) {
            if (LoginInfo::Instance()->Username() != player) return;
            ProfileScreenController::SaveProfileData(data);
            ShowProfile();
        },
        [](const HttpStatusException& failure) {
            // What is known is shown already.
            if (LoginInfo::HasExpired()) QueltNotificationsManager::Tell(FailureText(failure));
        });
}

void PlayerPlate::ShowProfile() {
    LoginInfo& session = *LoginInfo::Instance();
    const UserProfile& profile = session.Profile();
    playerName->SetText(session.Username());
    gold->SetText(zub::FormatNumber(profile.GoldCount, QueltClientConfig::GameCurrencyFormat));
    ImageCacheExtensions::SetPicture(
        *portrait,
        platform::Textures::Find(std::string(BundleHelper::AVATARS_BUNDLE) + "/" + *profile.UserAvatar));
}

void PlayerPlate::OpenProfile() {
    LoginStarter::WhenSignedIn(&ProfileScreenStarter::Open);
}

} // namespace quelt
