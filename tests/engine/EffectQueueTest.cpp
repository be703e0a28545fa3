/*
 * Tests how effects are queued, put to a player as a question and carried out. The usual path is
 * AddEffect, then ResolveEffectsQueue, which carries out what needs no decision and stops with
 * ResolvingTriggers set when a player must answer. The answer goes in under the id of the prompt,
 * and resolving continues from there. Results are read from Notes and Touch, which write into
 * variables of the test. Calls that are expected to throw are made on a copy of the context, so
 * the prompt in the game itself stays open. Continuous abilities are refreshed by
 * ResolveContinuousEffects instead of being answered.
 */
#include "cards/CardRepository.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/Mulligan.h"
#include "engine/effects/PowerCosts.h"
#include "engine/effects/StandingEffects.h"
#include "support/HandMadeGame.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

namespace {

// A condition that holds or not, as the test says.
struct Switch : Condition {
    // On stays public because a test may flip it through its shared pointer after the ability that
    // holds the condition is already in play.
    explicit Switch(bool on) : On(on) {}
    bool On;
    bool IsMet(const CardProcessRequest&) const override { return On; }
};

// One location entry names both players, so the selector offers the champions of either side, but
// no card in a hand, deck or discard pile.
TargetSelectorPtr championsInPlay() {
    auto location = std::make_shared<TargetSelectorLoc>();
    location->Player = {TargetSelectorPlayerEnum::Current, TargetSelectorPlayerEnum::Next};
    location->Loc = {CardLocation::InPlay};
    auto selector = std::make_shared<TargetSelector>();
    selector->Locs = {location};
    return selector;
}

// Notes the cards that it acts on.
class Touch : public TargetedEffect {
public:
    // The vector belongs to the test and has to live as long as this effect can still be carried
    // out. Limits such as MinTargets keep their defaults unless the test sets them.
    explicit Touch(std::vector<int>& touched) : touched_(touched) { TargetSelector = championsInPlay(); }
    void ApplyCardEffect(const CardList& targets, GameContext&, const TargetedEffectContext&) const override {
        for (const GameCard& card : targets) touched_.push_back(card.Id);
    }

private:
    // Being a reference, it can be filled from the const ApplyCardEffect. Copies of a game context
    // that share this effect also write into the same vector.
    std::vector<int>& touched_;
};

// Effects that write their name when they are carried out.
class Notes {
public:
    // The lambda keeps a copy of the name but only the address of this object, so a Notes must
    // neither move nor die while its effects can still run. Effects are not stackable unless asked
    // for, which matters as soon as one player has several triggers waiting.
    std::shared_ptr<TestEffect> Write(const std::string& name, bool stackable = false) {
        auto effect =
            std::make_shared<TestEffect>([this, name](GameContext&, const EffectContext&) { Text += name; });
        effect->Stackable = stackable;
        return effect;
    }
    std::string Text;
};

} // namespace

// The names give the expected order, while the effects are added almost backwards. The queue
// counts before the player: "1" belongs to player 1 but is High, so it precedes the Normal effects
// of player 0. Within a queue player 0, who has the initiative, comes first, and effects of one
// player keep the order in which they were added, as "2" and "3" do.
TEST(EffectQueue, ServesQueuesInOrderAndTheInitiativePlayerFirst) {
    HandMadeGame game;
    Notes notes;
    using enum EffectQueueEnum;
    // Trigger1 holds one effect of each player. Neither is stackable, yet nobody is asked, because
    // no player has two of them to put in order.
    const std::tuple<const char*, int, EffectQueueEnum> effects[] = {{"8", 0, DelayedEndOfTurnEffect},
                                                                     {"7", 1, Trigger1},
                                                                     {"6", 0, Trigger1},
                                                                     {"5", 0, Low},
                                                                     {"4", 1, Normal},
                                                                     {"2", 0, Normal},
                                                                     {"3", 0, Normal},
                                                                     {"1", 1, High}};
    for (const auto& [name, player, queue] : effects)
        EffectsExtension::AddEffect(game.Context, notes.Write(name), nullptr, player, queue);
    EffectsExtension::ResolveEffectsQueue(game.Context);
    EXPECT_EQ(notes.Text, "1234567");
    // The one effect left is "8": the end-of-turn queue is not served by this call.
    EXPECT_EQ(game.State().Effects().size(), 1u);
    EXPECT_FALSE(game.State().ResolvingTriggers());
}

