// Card scripts: what they see, what they can change, and the effects that they build.
#include "EffectTable.h"
#include "foundation/Errors.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;
using ::testing::HasSubstr;

namespace {

// Player 0 has the source and a bear, which attacks; player 1 has a guard, two cards in hand and ten in the
// deck.
struct Table : EffectTable {
    int Bear = AddChampion(0, 3, 5, {PropertyId::Deploying}), Guard = AddChampion(1, 2, 4);

    Table() {
        for (int i = 0; i < 2; ++i) Add(Champion(1, 1), 1, CardLocation::Hand);
        FillDeck(0, 10);
        FillDeck(1, 10);
        Give(Bear, PropertyId::Attacker, BuffTiming::TillEndOfCombat);
    }

    // Runs a script on the guard as its target.
    void Run(const std::string& script) {
        Do("<TargetedLuaEffect MaxTargets='1' CanCancel='false'><TargetSelector SelectCards='Next.InPlay'/>"
           "<LuaScript><![CDATA[" +
           script + "]]></LuaScript></TargetedLuaEffect>");
    }
    // Runs what a script builds.
    void Generate(const std::string& script) {
        Do("<GeneratedEffect><![CDATA[return " + script + "]]></GeneratedEffect>");
    }
    std::string FailureOf(const std::string& script) {
        try {
            GameContext before = Context;
            Run(script);
        } catch (const std::exception& error) {
            return error.what();
        }
        return {};
    }
};

} // namespace

TEST(CardScripts, SeeTheGame) {
    for (const char* fact :
         {"source.Name == 'Champion 1' and source.StringId == 'champion_1' and source.ControllerId == 0",
          "source.Offense == 1 and source.Defense == 9 and source.Damage == 0 and source.Counters == 0",
          "source.Position == 'Prepared' and source.IsChampion and not source.CostGold",
          "source:HasProperty('Evil') and source:NotHasProperty('evil')",
          "source.CanAttack and not source.CanPlay and not source.BuffedThisTurn",
          "not source.HasTribute and not source.HasLoyalty and not source.HasDiscardPower",
          "source.PlayValue == 0 and source.CardData.Defense == 9",
          "source.CardData.VisibleToOpponent and not source.CardData.IsFoil and not source.CardData.IsArt",
          "source.CardData:GetPropertyValueByString('Defense') == 9",
          "source.CardData:Copy():Compare(source.CardData)",
          "source.CardData.PropertiesData[1].Name == 'Evil'",
          "not source.CardData:CanKillAttacker(context.Opponent.InPlay.AllCards[1].CardData)",
          "context.Opponent.InPlay.AllCards[1].CardData:CanDieFromAttacker("
          "context.Controller.InPlay:GetNamedCard('champion_1').CardData) == false",
          "HasTargets and #targets == 1 and targets[1].Type == TargetType.Card",
          "targets[1].OwnerId == 1 and targets[1].ControllerId == 1",
          "context.Controller.Health == 20 and context.Controller.IsCurrent and not "
          "context.Opponent.IsCurrent",
          "context.Controller:IsAtPhase(GamePhaseEnum.Cur_MainPhase)",
          "context.Controller:IsNotAtPhase(GamePhaseEnum.Block)",
          "not context.Controller:HasProperty('MustAttack')",
          "#context.Controller.InPlay.AllCards == 2 and #context.Controller.InPlay.AllEvilCards == 1",
          "#context.Opponent.Hand:GetNCards(1) == 1 and #context.Opponent.Hand:GetNCards(9) == 2",
          "#context.Controller.InPlay:GetCards(function(c) return c.Offense > 1 end) == 1",
          "#context.Controller.Deck:GetNFilteredCards(function(c) return c.IsChampion end, 4) == 4",
          "context.Controller.InPlay:SumCards(function(c) return 2.9 end) == 4",
          "context.Controller.InPlay:GetNamedCard('champion_1').Defense == 9",
          "not context.Controller.InPlay:GetCards(function(c) return c.Offense == 3 end)[1].CanAttack",
          "#context.Controller.Discard.AllCards == 0 and #context.Controller.RevealDeck.AllCards == 0",
          "context.Controller.TotalOffense == 4 and context.Controller.TotalDefense == 14",
          "#context.Controller.Combatants == 1 and context.Controller.TotalCombatantsOffense == 3",
          "context.Controller.TotalCombatantsDefense == 5",
          "#context.Controller:AllCards(function(c) return c.Offense == 1 end) == 11"}) {
        Table table;
        EXPECT_EQ("", table.FailureOf("assert(" + std::string(fact) + ")")) << fact;
    }
}

