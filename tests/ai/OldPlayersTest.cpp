// The older computer players and the searches behind them.
#include "ai/ABLogic.h"
#include "ai/LuaScriptAi.h"
#include "ai/NewQueltAi.h"
#include "ai/OldQueltAi.h"
#include "ai/VaskAi.h"
#include "engine/effects/DamageEffects.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/PowerCosts.h"
#include "engine/effects/StandingEffects.h"
#include "MoveTexts.h"
#include "platform/core/LuaErrors.h"
#include "support/HandMadeGame.h"

#include <gtest/gtest.h>

using namespace QueltServerCore;
using namespace QueltServerCore::ABLogic2;
using enum PropertyId;
using Texts = std::vector<std::string>;

// --- The search of attacks and blocks ---

namespace {

ChampionDef champion(int offense, int defense, PropertySet properties = {}, float combatValue = 0) {
    // The first two numbers are twice the sum of offense and defense, so 8 for a champion with 2
    // and 2.
    ChampionDef def{static_cast<float>(2 * (offense + defense)), static_cast<float>(2 * (offense + defense)),
                    offense, defense};
    // Defense is kept in the definition and in its card data; both get the same number here, so it
    // does not matter which one the search reads.
    def.Data.Defense = defense;
    def.Data.CombatValue = combatValue;
    def.Data.Properties = properties;
    return def;
}

PropertySet with(PropertyId property) {
    return PropertySet().set(static_cast<std::size_t>(property));
}

// The states point into the given vector, which therefore has to outlive them and must not grow
// meanwhile.
std::vector<ChampionState> prepared(const std::vector<ChampionDef>& side) {
    std::vector<ChampionState> champions;
    for (const ChampionDef& def : side) champions.push_back({&def});
    return champions;
}

// Pointers to the same definitions as in prepared, since the search names champions by address and
// not by value.
ChampionDefs all(const std::vector<ChampionDef>& side) {
    ChampionDefs defs;
    for (const ChampionDef& def : side) defs.push_back(&def);
    return defs;
}

std::vector<int> defensesOf(const std::vector<ChampionState>& champions) {
    std::vector<int> defenses;
    for (const ChampionState& champion : champions) defenses.push_back(champion.Def->Defense);
    return defenses;
}

} // namespace

TEST(CombatSearch, ResolvesACombat) {
    const std::vector<ChampionDef> attackers{champion(2, 2), champion(3, 9),
                                             champion(4, 4, with(Breakthrough))},
        blockers{champion(1, 1), champion(1, 2)};
    // The attackers' health and champions come before those of the blockers.
    const BoardState start{20, 20, prepared(attackers), prepared(blockers)};
    const BoardState blocked = ABLogic::ResolveCombat(start, all(attackers), all(blockers));
    // Only the attacker with breakthrough gets past the blockers: its 4 damage minus their
    // defenses 1 + 2 leaves 1, and 20 becomes 19.
    EXPECT_EQ(blocked.BlockerHealth, 19);
    EXPECT_TRUE(blocked.BlockerChampions.empty());
    EXPECT_EQ(defensesOf(blocked.AttackerChampions), (std::vector{9, 4})) << "2 damage broke the first";
    const BoardState open = ABLogic::ResolveCombat(start, all(attackers), {});
    // Without blockers all offense counts: 20 - (2 + 3 + 4) = 11.
    EXPECT_EQ(open.BlockerHealth, 11);
    EXPECT_EQ(open.AttackerChampions.front().Position, CardPosition::Expended);
}

TEST(CombatSearch, DamageBreaksTheBestThatItCan) {
    const std::vector<ChampionDef> side{champion(0, 3, {}, 10), champion(0, 4, {}, 20),
                                        champion(0, 6, {}, 30)};
    // With 5 damage the defense of 6 is out of reach. The 4 is broken because its combat value of
    // 20 beats the 10 of the other, and the 1 left over lands on the champion with defense 3.
    const std::vector<ChampionState> left = ABLogic::BestBreak(prepared(side), 5);
    EXPECT_EQ(defensesOf(left), (std::vector{6, 3}));
    EXPECT_EQ(left.back().Damage, 1);
}

