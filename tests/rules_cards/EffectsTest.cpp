// The effects that card definitions can name: what they say, what they do, and what the board is shown.
#include "EffectTable.h"
#include "engine/effects/CompositeEffects.h"
#include "engine/effects/MovementEffects.h"
#include "engine/effects/StandingEffects.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

namespace {

using Table = EffectTable;

// An effect on everything that a selector text finds.
std::string on(const std::string& selector, const std::string& effect) {
    // Both texts go into the XML as they are: the selector as attributes of TargetSelector, the
    // effect as the child of FinalEffect. Effects wrapped like this run without a prompt, so the
    // tests below check the outcome right after Do.
    return "<SelectorEffect><TargetSelector " + selector + "/><FinalEffect>" + effect +
           "</FinalEffect></SelectorEffect>";
}

const std::string everyChampion = "SelectCards='Current+Next.InPlay'";

} // namespace

TEST(Effects, SayWhatTheyDo) {
    // Each pair is a definition and the description it must give. A Text attribute replaces the
    // description of a BuffEffect, but effects that build their own sentence ignore it. Some
    // effects without a text fall back on a type name. The two spaces in "Gain 1  gold" are where
    // the missing alignment would stand.
    const std::pair<const char*, const char*> texts[] = {
        {"<TargetedEffect/>", "QueltServerCore.TargetedEffect"},
        {"<LocationRestrictedTargetedEffect/>", "LocationRestrictedTargetedEffect"},
        {"<BuffEffect/>", "QueltServerCore.BuffEffect"},
        {"<BuffEffect Text='Grow'/>", "Grow"},
        {"<EmptyEffect/>", "Cancel"},
        {"<DealDamageToTargetEffect Damage='2'/>", "Deal 2 Damage"},
        {"<LoseHealthForTargetEffect Health='2'/>", "Lose 2 health"},
        {"<GainHealthEffect Text='ignored'/>", "Gain 1 health"},
        {"<GainGoldEffect Alignment='Sage'/>", "Gain 1 Sage gold"},
        {"<GainGoldEffect/>", "Gain 1  gold"},
        {"<WinGameEffect/>", "Win the game!"},
        {"<DrawCardsEffect CardsToDraw='3'/>", "Draw 3 cards"},
        {"<DiscardCardEffect/>", "Discard one card"},
        {"<DiscardCardEffect MaxTargets='3'/>", "Discard three cards"},
        {"<PutIntoPlayEffect/>", "Return Target to Play"},
        {"<BanishTargetEffect/>", "Banish target"},
        {"<BreakTargetChampionEffect/>", "Break target champion"},
        {"<Recall/>", "Recall"},
        {"<PutTokenIntoPlay TokenType='Wolf'/>", "Put a wolf token into play"},
        {"<TransformEffect TokenType='Wolf'/>", "Transform target champion into a wolf token."},
        {"<Loyalty2Effect><NextEffect><DrawCardsEffect/></NextEffect></Loyalty2Effect>",
         "Loyalty 2: Draw 0 cards"},
        {"<LoyaltyXEffect Text='ignored'/>", "Select any number of cards"},
        {"<Turn/>", "QueltServerCore.Turn"},
        {"<FairyTrickster Text='ignored'/>", "Play a card from target player's deck"}};
    for (const auto& [xml, text] : texts) EXPECT_EQ(text, Table::Read(xml)->Description()) << xml;
    // Names are matched with their case, so "recall" is unknown although "Recall" is not.
    // PlayCardEffect exists as a class but cannot be named in a definition, which is why a later
    // test builds it in code.
    for (const char* unknown : {"<PlayCardEffect/>", "<recall/>", "<CalculatedEffect/>"})
        EXPECT_THROW(Table::Read(unknown), zub::ArgumentError) << unknown;
}

