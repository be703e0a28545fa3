/*
 * Runs plays, powers, breaks, banishments and moves on small hand-made games and compares what
 * they leave behind. A test defines cards, adds them to a zone, calls the context and then reads
 * the state, the triggers that acted and the view actions that were recorded. Player 0 acts and
 * begins with 20 health and one gold, which the expected amounts rely on. Cards are read as
 * copies, so a changed card counts only once it is written back with SetCard.
 */
#include "engine/CardTransit.h"
#include "engine/effects/EffectContext.h"
#include "engine/effects/EffectsExtension.h"
#include "engine/effects/PowerCosts.h"
#include "foundation/Errors.h"
#include "support/HandMadeGame.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

namespace {

// Champions that write which of their triggers acted.
class Watchers {
public:
    // The effects made by Add keep a pointer to this object, so it has to stay alive and in place
    // for as long as the game may run them.
    explicit Watchers(HandMadeGame& game) : game_(game) {}

    // Each time gets an effect of its own, which writes the name followed by the time, such as
    // "ally AllyPlayedEvil"; an empty name leaves the time alone. Acted thus lists the triggers in
    // the order in which they resolve, not in which they are queued.
    int Add(const std::string& name, std::vector<TriggerTime> times, int ownerId, CardLocation location,
            std::vector<PropertyId> properties = {}, int goldCost = 0) {
        CardDefinition& definition = game_.Champion(1, 1, std::move(properties));
        definition.GoldCost = goldCost;
        for (TriggerTime time : times) {
            auto effect =
                std::make_shared<TestEffect>([this, name, time](GameContext&, const EffectContext&) {
                    Acted.push_back(name + zub::ToText(time));
                });
            effect->Stackable = true;
            auto ability = Trigger(time, effect);
            // Both of these times concern a card in the discard pile, so their abilities are made
            // active there instead of in play.
            ability->ActiveInDiscardOnly =
                time == TriggerTime::CardLeavesDiscardPile || time == TriggerTime::EntersDiscardPile;
            definition.Abilities.push_back(ability);
        }
        return game_.Add(definition, ownerId, location);
    }

    std::vector<std::string> Acted;

private:
    HandMadeGame& game_;
};

// The cast skips other kinds of view action. Each move becomes its reason and its number of cards,
// so one banished card reads "Banish 1".
std::vector<std::string> movesShown(const GameContext& context) {
    std::vector<std::string> moves;
    for (const ViewActionPtr& action : context.Actions())
        if (const auto* move = dynamic_cast<const MoveCardsAction*>(action.get()))
            moves.push_back(zub::ToText(move->Reason) + " " + std::to_string(move->Cards.size()));
    return moves;
}

} // namespace

TEST(PlayCard, AChampionIsPaidForAndEntersPlayWithItsTriggers) {
    using enum TriggerTime;
    HandMadeGame game;
    Watchers watchers(game);
    watchers.Add("ally ", {AllyPlayedEvil, AllyPlayedGood}, 0, CardLocation::InPlay);
    // Belongs to the other player. Its absence from the log shows that an ally is a card of the
    // same side.
    watchers.Add("foe ", {AllyPlayedEvil}, 1, CardLocation::InPlay);
    // The abilities are given in another order than the one expected below, so the game's own
    // order is tested. The card also watches for evil allies, yet must not react to itself.
    const int card = watchers.Add("", {Loyalty, Tribute, EntersPlay, AllyPlayedEvil}, 0, CardLocation::Hand,
                                  {PropertyId::FactionGood, PropertyId::FactionEvil}, 1);
    game.Context.PlayCard(card, {}, false);
    EXPECT_THAT(watchers.Acted, ElementsAre("ally AllyPlayedEvil", "ally AllyPlayedGood", "EntersPlay",
                                            "Tribute", "Loyalty"));
    EXPECT_EQ(game.Player(0).Gold, 0);
    EXPECT_EQ(game.Player(0).CardsPlayed, 1);
    EXPECT_TRUE(game.State().ActionTaken);
    EXPECT_TRUE(game.Card(card).Is(game.State(), PropertyId::Deploying));
    EXPECT_TRUE(game.Card(card).Is(game.State(), PropertyId::PlayedThisTurn));
    // The card has left the hand and the gold is spent, so a second play is refused.
    EXPECT_THROW(game.Context.PlayCard(card, {}, false), zub::InvalidOperationError);
}

