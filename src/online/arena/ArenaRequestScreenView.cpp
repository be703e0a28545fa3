#include "online/arena/ArenaRequestScreenView.h"

#include "client/LoginInfo.h"
#include "foundation/Format.h"
#include "foundation/Text.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/Button.h"
#include "platform/ui/Caption.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "screens/social/LeaderboardsScreenStart.h"
#include "shell/bundles/AssetBundle.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundlesFactory.h"
#include "shell/bundles/ImageCacheExtensions.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/NavigatePopup.h"
#include "uikit/input/FlexEvents.h"

namespace quelt {

using This = ArenaRequestScreenView;
using platform::Required;
using platform::Sprite;
using zub::Field;

namespace {

const zub::Member members[] = {
    Required(Field<&This::content>("content")),
    Required(Field<&This::descriptionText>("descriptionText")),
    Required(Field<&This::expansionsText>("expansionsText")),
    Required(Field<&This::statistics>("statistics")),
    Required(Field<&This::statisticsText>("statisticsText")),
    Required(Field<&This::prizesContainer>("prizesContainer")),
    Required(Field<&This::prizePrefab>("prizePrefab")),
    Required(Field<&This::mainButton>("mainButton")),
    Required(Field<&This::deckButton>("deckButton")),
    Required(Field<&This::leaderboardButton>("leaderboardButton")),
    Required(Field<&This::avatarImage>("avatarImage")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::navigatePopup>("navigatePopup")),
};

// Any other kind keeps the template's picture.
const char* pictureOf(const std::string& prize) {
    return prize == "gold" ? "rewards/coins" : prize == "randomFoil" ? "rewards/foils" : nullptr;
}

const char* iconOf(OnlineGameType format) {
    if (format == OnlineGameType::none) return "icons/cycle";
    return format == OnlineGameType::GloamDraft ? "icons/card-exchange" : "icons/crossed-swords";
}

} // namespace

const zub::MemberTable This::Members{"ArenaRequestScreenView", &Component::Members, members};

void This::OnWake() {
    content->SetActive(false);
    FlexEvents::SetAction(leaderboardButton->OnClick,
                          [] { LeaderboardsScreenStart::Open(LeaderboardType::Arena); });
}

void This::LoadAvatar(Action onReady) {
    bundles_ = BundlesFactory::CreateStreamingAssetsCache(*this);
    const auto show = [this, onReady = std::move(onReady)] {
        const std::string avatar = LoginInfo::Instance()->Profile().UserAvatar.value_or("");
        ImageCacheExtensions::SetPicture(
            *avatarImage,
            bundles_->GetBundle(BundleHelper::AVATARS_BUNDLE)->LoadAsset<platform::Texture>(avatar));
        onReady();
    };
    const auto fail = [this](const auto&...) {
        infoPopup->Show({.header = "Error loading bundles",
                         .text = "Cant load avatars bundle",
                         .button1Text = "OK",
                         .button1Click = [] { Nav2Manager::Instance()->PopScreen(); }});
    };
    StartRoutine(bundles_->PreloadBundlesAsync(*this, show, fail, {BundleHelper::AVATARS_BUNDLE}));
}

void This::Setup(const ArenaRequestScreenViewModel& model) {
    locks_.clear();
    if (model.IsLoading) {
        for (const auto& button : {mainButton, deckButton, leaderboardButton})
            locks_.push_back(button->Lock());
        return;
    }
    descriptionText->SetText(platform::RichText::Escape(model.Message));
    if (content->IsActive() && mainButton->Owner().Need<platform::Caption>().Text() != model.ButtonText) {
        constexpr double doubleClick = 0.5;
        pause_ = mainButton->Lock();
        Schedule(doubleClick, [this] { pause_.reset(); });
    }
    mainButton->SetText(model.ButtonText);
    mainButton->Owner().Need<platform::Caption>().SetIcon(Sprite::Need(iconOf(model.ArenaFormat)));
    mainButton->SetInteractable(static_cast<bool>(model.ButtonClickHandler));
    FlexEvents::SetAction(mainButton->OnClick, model.ButtonClickHandler);
    deckButton->Owner().SetActive(model.ShowDeckButton);
    deckButton->SetText(model.DeckButtonText);
    FlexEvents::SetAction(deckButton->OnClick, model.DeckClickHandler);

    prizesContainer->DestroyChildren();
    for (const std::string& prize : model.Prizes) {
        const Handle<platform::Object> picture = platform::Copy(prizePrefab, prizesContainer);
        if (const char* name = pictureOf(prize))
            picture->Child("Picture")->Need<platform::Image>().SetSprite(Sprite::Need(name));
    }
    std::string expansions;
    for (const std::string& expansion : model.Expansions) expansions += expansion + ' ';
    expansionsText->SetText(expansions);
    statisticsText->SetText(zub::Format("{0}\n{1}\n{2}", model.PlayerTotalWins, model.PlayerLongestStreak,
                                        model.PlayerCurrentRun));
    statistics->SetActive(model.ArenaFormat != OnlineGameType::none);
    content->SetActive(true);
}

void This::ShowInfoBox(const std::string& text, int screensToPop) {
    infoPopup->Show({.text = text, .button1Text = "Back", .button1Click = [screensToPop] {
                         Nav2Manager::Instance()->PopScreens(screensToPop);
                     }});
}

void This::ShowNavigatePopup(const std::string& description, const std::string& buttonText, Action navigate,
                             Action cancel) {
    navigatePopup->cancelButton->Owner().SetActive(static_cast<bool>(cancel));
    navigatePopup->Setup(description, buttonText, std::move(navigate), std::move(cancel));
}

} // namespace quelt
