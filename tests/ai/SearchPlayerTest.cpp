/*
 * Checks which moves the computer player considers and which one it picks, on small boards built
 * by hand. Moves are turned into short texts, so a test compares whole lists, and the order of the
 * candidates counts as much as their content. Candidates goes through the input of the current
 * phase, Answers hands over a prompt built by the test, and QuickAttack asks for the shortcut
 * attack alone. The later tests let NextMove search a position or take the first legal move.
 */
#include "ai/GameContextInput.h"
#include "ai/LegalMoves.h"
#include "ai/VaskAi2.h"
#include "ai/VaskAi2Extensions.h"
#include "cards/CardRepository.h"
#include "engine/effects/DamageEffects.h"
#include "MoveTexts.h"
#include "support/HandMadeGame.h"

#include <gtest/gtest.h>

using namespace QueltServerCore;
using enum PropertyId;
using Texts = std::vector<std::string>;

namespace {

// The computer player is player 0, whose turn it is.
struct SearchPlayerTest : testing::Test {
    HandMadeGame Game;
    VaskAi2 Ai{0, 1};

    std::string id(int card) { return " " + std::to_string(card); }
    // Sets the phase on the state itself, without playing through the phases before it.
    void Enter(GamePhaseEnum phase) { Game.State().SetPhase(GamePhase::Get(phase, true)); }
    Texts Candidates(VaskAi2& ai, int player) {
        return TextsOf(ai.EnumerateMoves(*VaskAi2Extensions::GetInput(Game.Context, player), Game.Context));
    }
    std::string QuickAttack() {
        const GameMovePtr move = Ai.TryAttackMove(Game.Context);
        return move ? TextOf(*move) : "none";
    }
    int Card(const char* name, int player, CardLocation location) {
        // An event without an effect. It is named before it is added, since the name can decide
        // when the card is offered.
        CardDefinition& card = Game.Event(nullptr);
        card.Name = name;
        return Game.Add(card, player, location);
    }
    TargetedEffectInfo Prompt(std::vector<int> cardIds, int least, int most) {
        TargetedEffectInfo prompt;
        // The waiting effect in the damage test carries the same Id, so that the two belong
        // together.
        prompt.Id = 1;
        for (int card : cardIds) prompt.Targets.emplace_back(Game.Card(card), Game.State());
        prompt.MinTargets = least;
        prompt.MaxTargets = most;
        return prompt;
    }
    Texts Answers(const EffectInfo& prompt) { return TextsOf(Ai.EnumerateEffect(prompt, Game.State())); }
};

} // namespace

TEST_F(SearchPlayerTest, ListsPassPlaysAndAttacksInOrder) {
    const int card = Card("Story", 0, CardLocation::Hand), rage = Card("Rage", 0, CardLocation::Hand);
    const int fighter = Game.AddChampion(0, 1, 1);
    const int human = Game.AddChampion(0, 1, 1, {Token, Human});
    const int wolf = Game.AddChampion(0, 1, 1, {Token, Wolf});
    Game.AddChampion(0, 1, 1, {Token, Wolf});
    // Rage is held back outside combat, and the second Wolf is left out because it equals the
    // first. Tokens are listed before the fighter.
    const Texts expected{"pass", "play" + id(card), "attack" + id(wolf), "attack" + id(human),
                         "attack" + id(fighter)};
    EXPECT_EQ(Candidates(Ai, 0), expected);

    Game.Context.AddPlayerProperty(CardProperties::Get(0, MustAttack, true, BuffTiming::Permanent, nullptr));
    EXPECT_EQ(Candidates(Ai, 0).front(), "play" + id(card)) << "who must attack cannot pass";

    Enter(GamePhaseEnum::Block_Cur_Events);
    Game.State().IsAttacking = true;
    EXPECT_EQ(Candidates(Ai, 0), Texts()) << "events wait while the opponent has gold";
    // With the opponent's gold gone both events are offered, Rage too, now that there is combat.
    Game.State().EditPlayer(1).Gold = 0;
    EXPECT_EQ(Candidates(Ai, 0), (Texts{"play" + id(card), "play" + id(rage)}));
}