TEST(CombatSearch, AttacksWhenThatWinsAndBlocksWhenThatSaves) {
    const std::vector<ChampionDef> attackers{champion(5, 5, with(Airborne)), champion(0, 8), champion(0, 9)},
        walls{champion(0, 9), champion(0, 8), champion(0, 7), champion(0, 6)};
    const BoardState board{20, 5, prepared(attackers), prepared(walls)};
    // None of the walls flies, so the airborne attacker's 5 damage meets exactly the 5 health that
    // the blockers have left. A winning attack gets this fixed score.
    const ABMove attack = ABLogic::EvalAttack({}, 4, board);
    EXPECT_EQ(attack.EvalValue, 10'000'000);
    // Compared by address; the plan may send others along with the flyer.
    EXPECT_NE(std::ranges::find(attack.Moves, &attackers[0]), attack.Moves.end());
    EXPECT_TRUE(ABLogic::GetValidBlockers(board, {&attackers[0]}).empty());
    EXPECT_FALSE(ABLogic::EvalBlock({}, 1, board, all(attackers)).Moves.empty()) << "not all of them fly";
}

// --- Players at a game ---

namespace {

// It is player 0's turn.
struct OldPlayersTest : testing::Test {
    HandMadeGame Game;

    void Enter(GamePhaseEnum phase) { Game.State().SetPhase(GamePhase::Get(phase, true)); }
    // Gives the card one piece of advice with a single modifier, whose value is the weight. The
    // card is returned by reference, so the call can stand inside Game.Add.
    static CardDefinition& Advise(CardDefinition& card, AiActionType type, int weight) {
        auto eval = std::make_shared<CardEval>();
        eval->Type = type;
        eval->Modifiers.emplace_back().Value = weight;
        card.Evals.push_back(std::move(eval));
        return card;
    }
    EffectPtr DamageToTheOpponent(int damage) {
        // The amount is captured by value because the effect runs long after this call. A negative
        // amount gives the opponent health, which serves the tests as a harmful card.
        return std::make_shared<TestEffect>(
            [damage](GameContext& game, const EffectContext&) { game.State.EditPlayer(1).Health -= damage; });
    }
    // Player 0 attacks, and player 1 has to block.
    void Fight(std::vector<int> attackers) {
        // The combat is put together by hand and not through moves: the attackers get their
        // property, the phase becomes Block, and the initiative goes to player 1, for whom the
        // next move is then asked.
        for (int id : attackers) Game.Give(id, Attacker, BuffTiming::TillEndOfCombat);
        Game.State().IsAttacking = true;
        Enter(GamePhaseEnum::Block);
        Game.State().SetInitiativePlayer(1);
    }
    AssignDamageEffectInfo Split(const char* card, std::vector<DamageTarget> targets,
                                 std::vector<int> damage) {
        AssignDamageEffectInfo prompt;
        prompt.EventEffect = true;
        prompt.SourceStringId = card;
        prompt.Targets = std::move(targets);
        // One source for each number in the list, all under the same id.
        for (int amount : damage) prompt.Sources.push_back({9, amount});
        return prompt;
    }
    // Takes a temporary, so each question goes to a fresh player that remembers nothing of earlier
    // ones.
    std::string Next(IQueltAi&& player) { return TextOf(*player.NextMove(Game.Context)); }
};

} // namespace

TEST_F(OldPlayersTest, TheLookAheadTakesWhatLeavesItNoWorseOff) {
    const auto event = [&](int damage, int weight) {
        return Game.Add(Advise(Game.Event(DamageToTheOpponent(damage)), AiActionType::Play, weight), 0,
                        CardLocation::Hand);
    };
    const int strike = event(3, 20);
    // This one would do more damage, but its weight of 10 is lower than the 20 of the strike.
    event(20, 10);
    EXPECT_EQ(Next(NewQueltAi()), "play" + Ids({strike})) << "the advice chooses the card";
    // Now the heaviest card is the one that gives the opponent 5 health. It is turned down, and
    // the lighter event still in the hand is not played in its place.
    Game.State().RemoveCard(strike);
    Game.Add(Advise(Game.Event(DamageToTheOpponent(-5)), AiActionType::Play, 30), 0, CardLocation::Hand);
    EXPECT_EQ(Next(NewQueltAi()), "pass") << "a card that does harm";
}

