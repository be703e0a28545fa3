#include "screens/profile/ProfileScreenController.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Format.h"
#include "net/www/DoNetworkScreen.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"
#include "net/www/HttpStatusException.h"
#include "screens/profile/CosmeticsSelectionScreenStart.h"
#include "screens/store/GoldStoreStart.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

namespace {

// This screen is gone when the names arrive.
auto openSelection(CosmeticsType type) {
    return [type](const DoNetworkScreen::Names& owned) { CosmeticsSelectionScreenStart::Open(owned, type); };
}

} // namespace

void ProfileScreenController::Startup(IProfileScreenView& view, IProfileScreenNet& net) {
    view_ = view;
    net_ = net;
    view_->SetupProfileInfo({.IsLoading = true, .ShouldHideView = true});
    net_->FetchProfileData([this](const JsonProfile_Root& data) { SetProfileData(data); },
                           [this](const HttpStatusException& failure) { TellFailure(failure); });
}

void ProfileScreenController::TellFailure(const HttpStatusException& failure) {
    view_->SetupProfileInfo({.ShouldHideView = true});
    view_->ShowProfilePopup(
        FailureMessage(FailureText(failure), {"Reload", [this] { Startup(*view_, *net_); }}));
}

void ProfileScreenController::SetProfileData(const JsonProfile_Root& data) {
    const JsonProfile_Profile& profile = data.Profile.value();
    const auto amount = [](int count) {
        return zub::FormatNumber(count, QueltClientConfig::GameCurrencyFormat);
    };
    ProfileInfoVM info;
    info.ScreenName = "Profile: " + profile.UserName;
    info.AvatarImage = data.Avatar;
    info.BattleboardImage = data.Battleboard;
    info.OnAvatarClick = [](const Nav2Screen& current) {
        DoNetworkScreen::GetAvatars(current, openSelection(CosmeticsType::Avatars));
    };
    info.OnBattleboardClick = [](const Nav2Screen& current) {
        DoNetworkScreen::GetBattleboards(current, openSelection(CosmeticsType::Playmats));
    };
    info.CountGems = amount(profile.GemsCount);
    info.CountGold = amount(profile.GoldCount);
    info.GoldTicketsCount = profile.GoldenTicketsCount;
    info.OnStoreClick = [] { GoldStoreStart::Open(PageType::ItemsMain); };
    info.OnLogoutClick = [this] {
        view_->ShowScreenPopup({.text = LOG_OUT_CONFIRMATION_TEXT,
                                .button1Text = "No",
                                .button2Text = "Yes",
                                .button2Click = &LogOut});
    };
    info.ConstructedLevelTxt = zub::Format("Constructed\nlevel {0}", profile.ConstructedLevel);
    info.DDLevelTxt = zub::Format("GloamDraft\nlevel {0}", profile.DraftLevel);
    info.R30LevelTxt = zub::Format("Random30\nlevel {0}", profile.RandomLevel);
    info.ConstructedProgress = {profile.ConstructedProgress, profile.ConstructedLevel + 1};
    info.DDProgress = {profile.DraftProgress, profile.DraftLevel + 1};
    info.R30Progress = {profile.RandomProgress, profile.RandomLevel + 1};
    SaveProfileData(data);
    view_->SetupProfileInfo(info);
}

void ProfileScreenController::SaveProfileData(const JsonProfile_Root& data) {
    const JsonProfile_Profile& told = data.Profile.value();
    UserProfile profile;
    profile.UserId = told.UserID;
    profile.UserName = told.UserName;
    profile.UserAvatar = data.Avatar;
    profile.UserPlaymat = data.Battleboard;
    profile.ConstructedLevel = told.ConstructedLevel;
    profile.ConstructedStreak = told.ConstructedStreak;
    profile.DraftLevel = told.DraftLevel;
    profile.DraftStreak = told.DraftStreak;
    profile.RandomLevel = told.RandomLevel;
    profile.RandomStreak = told.RandomStreak;
    profile.GemsCount = told.GemsCount;
    profile.GoldCount = told.GoldCount;
    profile.GoldenTicketsCount = told.GoldenTicketsCount;
    profile.DeckSlotCount = told.DeckSlotCount;
    LoginInfo::Instance()->SetProfile(std::move(profile));
}

void ProfileScreenController::LogOut() {
    LoginInfo::Instance()->RecordLogout();
    Nav2Manager::Instance()->PopUntil("LobbyScreen");
}

} // namespace quelt