TEST(PlayCard, AFreeCardPaysNothingAndNoAllyCares) {
    HandMadeGame game;
    Watchers watchers(game);
    watchers.Add("ally ", {TriggerTime::AllyPlayedEvil}, 0, CardLocation::InPlay);
    // The card is evil like the one in the test before, but costs 0: the watching ally stays
    // silent, while the card still counts as played.
    const int card = watchers.Add("", {}, 0, CardLocation::Hand, {PropertyId::FactionEvil}, 0);
    game.Context.PlayCard(card, {}, false);
    EXPECT_THAT(watchers.Acted, IsEmpty());
    EXPECT_EQ(game.Player(0).Gold, 1);
    EXPECT_EQ(game.Player(0).CardsPlayed, 1);
}

TEST(PlayCard, AnEventActsBeforeItIsDiscarded) {
    HandMadeGame game;
    CardLocation during = CardLocation::Null;
    // Declared ahead of the effect, which captures it by reference: the id is known only when Add
    // returns, and the effect reads it later, when the card is played.
    int event = 0;
    event = game.Add(game.Event(std::make_shared<TestEffect>([&](GameContext& context, const EffectContext&) {
        during = context.State.GetCard(event).Location;
    })),
                     0, CardLocation::Hand);
    // An event without an effect has nothing to resolve and must still find its way to the discard
    // pile.
    const int blank = game.Add(game.Event(nullptr), 0, CardLocation::Hand);
    for (int card : {event, blank}) game.Context.PlayCard(card, {}, false);
    EXPECT_EQ(during, CardLocation::SpellCast);
    EXPECT_EQ(game.Zone(event), CardLocation::Discard);
    EXPECT_EQ(game.Zone(blank), CardLocation::Discard);
}

TEST(Power, CostsArePaidInOrderAndTestedBefore) {
    // Position and Properties describe the champion before the power is used; Health, Gold, After
    // and Zone are what must hold at the end, also when the power can't be used.
    struct Case {
        const char* What;
        std::vector<PowerCostPtr> Costs;
        CardPosition Position;
        std::vector<PropertyId> Properties;
        bool CanUse;
        int Health, Gold;
        CardPosition After;
        CardLocation Zone;
    };
    const auto expend = std::make_shared<ExpendPowerCost>();
    const auto health = std::make_shared<HealthPowerCost>();
    // The cost may be paid all the same: 20 - 25 leaves the player at -5.
    health->Health = 25; // more than there is
    const auto coin = std::make_shared<CoinPowerCost>();
    const auto breaks = std::make_shared<BreakPowerCost>();
    using enum CardPosition;
    using enum PropertyId;
    const auto play = CardLocation::InPlay, discard = CardLocation::Discard;
    // The first row pays two costs with one power: the champion becomes Expended and the gold
    // falls from 1 to 0. The rows with one cost show what that cost asks for, so the coin alone
    // works from an Expended champion, and Blitz lifts the bar that Deploying puts on expending.
    const Case cases[] = {
        {"expend and pay", {expend, coin}, Prepared, {}, true, 20, 0, Expended, play},
        {"flipped is good enough", {expend}, Flipped, {}, true, 20, 1, Expended, play},
        {"expended", {expend}, Expended, {}, false, 20, 1, Expended, play},
        {"deploying", {expend}, Prepared, {Deploying}, false, 20, 1, Prepared, play},
        {"deploying blitz", {expend}, Prepared, {Deploying, Blitz}, true, 20, 1, Expended, play},
        {"expended may still pay", {coin}, Expended, {}, true, 20, 0, Expended, play},
        {"break itself", {breaks}, Prepared, {}, true, 20, 1, Prepared, discard},
        {"unbreakable", {breaks}, Prepared, {Unbreakable}, false, 20, 1, Prepared, play},
        {"the last health", {health}, Prepared, {}, true, -5, 1, Prepared, play},
    };
    for (const Case& test : cases) {
        HandMadeGame game;
        bool used = false;
        const auto power = std::make_shared<Power>();
        power->Costs = test.Costs;
        power->Effect =
            std::make_shared<TestEffect>([&](GameContext&, const EffectContext&) { used = true; });
        CardDefinition& definition = game.Champion(1, 1, test.Properties);
        definition.Abilities = {power};
        const int id = game.Add(definition, 0, play);
        GameCard card = game.Card(id);
        card.Position = test.Position;
        // Writes the changed position back. The local copy then serves for the questions below,
        // and the id of its power stays usable even after the champion has broken itself.
        game.State().SetCard(card);
        EXPECT_EQ(game.State().Phase().CanUsePowers(card, game.State()), test.CanUse) << test.What;
        if (test.CanUse) {
            game.Context.PlayPower(card.FirstPowerId, nullptr, false);
            // At -5 health the cost has been paid, but the effect must no longer run, so being
            // allowed to use a power does not promise that it acts.
            EXPECT_EQ(used, test.Health > 0) << test.What;
        }
        // For a refused row PlayPower was never called, so these checks also prove that
        // CanUsePowers asks about the costs without paying them.
        EXPECT_EQ(game.Player(0).Health, test.Health) << test.What;
        EXPECT_EQ(game.Player(0).Gold, test.Gold) << test.What;
        EXPECT_EQ(game.Card(id).Position, test.After) << test.What;
        EXPECT_EQ(game.Card(id).Location, test.Zone) << test.What;
        // The champion has a single power, so the id after it names none of its own.
        EXPECT_THROW(game.Context.PlayPower(card.FirstPowerId + 1, nullptr, false),
                     zub::InvalidOperationError);
    }
}

