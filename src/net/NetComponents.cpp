#include "net/NetComponents.h"

#include "net/www/ZubNetwork.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterNetComponents() {
    using platform::ClassOf;
    platform::ComponentFactory::Add({
        ClassOf<ZubNetwork>(),
    });
}

} // namespace quelt
