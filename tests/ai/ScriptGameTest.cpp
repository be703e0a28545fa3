/*
 * Drives a ScriptGame with short Lua texts and checks the game state they leave behind. Run makes
 * a new interpreter for each text, so Lua variables do not last from one call to the next; what
 * carries over is the fixture's Game. Failure runs a text that should throw and checks that the
 * state stayed as it was.
 */
#include "engine/scripting/ScriptGame.h"

#include "cards/XmlLoaders.h"
#include "engine/Scenario.h"
#include "platform/core/LuaScript.h"
#include "support/HandMadeGame.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using namespace QueltServerCore;

namespace {

struct ScriptGameTest : testing::Test {
    ScriptGame Game{HandMadeGame().Context, std::make_shared<OrvelXmlLoader>()};

    platform::LuaValue Run(const std::string& text) {
        platform::LuaScript lua;
        lua.SetEnum<GamePhaseEnum>("GamePhaseEnum");
        lua.SetEnum<TargetSelectorPlayerEnum>("Who");
        // Passed by reference, so that scripts change the fixture's own game and not a copy of it.
        lua.SetGlobal("game", std::ref(Game));
        return lua.Run(text);
    }
    std::string Failure(const std::string& text) {
        const auto before = DescribeState(Game.gameContext.State);
        // This text stays when nothing throws, so a caller that looks for an error message then
        // fails.
        std::string message = "no failure";
        try {
            Run(text);
        } catch (const std::exception& error) {
            message = error.what();
        }
        EXPECT_EQ(DescribeState(Game.gameContext.State), before) << text;
        return message;
    }
    int Count(CardLocation location, int player) {
        return Game.gameContext.State.CountCards(location, player);
    }
};

} // namespace

TEST_F(ScriptGameTest, PlaysAGameFromShortHandLists) {
    // Three cards are listed for player 0 and none for player 1, yet both end up with 30; the
    // listed ones come first in the hand.
    Run(R"(game.Init({"2 gorm", "1 ceasefire", "0 thought_plucker"}, nil))");
    const GameState& state = Game.gameContext.State;
    for (int player : {0, 1})
        EXPECT_EQ(Count(CardLocation::Deck, player) + Count(CardLocation::Hand, player), 30);
    const CardList hand = state.GetCards(CardLocation::Hand, 0);
    EXPECT_EQ(hand[0].StringId() + " " + hand[1].StringId() + " " + hand[2].StringId(),
              "gorm gorm ceasefire");
    EXPECT_EQ(state.CurrentPlayerId(), 0);

    EXPECT_EQ(Run("return game.ResolvingTriggers").As<bool>(), true) << "the opening hands";
    Run("while game.ResolvingTriggers do game.DoAi() end");
    EXPECT_NE(Failure("game.PlayCard('thought_plucker')").find("Expected one result, got 0"),
              std::string::npos);
    Run("game.PlayCard('gorm')");
    EXPECT_EQ(Count(CardLocation::InPlay, 0), 1);
    Run("game.Draw(Who.Current, 2) game.Discard(Who.Current, 1)");
    EXPECT_EQ(Count(CardLocation::Discard, 0), 1);
    EXPECT_NE(Failure("game.SelectTarget('gorm', nil)").find("Unable to find targeted effect"),
              std::string::npos);
}

TEST_F(ScriptGameTest, TheComputerCanPlayToTheEnd) {
    // The bound of 2000 keeps a stalled game from looping forever; the check for GameEnded then
    // fails.
    Run(R"(game.Init(10, {"2 gorm", "1 flame_strike"}, 12, {"1 gorm"})
           for i = 1, 2000 do
               if not game.ResolvingTriggers and not game.StandardInput then break end
               game.DoAi()
           end)");
    EXPECT_TRUE(Game.gameContext.State.GameEnded());
}