TEST(CardScripts, FailWithTheirOwnWords) {
    Table table;
    EXPECT_THAT(table.FailureOf("context.Controller.Hand:GetNamedCard('gorm')"),
                HasSubstr("Unable to find card gorm"));
    EXPECT_THAT(table.FailureOf("context.Controller.Deck:GetCards(function(c) error('no') end)"),
                HasSubstr("Error filtering cards "));
    EXPECT_THAT(table.FailureOf("context.Controller.Deck:GetNFilteredCards(function(c) error('no') end, 1)"),
                HasSubstr("Error filtering N cards "));
    EXPECT_NE("", table.FailureOf("this is no script"));
    EXPECT_THROW(table.Generate("5"), zub::Error);
    EXPECT_THROW(table.Generate("nothing.at.all"), zub::Error);
}

TEST(CardScripts, ChangeTheGame) {
    Table table;
    table.Run("context:Grant(targets[1].Id, 'Blitz', BuffTiming.Continuous)");
    EXPECT_TRUE(table.Is(table.Guard, PropertyId::Blitz));
    EXPECT_THAT(table.Shown(), ElementsAre());
    table.Run("context:Grant(targets[1].Id, 'Airborne', BuffTiming.TillEndOfTurn)");
    EXPECT_THAT(table.Shown(), ElementsAre("SetCardsAction"));

    table.Run("local ids = context:PutTokenIntoPlay(1, 2, 'Zombie')\n"
              "assert(#ids == 2 and ids[1] < ids[2])\n"
              "assert(#context.Opponent.InPlay.AllCards == 3)\n"
              "assert(#context:PutTokenIntoPlay(1, 0, 'Zombie') == 0)\n"
              "context:Break(targets[1].Id)\n"
              "context:MoveCard(source.cardId, CardLocation.Hand, MoveCardReason.Move)\n"
              "assert(source.Defense == 9)");
    EXPECT_EQ(2, table.State().CountCards(CardLocation::InPlay, 1));
    EXPECT_EQ(CardLocation::Discard, table.Zone(table.Guard));
    EXPECT_EQ(CardLocation::Hand, table.Zone(0));
}

TEST(CardScripts, QueueEffectsForAPlayer) {
    Table table;
    table.Run(
        "context:QueueDrawCardEffect(0, 'Current+Next', EffectQueueEnum.Normal, 2, true, false)\n"
        "context:QueueMoveCardEffect(1, CardLocation.Deck, MoveCardReason.Move, true, true, 'Give one back',"
        " 'Next.Hand', EffectQueueEnum.Low, false, false)\n"
        "context:QueueBanishEffect(0, 'Current.Hand', EffectQueueEnum.High, false, true)");
    EXPECT_EQ(2, table.State().CountCards(CardLocation::Hand, 0));
    EXPECT_EQ(4, table.State().CountCards(CardLocation::Hand, 1));
    ASSERT_TRUE(table.State().ResolvingTriggers());
    EXPECT_EQ(1, table.State().ResolvingPlayerId());
    EXPECT_EQ("Give one back", table.State().EffectsQueue().front()->Description);
    const int given = table.IdsIn(CardLocation::Hand, 1).front();
    table.Answer(CardTargets({given}));
    EXPECT_EQ(given, table.IdsIn(CardLocation::Deck, 1).front());
}