TEST(Effects, DamageIsShownOnceForAllCardsAndHealsForEachHit) {
    Table table;
    // With 2 damage, the champion of defense 3 lives on with 1 health, the one of defense 2 is
    // broken, and the undamageable one is neither hurt nor logged.
    const int hurt = table.AddChampion(1, 1, 3), broken = table.AddChampion(1, 1, 2),
              safe = table.AddChampion(1, 1, 1, {PropertyId::Undamageable});
    table.Do(on("SelectCards='Next.InPlay'", "<DealDamageToTargetEffect Damage='2' UiEffectId='fire'/>"));
    ASSERT_EQ(1u, table.All<DealDamageAction>().size());
    // A copy is taken because the next Do clears the recorded actions.
    const DealDamageAction shown = *table.All<DealDamageAction>().front();
    EXPECT_EQ("fire", shown.UiEffectId);
    ASSERT_EQ(2u, shown.DamageLogData.size());
    EXPECT_EQ(1, shown.DamageLogData[0].TargetHealth);
    EXPECT_EQ(hurt, shown.DamageData[0].first.Id);
    EXPECT_EQ(CardLocation::Discard, table.Zone(broken));
    EXPECT_EQ(CardLocation::InPlay, table.Zone(safe));
    // Card 0 is righteous and player 0 starts at 20, so two hits of 2 make 24. The undamageable
    // champion adds nothing.
    EXPECT_EQ(24, table.Player(0).Health) << "two heals of a righteous card";

    // Damage to a player heals as well: player 1 goes from 20 to 18 and player 0 from 24 to 26. It
    // also leaves a player buff that lasts till the end of the turn.
    table.Do(on("SelectPlayers='Next'", "<DealDamageToTargetEffect Damage='2'/>"));
    EXPECT_EQ(18, table.Player(1).Health);
    EXPECT_EQ(26, table.Player(0).Health);
    EXPECT_EQ(1u, table.State().PlayerBuffs.AllBuffs(BuffTiming::TillEndOfTurn).size());
    EXPECT_EQ(2u, table.All<DealDamageAction>().size()) << "an empty one for the cards comes first";

    // Health goes down by the same 2, from 18 to 16, but there is no heal and no second buff.
    table.Do(on("SelectPlayers='Next'", "<LoseHealthForTargetEffect Health='2'/>"));
    EXPECT_EQ(16, table.Player(1).Health);
    EXPECT_EQ(26, table.Player(0).Health) << "lost health is no damage";
    EXPECT_EQ(1u, table.State().PlayerBuffs.AllBuffs(BuffTiming::TillEndOfTurn).size());
}

TEST(Effects, GoldHealthAndVictoryGoToPlayers) {
    Table table;
    // The alignment is matched with its case: "sage" raises no error but yields no Sage gold, so
    // after both effects there is one and not two.
    table.Do(on("SelectPlayers='Next'", "<GainGoldEffect Alignment='Sage'/>"));
    table.Do(on("SelectPlayers='Next'", "<GainGoldEffect Alignment='sage'/>"));
    EXPECT_EQ(1, table.Player(1).SageGold);
    EXPECT_EQ(2, table.Player(1).Gold);
    // A negative gain is allowed and takes health away, here 20 - 3 = 17. The board is shown one
    // pair of actions for each player, not one pair for both.
    table.Do(on("SelectPlayers='Current+Next'", "<GainHealthEffect HealthToGain='-3'/>"));
    EXPECT_EQ(17, table.Player(0).Health);
    EXPECT_THAT(table.Shown(),
                ElementsAre("GainHealthAction", "SetPlayerAction", "GainHealthAction", "SetPlayerAction"));
    // Both players are told to win, and the one named later in the selector, player 1, is expected
    // to be the winner.
    table.Do(on("SelectPlayers='Current+Next'", "<WinGameEffect/>"));
    EXPECT_EQ(1, table.State().WinnerId());
    EXPECT_EQ(EndGameReason::AltWin, table.State().EndGameReason());
}

TEST(Effects, FewCardsAreBanishedOneByOneAndManyTogether) {
    // Two banished cards are shown in an action each, three share a single one. The unbanishable
    // champion is selected too but does not count towards that limit: in the first round three are
    // found, two can go, and there are still two actions.
    for (int count : {2, 3}) {
        Table table;
        for (int i = 0; i < count; ++i) table.AddChampion(1, 1, 1);
        table.AddChampion(1, 1, 1, {PropertyId::Unbanishable});
        table.Do(on("SelectCards='Next.InPlay'", "<BanishTargetEffect/>"));
        EXPECT_EQ(count == 2 ? 2u : 1u, table.All<MoveCardsAction>().size());
        // Banished cards go to their owner's deck, which is empty at the start, so its size is the
        // number banished.
        EXPECT_EQ(count, table.State().CountCards(CardLocation::Deck, 1));
        EXPECT_EQ(1, table.State().CountCards(CardLocation::InPlay, 1));
    }
}