TEST_F(OldPlayersTest, WithoutAdviceForOrAgainstACardItWaitsForTheOpponentsGold) {
    const int card =
        Game.Add(Advise(Game.Event(DamageToTheOpponent(3)), AiActionType::Play, 0), 0, CardLocation::Hand);
    EXPECT_EQ(Next(NewQueltAi()), "pass");
    // The same card is played as soon as the opponent has no gold to answer with.
    Game.State().EditPlayer(1).Gold = 0;
    EXPECT_EQ(Next(NewQueltAi()), "play" + Ids({card}));
}

TEST_F(OldPlayersTest, WhoMustBlockBlocksWithTheLeast) {
    const int attacker = Game.AddChampion(0, 1, 9);
    int cheapest = 0;
    // The three blockers differ only in their property. The plain one is added second, so a player
    // that simply took the first or the last would be found out.
    for (const std::vector<PropertyId>& properties : {std::vector{Airborne}, {}, {Breakthrough}}) {
        CardDefinition& dear = Game.Champion(0, 1, properties);
        dear.GoldCost = 1;
        const int id = Game.Add(dear, 1, CardLocation::InPlay);
        if (properties.empty()) cheapest = id;
    }
    Fight({attacker});
    // The attacker has an offense of 1, so letting it through costs a single health.
    EXPECT_EQ(Next(NewQueltAi()), "pass") << "one health is worth less than a champion";
    Game.Context.AddPlayerProperty(CardProperties::Get(1, MustBlock, true, BuffTiming::Permanent, nullptr));
    EXPECT_EQ(Next(NewQueltAi()), "block" + Ids({cheapest}));
}

TEST_F(OldPlayersTest, NobodyPassesWhoMustAttack) {
    const int fighter = Game.AddChampion(0, 1, 1);
    Game.AddChampion(1, 9, 9);
    const auto moves = [&] { return Texts{Next(VaskAi()), Next(NewQueltAi()), Next(LuaAi(""))}; };
    // The text three times, once for each player: attacking with 1/1 into a 9/9 is worth it to
    // none of them.
    EXPECT_EQ(moves(), Texts(3, "pass"));
    // The duty to attack lies on the player, not on a card, and overrules that judgement.
    Game.Context.AddPlayerProperty(CardProperties::Get(0, MustAttack, true, BuffTiming::Permanent, nullptr));
    EXPECT_EQ(moves(), Texts(3, "attack" + Ids({fighter})));
}

TEST_F(OldPlayersTest, ItsTargetsAreThoseWorthTheMost) {
    // The big champion and the own one have the same numbers, so only the owner can keep the
    // latter out of the answer.
    const int small = Game.AddChampion(1, 1, 1), big = Game.AddChampion(1, 6, 2),
              own = Game.AddChampion(0, 6, 2);
    auto effect = std::make_shared<DealDamageToTargetEffect>();
    effect->Damage = 2;
    effect->TargetEffectType = "Damage";
    Game.Context.AddEffect(
        EffectContext(0, effect, nullptr, EffectQueueEnum::Normal, Game.State()).WithId(5));
    auto prompt = std::make_shared<TargetedEffectInfo>();
    prompt->Id = 5;
    // The targets are offered in another order than the expected answer, which puts the more
    // valuable one first.
    for (int id : {small, own, big}) prompt->Targets.emplace_back(Game.Card(id), Game.State());
    prompt->MaxTargets = 2;
    Game.State().SetResolvingTriggers(EffectQueueEnum::Normal, 0, {prompt});
    EXPECT_EQ(Next(NewQueltAi()), "answer" + Ids({big, small}));
}

