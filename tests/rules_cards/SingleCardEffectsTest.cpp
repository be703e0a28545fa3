// The effects that are written for one card each.
#include "EffectTable.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::UnorderedElementsAre;

namespace {

struct Table : EffectTable {
    // Cards on top of a deck or pile, the last one topmost.
    std::vector<int> Put(int player, CardLocation zone, int count, std::vector<PropertyId> properties = {}) {
        std::vector<int> ids;
        for (int i = 0; i < count; ++i) ids.push_back(Add(Champion(2, 2, properties), player, zone));
        return ids;
    }
    std::size_t InPlay(int player) { return IdsIn(CardLocation::InPlay, player).size(); }
    std::size_t InHand(int player) { return IdsIn(CardLocation::Hand, player).size(); }
    void Choose(int index) {
        Context.ResolveChoiceEffect(State().EffectsQueue().at(0)->Id, index, false, {});
    }
    // The effect with this selector, answered with these cards.
    void Do(const std::string& name, const std::string& selector, const std::vector<int>& cards) {
        EffectTable::Do("<" + name + " MinTargets='0' MaxTargets='9'><TargetSelector " + selector + "/></" +
                        name + ">");
        Answer(CardTargets(cards));
    }
    using EffectTable::Do;
};

const std::string anyChampion = "SelectCards='Current+Next.InPlay'",
                  anyDiscarded = "SelectCards='Current+Next.Discard'";

} // namespace

TEST(SingleCardEffects, ThirstGrowsWithTheChosenCards) {
    Table table;
    const std::vector<int> dead = table.Put(0, CardLocation::Discard, 3);
    const int victim = table.AddChampion(1, 1, 9);
    table.Do("UnquenchableThirst", anyDiscarded, {dead[0], dead[1]});
    EXPECT_THAT(table.IdsIn(CardLocation::Discard, 0), ElementsAre(dead[2]));
    table.Answer(CardTargets({victim}));
    EXPECT_EQ(3, table.Card(victim).Damage(table.State()));
    EXPECT_EQ(20 + 3 + 3, table.Player(0).Health) << "the gain and the heal of a righteous source";
}

TEST(SingleCardEffects, ChampionsTurnIntoHealth) {
    Table table;
    const int theirs = table.AddChampion(1, 4, 5), weak = table.AddChampion(1, -1, 5),
              mine = table.AddChampion(0, 4, 5);
    table.Context.AddCardBuff(ChampionStatsBuff(0, 2, theirs, nullptr, BuffTiming::TillEndOfTurn));
    table.Do("Vilify", anyChampion, {theirs});
    EXPECT_EQ(27, table.Player(0).Health);
    EXPECT_EQ(CardLocation::Discard, table.Zone(theirs));

    table.FillDeck(0, 5);
    table.Do("VitalMission", anyChampion, {weak});
    EXPECT_EQ(20, table.Player(1).Health);
    EXPECT_EQ(0u, table.InHand(0));
    table.Do("VitalMission", anyChampion, {mine});
    EXPECT_EQ(31, table.Player(0).Health);
    EXPECT_EQ(2u, table.InHand(0));
    EXPECT_EQ(CardLocation::Deck, table.Zone(mine));
}

TEST(SingleCardEffects, TokensTakeTheBoard) {
    struct Case {
        const char* Effect;
        std::size_t Mine, Theirs; // champions in play afterwards
        const char* Token;
    };
    // Before: two and one in play, of which one of mine is unbreakable and unbanishable; one and three
    // discarded.
    const Case cases[] = {{"ZombieApocalypse", 1 + 2, 4, "zombie_token"},
                          {"DemonicRising", 1 + 1, 1, "demon_token"},
                          {"WaveOfTransformation", 2, 1, "wolf_token"}};
    for (const Case& test : cases) {
        Table table;
        table.AddChampion(0, 1, 1, {PropertyId::Unbreakable, PropertyId::Unbanishable});
        table.AddChampion(1, 1, 1);
        table.Put(0, CardLocation::Discard, 1);
        table.Put(1, CardLocation::Discard, 3);
        table.Do("<" + std::string(test.Effect) + "/>");
        EXPECT_EQ(test.Mine, table.InPlay(0)) << test.Effect;
        EXPECT_EQ(test.Theirs, table.InPlay(1)) << test.Effect;
        EXPECT_EQ(test.Token, table.Card(table.IdsIn(CardLocation::InPlay, 1).at(0)).StringId());
    }
}