TEST(CardScripts, BuildEffectsForPlayers) {
    struct Case {
        const char* Script;
        int Mine, Theirs; // health afterwards
    };
    const Case cases[] = {
        {"e.emptyEffect()", 20, 20},
        {"e.healController(3)", 23, 20},
        {"e.loseHealthOpponent(2)", 20, 18},
        {"e.damageOpponent(2)", 22, 18},
        {"e.selector(e.heal(1), e.targetPlayers('Current+Next'))", 21, 21},
        {"e.selector(e.heal(1), targetPlayers('Next', false))", 20, 21},
        {"e.selector(e.damage(1), e.target('.InPlay', 'Next'))", 21, 19},
        {"e.seq({e.healController(1), e.healController(2)})", 23, 20},
        {"e.CalculatedEffect('', function(game) return e.healController(game.Opponent.Health) end)", 40, 20}};
    for (const Case& test : cases) {
        Table table;
        table.Generate(test.Script);
        EXPECT_EQ(test.Mine, table.Player(0).Health) << test.Script;
        EXPECT_EQ(test.Theirs, table.Player(1).Health) << test.Script;
    }
}

TEST(CardScripts, BuildEffectsForCards) {
    Table table;
    table.Generate("e.selector(e.grantTillEndOfCombat('Blitz'), targetCards('Next.InPlay', true))");
    EXPECT_TRUE(table.Is(table.Guard, PropertyId::Blitz));
    table.Generate("e.selector(e.flip(), e.targetCards('Next.InPlay'))");
    EXPECT_EQ(CardPosition::Flipped, table.Card(table.Guard).Position);
    table.Generate("e.tokenForController(2, 'Demon')");
    EXPECT_EQ(4, table.State().CountCards(CardLocation::InPlay, 0));
    table.Generate("e.selector(e.token(1, 'Human'), e.targetPlayers('Next'))");
    EXPECT_EQ(2, table.State().CountCards(CardLocation::InPlay, 1));

    table.Generate("e.setTargetType('Player', e.playerDrivenEffect('Choose', e.damage(1)))");
    const auto& prompt = dynamic_cast<const TargetedEffectInfo&>(*table.State().EffectsQueue().front());
    EXPECT_EQ("Choose", prompt.Description);
    EXPECT_EQ("Player", prompt.TargetEffectType);
    table.Answer({EffectTarget(1, TargetType::Player)});
    EXPECT_EQ(19, table.Player(1).Health);
    EXPECT_EQ(1, table.Card(table.Guard).Damage(table.State()));
    EXPECT_EQ("QueltServerCore.PlayerDrivenEffect",
              Table::Read("<GeneratedEffect>return e.playerDrivenEffect(e.heal(1))</GeneratedEffect>")
                  ->Description());

    table.Generate("e.damageCard(3, 'Opponent.InPlay', true)");
    table.Answer(CardTargets({table.Guard}));
    EXPECT_EQ(CardLocation::Discard, table.Zone(table.Guard));
    table.Generate(
        "e.TargetDependent('Banish', function(target) return e.banishTarget(target) end, 'Next.Discard')");
    table.Answer(CardTargets({table.Guard}));
    EXPECT_EQ(CardLocation::Deck, table.Zone(table.Guard));

    table.AddChampion(1, 1, 1);
    table.Generate("e.selector(e.transformWolf({e.flip()}), e.targetCards('Next.InPlay'))");
    const GameCard wolf = table.Card(table.IdsIn(CardLocation::InPlay, 1).at(0));
    EXPECT_EQ("wolf_token", wolf.StringId());
    EXPECT_EQ(CardPosition::Flipped, wolf.Position);

    const int evil = table.Add(table.Champion(1, 1, {PropertyId::FactionEvil}), 0, CardLocation::Hand);
    for (const char* builder : {"LoyaltyX", "LoyaltyXEffect"}) {
        const int last = table.AddChampion(1, 1, 1);
        table.Generate("e." + std::string(builder) + "('Reveal', function(n) return e.backToHand(n) end)");
        table.Answer(CardTargets({evil}));
        ASSERT_TRUE(table.State().ResolvingTriggers()) << builder;
        table.Answer(CardTargets({last}));
        EXPECT_EQ(CardLocation::Hand, table.Zone(last)) << builder;
    }
}
