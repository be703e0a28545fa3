/*
 * Sets up a game from an existing state instead of starting a new one, and passes failed moves on
 * to a callback.
 */
#include "board/debug/NetworkGameController.h"

#include "client/LoginInfo.h"
#include "engine/Scenario.h"

namespace quelt {

using namespace QueltServerCore;

const zub::MemberTable NetworkGameController::Members{"NetworkGameController", &GameController::Members, {}};

void NetworkGameController::Setup(const GameState& state) {
    StartBattleboardDetails details({state, {}, ""});
    // Whoever isn't player 0 gets seat 1, with no check that the id is player 1's.
    details.localPlayerId = state.GetPlayer(0).NetId() == LoginInfo::Instance()->UserId() ? 0 : 1;
    details.CardDB = CardLibrary(state.Config().XmlLoader).Database;
    SetUp(std::move(details));
}

void NetworkGameController::OnAbnormalState(std::exception_ptr error) {
    // Reported first, so the record exists whatever the callback does.
    GameController::OnAbnormalState(error);
    if (OnNetworkAbnormalState) OnNetworkAbnormalState(error);
}

} // namespace quelt
