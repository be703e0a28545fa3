#include "shell/ShellComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "shell/audio/CardSoundManager.h"
#include "shell/audio/MusicController.h"
#include "shell/audio/MusicMan.h"
#include "shell/audio/Narrator.h"
#include "shell/bundles/BundleLoader.h"
#include "shell/bundles/PrefabPreloader.h"
#include "shell/device/BatteryLevel.h"
#include "shell/device/BehaviorEnabler.h"
#include "shell/device/CameraZoom.h"
#include "shell/device/NextGameButtonManager.h"
#include "shell/device/PlatformSpecificObject.h"
#include "shell/device/SafeAreaHelper.h"
#include "shell/device/ScreenSleepController.h"
#include "shell/device/SelfDestruct.h"
#include "shell/device/SiblingIndex.h"

namespace quelt {

using platform::ClassOf;
using platform::ComponentFactory;

void RegisterShellComponents() {
    // Sound and bundles.
    ComponentFactory::Add({ClassOf<MusicMan>(), ClassOf<MusicController>(), ClassOf<Narrator>(),
                           ClassOf<CardSoundManager>(), ClassOf<BundleLoader>(), ClassOf<PrefabPreloader>()});
    // The device and its screen.
    ComponentFactory::Add({ClassOf<BatteryLevel>(), ClassOf<BehaviorEnabler>(), ClassOf<CameraZoom>(),
                           ClassOf<NextGameButtonManager>(), ClassOf<PlatformSpecificObject>(),
                           ClassOf<SafeAreaHelper>(), ClassOf<SelfDestruct>(), ClassOf<SiblingIndex>()});
    platform::SharedAsset::Register({platform::SharedAsset::ClassOf<ScreenSleepController>()});
}

} // namespace quelt
