/*
 * Hands the board's component classes to the component factory in a single call.
 */
#include "board/flow/BoardFlow.h"

#include "board/Battleboard.h"
#include "board/flow/BoardShape.h"
#include "board/flow/InternalGameController.h"
#include "board/input/InputModesManager.h"
#include "board/input/TurnPhaseManager.h"
#include "board/RecordedGame.h"
#include "board/ui/BbTimer.h"
#include "board/ui/CardViewPanel.h"
#include "board/ui/GameLogPopup.h"
#include "platform/core/scene/ComponentFactory.h"

namespace quelt {

void RegisterBoardFlow() {
    using platform::ClassOf;
    // The factory gets class descriptors, not instances, so nothing of the board is created here.
    // A class left out of the list is not registered by this function.
    platform::ComponentFactory::Add(
        {ClassOf<Battleboard>(), ClassOf<BoardShape>(), ClassOf<RecordedGame>(), ClassOf<InputModesManager>(),
         ClassOf<TurnPhaseManager>(), ClassOf<GameLogPopup>(), ClassOf<GameLogListElementManager>(),
         ClassOf<CardViewPanel>(), ClassOf<BbTimer>(), ClassOf<BattleboardTimerManager>()});
}

} // namespace quelt