TEST(Break, TellsTheKindOfChampionThatBroke) {
    struct Case {
        std::vector<PropertyId> Properties;
        std::vector<std::string> Acted;
    };
    using enum TriggerTime;
    // ChampionIsBroken is heard for the Zombie alone, whatever its name suggests, and
    // NonZombieIsBroken for the others. A Wolf sets off its own trigger besides the general one.
    // An Unbreakable champion stays, so not even its own trigger acts.
    const Case cases[] = {
        {{PropertyId::Zombie}, {"ThisChampionBroken", "other ChampionIsBroken"}},
        {{}, {"ThisChampionBroken", "other NonZombieIsBroken"}},
        {{PropertyId::Wolf}, {"ThisChampionBroken", "other NonZombieIsBroken", "other WolfBroken"}},
        {{PropertyId::Unbreakable}, {}}};
    for (const Case& test : cases) {
        HandMadeGame game;
        Watchers watchers(game);
        watchers.Add("other ", {ChampionIsBroken, NonZombieIsBroken, WolfBroken}, 0, CardLocation::InPlay);
        const int card = watchers.Add("", {ThisChampionBroken}, 0, CardLocation::InPlay, test.Properties);
        game.Context.Break({game.Card(card)});
        // Break is called directly here, outside a play or a pass, so the waiting triggers are
        // resolved by hand before the log is read.
        EffectsExtension::ResolveEffectsQueue(game.Context);
        EXPECT_EQ(watchers.Acted, test.Acted);
    }
}

TEST(Banish, PutsCardsUnderTheirOwnersDecksButEndsTokens) {
    HandMadeGame game;
    // The deck needs cards for the banished one to lie under; the front of the list is the bottom
    // of the deck.
    game.FillDeck(1, 2);
    const int card = game.AddChampion(1, 1, 1), token = game.AddChampion(1, 1, 1, {PropertyId::Token});
    const int firm = game.AddChampion(1, 1, 1, {PropertyId::Unbanishable});
    // One call with three outcomes: the card goes to its owner's deck, the token leaves the game,
    // and the unbanishable champion neither moves nor shows up in a view action.
    game.Context.Banish({game.Card(card), game.Card(token), game.Card(firm)}, false);
    EXPECT_EQ(game.IdsIn(CardLocation::Deck, 1).front(), card);
    EXPECT_FALSE(game.State().FindCard(token));
    EXPECT_EQ(game.Zone(firm), CardLocation::InPlay);
    EXPECT_THAT(game.Player(1).Banished(), ElementsAre(card));
    EXPECT_THAT(movesShown(game.Context), ElementsAre("Banish 1", "RemoveToken 1"));
}

