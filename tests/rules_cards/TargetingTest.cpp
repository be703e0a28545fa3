// Every word of the targeting language and every condition, as card definitions write them.
#include "EffectTable.h"
#include "engine/effects/Condition.h"
#include "engine/effects/PowerCosts.h"
#include "foundation/Errors.h"

#include <gmock/gmock.h>

using namespace QueltServerCore;
using ::testing::ElementsAre;

namespace {

using Ids = std::vector<int>;

// Ann (0), whose turn it is, has a boar and a bear in play and an event in hand; Bob has a guard and a scout,
// which is expended.
struct Table : HandMadeGame {
    // The numbers are owner, offense and defense, followed by the properties. Many expected
    // results below are worked out from them.
    int Boar = AddChampion(0, 2, 3, {PropertyId::FactionEvil}); // "Champion 1"
    int Bear = AddChampion(0, 3, 5);
    int Guard = AddChampion(1, 1, 4, {PropertyId::FactionWild});
    // An offense below zero is read as 0, so the filter Offense Eq='0' finds the scout.
    int Scout = AddChampion(1, -1, 2);
    int Spell = Add(Event(std::make_shared<EmptyEffect>()), 0, CardLocation::Hand);

    Table() {
        GameCard scout = Card(Scout);
        scout.Position = CardPosition::Expended;
        State().SetCard(scout);
        const GameCard boar = Card(Boar);
        // Leaves the bear 5 - 2 = 3 health, the same as the boar, which makes a tie when cards are
        // sorted by health.
        Context.AddCardBuff(DamageBuff(2, Bear, &boar, BuffTiming::TillEndOfTurn));
        // Records damage done by the boar to Bob, for DealtDamageTo. Bob's health still reads 20
        // afterwards.
        Context.AddPlayerBuff(PlayerDamageBuff(1, 1, &boar, BuffTiming::TillEndOfTurn));
        State().EditPlayer(0).CardsPlayed = 1;
    }

    ConditionPtr Condition(const std::string& xml) {
        return CardTable::Repository()->GetCondition(ParseXml(xml).document_element());
    }
    TargetSelectorPtr Selector(const std::string& xml) {
        return CardTable::Repository()->ParseTargetSelector(ParseXml(xml).document_element(), true);
    }
    // Judges the condition with the boar as its card. The card is read anew on each call, so
    // changes made between two calls are seen, and the local has to outlive IsMet, which gets its
    // address.
    bool Meets(const ConditionPtr& condition) {
        const GameCard boar = Card(Boar);
        return condition->IsMet({&boar, State()});
    }
    // What a selector finds for the boar: cards, or players.
    Ids Find(const TargetSelector& selector) {
        const GameCard boar = Card(Boar);
        Ids ids;
        for (const EffectTarget& target : selector.GetEffectTargets({&boar, State()}, true, 0))
            ids.push_back(target.Id);
        return ids;
    }
};

} // namespace