TEST_F(OldPlayersTest, SplitTheDamageOfEvents) {
    const int a = Game.AddChampion(1, 1, 2), b = Game.AddChampion(1, 1, 3), c = Game.AddChampion(1, 1, 4);
    const auto card = [](int id, int defense) { return DamageTarget{id, TargetType::Card, defense, 1}; };
    // A single source of 6 damage that may be divided freely.
    const auto storm = [&](std::vector<DamageTarget> targets) {
        return TextOf(*OldQueltAi(Game.Context)
                           .GetDefaultMove(Split("lightning_storm", std::move(targets), {6}), Game.State()));
    };
    const auto part = [](int id, int damage) { return Ids({id}) + ":" + std::to_string(damage); };
    // The weakest are served first: 6 - 2 - 3 leaves 1 for the last, whatever the order in which
    // the targets were offered.
    EXPECT_EQ(storm({card(c, 4), card(a, 2), card(b, 3)}), "split" + part(a, 2) + part(b, 3) + part(c, 1));
    // What the only target does not need goes to the opponent: 6 - 2 = 4.
    EXPECT_EQ(storm({card(a, 2)}), "split" + part(a, 2) + " p1:4");

    // Each source hits one target, and each answer has a list of its own.
    const auto rain = Split("rain_of_fire", {card(a, 2), card(b, 3)}, {3, 1});
    // The source of 3 goes to the defense of 3; the source of 1 is left for the other target and
    // breaks nothing.
    EXPECT_EQ(TextOf(*OldQueltAi(Game.Context).GetDefaultMove(rain, Game.State())),
              "split" + part(b, 3) + part(a, 1));
    // Both ways to pair two sources with two targets are listed, followed by an answer that
    // assigns nothing.
    EXPECT_EQ(TextsOf(VaskAi::GetEffectMoves(rain, Game.State(), 9)),
              (Texts{"split" + part(a, 3) + part(b, 1), "split" + part(b, 3) + part(a, 1), "split"}));
}

// --- VaskAi ---

TEST(VaskAiValues, FollowTheirCurves) {
    // The first point of health is worth 100 and the next nine only 24 together, so staying alive
    // outweighs all else on this curve.
    constexpr std::pair<int, float> health[] = {{0, 0},    {1, 100},     {10, 124}, {15, 130},
                                                {16, 131}, {17, 132.6f}, {20, 135}, {30, 143}};
    for (const auto& [points, value] : health) EXPECT_FLOAT_EQ(VaskAi::HealthValue(points), value) << points;
    // Each further card adds less or the same: 13, 11, 9, 7, then 5 three times, then 1; from
    // eight cards on the value stays at 56.
    const int hand[] = {0, 13, 24, 33, 40, 45, 50, 55, 56, 56};
    // Grows in uneven steps up to 4 at nine cards and falls to 2.55 at ten, which is why this list
    // has one more entry than the other.
    const float pile[] = {0, 0, 1, 1, 1, 2, 3, 3, 3, 4, 2.55f};
    for (int i = 0; i < 10; ++i) EXPECT_EQ(VaskAi::HandSize(i), hand[i]) << i;
    for (int i = 0; i < 11; ++i) EXPECT_EQ(VaskAi::DiscardPileValue(i), pile[i]) << i;
}

TEST_F(OldPlayersTest, VaskAiCountsWhatMakesAGoodAttacker) {
    const auto count = [&](int id) { return VaskAi::EfficientAttacker(Game.Card(id), Game.State()); };
    EXPECT_EQ(count(Game.AddChampion(0, 1, 1)), 2) << "it need not rest for a power, nor for others";
    // The two properties add one point each to the 2 of a plain champion.
    EXPECT_EQ(count(Game.AddChampion(0, 1, 1, {PropertyId::Airborne, PropertyId::Breakthrough})), 4);

    auto power = std::make_shared<Power>();
    power->Costs = {std::make_shared<ExpendPowerCost>()};
    power->Effect = DamageToTheOpponent(1);
    auto taunt = std::make_shared<ContinuousAbility>();
    auto grant = std::make_shared<GrantEffect>();
    grant->Property = PropertyId::MustBlock;
    taunt->Effects = {grant};
    CardDefinition& knight = Game.Champion(1, 1);
    knight.Abilities = {power, taunt, Trigger(TriggerTime::ThisCardAttacks, DamageToTheOpponent(1))};
    // The knight ends one point above a plain champion although its power makes it expend: the
    // granted MustBlock and the trigger on attack outweigh that.
    EXPECT_EQ(count(Game.Add(knight, 0, CardLocation::InPlay)), 3);
}