TEST(EffectQueue, AsksForTheOrderOfTriggersUnlessAllAreStackable) {
    // In the second round only "b" is not stackable, and that is enough to hold back all three
    // triggers until the player picks one.
    for (bool allStackable : {true, false}) {
        HandMadeGame game;
        Notes notes;
        for (const char* name : {"a", "b", "c"})
            EffectsExtension::AddEffect(game.Context, notes.Write(name, allStackable || *name != 'b'),
                                        nullptr, 0, EffectQueueEnum::Trigger1);
        EffectsExtension::ResolveEffectsQueue(game.Context);
        if (!allStackable) {
            EXPECT_EQ(notes.Text, "");
            ASSERT_EQ(game.State().EffectsQueue().size(), 3u);
            EXPECT_EQ(game.State().ResolvingQueue(), EffectQueueEnum::Trigger1);
            // Index 1 is "b". Once it is carried out, "a" and "c" need no further answer and
            // follow in their old order.
            game.Context.ResolveEffect(game.State().EffectsQueue()[1]->Id, {}, false);
            EXPECT_EQ(notes.Text, "bac"); // what is left is stackable
        } else {
            EXPECT_EQ(notes.Text, "abc");
        }
    }
}

// Two triggers that are not stackable wait for an order. The first, when picked, sets off the
// Tribute ability of a card in play, which queues "late" while "early" still waits. If "late"
// joined the same group, the player would have two to order again and the text would stay empty.
// Instead "early" is alone in its group and runs, and then "late" does.
TEST(EffectQueue, LateTriggersWaitBehindThoseThatAreBeingResolved) {
    HandMadeGame game;
    Notes notes;
    // Champion hands out a reference to the definition, so the ability is set on it before a card
    // is made from it.
    CardDefinition& late = game.Champion(1, 1);
    late.Abilities = {Trigger(TriggerTime::Tribute, notes.Write("late"))};
    const int card = game.Add(late, 0, CardLocation::InPlay);
    EffectsExtension::AddEffect(game.Context,
                                std::make_shared<TestEffect>([&](GameContext& context, const EffectContext&) {
                                    // The card is looked up by id in the context that is passed
                                    // in, since that is the state the effect is being carried out
                                    // on.
                                    context.DoTriggers(context.State.GetCard(card), TriggerTime::Tribute);
                                }),
                                nullptr, 0, EffectQueueEnum::Trigger1);
    EffectsExtension::AddEffect(game.Context, notes.Write("early"), nullptr, 0, EffectQueueEnum::Trigger1);
    EffectsExtension::ResolveEffectsQueue(game.Context);
    game.Context.ResolveEffect(game.State().EffectsQueue()[0]->Id, {}, false);
    EXPECT_EQ(notes.Text, "earlylate");
}

// All 3000 entries share one effect object. A resolver that called itself once per trigger would
// nest 3000 deep here, so stacked triggers have to be worked off in a loop.
TEST(EffectQueue, ThousandsOfStackedTriggersDoNotExhaustTheStack) {
    HandMadeGame game;
    int count = 0;
    const auto effect = std::make_shared<TestEffect>([&](GameContext&, const EffectContext&) { ++count; });
    effect->Stackable = true;
    for (int i = 0; i < 3000; ++i)
        EffectsExtension::AddEffect(game.Context, effect, nullptr, 0, EffectQueueEnum::Trigger1);
    EffectsExtension::ResolveEffectsQueue(game.Context);
    EXPECT_EQ(count, 3000);
}