TEST(Effects, ShuffledTargetsFollowTheGamesChance) {
    Table table;
    for (int i = 0; i < 4; ++i) table.AddChampion(1, 1, 1);
    std::vector<int> expected = table.IdsIn(CardLocation::InPlay, 1);
    // This is a copy, so working out the expected order leaves the game's own chance untouched. It
    // must be taken before the effect runs, or the two shuffles would start from different points.
    zub::ZubRandom random = table.State().Random;
    zub::ShuffleList(expected, random);
    std::ranges::reverse(expected); // each goes under the ones before
    table.Do(on("SelectCards='Next.InPlay'", "<BanishTargetEffect Shuffle='true'/>"));
    EXPECT_EQ(expected, table.IdsIn(CardLocation::Deck, 1));
    // Equal seeds show that the effect drew from the game's chance exactly as much as one shuffle
    // does. Further draws would put later random results out of step.
    EXPECT_EQ(random.Seed, table.State().Random.Seed);
}

TEST(Effects, APlayedCardIsPaidForAndTheRestStays) {
    Table table;
    CardDefinition definition = table.Champion(2, 2);
    // Player 0 has one gold at the start, enough for one of the two cards.
    definition.GoldCost = 1;
    const int first = table.Add(definition, 0, CardLocation::Discard);
    const int second = table.Add(definition, 0, CardLocation::Discard);
    const auto play = std::make_shared<PlayCardEffect>();
    const auto playAll = std::make_shared<SelectorEffect>(
        play, CardRepository::ParseCardsTargetSelector("Current.Discard", false));
    table.Do(playAll);
    EXPECT_EQ(CardLocation::InPlay, table.Zone(first));
    EXPECT_EQ(CardLocation::Discard, table.Zone(second)) << "only the first target is played";
    EXPECT_EQ(0, table.Player(0).Gold);
    EXPECT_EQ(1, table.Player(0).CardsPlayed);
    // The first card has left the discard pile, so the second is now the first target. There is no
    // gold left to pay for it, so it stays where it is.
    table.Do(playAll);
    EXPECT_EQ(CardLocation::Discard, table.Zone(second));
    EXPECT_TRUE(table.Is(second, PropertyId::PlayedThisTurn)) << "marked before the gold is asked for";

    // The event can be played although the gold is at 0. Its own effect runs, raising player 1
    // from 20 to 21, and it ends in the discard pile. CardsPlayed then stands at 2, so the failed
    // attempt before it was not counted.
    const int event =
        table.Add(table.Event(Table::Read(on("SelectPlayers='Opponent'", "<GainHealthEffect/>"))), 0,
                  CardLocation::Hand);
    table.Do(std::make_shared<SelectorEffect>(
        play, CardRepository::ParseCardsTargetSelector("Current.Hand", false)));
    EXPECT_EQ(21, table.Player(1).Health);
    EXPECT_EQ(CardLocation::Discard, table.Zone(event));
    EXPECT_EQ(2, table.Player(0).CardsPlayed);
}

