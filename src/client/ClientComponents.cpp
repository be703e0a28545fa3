#include "client/ClientComponents.h"

#include "client/LoginInfo.h"
#include "client/PrefEnabler.h"
#include "client/QueltPlayerPrefs.h"
#include "client/ZubVersionNumberDisplay.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterClientComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({ClassOf<LoginInfo>(), ClassOf<PrefEnabler>(),
                                     ClassOf<QueltPlayerPrefs>(), ClassOf<ZubVersionNumberDisplay>()});
}

} // namespace quelt