TEST(EffectQueue, StackedTriggersGoOnWhileAQuestionWaits) {
    HandMadeGame game;
    Notes notes;
    std::vector<int> touched;
    // Gives the question a target to offer; with nothing to choose from it could be dropped
    // instead of asked.
    game.AddChampion(1, 1, 1);
    const auto question = std::make_shared<Touch>(touched);
    // This trigger does not ask by itself. It queues a High effect that needs an answer, while the
    // stackable "b" still waits in Trigger1.
    const auto asks = std::make_shared<TestEffect>([&](GameContext& context, const EffectContext&) {
        EffectsExtension::AddEffect(context, question, nullptr, 0, EffectQueueEnum::High);
    });
    asks->Stackable = true;
    EffectsExtension::AddEffect(game.Context, asks, nullptr, 0, EffectQueueEnum::Trigger1);
    EffectsExtension::AddEffect(game.Context, notes.Write("b", true), nullptr, 0, EffectQueueEnum::Trigger1);
    EffectsExtension::ResolveEffectsQueue(game.Context);
    // "b" has run although the question came from the trigger before it and sits in a queue of
    // higher rank. The group of stacked triggers is finished first, then the question is what
    // remains open.
    EXPECT_EQ(notes.Text, "b");
    ASSERT_EQ(game.State().EffectsQueue().size(), 1u);
    EXPECT_EQ(game.State().ResolvingQueue(), EffectQueueEnum::High);
}

TEST(EffectQueue, EndsTheGameWhenHealthIsGone) {
    // When both players are at zero or below, the higher health wins: -2 against 0 goes to player
    // 1, and 0 against -1 to player 0.
    struct Case {
        int Health0, Health1, Winner;
    };
    // It is player 0's turn: with equal health the other one wins.
    for (const Case& test : {Case{0, 0, 1}, Case{-2, 0, 1}, Case{1, -1, 0}, Case{0, -1, 0}}) {
        HandMadeGame game;
        Notes notes;
        // Waits in the foremost queue to show that health is checked before even a High effect is
        // carried out.
        EffectsExtension::AddEffect(game.Context, notes.Write("late"), nullptr, 0, EffectQueueEnum::High);
        game.State().EditPlayer(0).Health = test.Health0;
        game.State().EditPlayer(1).Health = test.Health1;
        EffectsExtension::ResolveEffectsQueue(game.Context);
        EXPECT_EQ(game.State().WinnerId(), test.Winner);
        EXPECT_EQ(game.State().EndGameReason(), EndGameReason::ZeroHealth);
        EXPECT_EQ(notes.Text, "");
        // Nothing but the end of the game is shown to the players, so no action of the waiting
        // effect slipped in.
        EXPECT_THAT(game.Shown(), ElementsAre("EndGameAction"));
    }
}

