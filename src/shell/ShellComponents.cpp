#include "shell/ShellComponents.h"

#include "platform/core/scene/ComponentFactory.h"
#include "shell/audio/CardSoundManager.h"
#include "shell/audio/MusicController.h"
#include "shell/audio/MusicMan.h"
#include "shell/audio/Narrator.h"
#include "shell/bundles/BundleLoader.h"
#include "shell/bundles/PrefabPreloader.h"

namespace quelt {

using platform::ClassOf;
using platform::ComponentFactory;

void RegisterShellComponents() {
    // Sound and bundles.
    ComponentFactory::Add({ClassOf<MusicMan>(), ClassOf<MusicController>(), ClassOf<Narrator>(),
                           ClassOf<CardSoundManager>(), ClassOf<BundleLoader>(), ClassOf<PrefabPreloader>()});
}

} // namespace quelt
