#include "app/Components.h"

#include "app/table/TableComponents.h"
#include "board/BoardComponents.h"
#include "campaign/CampaignComponents.h"
#include "campaign/tutorial/TutorialComponents.h"
#include "client/ClientComponents.h"
#include "devtools/DevtoolsComponents.h"
#include "gamecontrol/GameControlComponents.h"
#include "net/NetComponents.h"
#include "online/OnlineComponents.h"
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
    RegisterNetComponents();
    RegisterBoard();
    RegisterTable();
    RegisterScreens();
    RegisterGameControlComponents();
    RegisterTutorials();
    RegisterCampaign();
    RegisterOnlineComponents();
    RegisterDevtools();
}

} // namespace quelt