TEST_F(OldPlayersTest, VaskAiTriesCardsButNeverThePass) {
    // With nothing to play, passing is all that is left.
    EXPECT_EQ(Next(VaskAi()), "pass");
    const int harm = Game.Add(Game.Event(DamageToTheOpponent(-5)), 0, CardLocation::Hand);
    // Even a card that gives the opponent 5 health is played, because the pass is not weighed
    // against it.
    EXPECT_EQ(Next(VaskAi()), "play" + Ids({harm}));
    const int strike = Game.Add(Game.Event(DamageToTheOpponent(15)), 0, CardLocation::Hand);
    // Between the two cards, the one with 15 damage wins, so the results are compared with each
    // other.
    EXPECT_EQ(Next(VaskAi()), "play" + Ids({strike}));

    auto power = std::make_shared<Power>();
    power->Costs = {std::make_shared<ExpendPowerCost>()};
    power->Effect = DamageToTheOpponent(1);
    CardDefinition& mage = Game.Champion(1, 1);
    mage.Abilities = {power};
    const int id = Game.Add(mage, 0, CardLocation::InPlay);
    // The strong event is still in the hand, yet the power comes before it.
    EXPECT_EQ(Next(VaskAi()), "power" + Ids({Game.Card(id).FirstPowerId})) << "powers that expend go first";
}

TEST_F(OldPlayersTest, VaskAiBlocksUntilTheAttackersBreak) {
    const int attacker = Game.AddChampion(0, 1, 2);
    const int weak = Game.AddChampion(1, 1, 1), strong = Game.AddChampion(1, 2, 1);
    Game.AddChampion(1, 2, 1);
    Fight({attacker});
    // The attacker has a defense of 2. The first blocker deals 1, which is too little, and the
    // second brings the sum to 3, so the third stays out.
    EXPECT_EQ(Next(VaskAi()), "block" + Ids({weak, strong}));
}

// An event whose one prompt has thousands of answers, each of which raises the next such prompt.
TEST_F(OldPlayersTest, VaskAiDoesNotGetLostInPrompts) {
    // The targets are the cards of player 1's deck, and carrying the effect out queues a copy with
    // Left lowered by one, until Left is 0 and the chain ends.
    struct Maze : TargetedEffect {
        int Left;
        explicit Maze(int left) : Left(left) {}
        std::vector<EffectTarget> GetTargets(const CardProcessRequest& request, int) const override {
            std::vector<EffectTarget> targets;
            for (const GameCard& card : request.State.GetCards(CardLocation::Deck, 1))
                targets.emplace_back(card, request.State);
            return targets;
        }
        void Execute(GameContext& game, const EffectContext& effect) const override {
            if (Left == 0) return;
            auto next = std::make_shared<Maze>(Left - 1);
            // Exactly four targets are required, so 20 cards allow 4845 different answers to one
            // prompt.
            next->MaxTargets = next->MinTargets = 4;
            game.AddEffect(next->MakeContext(next, 0, effect.SourceCard(), EffectQueueEnum::High, game.State)
                               ->WithId(game.State.NextEffectId()));
        }
    };
    Game.FillDeck(1, 20);
    auto maze = std::make_shared<Maze>(4);
    // Execute sets these numbers only for the prompts it creates, so the first one gets them here.
    maze->MaxTargets = maze->MinTargets = 4;
    const int card = Game.Add(Game.Event(maze), 0, CardLocation::Hand);
    const std::vector<GameMovePtr> moves = VaskAi().NextMoves(Game.State());
    EXPECT_EQ(TextOf(*moves.front()), "play" + Ids({card}));
    // The prompts have Left at 4, 3, 2, 1 and 0, which makes five answers, and the play itself is
    // the sixth move. Trying all answers at each level would multiply 4845 by itself five times.
    EXPECT_EQ(moves.size(), 6u) << "the play and an answer to each prompt";
}

// --- Scripts ---

