/*
 * Gives the component factory the classes of the developer tools, in three lists: console and
 * overlay, the Lua and online tests, and small test pieces. A scene that uses one of them needs
 * this call made before it is loaded, and a new tool needs a place in one of the lists.
 */
#include "devtools/DevtoolsComponents.h"

#include "devtools/console/BattleboardConsole.h"
#include "devtools/console/Console.h"
#include "devtools/console/DefaultConsoleCommands.h"
#include "devtools/console/LobbyConsole.h"
#include "devtools/luatest/LuaPage.h"
#include "devtools/onlinetest/OnlineTestController.h"
#include "devtools/overlay/ConsoleToggle.h"
#include "devtools/overlay/Indicators.h"
#include "devtools/overlay/OverlayManager.h"
#include "devtools/overlay/QueltOverlayView.h"
#include "devtools/pieces/TestPieces.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterDevtools() {
    using platform::ClassOf;
    // LobbyConsole and BattleboardConsole are listed beside Console because it only passes lines
    // on and knows no commands itself.
    platform::ComponentFactory::Add({ClassOf<OverlayManager>(), ClassOf<QueltOverlayView>(),
                                     ClassOf<ConsoleToggle>(), ClassOf<ConsoleIconSwitcher>(),
                                     ClassOf<RAMIndicator>(), ClassOf<FrameCounter>(), ClassOf<DebugText>(),
                                     ClassOf<zub::diag::Console>(), ClassOf<DefaultConsoleCommands>(),
                                     ClassOf<LobbyConsole>(), ClassOf<BattleboardConsole>()});
    platform::ComponentFactory::Add({ClassOf<zub::luatest::LuaPage>(),
                                     ClassOf<zub::luatest::QueltLuaTestExtension>(),
                                     ClassOf<OnlineTestController>()});
    platform::ComponentFactory::Add(
        {ClassOf<Startup>(), ClassOf<TestQuestsTile>(), ClassOf<ZubNetworkTestScript>()});
}

} // namespace quelt