TEST(Conditions, HoldAsTheirAttributesSay) {
    Table table;
    table.Give(table.Guard, PropertyId::Attacker, BuffTiming::TillEndOfCombat);
    // Gt is taken before Eq, so CardPlayed Gt='0' Eq='7' holds with one card played. PileCompare
    // adds By to the second pile: 2 in play against 1 in hand is 2 > 1 + 1, false, but with
    // EqualOrMore 2 >= 1 + 1, true. Count with Property adds Constant for each card: (2 + 1) + (3
    // + 1) = 7. With both selections given, the one player is counted and not the two cards.
    const std::pair<const char*, bool> cases[] = {
        {"<And/>", true},
        {"<Or/>", false},
        {"<And><Conditions><Turn Your='true'/><ActionTaken/></Conditions></And>", false},
        {"<Or><Conditions><Turn Your='true'/><ActionTaken/></Conditions></Or>", true},
        {"<ActionTaken/>", false},
        {"<IfNoActionTaken/>", true},
        {"<CardFilter/>", true},
        {"<CardFilter Filters='Is(Property:Evil)+Offense(gt:1)'/>", true},
        {"<CardFilter Filters='Is(Property:Evil)+Offense(gt:2)'/>", false},
        {"<CardLocation Loc='InPlay'/>", true},
        {"<CardLocation Loc='Hand'/>", false},
        {"<CardPosition Pos='Prepared'/>", true},
        {"<CardPosition Pos='Flipped'/>", false},
        {"<CardPlayed/>", true},
        {"<CardPlayed Gt='0' Eq='7'/>", true},
        {"<CardPlayed Lt='1'/>", false},
        {"<CardPlayed NotEq='1'/>", false},
        {"<CardPlayed NextMultOf='2'/>", true},
        {"<CardPlayed NextMultOf='3'/>", false},
        {"<TurnNumber/>", true},
        {"<TurnNumber Gt='1' Eq='1'/>", false},
        {"<TurnNumber NotEq='1'/>", false},
        {"<TurnNumber NextMultOf='2'/>", true},
        {"<HasProperty Property='Evil'/>", true},
        {"<NotHasProperty Property='Evil'/>", false},
        {"<HasProperty Property='MustBlock' Player='Opponent'/>", false},
        {"<NotHasProperty Property='MustBlock' Player='Current'/>", true},
        {"<Phase Phase='Cur_MainPhase'/>", true},
        {"<Phase Phase='Block'/>", false},
        {"<Combat/>", false},
        {"<Turn Your='true'/>", true},
        {"<Turn/>", false},
        {"<PileCompare One='Current.InPlay' Two='Current.Hand'/>", true},
        {"<PileCompare One='Current.InPlay' Two='Current.Hand' By='1'/>", false},
        {"<PileCompare One='Current.InPlay' Two='Current.Hand' By='1' Type='EqualOrMore'/>", true},
        {"<PileCompare One='Current.InPlay' Two='Current.Hand' Type='Less'/>", false},
        {"<Count SelectCards='Current.Discard'/>", false},
        {"<Count SelectCards='Current.InPlay' Gt='1' Eq='0'/>", true},
        {"<Count SelectCards='Current.InPlay' SelectPlayers='Current' Eq='1'/>", true},
        {"<Count NotEq='2'><TargetSelector><Cards Player='Controller' "
         "Loc='InPlay'/></TargetSelector></Count>",
         false},
        {"<Count SelectCards='Current.InPlay' Property='Offense' Constant='1' Eq='7'/>", true},
        {"<Count SelectCards='Current.InPlay' Gte='CURRENT.Health'/>", false},
        {"<Count SelectCards='Current.InPlay' Lt='opponent.health'/>", true},
        {"<Count SelectCards='Current.InPlay' Lte='next.gold'/>", false},
        {"<OppAttackersDefense Eq='4'/>", true},
        {"<OppDefendersDefense/>", false},
        {"<OutnumberChampion/>", false},
        {"<OutnumberDamage Eq='2'/>", true}};
    for (const auto& [xml, expected] : cases) EXPECT_EQ(expected, table.Meets(table.Condition(xml))) << xml;

    table.State().ActionTaken = true;
    EXPECT_TRUE(table.Meets(table.Condition("<ActionTaken/>")));
    EXPECT_FALSE(table.Meets(table.Condition("<NoActionTaken/>")));
}

// Condition::Clone yields a PileCompare without its By. The original asks 2 > 1 + 1 and fails, the
// copy asks 2 > 1 and holds. An And passes this on to the conditions inside it.
TEST(Conditions, OfACopyForgetBy) {
    Table table;
    const std::string compare = "<PileCompare One='Current.InPlay' Two='Current.Hand' By='1'/>";
    for (const std::string& xml : {compare, "<And><Conditions>" + compare + "</Conditions></And>"}) {
        const ConditionPtr condition = table.Condition(xml);
        EXPECT_FALSE(table.Meets(condition));
        EXPECT_TRUE(table.Meets(Condition::Clone(condition)));
        EXPECT_FALSE(table.Meets(condition));
    }
    // Others stay what they are, whatever is nested in them.
    const ConditionPtr count = table.Condition("<Count SelectCards='Current.Discard'><Conditions>" + compare +
                                               "</Conditions></Count>");
    EXPECT_FALSE(table.Meets(Condition::Clone(count)));
}