// Runs each case twice, once as it is and once with askAlways, which turns every outcome into a
// question, even where no champion is offered.
TEST(TargetedEffect, IsDroppedSettledOrAskedForByWhatItOffers) {
    enum Outcome { Dropped, Settled, Asked };
    struct Case {
        bool Optional, CanCancel;
        int Offered, Minimum;
        Outcome Expected;
    };
    // An optional effect is dropped with no target and asks from one on. One that can be cancelled
    // is dropped below its minimum, so 1 offered of 2 needed does nothing. A forced effect takes
    // what there is: 1 of 2 is settled with that one, and 2 of 2 with both. It asks only when
    // there is more than it must take, as with 2 offered and 1 needed.
    const Case cases[] = {
        {true, false, 0, 1, Dropped},  {true, false, 1, 1, Asked},    {false, true, 1, 2, Dropped},
        {false, true, 1, 1, Asked},    {false, false, 0, 1, Dropped}, {false, false, 1, 2, Settled},
        {false, false, 2, 2, Settled}, {false, false, 0, 0, Settled}, {false, false, 2, 1, Asked}};
    for (const Case& test : cases) {
        for (bool askAlways : {false, true}) {
            HandMadeGame game;
            std::vector<int> champions, touched;
            for (int i = 0; i < test.Offered; ++i) champions.push_back(game.AddChampion(1, 1, 1));
            const auto effect = std::make_shared<Touch>(touched);
            effect->Optional = test.Optional;
            effect->CanCancel = test.CanCancel;
            effect->MinTargets = test.Minimum;
            EffectsExtension::AddEffect(game.Context, effect, nullptr, 0, EffectQueueEnum::Normal);
            EffectsExtension::ResolveEffectsQueue(game.Context, askAlways);
            const bool asked = askAlways || test.Expected == Asked;
            // The subtraction gives the index of the case for the failure message. It needs test
            // to be a reference into the array; a copy would have an unrelated address.
            const std::string what = ::testing::PrintToString(&test - cases) + (askAlways ? " always" : "");
            EXPECT_EQ(game.State().ResolvingTriggers(), asked) << what;
            EXPECT_EQ(game.State().Effects().size(), asked ? 1u : 0u) << what;
            // Settled means that all the offered champions were acted on, in the order they were
            // added. Otherwise nothing may have been touched yet.
            EXPECT_EQ(touched, !asked && test.Expected == Settled ? champions : std::vector<int>{}) << what;
        }
    }
}

// Follows one prompt through refused answers, a partial one and a full one, each on the same
// starting state.
TEST(TargetedEffect, ActsOnLegalTargetsOnlyAndLeadsToTheNextEffect) {
    HandMadeGame game;
    Notes notes;
    std::vector<int> touched;
    const int first = game.AddChampion(1, 1, 1), second = game.AddChampion(1, 1, 1);
    // A champion in the hand does not match the selector, so its id is never among the targets
    // offered.
    const int elsewhere = game.Add(game.Champion(1, 1), 1, CardLocation::Hand);
    const int source = game.AddChampion(0, 1, 1);
    const auto effect = std::make_shared<Touch>(touched);
    effect->MaxTargets = 2;
    effect->NextEffect = notes.Write("next");
    const GameCard card = game.Card(source);
    EffectsExtension::AddEffect(game.Context, effect, &card, 0, EffectQueueEnum::Normal);
    EffectsExtension::ResolveEffectsQueue(game.Context);
    const int prompt = game.State().EffectsQueue()[0]->Id;

    // Three refusals: an answer with one legal and one illegal target fails as a whole, a choice
    // does not fit a prompt for targets, and an id that belongs to no waiting prompt is not
    // accepted.
    GameContext wrong = game.Context;
    EXPECT_THROW(wrong.ResolveTargetedEffect(prompt, CardTargets({first, elsewhere}), {}, false), zub::Error);
    EXPECT_THROW(wrong.ResolveChoiceEffect(prompt, 0, false, {}), zub::InvalidOperationError);
    EXPECT_THROW(wrong.ResolveTargetedEffect(prompt + 1, {}, {}, false), zub::InvalidOperationError);

    // Only one of the two possible targets is named, and the next effect is not carried out. With
    // both named further down it is.
    GameContext single = game.Context;
    single.ResolveTargetedEffect(prompt, CardTargets({first}), {}, false);
    EXPECT_EQ(notes.Text, "");
    // The copied context shares the effect and therefore this vector, so it is emptied before the
    // real answer is given.
    touched.clear();
    game.Context.ResolveTargetedEffect(prompt, CardTargets({second, first}), {}, false);
    EXPECT_EQ(notes.Text, "next");
    // Targets are acted on in the order of the answer, not in the order in which they came into
    // play.
    EXPECT_THAT(touched, ElementsAre(second, first));
}

