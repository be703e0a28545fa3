/*
 * Swaps the scene that lies behind the screens. LoadBackdrop only queues a CrossFade, so each
 * looks for the present backdrop when its turn comes, not when it was asked for. The new scene is
 * loaded while the old still covers the view, then the old fades out and goes.
 */
#include "shell/nav/BackdropScreenCrossFade.h"

#include "platform/core/scene/SceneManager.h"
#include "shell/nav/BackdropScreen.h"

namespace quelt {

namespace {

const zub::Member members[] = {zub::Field<&BackdropScreenCrossFade::fadeTime>("fadeTime")};

} // namespace

const zub::MemberTable BackdropScreenCrossFade::Members{"BackdropScreenCrossFade", &Component::Members,
                                                        members};

void BackdropScreenCrossFade::LoadBackdrop(std::string backdrop, platform::Color color) {
    queue_.Add([this, backdrop = std::move(backdrop), color] { return CrossFade(backdrop, color); });
}

zub::Routine BackdropScreenCrossFade::CrossFade(std::string backdrop, platform::Color color) {
    const platform::Handle<BackdropScreen> before = BackdropScreen::FindBackdrop();
    if (before && before->SceneName() == backdrop) {
        before->ApplySettings(color);
        co_return;
    }
    co_await platform::SceneManager::Current().LoadBeside(backdrop);
    co_await zub::NextFrame();
    if (before) {
        zub::Routine unload = before->UnloadBackdropRoutine(fadeTime, true);
        co_await unload;
    }
    // Searched again after the old one is unloaded, so that the new one is found.
    const platform::Handle<BackdropScreen> now = BackdropScreen::FindBackdrop();
    if (!now) co_return;
    now->ApplySettings(color);
    // Not awaited: the queue goes on a frame later, while this fade still runs.
    StartRoutine(now->FadeIn(fadeTime));
    co_await zub::NextFrame();
}

} // namespace quelt