TEST(Effects, TokensReplaceTransformedChampionsForTheirController) {
    Table table;
    // The property is the mark by which the selector below tells this champion from card 0, which
    // player 0 also has in play. It does not keep the champion from being transformed.
    const int taken = table.AddChampion(1, 1, 1, {PropertyId::Unbanishable});
    // Player 1 still owns the champion but player 0 controls it. The two differ so that the test
    // can tell who gets what: the champion goes to its owner's deck, the token to its controller,
    // who becomes the token's owner.
    table.Context.AddCardBuff(ControllerBuff(0, "Ann", taken, nullptr, BuffTiming::TillEndOfTurn));
    auto transform = std::make_shared<TransformEffect>();
    transform->TokenType = "Wolf";
    transform->Position = CardPosition::Flipped;
    // These effects are applied to the new token, not to the champion it replaces, hence the 5
    // offense on top of the token's own.
    transform->Effects = {Table::Read("<BuffEffect Offense='5'/>")};
    table.Do(std::make_shared<SelectorEffect>(
        transform,
        CardRepository::ParseCardsTargetSelector("Current.InPlay.Is(Property:Unbanishable)", false)));
    EXPECT_THAT(table.IdsIn(CardLocation::Deck, 1), ElementsAre(taken));
    const GameCard token = table.Card(table.IdsIn(CardLocation::InPlay, 0).back());
    EXPECT_EQ("wolf_token", token.StringId());
    EXPECT_EQ(0, token.OwnerId);
    EXPECT_EQ(CardPosition::Flipped, token.Position);
    EXPECT_EQ(token.OriginalOffense + 5, table.Offense(token.Id));

    // The token type is found whatever its case. Count is worked out from a selector seen from
    // player 0, who has card 0 and the wolf in play, so player 1 gets two zombies, shown in a
    // single move.
    table.Do(on("SelectPlayers='Next'", "<PutTokenIntoPlay TokenType='ZOMBIE' GrantBlitz='true' "
                                        "Count='Current.InPlay' Position='Expended'/>"));
    ASSERT_EQ(2, table.State().CountCards(CardLocation::InPlay, 1));
    EXPECT_EQ(1u, table.All<MoveCardsAction>().size());
    const int zombie = table.IdsIn(CardLocation::InPlay, 1).front();
    EXPECT_TRUE(table.Is(zombie, PropertyId::Blitz));
    EXPECT_EQ(CardPosition::Expended, table.Card(zombie).Position);
}

TEST(Effects, BuffsAndPropertiesReachTheAllowedZonesOnly) {
    Table table;
    const int dead = table.Add(table.Champion(1, 1), 1, CardLocation::Discard);
    const std::string there = "SelectCards='Next.Discard'";
    // Without AllowedLocations these three effects pass over a card in the discard pile: nothing
    // is shown and the offense stays 1.
    table.Do(on(there, "<BuffEffect Offense='2'/>"));
    table.Do(on(there, "<GrantEffect Property='Blitz'/>"));
    table.Do(on(there, "<AddCounterEffect Offense='2' CounterId='spore'/>"));
    EXPECT_THAT(table.Shown(), IsEmpty());
    EXPECT_EQ(1, table.Offense(dead));
    // Naming the zone lets the buff in, and the offense becomes 1 + 2 = 3.
    table.Do(on(there, "<BuffEffect Offense='2' AllowedLocations='Hand,Discard'/>"));
    EXPECT_THAT(table.Shown(), ElementsAre("SetCardsAction"));
    // The short forms Buff and Grant reach the discard pile without naming it, but show nothing on
    // the board. The offense goes from 3 to 5, and "Evil" is read as FactionEvil.
    table.Do(on(there, "<Buff Offense='2' Timing='TillEndOfTurn'/>"));
    table.Do(on(there, "<Grant Property='Evil' Timing='TillEndOfTurn'/>"));
    EXPECT_THAT(table.Shown(), IsEmpty());
    EXPECT_EQ(5, table.Offense(dead));
    EXPECT_TRUE(table.Is(dead, PropertyId::FactionEvil));

    table.Do(on("SelectCards='Current.InPlay'", "<BuffEffect Controller='Next'/>"));
    EXPECT_EQ(1, table.Card(0).ControllerId(table.State()));
    // A property granted to a player lasts till the end of the turn even when the definition says
    // Permanent.
    table.Do(on("SelectPlayers='Next'", "<GrantEffect Property='MustBlock' Timing='Permanent'/>"));
    EXPECT_EQ(BuffTiming::TillEndOfTurn, table.State().PlayerProperties.AllProperties(1).front().Duration);
    // An unknown property name is an error and is not passed over in silence.
    EXPECT_THROW(table.Do(on("SelectPlayers='Next'", "<GrantEffect Property='Unheard'/>")), zub::Error);
}