TEST(SingleCardEffects, NecromancerCountsChosenChampions) {
    Table table;
    std::vector<int> dead = table.Put(1, CardLocation::Discard, 2);
    dead.push_back(table.Add(table.Event(std::make_shared<EmptyEffect>()), 1, CardLocation::Discard));
    table.EffectTable::Do(
        "<EagerNecromancer MaxTargets='3'><TargetSelector SelectCards='Next.Discard'/></EagerNecromancer>");
    std::vector<EffectTarget> targets;
    for (int id : dead) targets.emplace_back(table.Card(id), table.State());
    table.Answer(targets);
    EXPECT_THAT(table.IdsIn(CardLocation::Discard, 1), IsEmpty());
    EXPECT_EQ(3u, table.InPlay(0));
}

TEST(SingleCardEffects, LessonLearnedPlaysAnEventAgainAndBanishesBoth) {
    Table table;
    const std::string gain = "<SelectorEffect><TargetSelector SelectPlayers='Controller'/><FinalEffect>"
                             "<GainHealthEffect HealthToGain='4'/></FinalEffect></SelectorEffect>";
    const int old = table.Add(table.Event(Table::Read(gain)), 0, CardLocation::Discard);
    const int lesson =
        table.Add(table.Event(Table::Read(
                      "<LessonLearned><TargetSelector SelectCards='Current.Discard'/></LessonLearned>")),
                  0, CardLocation::Hand);
    table.Context.PlayCard(lesson, {}, false);
    table.Answer(CardTargets({old}));
    EXPECT_EQ(24, table.Player(0).Health);
    EXPECT_THAT(table.IdsIn(CardLocation::Deck, 0), UnorderedElementsAre(old, lesson));
}

TEST(SingleCardEffects, ResearchRevealsOneCardMoreThanWasBanished) {
    for (const int deck : {10, 2}) {
        Table table;
        const std::vector<int> cards = table.Put(0, CardLocation::Deck, deck);
        const std::vector<int> used = table.Put(0, CardLocation::Discard, 2);
        const int research = table.Add(
            table.Event(Table::Read("<ArcaneResearch MinTargets='0' MaxTargets='60'><TargetSelector "
                                    "SelectCards='Current.Discard'/></ArcaneResearch>")),
            0, CardLocation::Hand);
        table.Context.PlayCard(research, {}, false);
        table.Answer(CardTargets(used));
        EXPECT_EQ(deck == 2 ? 2u : 3u, table.IdsIn(CardLocation::RevealDeck, 0).size());
        table.Answer(CardTargets({cards.back()}));
        EXPECT_THAT(table.IdsIn(CardLocation::Hand, 0), ElementsAre(cards.back()));
        EXPECT_THAT(table.IdsIn(CardLocation::RevealDeck, 0), IsEmpty());
        EXPECT_THAT(table.IdsIn(CardLocation::Discard, 0), IsEmpty());
        EXPECT_EQ(deck + 2u, table.IdsIn(CardLocation::Deck, 0).size());
    }
}