TEST_F(SearchPlayerTest, BlocksAloneAndInGrowingGroups) {
    VaskAi2 defender(1, 0);
    const int strong = Game.AddChampion(1, 3, 1), weak = Game.AddChampion(1, 1, 1),
              wolf = Game.AddChampion(1, 2, 1, {Token, Wolf});
    const int attacker = Game.AddChampion(0, 1, 5);
    Game.Give(attacker, Attacker, BuffTiming::TillEndOfCombat);
    Enter(GamePhaseEnum::Block);
    Game.State().SetInitiativePlayer(1);
    const std::string s = id(strong), w = id(weak), t = id(wolf);
    // The token comes as one for its kind and as a card of its own; groups begin with the cheapest.
    const Texts single{"pass", "block" + t, "block" + s, "block" + w, "block" + t};
    Texts expected = single;
    // Each group adds the next cheapest blocker to the one before: the 2/1 token, then the 1/1,
    // then the 3/1.
    for (const std::string& group : {t, t + w, t + w + s}) expected.push_back("block" + group);
    EXPECT_EQ(Candidates(defender, 1), expected);

    Game.Give(Game.AddChampion(0, 2, 5), Attacker, BuffTiming::TillEndOfCombat);
    EXPECT_EQ(Candidates(defender, 1), single) << "no group against two";
    Game.Give(attacker, Breakthrough, BuffTiming::Permanent);
    expected = single;
    // The attacker with Breakthrough has offense 1 and the token defense 1, so the group stops
    // growing at one blocker.
    expected.push_back("block" + t);
    EXPECT_EQ(Candidates(defender, 1), expected) << "one defense soaks up one breakthrough";
}

TEST_F(SearchPlayerTest, AttacksAtOnceWhenTheWayIsFree) {
    EXPECT_EQ(QuickAttack(), "none");
    const int meek = Game.AddChampion(0, 1, 9);
    EXPECT_EQ(QuickAttack(), "none") << "one damage is no reason to attack";
    // Offense 2 against an empty board is enough, and meek stays at home.
    const int brave = Game.AddChampion(0, 2, 1);
    EXPECT_EQ(QuickAttack(), "attack" + id(brave));
    const int wall = Game.AddChampion(1, 0, 9);
    EXPECT_EQ(QuickAttack(), "none");
    Game.State().EditPlayer(1).Health = 1;
    EXPECT_EQ(QuickAttack(), "none") << "the strongest one of two is blocked in thought, one damage is left";
    // The wall is set against brave's 2, which leaves meek's 1. That is not enough against health
    // 1, but it is against health 0.
    Game.State().EditPlayer(1).Health = 0;
    EXPECT_NE(QuickAttack(), "none");
    Game.State().EditPlayer(1).Health = 20;
    // Nobody can block it, so its single point is sent in even at health 20, while the two others
    // stay out.
    const int ghost = Game.AddChampion(0, 1, 1, {Unblockable});
    EXPECT_EQ(QuickAttack(), "attack" + id(ghost));
    (void)meek, (void)wall;
}

TEST_F(SearchPlayerTest, OffersTargets) {
    const int mine = Game.AddChampion(0, 1, 1), a = Game.AddChampion(1, 1, 1), b = Game.AddChampion(1, 1, 1);
    const std::string m = id(mine), x = id(a), y = id(b);
    TargetedEffectInfo prompt = Prompt({mine, a, b}, 1, 1);
    EXPECT_EQ(Answers(prompt), (Texts{"answer" + m, "answer" + x, "answer" + y}));
    prompt.MaxTargets = 2;
    EXPECT_EQ(Answers(prompt), (Texts{"answer" + m, "answer" + x, "answer" + y, "answer" + m + x,
                                      "answer" + m + y, "answer" + x + y}));
    prompt.MinTargets = 0;
    prompt.Optional = true;
    // Three targets have only eight subsets, so these eleven answers must repeat some.
    EXPECT_EQ(Answers(prompt).size(), 2 + 3 + 6);
    EXPECT_EQ(Answers(prompt)[0], "answer" + x + y) << "first all that belong to the opponent";
    EXPECT_EQ(Answers(prompt)[1], "answer");
    prompt.Description = "Loyalty: show two cards";
    EXPECT_EQ(Answers(prompt), (Texts{"answer" + x + y, "answer", "answer" + m, "answer" + x, "answer" + y,
                                      "answer" + m + x, "answer"}));
    // Without targets the minimum of one cannot be met; the empty answer remains, so that the
    // prompt can still be answered.
    EXPECT_EQ(Answers(Prompt({}, 1, 2)), Texts{"answer"});
    EXPECT_EQ(Answers(Prompt({mine, a, b}, 3, 3)),
              (Texts{"answer" + m, "answer" + x, "answer" + y, "answer" + m + x + y}));
}

