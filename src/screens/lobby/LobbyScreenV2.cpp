#include "screens/lobby/LobbyScreenV2.h"

#include "campaign/missions/CampaignSelectScreen.h"
#include "client/LuaTest.h"
#include "client/QueltClientConfig.h"
#include "client/QueltPlayerPrefs.h"
#include "gamecontrol/GameStarter.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/Object.h"
#include "screens/decklists/ListDecksStarter.h"
#include "screens/gallery/CardGalleryScreenStarter.h"
#include "screens/store/GoldStoreStart.h"
#include "shell/nav/BackdropFader.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/widgets/CanvasGroupFadeIn.h"

using platform::Operation;
using platform::Required;
using zub::Field;

namespace quelt {

namespace {

using This = LobbyScreenV2;

const zub::Member members[] = {
    Required(Field<&This::screen>("screen")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::fader>("fader")),
    Required(Field<&This::cgFader>("cgFader")),
    Field<&This::storeGlow>("storeGlow"),
    Operation<&This::OnlinePlayClick>("OnlinePlayClick"),
    Operation<&This::VsAiClick>("VsAiClick"),
    Operation<&This::CampaignClick>("CampaignClick"),
    Operation<&This::TutorialClick>("TutorialClick"),
    Operation<&This::DeckBuilderClick>("DeckBuilderClick"),
    Operation<&This::CardGalleryClick>("CardGalleryClick"),
    Operation<&This::SettingsClick>("SettingsClick"),
    Operation<&This::StoreClick>("StoreClick"),
    Operation<&This::QuitClick>("QuitClick"),
};

} // namespace

const zub::MemberTable LobbyScreenV2::Members{"LobbyScreenV2", &Component::Members, members};

void LobbyScreenV2::OnStart() {
    if (storeGlow) storeGlow->SetActive(QueltClientConfig::HighlightStore());
    // Who is here for the very first time is asked there whether to learn the game.
    if (QueltPlayerPrefs::IsFirstTime.Value()) TutorialClick();
    zub::luatest::LuaTest::Trigger("LobbyScreen");
}

void LobbyScreenV2::OnlinePlayClick() {
    cgFader->FadeOut([] { PlayOnlineScreenStarter::Open(0); });
}

void LobbyScreenV2::VsAiClick() {
    GameStarter::ResumeGameIfNeeded(infoPopup, "Do not resume", [this] { Push("VSAITest"); });
}

void LobbyScreenV2::CampaignClick() {
    fader->FadeOut([] { CampaignSelectScreen::Open(0); });
}

void LobbyScreenV2::TutorialClick() {
    Push("TutorialScreen");
}

void LobbyScreenV2::DeckBuilderClick() {
    cgFader->FadeOut([] {
        ListDecksDetails details;
        details.AllowEdit = true;
        ListDecksStarter::Open(details);
    });
}

void LobbyScreenV2::CardGalleryClick() {
    cgFader->FadeOut([] { CardGalleryScreenStarter::Open(0); });
}

void LobbyScreenV2::SettingsClick() {
    Push("SettingsScreen");
}

void LobbyScreenV2::StoreClick() {
    GoldStoreStart::Open(PageType::ItemsMain);
}

void LobbyScreenV2::Push(const char* scene) {
    fader->FadeOut([this, scene] { screen->PushScreen(scene); });
}

void LobbyScreenV2::QuitClick() {
    // A click that came just before some news must not take their place.
    if (infoPopup->Owner().IsActive()) return;
    infoPopup->Show({.text = "Are you sure you want to quit the game?",
                     .button1Text = "No",
                     .button2Text = "Yes",
                     .button2Click = [] { platform::FrameLoop::Current().Quit(); }});
}

} // namespace quelt