TEST(Move, OutOfPlayTakesEverythingThatPlayGave) {
    HandMadeGame game;
    const int id = game.AddChampion(0, 1, 1);
    GameCard card = game.Card(id);
    card.Position = CardPosition::Expended;
    game.State().SetCard(card);
    // Three properties with different fates: Attacker goes with any move, Blitz when the card
    // leaves play, and PlayedThisTurn outlasts both.
    game.Give(id, PropertyId::Attacker, BuffTiming::TillEndOfCombat);
    game.Give(id, PropertyId::Blitz, BuffTiming::TillEndOfTurn);
    game.Give(id, PropertyId::PlayedThisTurn, BuffTiming::TillEndOfTurn);
    game.Context.AddCardBuff(ChampionStatsBuff(5, 5, id, nullptr, BuffTiming::Permanent));
    game.State().Counters.Add(std::make_shared<Counter>(Counter{"mark", id, {}}));
    const auto nothing = std::make_shared<TestEffect>([](GameContext&, const EffectContext&) {});
    // The same effect waits in two queues. Leaving play must drop the one for the end of the turn
    // and keep the one in Low.
    EffectsExtension::AddEffect(game.Context, nothing, &card, 0, EffectQueueEnum::DelayedEndOfTurnEffect);
    EffectsExtension::AddEffect(game.Context, nothing, &card, 0, EffectQueueEnum::Low);

    // The move within play is tried on a copy, so the second half starts from the untouched game
    // and not from what this move has changed.
    GameContext within = game.Context;
    within.MoveCard(card, CardLocation::InPlay, MoveCardReason::Move, false, true);
    const GameCard moved = within.State.GetCard(id);
    EXPECT_EQ(moved.Position, CardPosition::Expended);
    // Offense 1 plus the permanent buff of 5 is still there; after the return to the hand it is 1
    // again.
    EXPECT_EQ(moved.Offense(within.State), 6);
    EXPECT_FALSE(moved.Is(within.State, PropertyId::Attacker));
    EXPECT_TRUE(moved.Is(within.State, PropertyId::Blitz));

    game.Context.MoveCard(card, CardLocation::Hand, MoveCardReason::Recall, false, false);
    EXPECT_EQ(game.Card(id).Position, CardPosition::Prepared);
    EXPECT_EQ(game.Card(id).Offense(game.State()), 1);
    EXPECT_FALSE(game.State().CardProperties.Has(id, PropertyId::Blitz));
    EXPECT_TRUE(game.State().CardProperties.Has(id, PropertyId::PlayedThisTurn));
    EXPECT_FALSE(game.State().Counters.HasAny(id));
    // An ASSERT, because the next line reads the first entry and must not run on an empty list.
    ASSERT_EQ(game.State().Effects().size(), 1u);
    EXPECT_EQ(game.State().Effects()[0]->Queue, EffectQueueEnum::Low);
}

TEST(Move, ShowsOneMoveForEachReason) {
    HandMadeGame game;
    CardList cards;
    for (const std::vector<PropertyId>& properties :
         {std::vector<PropertyId>{}, std::vector{PropertyId::Token}, std::vector<PropertyId>{}})
        cards.push_back(game.Card(game.AddChampion(0, 1, 1, properties)));
    // The token lies between two normal cards, yet the moves are grouped by reason and not by
    // neighbours: one move of two cards, then one for the token.
    game.Context.MoveCards(cards, CardLocation::Discard, MoveCardReason::Discard, false);
    EXPECT_THAT(movesShown(game.Context), ElementsAre("Discard 2", "RemoveToken 1"));
    // Empties the record, so that whatever Shown returns next would come from the empty move,
    // which must not show even a move of no cards.
    game.Context.ClearActions();
    game.Context.MoveCards({}, CardLocation::Discard, MoveCardReason::Discard, false);
    EXPECT_THAT(game.Shown(), IsEmpty());
}

TEST(Move, ATokenAddedElsewhereNeverComesIntoTheGame) {
    HandMadeGame game;
    const int id = game.AddChampion(0, 1, 1, {PropertyId::Token});
    GameCard token = game.Card(id);
    // The copy outlives the removal. With its location set to Null it is a card from outside the
    // game, which the move would have to bring in.
    game.State().RemoveCard(id);
    token.Location = CardLocation::Null;
    game.Context.MoveCard(token, CardLocation::Hand, MoveCardReason::AddCard, false, false);
    EXPECT_FALSE(game.State().FindCard(id));
    EXPECT_THAT(movesShown(game.Context), ElementsAre("RemoveToken 1"));
}

TEST(LookAhead, RecordsNothingAndReachesTheSameState) {
    HandMadeGame game;
    game.FillDeck(1, 3);
    const int attacker = game.AddChampion(0, 3, 3);
    game.AddChampion(1, 1, 1);
    // Copied once the board is complete, so both contexts start from equal states and ids.
    GameContext quiet = game.Context;
    quiet.RecordsActions = false;
    // Pointers, so that the two contexts themselves are played and not copies of them. Each gets
    // the same attack and the same eight passes.
    for (GameContext* context : {&game.Context, &quiet}) {
        context->DeclareAttackers({attacker}, false);
        for (int i = 0; i < 8; ++i) context->Pass();
    }
    EXPECT_THAT(quiet.Actions(), IsEmpty());
    EXPECT_EQ(quiet.State.CurrentPlayerId(), game.State().CurrentPlayerId());
    EXPECT_EQ(quiet.State.GetPlayer(1).Health, game.Player(1).Health);
    // Equal ids show that the quiet run has created as many effects as the recorded one; had it
    // skipped some, later prompts would carry other numbers.
    EXPECT_EQ(quiet.State.PeekNextEffectId(), game.State().PeekNextEffectId());
    for (std::size_t i = 0; i < game.State().AllCards().size(); ++i)
        EXPECT_EQ(quiet.State.AllCards()[i].ToString(), game.State().AllCards()[i].ToString());
}
