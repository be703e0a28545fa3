/*
 * Picks a backdrop scene by quality level and loads it beside the others unless it is already
 * present or on its way. The last request is kept in variables shared by all loaders, so a second
 * loader that starts during a load doesn't ask for the same scene again.
 */
#include "shell/nav/BackdropLoader.h"

#include "platform/core/Quality.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/nav/BackdropScreen.h"

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&BackdropLoader::BackdropLevel>("BackdropLevel"),
    Field<&BackdropLoader::LowQualityBackdropLevel>("LowQualityBackdropLevel"),
    Field<&BackdropLoader::MinQualityLevelForHightQuality>("MinQualityLevelForHightQuality"),
};

// The one that was asked for last.
std::string comingName;
// Weak, so a change that nobody holds any more counts as not coming.
std::weak_ptr<platform::SceneChange> coming;

bool isComing(const std::string& name) {
    const auto change = coming.lock();
    return change && !change->IsDone() && comingName == name;
}

} // namespace

const zub::MemberTable BackdropLoader::Members{"BackdropLoader", &Component::Members, members};

void BackdropLoader::OnStart() {
    // The limit itself counts as high: with a limit of 2, level 1 gets LowQualityBackdropLevel and
    // level 2 gets BackdropLevel.
    const bool isLow = platform::Quality::Level() < MinQualityLevelForHightQuality;
    const std::string& wanted = isLow ? LowQualityBackdropLevel : BackdropLevel;
    const platform::Handle<BackdropScreen> present = BackdropScreen::FindBackdrop();
    if ((present && present->SceneName() == wanted) || isComing(wanted)) return;
    platform::SceneManager& scenes = platform::SceneManager::Current();
    // The old backdrop is found through its component, and its whole scene goes, not just that
    // object.
    if (present) scenes.Unload(present->Owner().GetScene());
    coming = scenes.LoadBeside(wanted);
    comingName = wanted;
}

} // namespace quelt
