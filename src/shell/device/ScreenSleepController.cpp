#include "shell/device/ScreenSleepController.h"

#include "foundation/Logging.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/device/ScreenSleep.h"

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

void ScreenSleepController::OnSceneLoaded(const std::string& name) const {
    const auto& names = neverSleepSceneNames;
    const bool maySleep = std::find(names.begin(), names.end(), name) == names.end();
    if (ScreenSleep::IsAllowed() == maySleep) return;
    zub::ZubLogger::Log(std::string("Changing screen sleep timeout to:") +
                        (maySleep ? "Default System Setting" : "Never Sleep"));
    ScreenSleep::SetAllowed(maySleep);
}

} // namespace quelt