// The first three may fail while loading or while being judged, since both happen inside the
// expectation. The last three have to fail on loading alone.
TEST(Conditions, ThatCannotBeJudgedFail) {
    Table table;
    for (const char* xml :
         {"<Count/>", "<Count Property='Offense'/>", "<HasProperty Property='Evil' Player='Owner'/>"})
        EXPECT_THROW(table.Meets(table.Condition(xml)), zub::Error) << xml;
    for (const char* xml : {"<turn/>", "<Unheard/>", "<PileCompare Type='more'/>"})
        EXPECT_THROW(table.Condition(xml), zub::Error) << xml;
}

TEST(Filters, KeepTheRightChampions) {
    Table table;
    const int boar = table.Boar, bear = table.Bear, guard = table.Guard, scout = table.Scout;
    // Ann now controls the guard, which Bob still owns. This separates OwnedBy, which keeps guard
    // and scout for Next, from ControlledBy, which keeps the scout, and it puts the guard among
    // those that can attack.
    table.Context.AddCardBuff(ControllerBuff(0, "Ann", guard, nullptr, BuffTiming::TillEndOfTurn));
    const GameCard buffer = table.Card(table.Add(table.Champion(1, 1), 0, CardLocation::Discard));
    // Raises the scout from 2 to 3 defense, and so to 3 health. IsBuffed finds the scout alone:
    // neither the damage on the bear nor the new controller of the guard counts there.
    table.Context.AddCardBuff(ChampionStatsBuff(0, 1, scout, &buffer, BuffTiming::TillEndOfTurn));

    // A filter without attributes does not mean the same everywhere: IsOr and Equality keep
    // nothing, IsCost keeps all four, and NotPosition assumes Prepared and so keeps the expended
    // scout. Of two bounds one is used: Offense Gt='1' Lt='3' keeps the bear with its 3, as Gt is
    // taken and Lt is left out.
    const std::pair<std::string, Ids> cases[] = {
        {"<Is Property='Evil'/>", {boar}},
        {"<NotIs Property='Evil'/>", {bear, guard, scout}},
        {"<IsOr Properties='Evil,Wild'/>", {boar, guard}},
        {"<IsOr/>", {}},
        {"<Named Names='champion_1,champion_3'/>", {boar, bear}},
        {"<Named Name='champion_1'/>", {boar}},
        {"<NotNamed Names='champion_1,champion_3'/>", {guard, scout}},
        {"<NotNamed Name='champion_1'/>", {bear, guard, scout}},
        {"<Id Id='" + std::to_string(bear) + "'/>", {bear}},
        {"<Ids Ids='" + std::to_string(bear) + "," + std::to_string(scout) + "'/>", {bear, scout}},
        {"<IsChampion/>", {boar, bear, guard, scout}},
        {"<IsEvent/>", {}},
        {"<IsCost/>", {boar, bear, guard, scout}},
        {"<IsCost Cost='1'/>", {}},
        {"<Position Position='Expended'/>", {scout}},
        {"<NotPosition/>", {scout}},
        {"<OwnedBy Player='Next'/>", {guard, scout}},
        {"<ControlledBy Player='Next'/>", {scout}},
        {"<DealtDamageTo Player='Opponent'/>", {boar}},
        {"<DealtDamageTo/>", {}},
        {"<IsBuffed/>", {scout}},
        {"<CanAttack/>", {boar, bear, guard}},
        {"<CanBlock IgnorePhase='true'/>", {}},
        {"<CanPlay/>", {}},
        {"<CanUsePowers/>", {}},
        {"<Equality Gte='0'/>", {boar, bear, guard, scout}},
        {"<Equality/>", {}},
        {"<Offense Gt='1' Lt='3'/>", {boar, bear}},
        {"<Offense Eq='0'/>", {scout}},
        {"<Defense Lte='3'/>", {boar, scout}},
        {"<Health Eq='3'/>", {boar, bear, scout}},
        {"<Damage Gte='1'/>", {bear}}};
    for (const auto& [xml, expected] : cases)
        EXPECT_THAT(table.Find(*table.Selector("<TargetSelector><Cards Loc='InPlay' Player='Current,Next'>" +
                                               xml + "</Cards></TargetSelector>")),
                    ::testing::UnorderedElementsAreArray(expected))
            << xml;
    // Ann's hand holds just the event, and asking an event for its health is an error; the card is
    // not silently left out.
    EXPECT_THROW(table.Find(*table.Selector("<TargetSelector><Cards Loc='Hand' Player='Current'><Health "
                                            "Eq='1'/></Cards></TargetSelector>")),
                 zub::InvalidOperationError);
}