TEST_F(OldPlayersTest, AScriptPlaysByItsFirstRuleThatFindsAMove) {
    // The names are written with capitals and the scripts ask for them in small letters, so the
    // case must not matter.
    const auto play = [&](const char* name) {
        CardDefinition& card = Game.Event(DamageToTheOpponent(1));
        card.Name = name;
        return Game.Add(card, 0, CardLocation::Hand);
    };
    const int first = play("First"), second = play("Second");
    // A rule whose condition is false or whose card is not there is skipped, and the next one gets
    // its turn. When no rule finds a move, the script passes.
    const std::pair<const char*, std::string> scripts[] = {
        {"rules.Play('first') rules.Play('second')", "play" + Ids({first})},
        {"rules.Play('first', function() return human.Health < 5 end) rules.Play('second')",
         "play" + Ids({second})},
        {"rules.Play('third') rules.Choose('first', '') rules.UsePower('first', '') rules.Attack()", "pass"},
    };
    for (const auto& [script, move] : scripts) EXPECT_EQ(Next(LuaAi(script)), move) << script;
    // A script that cannot be parsed throws instead of passing.
    EXPECT_ANY_THROW(Next(LuaAi("rules.Play(")));
    const std::pair<const char*, const char*> failures[] = {
        {"\nai.Hand:GetNamedCard('gorm')", "script:2: Unable to find card gorm"},
        {"\n\nwhile true do end", "script:3: The script takes too long"}};
    for (const auto& [script, message] : failures) try {
            Next(LuaAi(script));
            // Reached only when the script ran without an error, which would otherwise go
            // unnoticed.
            ADD_FAILURE() << script;
        } catch (const platform::LuaRuntimeError& error) {
            EXPECT_EQ(error.Message(), message);
        }
}

TEST_F(OldPlayersTest, AScriptAttacksWhereItGetsThrough) {
    const int first = Game.AddChampion(0, 2, 1), second = Game.AddChampion(0, 2, 1);
    const auto attack = [&] { return Next(LuaAi("rules.Attack()")); };
    // One attacker is enough when nobody can block, and the other stays at home.
    EXPECT_EQ(attack(), "attack" + Ids({first})) << "nobody is there";
    const int wall = Game.AddChampion(1, 0, 5);
    // Two attackers deal 2 + 2 = 4, which does not break the wall's defense of 5.
    EXPECT_EQ(attack(), "pass");
    const int third = Game.AddChampion(0, 1, 1);
    Game.AddChampion(0, 1, 1);
    // With the third the sum is 2 + 2 + 1 = 5 and the wall would fall, so the fourth is not sent.
    EXPECT_EQ(attack(), "attack" + Ids({first, second, third}));
    GameCard expended = Game.Card(wall);
    // The change is made on a copy and counts only once SetCard has handed it back.
    expended.Position = CardPosition::Expended;
    Game.State().SetCard(expended);
    // An expended wall cannot block, so the result is the same as with an empty board.
    EXPECT_EQ(attack(), "attack" + Ids({first}));
}

TEST_F(OldPlayersTest, AScriptBlocksWithWhomItTakes) {
    struct Case {
        const char* Name;
        std::vector<std::pair<int, int>> Blockers; // offense and defense
        bool BreaksThrough;
        std::vector<std::size_t> Chosen;
    };
    // The attacker has offense 2 and defense 4. Blockers are taken in order until 3 + 2 reach 4,
    // although the 9 alone would do. Against breakthrough it is their defense that counts, and 1 +
    // 2 covers the 2 damage. In the last case 1 + 1 cannot break the attacker, so only the smaller
    // champion is given up.
    const Case cases[] = {{"breaks the attacker", {{3, 1}, {2, 1}, {9, 1}}, false, {0, 1}},
                          {"stops the damage", {{1, 1}, {1, 2}, {0, 1}}, true, {0, 1}},
                          {"loses the least", {{1, 2}, {1, 1}}, false, {1}}};
    for (const Case& test : cases) {
        // A new game for each case, or the champions of the case before would still be there to
        // block.
        Game = HandMadeGame();
        const int attacker = Game.AddChampion(
            0, 2, 4, test.BreaksThrough ? std::vector{Breakthrough} : std::vector<PropertyId>());
        std::vector<int> ids, chosen;
        for (const auto& [offense, defense] : test.Blockers)
            ids.push_back(Game.AddChampion(1, offense, defense));
        // The cases name blockers by their place in the list, since the ids are known only after
        // they were added.
        for (std::size_t place : test.Chosen) chosen.push_back(ids[place]);
        Fight({attacker});
        EXPECT_EQ(Next(LuaAi("rules.Block()")), "block" + Ids(chosen)) << test.Name;
    }
}