TEST(Effects, CountersAndPositions) {
    Table table;
    const int wounded = table.AddChampion(1, 1, 9), whole = table.AddChampion(1, 1, 9);
    // The count comes from the damage on each card: 3 damage gives three counters, none gives
    // none. The unhurt champion is still among the cards shown.
    table.Context.AddCardBuff(DamageBuff(3, wounded, nullptr, BuffTiming::TillEndOfTurn));
    table.Do(on("SelectCards='Next.InPlay'",
                "<AddCounterEffect Defense='1' UseDamageTakenAsCount='true' CounterId='scar'/>"));
    EXPECT_EQ(3u, table.State().Counters.AllCounters(wounded).size());
    EXPECT_EQ(0u, table.State().Counters.AllCounters(whole).size());
    EXPECT_EQ(2u, table.All<SetCardsAction>().front()->Cards.size());

    // The first round flips both champions. In the second they are flipped already, so the action
    // is still sent but lists no cards.
    for (std::size_t changed : {2u, 0u}) {
        table.Do(on("SelectCards='Next.InPlay'", "<PositionTargetEffect Position='Flipped'/>"));
        EXPECT_EQ(changed, table.All<SetCardsAction>().front()->Cards.size());
    }
}

TEST(Effects, LoyaltyRevealsAndRewards) {
    Table table;
    std::vector<int> evil;
    // Card 0 is evil, so only the three evil cards in hand can be revealed for it; the good one
    // must not be offered.
    for (int i = 0; i < 3; ++i)
        evil.push_back(table.Add(table.Champion(1, 1, {PropertyId::FactionEvil}), 0, CardLocation::Hand));
    table.Add(table.Champion(1, 1, {PropertyId::FactionGood}), 0, CardLocation::Hand);
    const std::string reward =
        "<NextEffect>" + on("SelectPlayers='Current'", "<GainHealthEffect/>") + "</NextEffect>";

    table.Do("<Loyalty2Effect>" + reward + "</Loyalty2Effect>");
    EXPECT_EQ(3u,
              dynamic_cast<const TargetedEffectInfo&>(*table.State().EffectsQueue().front()).Targets.size());
    // Revealing the two cards asked for pays the reward once, 20 + 1 = 21. Both cards share one
    // message and one move.
    table.Answer(CardTargets({evil[0], evil[1]}));
    EXPECT_EQ(21, table.Player(0).Health);
    ASSERT_EQ(1u, table.All<StatusTextAction>().size());
    EXPECT_TRUE(table.All<StatusTextAction>()[0]->Message.starts_with("Ann reveals "));
    EXPECT_EQ(2u, table.All<MoveCardsAction>().front()->Cards.size());

    // Revealing nothing is a valid answer: no reward, no message, and the health stays 21.
    table.Do("<LoyaltyEffect>" + reward + "</LoyaltyEffect>");
    table.Answer({});
    EXPECT_EQ(21, table.Player(0).Health);
    EXPECT_THAT(table.All<StatusTextAction>(), IsEmpty());

    // The reward is made only after the answer, from the number of cards revealed: three give 10 *
    // 3 = 30, and 21 + 30 = 51.
    table.Do(std::make_shared<LoyaltyXEffect>([&](int count) {
        return Table::Read(on("SelectPlayers='Current'",
                              "<GainHealthEffect HealthToGain='" + std::to_string(10 * count) + "'/>"));
    }));
    table.Answer(CardTargets(evil));
    EXPECT_EQ(51, table.Player(0).Health);
    EXPECT_EQ(3u, table.All<StatusTextAction>().size()) << "three are revealed one by one";

    table.Do("<LoyaltyXEffect/>"); // nothing tells its reward
    // The empty answer must still finish the effect and leave no prompt waiting.
    table.Answer({});
    EXPECT_FALSE(table.State().ResolvingTriggers());
}