TEST(Filters, KeepTheRightPlayers) {
    Table table;
    table.State().EditPlayer(0).Health = 4;
    table.State().EditPlayer(1).Gold = 0;
    // Sage gold is kept apart from plain gold: Bob has 3 of it and is still found by HasNoGold.
    table.State().EditPlayer(1).SageGold = 3;
    table.Context.AddPlayerProperty(
        CardProperties::Get(1, PropertyId::MustBlock, true, BuffTiming::TillEndOfTurn, nullptr));
    // Gte is taken before Lt, so Bob with 20 health passes Gte='10' Lt='5'. Lt is taken before
    // Lte, so he fails Lt='5' Lte='30', while Ann with 4 passes.
    const std::pair<const char*, Ids> cases[] = {{"<Is Property='MustBlock'/>", {1}},
                                                 {"<NotIs Property='MustBlock'/>", {0}},
                                                 {"<HasGold/>", {0}},
                                                 {"<HasNoGold/>", {1}},
                                                 {"<Health Gte='10' Lt='5'/>", {1}},
                                                 {"<Health Lt='5' Lte='30'/>", {0}},
                                                 {"<Health Eq='20'/>", {1}}};
    for (const auto& [xml, expected] : cases)
        EXPECT_EQ(expected, table.Find(*table.Selector("<TargetSelector><Players Player='Current,Next'>" +
                                                       std::string(xml) + "</Players></TargetSelector>")))
            << xml;
}

