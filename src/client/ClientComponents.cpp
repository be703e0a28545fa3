#include "client/ClientComponents.h"

#include "client/ConsoleInput.h"
#include "client/LoginInfo.h"
#include "client/PrefEnabler.h"
#include "client/QueltPlayerPrefs.h"
#include "client/WwwCallSettings.h"
#include "client/ZubVersionNumberDisplay.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterClientComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({ClassOf<LoginInfo>(), ClassOf<zub::diag::ConsoleInput>(),
                                     ClassOf<PrefEnabler>(), ClassOf<QueltPlayerPrefs>(),
                                     ClassOf<ZubVersionNumberDisplay>()});
    using platform::SharedAsset;
    SharedAsset::Register({SharedAsset::ClassOf<WwwCallSettings>(), SharedAsset::ClassOf<WwwQueltSettings>(),
                           SharedAsset::ClassOf<WwwQueltNotifySettings>()});
}

} // namespace quelt
