#include "CardTable.h"

#include "engine/effects/TargetedEffect.h"
#include "foundation/Errors.h"

#include <gtest/gtest.h>

using namespace QueltServerCore;

namespace {

constexpr int Me = CardTable::Me, Opponent = CardTable::Opponent;
// How the opponent is named in answers.
constexpr int TheirFace = -2;

// The rules can read every card, scripts included.
TEST(CardSet, EveryCardCanBeLoaded) {
    for (const DbCard& record : CardTable::Records()->Cards()) {
        try {
            const CardDefinition& card = CardTable::Repository()->GetDefinition(record.stringId);
            EXPECT_EQ(record.name, card.Name);
            EXPECT_EQ(record.cost, card.GoldCost) << record.name;
        } catch (...) {
            ADD_FAILURE() << zub::FullText(std::current_exception());
        }
    }
}

// Players may play an event when there is nothing to aim at.
TEST(CardSet, EveryEventCanMiss) {
    for (const DbCard& record : CardTable::Records()->Cards()) {
        const EffectPtr& effect = CardTable::Repository()->GetDefinition(record.stringId).MainEffect;
        const auto* aimed = dynamic_cast<const TargetedEffect*>(effect.get());
        CardTable table;
        const int card = table.Add(record.stringId, Me, CardLocation::Hand);
        const GameCard source = table.Card(card);
        if (!aimed || !aimed->GetTargets({&source, table.State()}, Me).empty()) continue;
        const auto nobody = std::make_shared<TargetedEffectInput>(std::vector<EffectTarget>{}, 0);
        EXPECT_NO_THROW(table.Context.PlayCard(card, {nobody}, false)) << record.name;
    }
}

TEST(CardSet, ABorrowedChampionGoesHomeAfterTheTurn) {
    CardTable table;
    const int giant = table.InPlay("lurking_giant", Opponent);
    for (const char* card : {"serith__the_dominator", "false_promises", "false_promises"}) {
        table.Play(card, {giant});
        EXPECT_EQ(Me, table.Card(giant).ControllerId(table.State())) << card;
        EXPECT_TRUE(table.State().Phase().CanAttack(table.Card(giant), table.State())) << card;
        table.EndTurn();
        EXPECT_EQ(Opponent, table.Card(giant).ControllerId(table.State())) << card;
        EXPECT_EQ(CardLocation::InPlay, table.Where(giant)) << card;
        EXPECT_TRUE(table.State().Phase().CanAttack(table.Card(giant), table.State())) << card;
        table.EndTurn();
    }
}

TEST(CardSet, ABorrowedAttackerLeavesTheCombat) {
    for (const bool wasAlone : {false, true}) {
        CardTable table;
        const int giant = table.InPlay("lurking_giant"), dinosaur = table.InPlay("brachiosaurus");
        table.Context.DeclareAttackers(wasAlone ? std::vector{giant} : std::vector{giant, dinosaur}, false);
        table.PassUntil(GamePhaseEnum::Attack_Opp_Events);
        table.Play("false_promises", {giant});
        if (!wasAlone) {
            table.PassUntil(GamePhaseEnum::Block);
            EXPECT_TRUE(table.State().Phase().CanBlock(table.Card(giant), table.State(), false, false));
        }
        table.PassUntil(GamePhaseEnum::Cur_MainPhase);
        EXPECT_EQ(wasAlone ? 30 : 30 - 9, table.Health(Opponent));
        EXPECT_EQ(30, table.Health(Me));
        EXPECT_EQ(0, table.Card(dinosaur).Damage(table.State()));
    }
}

TEST(CardSet, FinalTaskLastsOneTurn) {
    CardTable table;
    const int spirit = table.Add("memory_spirit", Me, CardLocation::Discard);
    table.Play("final_task", {spirit});
    EXPECT_EQ(2, table.Count(CardLocation::Hand, Me)) << "its tribute works again";
    EXPECT_TRUE(table.State().Phase().CanAttack(table.Card(spirit), table.State()));
    table.EndTurn();
    EXPECT_EQ(CardLocation::Discard, table.Where(spirit));
}

TEST(CardSet, PsionicAssaultWaitsForTheEndOfTheTurn) {
    CardTable table;
    for (int i = 0; i < 3; ++i) table.Add("gorm", Opponent, CardLocation::Hand);
    table.Play("psionic_assault", {TheirFace});
    EXPECT_EQ(3, table.Count(CardLocation::Hand, Opponent));
    table.EndTurn();
    EXPECT_EQ(2, table.Count(CardLocation::Discard, Opponent));
}

TEST(CardSet, WitherHitsNamesakesOnBothSides) {
    CardTable table;
    const int boar = table.InPlay("bramble_boar", Opponent), mine = table.InPlay("bramble_boar");
    const int golem = table.InPlay("warrior_golem", Opponent);
    table.Play("wither", {boar});
    EXPECT_EQ(CardLocation::Discard, table.Where(boar));
    EXPECT_EQ(CardLocation::Discard, table.Where(mine));
    EXPECT_EQ(0, table.Card(golem).Damage(table.State()));
}

TEST(CardSet, TobrenLikesToBeDiscardedByTheOpponentOnly) {
    CardTable table;
    const int theirs = table.Add("tobren__watch_captain", Opponent, CardLocation::Hand);
    table.Play("amnesia");
    EXPECT_EQ(CardLocation::InPlay, table.Where(theirs));
    const int mine = table.Add("tobren__watch_captain", Me, CardLocation::Hand);
    table.Play("frantic_digging");
    EXPECT_EQ(CardLocation::Discard, table.Where(mine));
}

TEST(CardSet, ADiscardedTobrenMustDeploy) {
    CardTable table;
    const int tobren = table.Add("tobren__watch_captain", Me, CardLocation::Hand);
    table.State().SetInitiativePlayer(Opponent);
    table.Play("amnesia");
    table.State().SetInitiativePlayer(Me);
    ASSERT_EQ(CardLocation::InPlay, table.Where(tobren));
    EXPECT_FALSE(table.State().Phase().CanAttack(table.Card(tobren), table.State()));
}

TEST(CardSet, BorrowedChampionsBreakForWhoBorrowedThem) {
    CardTable table;
    const int gorm = table.InPlay("gorm");
    const auto borrow = [&](const char* card) {
        const int champion = table.InPlay(card, Opponent);
        table.Play("false_promises", {champion});
        return champion;
    };
    const auto usePower = [&](int champion) {
        table.Context.PlayPower(table.Card(champion).FirstPowerId, nullptr, false);
        EXPECT_EQ(CardLocation::Discard, table.Where(champion));
    };

    usePower(borrow("noble_martyr"));
    EXPECT_EQ(30 + 5, table.Health(Me));
    EXPECT_TRUE(table.Card(gorm).Is(table.State(), PropertyId::Unbreakable));

    usePower(borrow("elf_pathfinder"));
    EXPECT_TRUE(table.State().GetPlayer(Me).CanPay(table.Card(gorm), table.State(), false));

    table.Play("no_escape", {borrow("trihorror")});
    EXPECT_EQ(1 + 3, table.Count(CardLocation::InPlay, Me)) << "demons";

    table.Play("no_escape", {borrow("shadow_imp"), gorm});
    EXPECT_EQ(CardLocation::Hand, table.Where(gorm)) << "a champion that I control";

    const int zombie = borrow("zombie_token");
    table.Play("necrovirus");
    table.Play("no_escape", {zombie});
    EXPECT_EQ(30 - 2, table.Health(Opponent));
}

TEST(CardSet, ExplodingZombiesAskTheirVictimNothing) {
    for (const int player : {Me, Opponent}) {
        const int victim = player == Me ? Opponent : Me;
        CardTable table;
        table.State().SetInitiativePlayer(player);
        table.InPlay("savage_cinder", victim);
        table.Play("necrovirus");
        table.Play("plague", {1}); // breaks them all
        EXPECT_EQ(victim, table.State().ResolvingPlayerId());
        ASSERT_EQ(1u, table.State().EffectsQueue().size()) << "the cinder's question";
        table.Answer({-1 - player});
        EXPECT_EQ(30 - 2, table.Health(player));
        EXPECT_EQ(30 - 3 * 2, table.Health(victim));
    }
}

TEST(CardSet, AWoundedOwlDrawsItsLastCardForWhoBorrowedIt) {
    CardTable table;
    table.State().SetInitiativePlayer(Opponent);
    const int owl = table.Play("clockwork_owl");
    table.State().SetInitiativePlayer(Me);
    table.Play("false_promises", {owl});
    table.Play("wolf_s_bite", {owl});
    table.Play("little_devil", {owl});
    table.Context.PlayPower(table.Card(owl).FirstPowerId, nullptr, false);
    EXPECT_EQ(CardLocation::Discard, table.Where(owl));
    EXPECT_EQ(1, table.Count(CardLocation::Hand, Me));
}

TEST(CardSet, WhoIsHitByABorrowedChampionDiscardsThoughItFalls) {
    CardTable table;
    const int vampire = table.InPlay("crypt_vampire", Opponent),
              guard = table.InPlay("winged_death", Opponent);
    for (const int player : {Me, Opponent}) table.Add("gorm", player, CardLocation::Hand);
    table.Play("false_promises", {vampire});
    table.Play("go_wild", {vampire});
    table.Context.DeclareAttackers({vampire}, false);
    table.PassUntil(GamePhaseEnum::Block);
    table.Context.DeclareBlockers({guard});
    table.PassUntil(GamePhaseEnum::Cur_MainPhase);
    EXPECT_EQ(CardLocation::Discard, table.Where(vampire));
    EXPECT_EQ(1, table.Count(CardLocation::Hand, Me));
    EXPECT_EQ(0, table.Count(CardLocation::Hand, Opponent));
}

TEST(CardSet, CeasefireEndsTheCombat) {
    CardTable table;
    const int giant = table.InPlay("lurking_giant");
    table.Context.DeclareAttackers({giant}, false);
    table.PassUntil(GamePhaseEnum::Attack_Opp_Events);
    table.Play("ceasefire");
    table.PassUntil(GamePhaseEnum::Cur_MainPhase);
    EXPECT_EQ(30, table.Health(Opponent));
    const int second = table.InPlay("lurking_giant");
    EXPECT_FALSE(table.State().Phase().CanAttack(table.Card(second), table.State()));
}

TEST(CardSet, MinotaurForcesABlockOnlyWhenThereIsABlocker) {
    for (const bool hasBlocker : {false, true}) {
        CardTable table;
        const int minotaur = table.InPlay("bellowing_minotaur");
        if (hasBlocker) table.InPlay("warrior_golem", Opponent);
        table.Context.DeclareAttackers({minotaur}, false);
        table.PassUntil(GamePhaseEnum::Block);
        EXPECT_EQ(hasBlocker, table.State().GetPlayer(Opponent).Is(table.State(), PropertyId::MustBlock));
    }
}

TEST(CardSet, NobodyPaysForNothing) {
    for (const bool fights : {false, true}) {
        const char* card = fights ? "bone_ogre" : "forest_troll";
        CardTable table;
        const int champion = table.InPlay(card);
        const auto canUsePower = [&] {
            table.State().EditPlayer(Me).Gold = 1;
            return table.Context.GetActionCard(table.Card(champion), false).CanUsePowers;
        };
        const auto attack = [&] {
            EXPECT_FALSE(canUsePower()) << "it does not fight yet";
            table.Context.DeclareAttackers({champion}, false);
        };
        if (fights) attack();
        ASSERT_TRUE(canUsePower()) << card;
        table.Context.PlayPower(table.Card(champion).FirstPowerId, nullptr, false);
        EXPECT_FALSE(canUsePower()) << card;
        table.EndTurn();
        table.EndTurn();
        if (fights) attack();
        EXPECT_TRUE(canUsePower()) << card;
    }
}

TEST(CardSet, InfectedZombiesExplode) {
    CardTable table;
    table.Play("necrovirus");
    table.Play("plague", {1}); // 6 damage to each champion
    EXPECT_EQ(0, table.Count(CardLocation::InPlay, Me));
    EXPECT_EQ(30 - 3 * 2, table.Health(Opponent));
}

TEST(CardSet, HydraGrowsByItsWounds) {
    CardTable table;
    const int hydra = table.InPlay("thornback_hydra");
    const int defense = table.Card(hydra).Defense(table.State());
    table.Play("wolf_s_bite", {hydra}); // 3 damage
    table.EndTurn();
    EXPECT_EQ(defense + 3, table.Card(hydra).Defense(table.State()));
    EXPECT_EQ(0, table.Card(hydra).Damage(table.State()));
}

TEST(CardSet, KeeperOfTheLightWinsWithHealth) {
    CardTable table;
    table.InPlay("keeper_of_the_last_light");
    table.State().EditPlayer(Me).Health = 60;
    table.EndTurn();
    table.EndTurn();
    EXPECT_TRUE(table.State().GameEnded());
    EXPECT_EQ(Me, table.State().WinnerId());
    EXPECT_EQ(EndGameReason::AltWin, table.State().EndGameReason());
}

TEST(CardSet, EachPlayerKeepsOneChampion) {
    CardTable table;
    // Untargetable, but nobody aims at it.
    const int mine = table.InPlay("steel_golem"), theirs = table.InPlay("gorm", Opponent);
    table.InPlay("warrior_golem");
    table.InPlay("warrior_golem", Opponent);
    table.Play("stand_alone", {mine, theirs});
    EXPECT_EQ(1, table.Count(CardLocation::InPlay, Me));
    EXPECT_EQ(1, table.Count(CardLocation::InPlay, Opponent));
    EXPECT_EQ(CardLocation::InPlay, table.Where(theirs));
}

TEST(CardSet, WhoHasNobodyToChooseFromIsNotAsked) {
    CardTable alone;
    const int theirs = alone.InPlay("gorm", Opponent);
    alone.InPlay("warrior_golem", Opponent);
    alone.Play("stand_alone", {theirs}); // the opponent's answer
    EXPECT_EQ(CardLocation::InPlay, alone.Where(theirs));
    EXPECT_EQ(1, alone.Count(CardLocation::InPlay, Opponent));

    CardTable storm;
    const int mine = storm.InPlay("gorm");
    storm.InPlay("warrior_golem");
    storm.Play("soul_storm", {mine});
    EXPECT_EQ(CardLocation::InPlay, storm.Where(mine));
    EXPECT_EQ(1, storm.Count(CardLocation::InPlay, Me));
}

TEST(CardSet, ResearchNeedsADiscardPile) {
    CardTable table;
    const int research = table.Add("arcane_research", Me, CardLocation::Hand);
    table.Context.PlayCard(research, {}, true); // with every question, as players see it
    const auto& question = dynamic_cast<const TargetedEffectInfo&>(*table.State().EffectsQueue().at(0));
    EXPECT_TRUE(question.Optional && question.CanCancel && question.Targets.empty());
    table.Decline();
    EXPECT_EQ(0, table.Count(CardLocation::Hand, Me));
    EXPECT_EQ(10, table.Count(CardLocation::Deck, Me));
    EXPECT_EQ(CardLocation::Discard, table.Where(research));
}

TEST(CardSet, HeraldBanishesWhatNobodyWants) {
    CardTable table;
    table.Play("mist_guide_herald");
    table.Decline();
    EXPECT_EQ(10, table.Count(CardLocation::Deck, Me));
}

TEST(CardSet, EvilCardsCallTheImpBack) {
    CardTable table;
    const int imp = table.Add("cinder_imp", Me, CardLocation::Discard);
    table.Play("no_escape", {table.InPlay("gorm", Opponent)}); // an evil card that costs gold
    EXPECT_EQ(CardLocation::Hand, table.Where(imp));
    EXPECT_EQ(29, table.Health(Opponent));
}

TEST(CardSet, NobodyIsAskedInWhichOrderSoulsAreHunted) {
    CardTable table;
    for (int i = 0; i < 2; ++i) table.Add("soul_hunter", Me, CardLocation::Discard);
    const int dead = table.Add("plentiful_dead", Me, CardLocation::Discard);
    table.Play("restless_knight");
    EXPECT_FALSE(table.State().ResolvingTriggers());
    EXPECT_EQ(30 + 2 * 2, table.Health(Me));
    EXPECT_EQ(30 - 2 * 2, table.Health(Opponent));
    EXPECT_EQ(CardLocation::Hand, table.Where(dead));
}

TEST(CardSet, NobodyPaysWithTheLastHealth) {
    CardTable table;
    const int knight = table.Add("restless_knight", Me, CardLocation::Discard),
              ogre = table.InPlay("bone_ogre");
    table.Context.DeclareAttackers({ogre}, false);
    const auto canPay = [&](int card, int health) {
        table.State().EditPlayer(Me).Health = health;
        return table.Context.GetActionCard(table.Card(card), false).CanUsePowers;
    };
    EXPECT_TRUE(canPay(knight, 4 + 1));
    EXPECT_FALSE(canPay(knight, 4));
    EXPECT_TRUE(canPay(ogre, 2 + 1));
    EXPECT_FALSE(canPay(ogre, 2));
}

TEST(CardSet, ScriptsDoWhatTheyPromise) {
    CardTable table;
    const int mine = table.InPlay("gorm");
    table.Play("borrowed_time", {mine});
    EXPECT_EQ(CardLocation::Hand, table.Where(mine));
    EXPECT_EQ(3, table.Count(CardLocation::Hand, Me)) << "the champion and two cards";

    for (int i = 0; i < 3; ++i) table.InPlay("warrior_golem");
    table.Play("feeding_frenzy", {0});
    EXPECT_EQ(30 - 3 * 2, table.Health(Opponent));
}

} // namespace
