#include "devtools/DevtoolsComponents.h"

#include "devtools/luatest/LuaPage.h"
#include "devtools/onlinetest/OnlineTestController.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterDevtools() {
    using platform::ClassOf;
    platform::ComponentFactory::Add(
        {ClassOf<zub::luatest::LuaPage>(), ClassOf<zub::luatest::QueltLuaTestExtension>(), ClassOf<OnlineTestController>()});
}

} // namespace quelt
