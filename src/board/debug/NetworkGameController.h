#pragma once

#include "board/debug/GameController.h"

namespace quelt {

// Goes on with a game from any state, at the seat of whoever is signed in:
//
//     game.Setup(state);
//     game.RegisterView(view);
//     game.StartGame();
//     game.InitUi();
//     game.SetInputMode();
class NetworkGameController : public GameController {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // A move failed: this game and the server's may differ now.
    std::function<void(std::exception_ptr)> OnNetworkAbnormalState;

    void Setup(const GameState& state);
    void StartGame() override { GameStarted(); } // it has begun already
    using BoardGame::RegisterView;
    void InitUi() { BoardGame::InitUi(GameContext(State())); }
    void SetInputMode() { HandleInputMode(); }

protected:
    void OnAbnormalState(std::exception_ptr error) override;
};

} // namespace quelt
