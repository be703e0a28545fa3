/*
 * Lays a cover over a mission screen while its contents change, and loads the cutscene pictures.
 * The cover is opaque from the start, so a derived screen has to call Uncover when its contents
 * are ready. HideDescription locks the screen, closes the cover and then runs the next step; the
 * lock is held until Uncover gives it back.
 */
#include "campaign/missions/CampaignScreen.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/Tween.h"
#include "platform/core/TextResources.h"
#include "platform/ui/CanvasGroup.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundlesFactory.h"
#include "shell/nav/Nav2Screen.h"

namespace quelt {

using platform::CanvasGroup;
using platform::Required;
using zub::Field;

namespace {

constexpr double coverSeconds = 0.5;

const zub::Member members[] = {
    Required(Field<&CampaignScreen::screen>("screen")),
    Required(Field<&CampaignScreen::inactiveCG>("inactiveCG")),
};

void fade(CanvasGroup& cover, float alpha, std::function<void()> then = {}) {
    // A fade still running would go on changing the same alpha, so it is ended first.
    platform::Tweens::Kill(cover);
    platform::Animate(platform::Change(cover, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha),
                      coverSeconds, {.OnEnd = std::move(then)});
}

} // namespace

const zub::MemberTable CampaignScreen::Members{"CampaignScreen", &Component::Members, members};

void CampaignScreen::OnWake() {
    inactiveCG->SetAlpha(1);
}

void CampaignScreen::PrepareAssets(Action onLoaded, Action onError) {
    StartRoutine(PrepareImageCache(std::move(onLoaded), [this, onError = std::move(onError)] {
        // The cover would hide the error message; after success it stays until Uncover.
        fade(*inactiveCG, 0);
        onError();
    }));
}

zub::Routine CampaignScreen::PrepareImageCache(Action onLoaded, Action onError) {
    imageCache = BundlesFactory::CreateStreamingAssetsCache(*this);
    const auto failed = [onError = std::move(onError)](const auto&...) { onError(); };
    zub::Routine preload =
        imageCache->PreloadBundlesAsync(*this, {}, failed, {BundleHelper::CAMPAIGNCUTSCENES_BUNDLE});
    co_await preload;
    onLoaded();
}

std::string CampaignScreen::CutScene(const std::string& image) {
    const std::string name = "cutscenes/" + image;
    // Looked up with "templates/" in front but returned without it: "bridge" is sought as
    // "templates/cutscenes/bridge" and gives "cutscenes/bridge".
    return platform::SceneManager::Current().Texts().Exists("templates/" + name) ? name : "";
}

void CampaignScreen::HideDescription(Action then) {
    lock_ = screen->Owner().GetOrAdd<CanvasGroup>()->Lock();
    isClosing_ = true;
    fade(*inactiveCG, 1, [this, then = std::move(then)] {
        // Cleared before the next step runs, because that step may show a new page and call
        // Uncover at once.
        isClosing_ = false;
        if (then) then();
    });
}

void CampaignScreen::Uncover() {
    // Whoever was in haste has gone on without the picture.
    if (isClosing_) return;
    lock_ = {};
    fade(*inactiveCG, 0);
}

} // namespace quelt