TEST(Effects, SequencesPassOverWhatCannotBePaid) {
    Table table;
    // With no gold the coin cost in the second step cannot be met.
    table.State().EditPlayer(0).Gold = 0;
    const auto step = [](int health, const std::string& more) {
        return "<Power><Effect>" +
               on("SelectPlayers='Current'",
                  "<GainHealthEffect HealthToGain='" + std::to_string(health) + "'/>") +
               "</Effect>" + more + "</Power>";
    };
    // Each step adds a different power of ten, so the total tells which ones ran. The start of 20
    // plus 1 plus 1000 is 1021: the steps of 10 and 100 are skipped, and the steps after them
    // still run. The health cost of the last step takes nothing off.
    table.Do("<SequenceEffect><Powers>" + step(1, "") + step(10, "<Costs><CoinPowerCost/></Costs>") +
             step(100, "<Conditions><ActionTaken/></Conditions>") +
             step(1000, "<Costs><HealthPowerCost/></Costs>") + "</Powers></SequenceEffect>");
    EXPECT_EQ(1021, table.Player(0).Health) << "costs are tested, not paid";
}

TEST(Effects, TargetedSequencesActNowOrAtTheEndOfTheTurn) {
    Table table;
    const int victim = table.AddChampion(1, 1, 9);
    // A second champion makes it visible whether an effect keeps to the chosen target or looks for
    // targets again.
    table.AddChampion(1, 1, 9);
    // Four powers share one chosen target. The damage lands at once, the buff is dropped because
    // its condition fails, and the last two are put off to the end of the turn in two different
    // queues.
    table.Do("<TargetedSeqEffect><TargetSelector SelectCards='Opponent.InPlay'/><Powers>"
             "<Power><Effect><DealDamageToTargetEffect Damage='4'/></Effect></Power>"
             "<Power><Effect><BuffEffect Offense='3'/></Effect>"
             "<Conditions><ActionTaken/></Conditions></Power>"
             "<Power><Effect><SelectorEffect Time='EndOfTurnEffect'><TargetSelector OnlySelf='true'/>"
             "<FinalEffect><BreakTargetChampionEffect/></FinalEffect></SelectorEffect></Effect></Power>"
             "<Power><Effect><BanishTargetEffect Time='EndOfTurnTrigger'/></Effect></Power>"
             "</Powers></TargetedSeqEffect>");
    table.Answer(CardTargets({victim}));
    EXPECT_EQ(4, table.Card(victim).Damage(table.State()));
    EXPECT_EQ(1, table.Offense(victim));
    ASSERT_EQ(2u, table.State().Effects().size());
    // These refer to effects held by the state, so they are good only as long as nothing is
    // resolved or removed.
    const EffectContext &first = *table.State().Effects()[0], &second = *table.State().Effects()[1];
    EXPECT_EQ(EffectQueueEnum::DelayedEndOfTurnEffect, first.Queue);
    // The delayed break has the victim as its source, so that OnlySelf points to the victim. The
    // delayed banish below keeps card 0 as its source and takes in both enemy champions, not only
    // the chosen one.
    EXPECT_EQ(victim, first.Source->Id) << "it goes when the chosen champion goes";
    EXPECT_EQ(EffectQueueEnum::DelayedEndOfTurnTrigger, second.Queue);
    EXPECT_EQ(0, second.Source->Id);
    EXPECT_EQ(2u, dynamic_cast<const TargetedEffectContext&>(second).Targets.size()) << "chosen anew";
}