TEST_F(SearchPlayerTest, TriesUpToFiveCardsOfTheOpeningHand) {
    std::vector<int> hand;
    for (int i = 0; i < 7; ++i) hand.push_back(Card("Story", 0, CardLocation::Hand));
    TargetedEffectInfo prompt = Prompt(hand, 0, 7);
    prompt.SourceName = "Mulligan";
    const Texts answers = Answers(prompt);
    // One term for each number of cards from zero to five, such as 21 pairs out of 7. The seven
    // sets of six and the whole hand are left out although MaxTargets is 7.
    ASSERT_EQ(answers.size(), 1 + 7 + 21 + 35 + 35 + 21);
    EXPECT_EQ(answers[0], "answer");
    // Sets are built in hand order, so the one with the last five cards closes the list.
    EXPECT_EQ(answers.back(), "answer" + Ids({hand.begin() + 2, hand.end()}));
}

TEST_F(SearchPlayerTest, DoesNotListMillionsOfAnswers) {
    std::vector<int> hand;
    for (int i = 0; i < 40; ++i) hand.push_back(Card("Story", 0, CardLocation::Hand));
    // Choosing 33 of 40 allows 18,643,560 sets, as many as leaving out 7; the list is cut at 5000.
    EXPECT_EQ(Answers(Prompt(hand, 33, 33)).size(), 5000u);
}

TEST_F(SearchPlayerTest, TokensThatAreAlikeAreTriedOnce) {
    std::vector<int> zombies;
    for (int i = 0; i < 4; ++i) zombies.push_back(Game.AddChampion(1, 1, 1, {Token, Zombie}));
    const int other = Game.AddChampion(1, 1, 1);
    // Being an attacker splits the four tokens into two kinds: zombies[1] then stands for
    // zombies[2] as well, and zombies[0] for zombies[3].
    Game.Give(zombies[1], Attacker, BuffTiming::TillEndOfCombat);
    Game.Give(zombies[2], Attacker, BuffTiming::TillEndOfCombat);
    zombies.push_back(other);
    EXPECT_EQ(Answers(Prompt(zombies, 1, 1)),
              (Texts{"answer" + id(other), "answer" + id(zombies[1]), "answer" + id(zombies[0])}));
}

TEST_F(SearchPlayerTest, ManyTargetsForDamageLeaveAHandfulOfAnswers) {
    const auto effect = std::make_shared<DealDamageToTargetEffect>();
    effect->Damage = 3;
    // Three damage breaks the 4/3, the 1/3 and the 2/2. The 1/9 survives it and the Unbreakable
    // one does not break, so neither appears in an answer.
    std::vector<int> ids{Game.AddChampion(1, 1, 9), Game.AddChampion(1, 4, 3), Game.AddChampion(1, 1, 3),
                         Game.AddChampion(1, 2, 2), Game.AddChampion(1, 1, 1, {Unbreakable})};
    const GameCard source = Game.Card(ids[0]);
    auto waiting = std::make_shared<TargetedEffectContext>(0, effect, &source, EffectQueueEnum::Normal,
                                                           Game.State(), std::vector<EffectTarget>());
    waiting->Id = 1;
    // The prompt itself names no amount of damage. It comes from this effect, which has to be
    // waiting in the state when the answers are listed.
    Game.Context.AddEffect(waiting);
    TargetedEffectInfo prompt = Prompt(ids, 1, 2);
    prompt.Targets.emplace_back(Game.Player(1));
    prompt.TargetEffectType = "Damage";
    const std::string strong = id(ids[1]), middle = id(ids[2]), small = id(ids[3]);
    // Cheapest first: both weak ones have four points, the first one listed leads.
    EXPECT_EQ(Answers(prompt), Texts{"answer" + middle + small});
    // Now 3 damage takes the player's last health, so the answers that include the player come
    // first.
    Game.State().EditPlayer(1).Health = 3;
    EXPECT_EQ(Answers(prompt), (Texts{"answer p1" + strong, "answer p1" + middle, "answer p1" + small,
                                      "answer p1", "answer" + middle + small}));
    Game.State().EditEffects().clear();
    EXPECT_FALSE(Answers(prompt).empty()) << "an effect without an amount";
}

