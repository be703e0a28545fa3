#include "board/BoardComponents.h"

#include "board/Battleboard.h"
#include "board/cards/BoardCardComponents.h"
#include "board/debug/AIDebugCardActionsManager.h"
#include "board/debug/AIDebugCardActionsPanel.h"
#include "board/debug/AIDebugInput.h"
#include "board/debug/AiScriptedGameController.h"
#include "board/debug/NetworkGameController.h"
#include "board/flow/BoardShape.h"
#include "board/flow/InternalGameController.h"
#include "board/input/BoardInputComponents.h"
#include "board/input/InputModesManager.h"
#include "board/input/TurnPhaseManager.h"
#include "board/RecordedGame.h"
#include "board/ui/BbTimer.h"
#include "board/ui/BoardSurroundings.h"
#include "board/ui/CardViewPanel.h"
#include "board/ui/GameLogPopup.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterBoard() {
    RegisterBoardCards();
    RegisterBoardInput();
    RegisterBoardSurroundings();
    using platform::ClassOf;
    platform::ComponentFactory::Add(
        {ClassOf<Battleboard>(), ClassOf<BoardShape>(), ClassOf<RecordedGame>(), ClassOf<InputModesManager>(),
         ClassOf<TurnPhaseManager>(), ClassOf<GameLogPopup>(), ClassOf<GameLogListElementManager>(),
         ClassOf<CardViewPanel>(), ClassOf<BbTimer>(), ClassOf<BattleboardTimerManager>()});
    // For developers.
    platform::ComponentFactory::Add({ClassOf<AiScriptedGameController>(), ClassOf<NetworkGameController>(),
                                     ClassOf<AIDebugInput>(), ClassOf<AIDebugCardActionsManager>(),
                                     ClassOf<AIDebugCardActionsPanel>()});
}

} // namespace quelt
