/*
 * Puts a backdrop scene behind everything else, starts its music and takes the scene away on
 * request. The fades finish at once whatever time they are given, so unloading follows without a
 * wait.
 */
#include "shell/nav/BackdropScreen.h"

#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Canvas.h"
#include "shell/audio/MusicMan.h"
#include "shell/bundles/BundleHelper.h"

#include <limits>

namespace quelt {

const zub::MemberTable BackdropScreen::Members{"BackdropScreen", &Component::Members};

void BackdropScreen::OnWake() {
    // No canvas can have a lower order than the smallest int.
    for (const auto& canvas : Owner().AllInChildren<platform::Canvas>(platform::Search::All))
        canvas->Order = std::numeric_limits<int>::min();
    if (const auto music = platform::Find<MusicMan>()) music->SetPlayList(BundleHelper::MUSIC_BUNDLE);
}

zub::Routine BackdropScreen::FadeOut(float) {
    co_return;
}
zub::Routine BackdropScreen::FadeIn(float) {
    co_return;
}

std::string BackdropScreen::SceneName() const {
    return Owner().GetScene().Name();
}

platform::Handle<BackdropScreen> BackdropScreen::FindBackdrop() {
    return platform::Find<BackdropScreen>();
}

zub::Routine BackdropScreen::UnloadBackdropRoutine(float fadeTime, bool unloadScene,
                                                   std::function<void()> onComplete) {
    // Fetched before the first wait, while Owner() can still be used. After the fade the routine
    // works only with this handle and its own copies of the parameters, so onComplete can run even
    // when the unloading has removed this component.
    const platform::Handle<platform::Scene> scene = Owner().GetScene();
    zub::Routine fade = FadeOut(fadeTime);
    co_await fade;
    // From here on this component may be gone.
    if (unloadScene && scene) co_await platform::SceneManager::Current().Unload(scene);
    if (onComplete) onComplete();
}

} // namespace quelt