// The same choice is asked three times: with gold for the first alternative, without it, and with
// gold but a condition that fails. Only the first time does a prompt stay open.
TEST(ChoiceEffect, PaysForThePickAndPicksNothingWhenAnAlternativeIsOut) {
    HandMadeGame game;
    Notes notes;
    const auto paid = notes.Write("paid");
    paid->Costs = {std::make_shared<CoinPowerCost>()};
    const auto choice = std::make_shared<ChoiceEffect>();
    choice->Choices = {paid, std::make_shared<EmptyEffect>()};
    const GameCard source = game.Card(game.AddChampion(0, 1, 1));
    const auto ask = [&] {
        EffectsExtension::AddEffect(game.Context, choice, &source, 0, EffectQueueEnum::Normal);
        EffectsExtension::ResolveEffectsQueue(game.Context);
    };

    ask();
    // A reference into the waiting queue, which the answer below empties; it is not read after
    // that.
    const auto& prompt = dynamic_cast<const ChoiceEffectInfo&>(*game.State().EffectsQueue().at(0));
    EXPECT_THAT(prompt.Choices[0].Costs, ElementsAre(PowerCostEnum::Coin));
    EXPECT_EQ(prompt.Choices[1].Description, "Cancel");
    // Two alternatives make 0 and 1 the valid picks, so 2 is just past the end. The temporary copy
    // keeps the prompt open for the real answer.
    EXPECT_THROW(GameContext(game.Context).ResolveChoiceEffect(prompt.Id, 2, false, {}),
                 zub::OutOfRangeError);
    game.Context.ResolveChoiceEffect(prompt.Id, 0, false, {});
    EXPECT_EQ(notes.Text, "paid");
    EXPECT_EQ(game.Player(0).Gold, 0);

    ask(); // no gold is left
    EXPECT_FALSE(game.State().ResolvingTriggers());
    EXPECT_THAT(game.State().Effects(), IsEmpty());

    choice->Conditions = {std::make_shared<Switch>(false)};
    // Gives the gold back, so that the condition and not the price is what keeps the question from
    // being asked.
    game.State().EditPlayer(0).Gold = 1;
    ask();
    EXPECT_FALSE(game.State().ResolvingTriggers());
}

// Answers handed over with a play are used up in the order in which its questions come: first the
// choice, then the target that the chosen effect asks for.
TEST(Answers, ArePreparedForTheQuestionsOfAPlay) {
    HandMadeGame game;
    std::vector<int> touched;
    const int target = game.AddChampion(1, 1, 1);
    // A second champion makes the target a real decision, so the prepared answer has to supply it.
    game.AddChampion(1, 1, 1);
    const auto choice = std::make_shared<ChoiceEffect>();
    choice->Choices = {std::make_shared<Touch>(touched), std::make_shared<EmptyEffect>()};
    const int event = game.Add(game.Event(choice), 0, CardLocation::Hand);
    const EffectInputs answers{std::make_shared<ChoiceEffectInput>(0, 0),
                               std::make_shared<TargetedEffectInput>(CardTargets({target}), 0)};

    GameContext reversed = game.Context;
    // The answer for targets meets the choice first and cannot be read as one.
    EXPECT_THROW(reversed.PlayCard(event, {answers[1], answers[0]}, false), zub::CastError);
    GameContext short_ = game.Context;
    // With the second answer left out, the play is not refused; it stops at the question for a
    // target.
    short_.PlayCard(event, {answers[0]}, false);
    EXPECT_TRUE(short_.State.ResolvingTriggers());
    game.Context.PlayCard(event, answers, false);
    // The vector is shared by all three contexts, so a single entry also shows that the refused
    // play and the waiting one touched nothing.
    EXPECT_THAT(touched, ElementsAre(target));
    EXPECT_EQ(game.Zone(event), CardLocation::Discard);
}

