// Games that a script plays move by move.
#include "engine/scripting/ScriptGame.h"
#include "CardTable.h"
#include "platform/core/LuaScript.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::HasSubstr;

namespace {

struct Scripted {
    ScriptGame Game{CardTable().Context, std::make_shared<OrvelXmlLoader>()};

    void Run(const std::string& script) {
        platform::LuaScript lua;
        lua.SetEnum<GamePhaseEnum>("Phase");
        lua.SetEnum<TargetSelectorPlayerEnum>("Player");
        lua.SetEnum<PassEnum>("PassEnum");
        lua.SetGlobal("game", std::ref(Game));
        lua.SetGlobal("me", Game.Player(0));
        lua.SetGlobal("you", Game.Player(1));
        lua.Run(script);
    }
    // The message of a step that must fail and change nothing.
    std::string FailureOf(const std::string& script) {
        const int nextEffect = Game.gameContext.State.PeekNextEffectId();
        try {
            Run(script);
        } catch (const std::exception& error) {
            EXPECT_EQ(nextEffect, Game.gameContext.State.PeekNextEffectId()) << script;
            return error.what();
        }
        return "no failure";
    }
};

} // namespace

TEST(ScriptGame, PlaysWholeTurns) {
    Scripted scripted;
    scripted.Run(R"(
        game:Init({'2 gorm', '1 ceasefire', '0 thought_plucker'}, nil)
        assert(me.Health == 30 and you.Health == 30 and game.ResolvingTriggers)
        assert(me.Hand:GetNamedCard('ceasefire').Name == 'Ceasefire')
        while game.ResolvingTriggers do game:DoAi() end -- the opening hands
        assert(game.StandardInput and game:GetPhase() == Phase.Cur_MainPhase and me.IsCurrent)

        game:PlayCard('gorm')
        assert(#me.InPlay.AllCards == 1)
        local hand = #you.Hand.AllCards
        game:Draw(Player.Next, 2)
        game:Discard(Player.Next, 1)
        assert(#you.Hand.AllCards == hand + 1)
        game:PassTillPhase(you, Phase.Cur_MainPhase)
        assert(you.IsCurrent)
    )");
}

TEST(ScriptGame, AttacksBlocksAndAnswers) {
    Scripted scripted;
    GameContext& game = scripted.Game.gameContext;
    const auto inPlay = [&](const char* id, int player) {
        const GameCard card = CardTable::Repository()->LoadCard(id, player, CardLocation::InPlay, game.State);
        game.State.AddCard(card);
        return card.Id;
    };
    inPlay("lurking_giant", 0);
    inPlay("warrior_golem", 1);
    scripted.Run(R"(
        game:DeclareAttackers({me.InPlay:GetNamedCard('lurking_giant')})
        game:PassTillPhase(you, Phase.Block)
        game:DeclareBlockers(you.InPlay.AllCards)
        assert(#me.Combatants == 1 and #you.Combatants == 1)
        game:PassTillPhase(me, Phase.Cur_MainPhase)
        assert(you.Health == 30 and #you.InPlay.AllCards == 0)
    )");
    for (const char* id : {"apocalypse", "apocalypse", "fiery_demise"}) {
        const GameCard card = CardTable::Repository()->LoadCard(id, 0, CardLocation::Hand, game.State);
        game.State.AddCard(card);
    }
    game.State.EditPlayer(0).Gold = 3;
    scripted.Run(R"(
        local cards = #me.Hand.AllCards
        game:PlayCard('apocalypse')
        game:ChooseEffect('apocalypse', 'DRAW two')
        assert(#me.Hand.AllCards == cards + 1)
        game:PlayCardWithInputs('apocalypse', 1)
        assert(#me.InPlay.AllCards == 0)
        game:PlayCard('fiery_demise')
    )");
    EXPECT_THAT(scripted.FailureOf("game:SelectTarget('fiery_demise', me.Hand.AllCards[1])"),
                HasSubstr("Target not valid"));
    EXPECT_THAT(scripted.FailureOf("game:SelectTarget('gorm', nil)"),
                HasSubstr("Unable to find targeted effect: Expected one result, got 0"));
    EXPECT_THAT(scripted.FailureOf("game:PlayCard('gorm')"),
                HasSubstr("Expected card input, got ResolveTrigger"));
    scripted.Run("game:SelectTargetPlayer('fiery_demise', Player.Next)");
    EXPECT_EQ(27, game.State.GetPlayer(1).Health);

    inPlay("muse", 0);
    game.State.EditPlayer(0).Gold = 1;
    scripted.Run(R"(
        local cards, muse = #me.Hand.AllCards, me.InPlay:GetNamedCard('muse')
        game:ActivatePower(muse, 'draw')
        assert(#me.Hand.AllCards == cards + 2 and me.InPlay.AllCards[1].Position == 'Expended')
    )");
    for (const char* id : {"gorm", "gorm", "gorm"}) {
        const GameCard card = CardTable::Repository()->LoadCard(id, 1, CardLocation::Discard, game.State);
        game.State.AddCard(card);
    }
    game.State.AddCard(
        CardTable::Repository()->LoadCard("eager_necromancer", 0, CardLocation::Hand, game.State));
    game.State.EditPlayer(0).Gold = 1;
    scripted.Run(R"(
        game:PlayCard('eager_necromancer')
        game:SelectTargets('eager_necromancer', you.Discard:GetCards(function(card) return card.Name == 'Gorm' end))
        assert(#me.InPlay:GetCards(function(card) return card:HasProperty('Token') end) == 3)
    )");
    EXPECT_THAT(scripted.FailureOf("game:PlayCard('gorm')"), HasSubstr("Expected one result, got 0"));
    EXPECT_THAT(scripted.FailureOf("game:Init({'1 unheard'}, nil)"), HasSubstr("card unheard not found"));
}

TEST(ScriptGame, TheComputerCanPlayToTheEnd) {
    Scripted scripted;
    scripted.Run(R"(
        game:Init(10, {'2 gorm', '1 flame_strike'}, 12, {'1 gorm'})
        for i = 1, 2000 do
            if not game.ResolvingTriggers and not game.StandardInput then break end
            game:DoAi()
        end
    )");
    EXPECT_TRUE(scripted.Game.gameContext.State.GameEnded());
}
