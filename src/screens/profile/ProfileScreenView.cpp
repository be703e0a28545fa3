#include "screens/profile/ProfileScreenView.h"

#include "platform/drawing/Textures.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "screens/profile/ProfileLevel.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using platform::Required;
using platform::Textures;
using zub::Field;
using View = ProfileScreenView;

namespace {

const zub::Member members[] = {
    Required(Field<&View::contentRoot>("contentRoot")),
    Required(Field<&View::profileSpinner>("profileSpinner")),
    Required(Field<&View::screenName>("screenName")),
    Required(Field<&View::countGemsText>("countGemsText")),
    Required(Field<&View::countGoldText>("countGoldText")),
    Required(Field<&View::goldenTicketsText>("goldenTicketsText")),
    Required(Field<&View::goldenTickets>("goldenTickets")),
    Required(Field<&View::avatarImage>("avatarImage")),
    Required(Field<&View::battleboardImage>("battleboardImage")),
    Required(Field<&View::avatarButton>("avatarButton")),
    Required(Field<&View::battleboardButton>("battleboardButton")),
    Required(Field<&View::storeButton>("storeButton")),
    Required(Field<&View::logoutButton>("logoutButton")),
    Required(Field<&View::constructedLevel>("constructedLevel")),
    Required(Field<&View::DDLevel>("DDLevel")),
    Required(Field<&View::R30Level>("R30Level")),
    Required(Field<&View::infoPopup>("infoPopup")),
    Required(Field<&View::logoutPopup>("logoutPopup")),
    Required(Field<&View::screen>("screen")),
};

platform::TexturePtr pictureOf(const char* bundle, const std::string& name, const char* kind = "") {
    return name.empty() ? nullptr : Textures::Find(std::string(bundle) + "/" + name + kind);
}

} // namespace

const zub::MemberTable View::Members{"ProfileScreenView", &Component::Members, members};

void View::OnWake() {
    contentRoot->SetActive(false);
}

void View::SetupProfileInfo(const ProfileInfoVM& info) {
    profileSpinner->SetActive(info.IsLoading);
    contentRoot->SetActive(!info.ShouldHideView);
    if (info.ShouldHideView) return;
    screenName->SetText(info.ScreenName);
    ImageCacheExtensions::SetPicture(*avatarImage, pictureOf(BundleHelper::AVATARS_BUNDLE, info.AvatarImage));
    ImageCacheExtensions::SetPicture(
        *battleboardImage, pictureOf(BundleHelper::PLAYMATS_BUNDLE, info.BattleboardImage, "_wide"));
    countGemsText->SetText(info.CountGems);
    countGoldText->SetText(info.CountGold);
    goldenTicketsText->SetText(std::to_string(info.GoldTicketsCount));
    goldenTickets->SetActive(info.GoldTicketsCount > 0);
    FlexEvents::SetAction(avatarButton->OnClick, [this, act = info.OnAvatarClick] { act(*screen); });
    FlexEvents::SetAction(battleboardButton->OnClick,
                          [this, act = info.OnBattleboardClick] { act(*screen); });
    FlexEvents::SetAction(storeButton->OnClick, info.OnStoreClick);
    FlexEvents::SetAction(logoutButton->OnClick, info.OnLogoutClick);
    if (info.ConstructedProgress)
        constructedLevel->Setup(info.ConstructedLevelTxt, *info.ConstructedProgress);
    if (info.DDProgress) DDLevel->Setup(info.DDLevelTxt, *info.DDProgress);
    if (info.R30Progress) R30Level->Setup(info.R30LevelTxt, *info.R30Progress);
}

void View::ShowProfilePopup(PopupMessage message) {
    infoPopup->Ask(std::move(message));
}

void View::ShowScreenPopup(PopupMessage message) {
    logoutPopup->Show(std::move(message));
}

} // namespace quelt
