#include "app/Components.h"

#include "app/table/TableComponents.h"
#include "board/cards/BoardCardComponents.h"
#include "board/flow/BoardFlow.h"
#include "board/input/BoardInputComponents.h"
#include "board/ui/BoardSurroundings.h"
#include "client/ClientComponents.h"
#include "gamecontrol/GameControlComponents.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/Widgets.h"
#include "platform/world/World.h"
#include "screens/ScreenComponents.h"
#include "shell/ShellComponents.h"
#include "uikit/anim/AnimComponents.h"
#include "uikit/cards/CardComponents.h"
#include "uikit/input/InputComponents.h"
#include "uikit/markup/MarkupComponents.h"

namespace quelt {

void RegisterComponents() {
    platform::RegisterWorld();
    platform::RegisterWidgets();
    platform::RegisterSound();
    RegisterClientComponents();
    RegisterAnimComponents();
    RegisterCardComponents();
    RegisterInputComponents();
    RegisterMarkupComponents();
    RegisterShellComponents();
    RegisterBoardFlow();
    RegisterBoardCards();
    RegisterBoardInput();
    RegisterBoardSurroundings();
    RegisterTable();
    RegisterScreens();
    RegisterGameControlComponents();
}

} // namespace quelt