// The hurt champion has 2 defense and gets 2 from the leader. Damage of 3 leaves it at 1, and
// without the bonus at -1, so it must break as soon as the leader has gone and the continuous
// effects are worked out again.
TEST(ContinuousAbility, GivesItsBonusOnlyAsLongAsItIsInPlay) {
    HandMadeGame game;
    const auto buff = std::make_shared<Buff>();
    buff->Defense = 2;
    const auto ability = std::make_shared<ContinuousAbility>();
    ability->TargetSelector = championsInPlay();
    ability->Effects = {buff};
    CardDefinition& leader = game.Champion(1, 1);
    leader.Abilities = {ability};
    const int hurt = game.AddChampion(0, 1, 2);
    const int card = game.Add(leader, 0, CardLocation::Hand);
    game.Context.PlayCard(card, {}, false);
    EXPECT_EQ(game.Card(hurt).Defense(game.State()), 4);
    game.Context.AddCardBuff(DamageBuff(3, hurt, nullptr, BuffTiming::TillEndOfTurn));

    game.Context.Break({game.Card(card)});
    EffectsExtension::ResolveContinuousEffects(game.Context);
    EXPECT_EQ(game.Zone(hurt), CardLocation::Discard);
    EXPECT_FALSE(game.State().HasContinuousInGame);
    EXPECT_FALSE(game.State().CardBuffs.HasAny(BuffTiming::Continuous));
}

// The selector takes cards that are not airborne, and the first effect makes them airborne. If it
// were evaluated again for each effect, the later ones would find no target, so the cards and
// players must be settled once for the whole ability.
TEST(ContinuousAbility, GivesAllItsEffectsToTheSameCardsAndPlayers) {
    HandMadeGame game;
    const auto wings = std::make_shared<Grant>();
    wings->Property = PropertyId::Airborne;
    // Scripts put another state into the place of the one they got.
    const auto script = std::make_shared<TestEffect>([](GameContext& context, const EffectContext&) {
        // Replacing the whole state invalidates references into the old one. The effects after
        // this one still have to reach the same cards.
        GameState changed = context.State;
        context.State = std::move(changed);
    });
    const auto strength = std::make_shared<GrantEffect>();
    strength->Property = PropertyId::Breakthrough;
    strength->Timing = BuffTiming::Continuous;
    const auto mark = std::make_shared<Grant>();
    mark->Property = PropertyId::Untargetable;
    const auto ability = std::make_shared<ContinuousAbility>();
    ability->TargetSelector = CardRepository::ParseTargetSelector(
        "Controller.InPlay.NotIs(Property:Airborne)", "Controller", false);
    ability->Effects = {wings, script, strength, mark};
    CardDefinition& leader = game.Champion(1, 1);
    leader.Abilities = {ability};

    const int card = game.Add(leader, 0, CardLocation::Hand);
    const int friendly = game.AddChampion(0, 1, 1), hostile = game.AddChampion(1, 1, 1);
    game.Context.PlayCard(card, {}, false);
    for (PropertyId property : {PropertyId::Airborne, PropertyId::Breakthrough, PropertyId::Untargetable}) {
        EXPECT_TRUE(game.Card(friendly).Is(game.State(), property))
            << CardProperties::Definition(property).Name.Text();
        EXPECT_FALSE(game.Card(hostile).Is(game.State(), property))
            << CardProperties::Definition(property).Name.Text();
    }
    // The second argument of the selector names the controller, so the player gets the property as
    // well as the cards.
    EXPECT_TRUE(game.Player(0).Is(game.State(), PropertyId::Untargetable));
}