TEST(Selectors, FindInTheOrderWritten) {
    Table table;
    const int boar = table.Boar, bear = table.Bear, guard = table.Guard, scout = table.Scout;
    table.Give(guard, PropertyId::Untargetable, BuffTiming::Permanent);
    // Next+Current lists Bob's cards before Ann's. A card comes once even if its player is named
    // twice, whereas SelectPlayers lists Bob twice. A filter part after a further dot replaces the
    // one before it, so Is(Property:Evil).NotIs(Property:Evil) leaves the bear. Boar and bear tie
    // at 3 health and keep their order. Offense(2) names no comparison and finds nothing, though
    // the boar has 2.
    const std::pair<const char*, Ids> cases[] = {
        {"SelectCards='Next+Current.InPlay'", {scout, boar, bear}},
        {"SelectCards='Next.InPlay' ExcludeUntargetable='false'", {guard, scout}},
        {"SelectCards='Opponent+Next+Next.InPlay'", {scout}},
        {"SelectCards='Controller.InPlay+Hand'", {boar, bear, table.Spell}},
        {"SelectCards='Owner.InPlay.OrderBy(Health:DESC)'", {boar, bear}},
        {"SelectCards='Queue.InPlay.OrderBy(Offense:desc).Take(1)'", {bear}},
        {"SelectCards='Initiative.InPlay.Is(Property:Evil).NotIs(Property:Evil)'", {bear}},
        {"SelectCards='Current.InPlay.Offense(2)'", {}},
        {"SelectCards='0.3.Position(Position:0)'", {boar, bear}},
        {"SelectCards='Current.InPlay.CanAttack()'", {boar, bear}},
        {"SelectCards='Current.InPlay' Take='1'", {boar, bear}},
        {"SelectPlayers='Opponent+Next.Health(gt:3)'", {1, 1}},
        {"OnlySelf='true' Take='7' OrderBy='Health'", {boar}},
        {"IncludeSelf='true'", {boar}}};
    for (const auto& [attributes, expected] : cases)
        EXPECT_EQ(expected, table.Find(*table.Selector("<TargetSelector " + std::string(attributes) + "/>")))
            << attributes;

    // Starts with the bracket that closes the opening tag, so the attributes of each row can be
    // put in front of it.
    const std::string all = "><Cards Loc='InPlay' Player='Current,Next'/></TargetSelector>";
    // ExcludeSelf drops the boar, but IncludeSelf beside it brings it back. By damage the bear
    // comes first with 2, then the boar as the first of those with 0. A negative Take yields an
    // empty list.
    const std::pair<const char*, Ids> excluding[] = {
        {"ExcludeSelf='true'", {bear, scout}},
        {"ExcludeSelf='true' IncludeSelf='true'", {boar, bear, scout}},
        {"OrderBy='Damage' Desc='true' Take='2'", {bear, boar}},
        {"OrderBy='Defense' Take='-1'", {}}};
    for (const auto& [attributes, expected] : excluding)
        EXPECT_EQ(expected, table.Find(*table.Selector("<TargetSelector " + std::string(attributes) + all)))
            << attributes;
}

TEST(Selectors, DescribeThemselves) {
    // The text is made of filter names, their arguments and the flags. The bound of Offense(gt:1)
    // is not part of it, so selectors that differ there alone read the same.
    EXPECT_EQ(
        "QueltServerCore.TargetSelector|QueltServerCore.TargetSelectorLocCurrentNextInPlay"
        "QueltServerCore.IsCardFilterEvilQueltServerCore.NotIsCardFilternotWild"
        "QueltServerCore.IdsCardFilter1,2QueltServerCore.OffenseCardFilter"
        "|ExcludeUntargetableTrue|ExcludeSelfFalse|IncludeSelfFalse|OnlySelfFalse",
        CardRepository::ParseCardsTargetSelector(
            "Current+Next.InPlay.Is(Property:Evil)+NotIs(Property:Wild)+Ids(ids:1,2)+Offense(gt:1)", true)
            ->ToString());
    EXPECT_EQ("QueltServerCore.HasGoldPlayerFilterhas gold",
              CardRepository::GetPlayerFilter("HasGold", "")->ToString());
    EXPECT_EQ("QueltServerCore.NotPositionCardFilterNotPositionCardFilter : Prepared",
              CardRepository::GetFilter("NotPosition", "")->ToString());
}

TEST(Selectors, WithMistakesDoNotLoad) {
    // Player and zone are both required and matched by case. Is needs the name of its argument, so
    // Is(Evil) fails, and Take(x), Id(Id:x) and IgnoreCost:maybe have values of the wrong kind.
    for (const char* text : {"", "Current", "current.InPlay", "Current.inplay", "Current.InPlay.Is(Evil)",
                             "Current.InPlay.OrderBy", "Current.InPlay.Take(x)", "Current.InPlay.Unheard",
                             "Current.InPlay.CanPlay(IgnoreCost:maybe)", "Current.InPlay.Id(Id:x)"})
        EXPECT_THROW(CardRepository::ParseCardsTargetSelector(text, false), zub::Error) << text;
}