TEST_F(SearchPlayerTest, DoesNotSweepABoardThatItLeads) {
    ChoiceEffectInfo prompt;
    prompt.SourceStringId = "plague";
    prompt.Choices.resize(3);
    prompt.Choices[1].Available = prompt.Choices[2].Available = true;
    // Choice 1 is withheld while player 0 leads by one champion to none, and offered again at one
    // each. Choice 0 is not available in either case.
    Game.AddChampion(0, 1, 1);
    EXPECT_EQ(Answers(prompt), Texts{"choose 2"});
    Game.AddChampion(1, 1, 1);
    EXPECT_EQ(Answers(prompt), (Texts{"choose 1", "choose 2"}));
}

TEST_F(SearchPlayerTest, SplitsTheDamageOfAStorm) {
    const int small = Game.AddChampion(1, 1, 2), big = Game.AddChampion(1, 1, 3),
              own = Game.AddChampion(0, 1, 1);
    const std::string s = id(small), b = id(big);
    AssignDamageEffectInfo prompt;
    prompt.EventEffect = true;
    prompt.SourceStringId = "lightning_storm";
    const DamageTarget face{1, TargetType::Player, 10, 1}, first{small, TargetType::Card, 2, 1},
        second{big, TargetType::Card, 3, 1}, mine{own, TargetType::Card, 1, 0};
    // Changes the shared prompt, so the card name and sources set before a call still apply; only
    // the first answer is looked at.
    const auto splitOf = [&](std::vector<DamageTarget> targets) {
        prompt.Targets = std::move(targets);
        return Answers(prompt).front();
    };
    // The storm has 6 to split. The small champion takes the 2 that break it and the other 4 go to
    // the player; player 0's own champion gets nothing although it is listed first.
    EXPECT_EQ(splitOf({mine, first, face}), "split p1:4" + s + ":2");
    // 2 and 3 for the champions leave 1 for the player.
    EXPECT_EQ(splitOf({first, second, face}), "split p1:1" + s + ":2" + b + ":3");
    DamageTarget weakFace = face;
    weakFace.MaxDamage = 3;
    EXPECT_EQ(splitOf({{small, TargetType::Card, 1, 1}, weakFace}), "split" + s + ":1 p1:3") << "2 are lost";

    prompt.SourceStringId = "rain_of_fire";
    prompt.Sources = {{90, 1, {}}, {91, 3, {}}, {92, 1, {}}};
    // Sources are not added up: the 3 goes to the champion with defense 3 and one of the 1s to the
    // small one, which would need 2.
    EXPECT_EQ(splitOf({first, second}), "split" + b + ":3" + s + ":1") << "the third source finds nobody";
    prompt.SourceStringId = "another";
    // For another card, the assignment that came with the prompt is taken over as it stands.
    prompt.Assignments = {{90, big, TargetType::Card, 2, {}}};
    EXPECT_EQ(splitOf({first, second}), "split" + b + ":2") << "the proposal";
}