TEST(Effects, AChosenPlayersCardsAreActedOn) {
    Table table;
    const int theirs = table.AddChampion(1, 1, 9);
    const std::string selector = "<TargetSelector><Players Player='Current,Next'/>"
                                 "<Cards Loc='InPlay' Player='Current,Next'/></TargetSelector>";
    // Both players and their cards are on offer, but only those of the answer are hit.
    // IncludePlayer adds the player to the targets, so player 1 drops from 20 to 18 along with the
    // 2 damage on the champion.
    table.Do("<PlayerDrivenEffect IncludePlayer='true'>" + selector +
             "<FinalEffect><DealDamageToTargetEffect Damage='2'/></FinalEffect></PlayerDrivenEffect>");
    table.Answer({EffectTarget(1, TargetType::Player)});
    EXPECT_EQ(2, table.Card(theirs).Damage(table.State()));
    EXPECT_EQ(0, table.Card(0).Damage(table.State()));
    EXPECT_EQ(18, table.Player(1).Health);

    // UseTargetForQueue decides whose effect is waiting: the chosen player's when true, that of
    // player 0 who caused it when false. The targets are the chosen player's cards either way.
    for (const bool useTarget : {true, false}) {
        table.Do(
            "<PlayerDrivenEffect UseTargetForQueue='" + std::string(useTarget ? "true" : "false") + "'>" +
            selector +
            "<FinalEffect><BanishTargetEffect Time='EndOfTurnTrigger'/></FinalEffect></PlayerDrivenEffect>");
        table.Answer({EffectTarget(1, TargetType::Player)});
        // The effect of the first round is still waiting in the second, so the newest one is read
        // from the back.
        const auto& waiting = dynamic_cast<const TargetedEffectContext&>(*table.State().Effects().back());
        EXPECT_EQ(useTarget ? 1 : 0, waiting.PlayerId);
        ASSERT_EQ(1u, waiting.Targets.size());
        EXPECT_EQ(theirs, waiting.Targets[0].Id);
    }
    table.Do("<PlayerDrivenEffect>" + selector +
             "<FinalEffect><BanishTargetEffect Time='EndCombat'/></FinalEffect></PlayerDrivenEffect>");
    // The time EndCombat is accepted when the effect is read and queued; the error comes only when
    // the answer is given.
    EXPECT_THROW(table.Answer({EffectTarget(1, TargetType::Player)}), zub::OutOfRangeError);
}

TEST(Effects, TheChosenTargetDecidesWhatFollows) {
    Table table;
    const int theirs = table.AddChampion(1, 1, 9);
    const auto effect = std::make_shared<TargetDependentEffect>(
        [](const EffectTarget& target) {
            // The health gained is the id of the target, so the total shows which target reached
            // the function. The id of theirs cannot be 0, which belongs to card 0, so the second
            // check cannot pass by accident.
            return Table::Read(on("SelectPlayers='Current'",
                                  "<GainHealthEffect HealthToGain='" + std::to_string(target.Id) + "'/>"));
        },
        1, true);
    effect->TargetSelector = CardRepository::ParseCardsTargetSelector("Opponent.InPlay", true);
    table.Do(effect);
    // With no target chosen nothing follows, and the health stays at 20.
    table.Answer({});
    EXPECT_EQ(20, table.Player(0).Health);
    table.Do(effect);
    table.Answer(CardTargets({theirs}));
    EXPECT_EQ(20 + theirs, table.Player(0).Health);
}

TEST(Effects, SecondStagesNamedByACardSpareCardZero) {
    for (const char* name : {"SoulStorm", "StandAlone"}) {
        Table table;
        // There is one bystander on each side, as the second stage discards champions of both
        // players. Only the chosen one and card 0 stay in play.
        const int mine = table.AddChampion(0, 1, 1), chosen = table.AddChampion(1, 1, 1),
                  other = table.AddChampion(1, 1, 1);
        table.Do("<" + std::string(name) + "><TargetSelector SelectCards='Opponent.InPlay'/></" + name + ">");
        table.Answer(CardTargets({chosen}));
        EXPECT_EQ(CardLocation::InPlay, table.Zone(0)) << name;
        EXPECT_EQ(CardLocation::InPlay, table.Zone(chosen)) << name;
        EXPECT_EQ(CardLocation::Discard, table.Zone(mine)) << name;
        EXPECT_EQ(CardLocation::Discard, table.Zone(other)) << name;
    }
}

TEST(Effects, ATurnedChampionIsMovedIntoPlayAgain) {
    Table table;
    const int turned = table.AddChampion(1, 1, 1);
    // Gives the prompt more than one champion to choose from.
    table.AddChampion(1, 1, 1);
    table.Do("<Turn><TargetSelector SelectCards='Opponent.InPlay'/></Turn>");
    table.Answer(CardTargets({turned}));
    ASSERT_EQ(1u, table.State().Effects().size());
    EXPECT_EQ(EffectQueueEnum::DelayedEndOfTurnEffect, table.State().Effects()[0]->Queue);
    // The one waiting effect has the turned champion as its source, not card 0 that caused it.
    EXPECT_EQ(turned, table.State().Effects()[0]->Source->Id);
}
