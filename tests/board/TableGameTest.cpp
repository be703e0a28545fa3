#include "support/RandomPlayer.h"
#include "TableFixture.h"

#include "ai/LegalMoves.h"

using namespace quelt;
using namespace platform;
using namespace QueltServerCore;

namespace {

class TableGameTest : public TableFixture {};

TEST_F(TableGameTest, Shots) {
    const char* env = std::getenv("QUELT_SHOTS");
    const int seed = std::getenv("SEED") ? atoi(std::getenv("SEED")) : 3;
    GameContext game = NewRandomGame(seed, GameType::AI);
    ViewManager views;
    views.RegisterView(game.State.GetPlayer(0), std::shared_ptr<IView>(&View, [](IView*) {}));
    PlayerData me = game.State.GetPlayerData(0, true), other = game.State.GetPlayerData(1, true);
    me.Avatar = "Stag";
    other.Avatar = "Knight";
    me.Playmat = "wild1";
    other.Playmat = "evil1";
    me.Name = "Marla";
    other.Name = "Corvane";
    View.Me = me;
    Table->InitUi(me, other);
    Finish();
    RandomPlayer random(seed);
    int shots = 0;
    const int every = std::getenv("EVERY") ? atoi(std::getenv("EVERY")) : 12;
    for (int i = 0; i < 400 && !game.State.GameEnded(); ++i) {
        GameContext next(game.State);
        const GameMovePtr move = random.NextMove(next);
        next = move->ProcessMove(next);
        for (const auto& action : next.Actions()) {
            if (dynamic_cast<const InitUiAction*>(action.get()) ||
                dynamic_cast<const EndGameAction*>(action.get()))
                continue;
            views.Execute(*action);
        }
        game = GameContext(next.State);
        if (env && i % every == 0 && shots < 12)
            Save(std::string(env) + "/shot" + std::to_string(shots++) + "a.png");
        Finish();
        Frames(30, 1 / 60.);
        if (env && i % every == 0) Save(std::string(env) + "/shot" + std::to_string(shots - 1) + "b.png");
    }
    EXPECT_EQ(Errors, std::vector<std::string>());
}

} // namespace
