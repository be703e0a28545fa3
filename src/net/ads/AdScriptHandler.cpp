/*
 * Shows one ad at a time on a fading panel and handles the link "#tournaments" within the game.
 * ShowAd and HideAd switch the panel between taking input and being locked, while FilterAds and
 * HandleCustomAd decide whether that link can be offered and what a click on it opens.
 */
#include "net/ads/AdScriptHandler.h"

#include "foundation/Logging.h"
#include "net/login/LoginStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Tween.h"
#include "platform/core/TextResources.h"
#include "platform/drawing/RichText.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextGraphic.h"
#include "shell/nav/Nav2Manager.h"

using platform::CanvasGroup;
using zub::ZubLogger;

namespace quelt {

namespace {

using Self = AdScriptHandler;
using platform::Operation;
using zub::Field;

const zub::Member members[] = {
    Field<&Self::FadeInTime>("FadeInTime"),
    Field<&Self::FadeOutTime>("FadeOutTime"),
    Field<&Self::adHolder>("adHolder"),
    Field<&Self::adImage>("adImage"),
    Field<&Self::title>("title"),
    Field<&Self::description>("description"),
    Operation<&Self::ShowAd>("ShowAd"),
    Operation<&Self::HideAd>("HideAd"),
    Operation<&Self::FilterAds>("FilterAds"),
    Operation<&Self::HandleCustomAd>("HandleCustomAd"),
};

constexpr const char* tournamentsLink = "#tournaments";
constexpr const char* tournamentsScreen = "TournamentSelection";

void openTournaments() {
    Nav2Manager::Instance()->PushScreen(tournamentsScreen);
}

} // namespace

const zub::MemberTable AdScriptHandler::Members{"AdScriptHandler", &Component::Members, members};

void AdScriptHandler::OnWake() {
    // No ad is up yet, so the panel stays locked until the first ShowAd.
    lock_ = adHolder->Lock();
}

void AdScriptHandler::ShowAd(AdPtr ad) {
    const bool hasPicture = ad->image != nullptr;
    // Set even when it is null, so that the former ad's picture does not stay.
    adImage->SetSprite(ad->image);
    adImage->Owner().SetActive(hasPicture);
    // A picture stands alone; the texts are emptied because they may still hold those of the
    // former ad.
    title->SetText(hasPicture ? "" : platform::RichText::Escape(ad->title));
    description->SetText(hasPicture ? "" : ad->description);
    adHolder->BlocksPointer = true;
    lock_ = {};
    FadeTo(1, FadeInTime);
}

void AdScriptHandler::HideAd() {
    // Input is shut off before the fade, so a panel that is still vanishing takes no clicks.
    adHolder->BlocksPointer = false;
    lock_ = adHolder->Lock();
    FadeTo(0, FadeOutTime);
}

void AdScriptHandler::FadeTo(float alpha, float seconds) {
    // Ends a fade that is still running; otherwise a HideAd soon after ShowAd would leave two
    // animations changing the same alpha.
    platform::Tweens::Kill(adHolder);
    platform::Animate(platform::Change(*adHolder, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha),
                      seconds);
}

void AdScriptHandler::FilterAds(AdPtr ad) {
    ZubLogger::Log("[AdScriptHandler] [FilterAds] url = " + ad->url);
    const platform::TextResources& texts = platform::SceneManager::Current().Texts();
    // Ads with other addresses keep their IsEnabled, which is true from the start.
    if (ad->url == tournamentsLink) ad->IsEnabled = texts.Exists(std::string("scenes/") + tournamentsScreen);
}

void AdScriptHandler::HandleCustomAd(AdPtr ad) {
    ZubLogger::Log("[AdScriptHandler] [HandleCustomAd] url = " + ad->url);
    if (ad->url == tournamentsLink) LoginStarter::WhenSignedIn(openTournaments);
}

} // namespace quelt