// With the bonus the hurt champion stands at 2 + 2 - 3 = 1 and is offered as a target. When the
// condition fails while the question waits, it drops to -1 and breaks, and the open prompt must
// shrink to the leader.
TEST(ContinuousAbility, ThoseWhoBreakWithoutItAreOfferedNoLonger) {
    HandMadeGame game;
    const auto buff = std::make_shared<Buff>();
    buff->Defense = 2;
    const auto ability = std::make_shared<ContinuousAbility>();
    const auto holds = std::make_shared<Switch>(true);
    ability->TargetSelector = championsInPlay();
    ability->Conditions = {holds};
    ability->Effects = {buff};
    CardDefinition& leader = game.Champion(1, 1);
    leader.Abilities = {ability};
    const int card = game.Add(leader, 0, CardLocation::InPlay);
    const int hurt = game.AddChampion(1, 1, 2);
    game.Context.AddCardBuff(DamageBuff(3, hurt, nullptr, BuffTiming::TillEndOfTurn));
    const auto refresh = [&] {
        // The game cannot notice that the test flipped the condition, so the update is requested
        // by hand.
        game.State().CardContinuousNeedUpdate = true;
        EffectsExtension::ResolveContinuousEffects(game.Context);
    };
    // Has to come before the question is queued, so that the hurt champion is already held up by
    // the bonus when targets are collected.
    refresh();

    std::vector<int> touched;
    EffectsExtension::AddEffect(game.Context, std::make_shared<Touch>(touched), nullptr, 0,
                                EffectQueueEnum::Normal);
    EffectsExtension::ResolveEffectsQueue(game.Context);
    ASSERT_TRUE(game.State().ResolvingTriggers());
    holds->On = false;
    refresh();
    ASSERT_EQ(game.Zone(hurt), CardLocation::Discard);
    const auto& prompt = dynamic_cast<const TargetedEffectInfo&>(*game.State().EffectsQueue().at(0));
    ASSERT_EQ(prompt.Targets.size(), 1u);
    EXPECT_EQ(prompt.Targets[0].Id, card);
    game.Context.ResolveTargetedEffect(prompt.Id, prompt.Targets, {}, false);
    EXPECT_THAT(touched, ElementsAre(card));
}

// Player 1 keeps all cards, which costs no health and leaves the random seed alone. Player 0 then
// returns two and goes from 20 to 18, one health for each card.
TEST(Mulligan, IsAnsweredByTheSecondPlayerFirstAndCostsHealth) {
    HandMadeGame game;
    for (int player : {0, 1}) {
        game.FillDeck(player, 5);
        for (int i = 0; i < 5; ++i) game.Add(game.Champion(1, 1), player, CardLocation::Hand);
        const GameCard source = GameCard::EventCard("Mulligan", -1, player);
        EffectsExtension::AddEffect(game.Context, std::make_shared<Mulligan>(), &source, player,
                                    EffectQueueEnum::Normal);
    }
    EffectsExtension::ResolveEffectsQueue(game.Context);
    EXPECT_EQ(game.State().ResolvingPlayerId(), 1);
    const int seed = game.State().Random.Seed;
    game.Context.ResolveTargetedEffect(game.State().EffectsQueue()[0]->Id, {}, {}, false);
    EXPECT_EQ(game.Player(1).Health, 20);
    EXPECT_EQ(game.State().Random.Seed, seed);

    ASSERT_EQ(game.State().ResolvingPlayerId(), 0);
    const int prompt = game.State().EffectsQueue()[0]->Id;
    const std::vector<int> hand = game.IdsIn(CardLocation::Hand, 0), deck = game.IdsIn(CardLocation::Deck, 0);
    GameContext stolen = game.Context;
    // A card from the deck is not among those offered from the hand, even though it belongs to the
    // same player.
    EXPECT_THROW(stolen.ResolveTargetedEffect(prompt, CardTargets({deck[0]}), {}, false), zub::Error);

    game.Context.ResolveTargetedEffect(prompt, CardTargets({hand[1], hand[3]}), {}, false);
    EXPECT_EQ(game.Player(0).Health, 18);
    // The end of the list is the top of the deck: of five cards, deck[4] is drawn first and
    // deck[3] second, behind the three that were kept.
    EXPECT_THAT(game.IdsIn(CardLocation::Hand, 0), ElementsAre(hand[0], hand[2], hand[4], deck[4], deck[3]));
    std::vector<int> under = game.IdsIn(CardLocation::Deck, 0);
    // The front of the list is the bottom of the deck, where the returned cards lie. Their order
    // among themselves is left open.
    under.resize(2);
    EXPECT_THAT(under, ::testing::UnorderedElementsAre(hand[1], hand[3]));
    EXPECT_FALSE(game.State().ResolvingTriggers());
}