TEST(SingleCardEffects, TricksterPlaysOrBanishesTheOpponentsTopCard) {
    const std::string trick = "<FairyTrickster/>";
    const std::vector<EffectTarget> opponent{EffectTarget(1, TargetType::Player)};
    for (const bool play : {false, true}) {
        Table table;
        const std::vector<int> deck = table.Put(1, CardLocation::Deck, 2);
        table.Do(trick);
        table.Answer(opponent);
        const auto& choice = dynamic_cast<const ChoiceEffectInfo&>(*table.State().EffectsQueue().at(0));
        ASSERT_EQ(2u, choice.Choices.size());
        EXPECT_EQ("Banish " + table.Card(deck[1]).Name(), choice.Choices[0].Description);
        EXPECT_EQ("Play card (paying all costs)", choice.Choices[1].Description);
        EXPECT_EQ(0, table.State().ResolvingPlayerId());
        table.Choose(play);
        EXPECT_EQ(play ? CardLocation::InPlay : CardLocation::Deck, table.Zone(deck[1]));
        EXPECT_EQ(play ? 0 : 1, table.Card(deck[1]).ControllerId(table.State()));
        EXPECT_EQ(play ? deck[0] : deck[1], table.IdsIn(CardLocation::Deck, 1).at(0));
    }
    Table table;
    table.Do(trick);
    table.Answer(opponent);
    EXPECT_FALSE(table.State().ResolvingTriggers()) << "an empty deck";
    CardDefinition dear = table.Champion(1, 1);
    dear.GoldCost = 1;
    const int top = (table.FillDeck(1, 1), table.Add(dear, 1, CardLocation::Deck));
    table.State().EditPlayer(0).Gold = 0;
    table.Do(trick);
    table.Answer(opponent);
    EXPECT_FALSE(table.State().ResolvingTriggers());
    EXPECT_EQ(top, table.IdsIn(CardLocation::Deck, 1).at(0)) << "too dear: banished without a question";
}

TEST(SingleCardEffects, GolemDrawsAnotherCardForSage) {
    for (const bool sage : {false, true}) {
        Table table;
        table.FillDeck(0, 3);
        table.Put(0, CardLocation::Deck, 1,
                  sage ? std::vector{PropertyId::FactionSage} : std::vector<PropertyId>());
        table.Do("<GarbageGolem/>");
        EXPECT_EQ(sage ? 2u : 1u, table.InHand(0));
    }
    Table table;
    table.Do("<GarbageGolem/>");
    EXPECT_EQ(EndGameReason::DeckEmpty, table.State().EndGameReason());
    EXPECT_EQ(0, table.State().WinnerId());
}

TEST(SingleCardEffects, RetreatGivesACardForAnUnblockedAttacker) {
    for (const bool blocked : {false, true}) {
        Table table;
        table.FillDeck(1, 3);
        const int attacker = table.AddChampion(1, 1, 1);
        if (blocked) table.Give(attacker, PropertyId::Blocked, BuffTiming::TillEndOfCombat);
        table.Do("HastyRetreat", anyChampion, {attacker});
        EXPECT_EQ(blocked ? 1u : 2u, table.InHand(1));
    }
}

TEST(SingleCardEffects, FeastHealsForChampionsAndBanishesThePile) {
    Table table;
    table.Put(1, CardLocation::Discard, 2);
    table.Add(table.Event(std::make_shared<EmptyEffect>()), 1, CardLocation::Discard);
    table.Do("<HeinousFeast><TargetSelector SelectPlayers='Current+Next'/></HeinousFeast>");
    table.Answer({EffectTarget(1, TargetType::Player)});
    EXPECT_EQ(22, table.Player(0).Health);
    EXPECT_EQ(3u, table.IdsIn(CardLocation::Deck, 1).size());
}

TEST(SingleCardEffects, HeraldPutsARevealedChampionIntoPlay) {
    Table table;
    const std::vector<int> deck = table.Put(0, CardLocation::Deck, 3);
    table.Do("<MistGuideHerald/>");
    EXPECT_EQ(3u, table.IdsIn(CardLocation::RevealDeck, 0).size());
    table.Answer(CardTargets({deck[1]}));
    EXPECT_EQ(CardLocation::InPlay, table.Zone(deck[1]));
    EXPECT_EQ(2u, table.IdsIn(CardLocation::Deck, 0).size());
}
