/*
 * Handles each scene load by looking up the scene's name in neverSleepSceneNames and holding or
 * dropping one ScreenAwake to match. The scene loaded last decides, even if a listed one is still
 * open.
 */
#include "shell/device/ScreenSleepController.h"

#include "foundation/Logging.h"
#include "platform/core/scene/SceneManager.h"

namespace quelt {

namespace {

const zub::Member members[] = {
    zub::Field<&ScreenSleepController::neverSleepSceneNames>("neverSleepSceneNames")};

} // namespace

const zub::MemberTable ScreenSleepController::Members{"ScreenSleepController", nullptr, members};

void ScreenSleepController::OnLoaded() {
    platform::SceneManager::Current().SceneLoaded.Add(
        [this, life = std::weak_ptr(life_)](platform::Handle<platform::Scene> scene) {
            if (!life.expired()) OnSceneLoaded(scene->Name());
        });
}

void ScreenSleepController::OnSceneLoaded(const std::string& name) {
    const auto& names = neverSleepSceneNames;
    const bool maySleep = std::find(names.begin(), names.end(), name) == names.end();
    // A filled awake_ means the screen is held awake. Held and not allowed to sleep, or not held
    // and allowed, already fits, so nothing is logged or changed.
    if (awake_.has_value() != maySleep) return;
    zub::ZubLogger::Log(std::string("Changing screen sleep timeout to:") +
                        (maySleep ? "Default System Setting" : "Never Sleep"));
    if (maySleep)
        awake_.reset();
    else
        awake_.emplace();
}

} // namespace quelt