TEST_F(SearchPlayerTest, TakesTheMoveThatWins) {
    Game.FillDeck(0, 5);
    Game.FillDeck(1, 5);
    Game.State().EditPlayer(1).Health = 2;
    const auto bolt = std::make_shared<DealDamageToTargetEffect>();
    bolt->Damage = 2;
    bolt->CanCancel = false;
    bolt->TargetSelector = CardRepository::ParsePlayerTargetSelector("Opponent", false);
    Card("Story", 0, CardLocation::Hand);
    // Playing this deals 2 to an opponent who has 2 health left. The Story, added before it, has
    // no effect and must not be preferred.
    const int card = Game.Add(Game.Event(bolt), 0, CardLocation::Hand);
    EXPECT_EQ(TextOf(*Ai.NextMove(Game.Context)), "play" + id(card));
}

// What a turn was worth is the same for all moves that end it; what they lead to is not.
TEST(SearchPlayer, BlocksForFreeAlsoWhenTheTurnIsOver) {
    HandMadeGame game(GameType::AI);
    for (int player : {0, 1}) game.FillDeck(player, 5);
    // The wall takes 3 of its 9 and deals 3 to an attacker with defense 1, so the block breaks the
    // attacker and costs nothing.
    const int attacker = game.AddChampion(0, 3, 1), wall = game.AddChampion(1, 3, 9);
    game.Context.DeclareAttackers({attacker}, false);
    ASSERT_EQ(game.Phase(), GamePhaseEnum::Block);
    EXPECT_EQ(TextOf(*VaskAi2(1, 0).NextMove(game.Context)), "block" + Ids({wall}));
}

TEST(SearchPlayer, DiscardsItsWorstCardAtTheHandLimit) {
    HandMadeGame game(GameType::AI);
    for (int player : {0, 1}) game.FillDeck(player, 5);
    // Seven cards that cost 1 and one that costs nothing make a hand of eight; the free one counts
    // as the worst.
    CardDefinition &gold = game.Event(nullptr), &free = game.Event(nullptr);
    gold.GoldCost = 1;
    for (int i = 0; i < 7; ++i) game.Add(gold, 0, CardLocation::Hand);
    const int worst = game.Add(free, 0, CardLocation::Hand);
    while (!game.State().ResolvingTriggers() && game.State().CurrentPlayerId() == 0) game.Context.Pass();
    // The loop also ends when the turn passes to player 1 without a prompt, so this makes sure
    // that there is a discard to answer.
    ASSERT_TRUE(game.State().ResolvingTriggers());
    EXPECT_EQ(TextOf(*VaskAi2(0, 1).NextMove(game.Context)), "answer" + Ids({worst}));
}

TEST(LegalMoves, AnswerWithNothingWhenAllTargetsAreGone) {
    HandMadeGame game;
    const int target = game.AddChampion(1, 1, 5);
    const auto bolt = std::make_shared<DealDamageToTargetEffect>();
    bolt->TargetSelector = CardRepository::ParseCardsTargetSelector("Opponent.InPlay", false);
    game.Context.PlayCard(game.Add(game.Event(bolt), 0, CardLocation::Hand), {}, false);
    ASSERT_TRUE(game.State().ResolvingTriggers());
    EXPECT_EQ(TextOf(*LegalMoves::First(game.Context)), "answer" + Ids({target}));
    GameCard gone = game.Card(target);
    gone.Location = CardLocation::Discard;
    // The changed copy is written straight into the state, so the prompt stays open while its only
    // target has left play.
    game.State().SetCard(gone);
    EXPECT_EQ(TextOf(*LegalMoves::First(game.Context)), "answer");
}

TEST_F(SearchPlayerTest, SaysForWhatItFoundNoMove) {
    // Forced to attack but without a champion or a card, the player may not pass and has nothing
    // else to do.
    Game.Context.AddPlayerProperty(CardProperties::Get(0, MustAttack, true, BuffTiming::Permanent, nullptr));
    try {
        Ai.NextMove(Game.Context);
        FAIL();
    } catch (const NoMoveFoundError& error) {
        // Position 0 means that the message has to begin with this text, not just contain it.
        EXPECT_EQ(error.Message().find("Unable to find next move input:{"), 0u) << error.Message();
    }
}