TEST(PowerCosts, ArePaidByTheControllerAndItsCard) {
    // Costs are loaded as part of a power, so the price is wrapped in one whose effect does
    // nothing. The pointer is returned by value, so it is copied before the power is dropped.
    const auto cost = [](const char* xml) {
        const pugi::xml_document document =
            ParseXml("<Power><Costs>" + std::string(xml) + "</Costs><Effect><EmptyEffect/></Effect></Power>");
        return std::dynamic_pointer_cast<Power>(
                   CardTable::Repository()->GetAbility(document.document_element()))
            ->Costs.front();
    };
    Table table;
    const auto payable = [&](const PowerCostPtr& price, int card) {
        const GameCard payer = table.Card(card);
        return price->IsPayable({&payer, table.State()});
    };
    const auto pay = [&](const PowerCostPtr& price, int card) {
        price->Pay(table.Context, table.Card(card));
    };

    const PowerCostPtr coin = cost("<CoinPowerCost/>"), expend = cost("<ExpendPowerCost/>"),
                       health = cost("<HealthPowerCost Health='3'/>"), self = cost("<BreakPowerCost/>"),
                       counters = cost("<RemoveCounter Count='2' CounterId='spore'/>");
    const PowerCostEnum kinds[] = {coin->CostType(), expend->CostType(), health->CostType(), self->CostType(),
                                   counters->CostType()};
    using enum PowerCostEnum;
    EXPECT_THAT(kinds, ElementsAre(Coin, Expend, Health, Break, Expend));

    // The boar is evil, so its power takes the evil gold first and leaves the plain gold at 1. The
    // second payment takes that one, and then nothing is left to pay with.
    table.State().EditPlayer(0).EvilGold = 1;
    pay(coin, table.Boar);
    EXPECT_EQ(0, table.Player(0).EvilGold);
    EXPECT_EQ(1, table.Player(0).Gold);
    pay(coin, table.Boar);
    EXPECT_FALSE(payable(coin, table.Boar));

    EXPECT_TRUE(payable(expend, table.Boar));
    pay(expend, table.Boar);
    EXPECT_FALSE(payable(expend, table.Boar));
    // A deploying champion can't be expended for a power, unless it has Blitz as well.
    table.Give(table.Bear, PropertyId::Deploying, BuffTiming::TillStartOfTurn);
    EXPECT_FALSE(payable(expend, table.Bear));
    table.Give(table.Bear, PropertyId::Blitz, BuffTiming::TillEndOfTurn);
    EXPECT_TRUE(payable(expend, table.Bear));

    // Health above zero is enough, whatever the price: 1 - 3 leaves -2, and then the cost is
    // refused.
    table.State().EditPlayer(0).Health = 1;
    EXPECT_TRUE(payable(health, table.Boar)) << "the last health will do";
    pay(health, table.Boar);
    EXPECT_EQ(-2, table.Player(0).Health);
    EXPECT_FALSE(payable(health, table.Boar));

    for (const char* id : {"spore", "other", "spore", "spore"}) {
        // Checked before each counter is added. With two on the bear, spore and other, there is
        // only one spore and the cost can't be paid. With three there are two spores, and it can.
        EXPECT_EQ(table.State().Counters.AllCounters(table.Bear).size() > 2, payable(counters, table.Bear));
        auto counter = std::make_shared<Counter>();
        counter->Id = id;
        counter->OwnerId = table.Bear;
        table.State().Counters.Add(counter);
    }
    pay(counters, table.Bear);
    EXPECT_EQ(2u, table.State().Counters.AllCounters(table.Bear).size());

    // The boar is expended by now, which does not hinder breaking it.
    EXPECT_TRUE(payable(self, table.Boar));
    EXPECT_FALSE(payable(self, table.Spell));
    pay(self, table.Boar);
    EXPECT_EQ(CardLocation::Discard, table.Zone(table.Boar));
}
