/*
 * Answers yes-or-no questions about the running game for card definitions, such as whose turn it
 * is or whether one pile of cards is larger than another. GetInstance looks a type name up in the
 * kinds table and makes a fresh object, which is filled through its member table; Complete follows
 * once the members are read, and only then may IsMet be asked. IsMet works from the request and
 * leaves the condition unchanged, which is why Clone can hand out the same object unless a Copy
 * override asks for a new one. The counting conditions share one path: measure a number, then let
 * Passes compare it with a threshold.
 */
#include "cards/CardRepository.h"
#include "engine/CardData.h"
#include "engine/effects/Condition.h"
#include "engine/GamePhase.h"
#include "engine/GameState.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"

#include <algorithm>
#include <fmt/core.h>

// The conditions that card definitions can name. Nobody needs their classes: they are made by name and filled
// through their member tables.
namespace QueltServerCore {

namespace {

using zub::Field;
using zub::Member;
using zub::MemberTable;

// Marks a number in NumberTest as not given. Zero therefore counts as a real threshold, while -1
// cannot be used as one.
constexpr int unset = -1;

const GamePlayer& playerOf(const GameState& state, TargetSelectorPlayerEnum word) {
    return GameState_TargetSelectorPlayer::GetPlayer(state, word);
}

// The test itself is inherited: Condition::IsMet already asks for all nested conditions. This type
// adds only Copy, so that Clone reaches the nested conditions instead of sharing the whole group.
struct AndCondition : Condition {
protected:
    std::shared_ptr<Condition> Copy() const override { return std::make_shared<AndCondition>(*this); }
};

// Met as soon as one nested condition is; those after it are not asked. With no nested conditions
// it is not met, whereas an empty AndCondition is.
struct OrCondition : Condition {
    bool IsMet(const CardProcessRequest& request) const override {
        return std::ranges::any_of(Conditions,
                                   [&](const ConditionPtr& condition) { return condition->IsMet(request); });
    }

protected:
    // The copy still points to the same nested conditions. Condition::Clone replaces them one by
    // one afterwards.
    std::shared_ptr<Condition> Copy() const override { return std::make_shared<OrCondition>(*this); }
};

// A condition without members: one test.
template <bool (*Test)(const CardProcessRequest&)>
struct SimpleCondition : Condition {
    // The test is a template argument, not a stored function, so each test gives a type of its own
    // that make can construct without arguments.
    bool IsMet(const CardProcessRequest& request) const override { return Test(request); }
};

bool actionTaken(const CardProcessRequest& request) {
    return request.State.ActionTaken;
}
bool noActionTaken(const CardProcessRequest& request) {
    return !request.State.ActionTaken;
}
// Met in every phase but the two listed, so a phase added to the enum counts as combat until it is
// listed here.
bool combat(const CardProcessRequest& request) {
    return !request.State.Phase().Is({GamePhaseEnum::Cur_MainPhase, GamePhaseEnum::Opp_EndPhase});
}

struct CardLocationCondition : Condition {
    CardLocation Loc = CardLocation::Hand;

    bool IsMet(const CardProcessRequest& request) const override {
        // Looks the card up in the state by its Id and reads the location there, not from the card
        // in the request. A card that the state does not find fails the test, whatever Loc is.
        const GameCard* card = request.State.FindCard(request.RequiredCard().Id);
        return card && card->Location == Loc;
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&CardLocationCondition::Loc>("Loc")};
        static const MemberTable table{"CardLocationCondition", nullptr, members};
        return table;
    }
};

struct CardPositionCondition : Condition {
    CardPosition Pos = CardPosition::Prepared;

    bool IsMet(const CardProcessRequest& request) const override {
        // Reads request.Card directly, so a request without a card is simply not met. A card that
        // is not a champion fails for each value of Pos.
        return request.Card && request.Card->IsChampion() && request.Card->Position == Pos;
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&CardPositionCondition::Pos>("Pos")};
        static const MemberTable table{"CardPositionCondition", nullptr, members};
        return table;
    }
};

// The first of these that is set counts; with none, the number after the counted one must be a multiple of
// NextMultOf.
struct NumberTest : Condition {
    int Gt = unset, Lt = unset, NotEq = unset, Eq = unset, NextMultOf = unset;

    bool Passes(int number) const {
        if (Gt != unset) return number > Gt;
        if (Lt != unset) return number < Lt;
        if (NotEq != unset) return number != NotEq;
        if (Eq != unset) return number == Eq;
        // With NextMultOf 3 the numbers 2, 5 and 8 pass, since 3, 6 and 9 are multiples of 3. Zero
        // is caught before the division and lets everything pass. If nothing is set, NextMultOf is
        // still -1, the remainder is 0 and the test passes too.
        return NextMultOf == 0 || (number + 1) % NextMultOf == 0;
    }
};

struct CardPlayedCondition : NumberTest {
    bool IsMet(const CardProcessRequest& request) const override {
        // The request decides whose count is read: the acting player's if UseActingPlayer is set,
        // otherwise that of the player with the initiative.
        return Passes(
            (request.UseActingPlayer ? request.State.ActingPlayer() : request.State.InitiativePlayer())
                .CardsPlayed);
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {
            Field<&NumberTest::Eq>("Eq"), Field<&NumberTest::Gt>("Gt"), Field<&NumberTest::Lt>("Lt"),
            Field<&NumberTest::NextMultOf>("NextMultOf"), Field<&NumberTest::NotEq>("NotEq")};
        static const MemberTable table{"CardPlayedCondition", nullptr, members};
        return table;
    }
};

struct TurnNumberCondition : NumberTest {
    bool IsMet(const CardProcessRequest& request) const override {
        // Takes the turn number of the player with the initiative; UseActingPlayer plays no part
        // here, unlike in CardPlayedCondition.
        return Passes(request.State.InitiativePlayer().TurnNumber);
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&NumberTest::Eq>("Eq"), Field<&NumberTest::Gt>("Gt"),
                                         Field<&NumberTest::NextMultOf>("NextMultOf"),
                                         Field<&NumberTest::NotEq>("NotEq")};
        static const MemberTable table{"TurnNumberCondition", nullptr, members};
        return table;
    }
};

struct HasPropertyCondition : Condition {
    PropertyId Property = PropertyId::Unknown;
    TargetSelectorPlayerEnum Player = TargetSelectorPlayerEnum::None; // None: the card

    // Kept apart from IsMet so that NotHasPropertyCondition can negate the same lookup. A card is
    // needed only while Player is None.
    bool Has(const CardProcessRequest& request) const {
        if (Player == TargetSelectorPlayerEnum::None)
            return request.RequiredCard().Is(request.State, Property);
        return playerOf(request.State, Player).Is(request.State, Property);
    }
    bool IsMet(const CardProcessRequest& request) const override { return Has(request); }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&HasPropertyCondition::Player>("Player"),
                                         Field<&HasPropertyCondition::Property>("Property")};
        static const MemberTable table{"HasPropertyCondition", nullptr, members};
        return table;
    }
};

// Inherits the members and the member table, so Player and Property are written the same way as
// for HasPropertyCondition.
struct NotHasPropertyCondition : HasPropertyCondition {
    bool IsMet(const CardProcessRequest& request) const override { return !Has(request); }
};

struct PhaseCondition : Condition {
    GamePhaseEnum Phase = GamePhaseEnum::Cur_MainPhase;

    bool IsMet(const CardProcessRequest& request) const override { return request.State.Phase().Is(Phase); }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&PhaseCondition::Phase>("Phase")};
        static const MemberTable table{"PhaseCondition", nullptr, members};
        return table;
    }
};

struct TurnCondition : Condition {
    bool Your = false;

    bool IsMet(const CardProcessRequest& request) const override {
        const GameState& state = request.State;
        // With UseActingPlayer no card is needed; otherwise the player is whoever controls the
        // card, which need not be its owner.
        const int player = request.UseActingPlayer ? state.ActingPlayer().PlayerId()
                                                   : request.RequiredCard().ControllerId(state);
        // With Your false the player must be the next player; it is not enough to differ from the
        // current one.
        return player == (Your ? state.CurrentPlayerId() : state.NextPlayerId());
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&TurnCondition::Your>("Your")};
        static const MemberTable table{"TurnCondition", nullptr, members};
        return table;
    }
};

// Compares the numbers of cards that two selector texts find.
struct PileCompareCondition : Condition {
    std::string One, Two;
    int By = 0;
    PileCompareType Type = PileCompareType::More;

    void Complete() override {
        // Parsed once here rather than at each test. IsMet dereferences both selectors, so
        // Complete must have run before the first test, and changing One or Two later has no
        // effect.
        first_ = CardRepository::ParseCardsTargetSelector(One, false);
        second_ = CardRepository::ParseCardsTargetSelector(Two, false);
    }
    bool IsMet(const CardProcessRequest& request) const override {
        const int one = static_cast<int>(first_->GetCardTargets(request).size());
        // By is added to the second count only. With 5 cards in One, 3 in Two and By 2, both sides
        // are 5: EqualOrMore is met, More and Less are not.
        const int two = static_cast<int>(second_->GetCardTargets(request).size()) + By;
        switch (Type) {
        case PileCompareType::More:
            return one > two;
        case PileCompareType::EqualOrMore:
            return one >= two;
        case PileCompareType::Less:
            return one < two;
        }
        // Reached only when Type holds a value without a case above; a new compare type needs its
        // own case.
        throw zub::OutOfRangeError("Type " + zub::ToText(Type));
    }
    // A copy forgets By: cards are written with that in mind.
    std::shared_ptr<Condition> Copy() const override {
        // The copy takes over the selectors that are already parsed, so it works without another
        // call of Complete.
        auto copy = std::make_shared<PileCompareCondition>(*this);
        copy->By = 0;
        return copy;
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {
            Field<&PileCompareCondition::By>("By"), Field<&PileCompareCondition::One>("One"),
            Field<&PileCompareCondition::Two>("Two"), Field<&PileCompareCondition::Type>("Type")};
        static const MemberTable table{"PileCompareCondition", nullptr, members};
        return table;
    }

private:
    TargetSelectorPtr first_, second_;
};

// Measures something and compares it with the first threshold that is set. A threshold is a number, or a
// player's value such as "current.health".
struct CountCondition : Condition {
    // Kept as text because a threshold may name a player's value, which is looked up at each test.
    // Empty means not set; "0" is a set threshold.
    std::string Gt, Gte, Lt, Lte, Eq, NotEq;
    std::string Property;
    int Constant = 0;

    bool IsMet(const CardProcessRequest& request) const override {
        if (!TargetSelector)
            throw zub::InvalidOperationError("The condition counts nothing: it has no selector");
        // Without a Property the value is the number of selected cards and players together. With
        // one it is a sum over the selected cards alone.
        return Passes(request.State, Property.empty() ? countTargets(request)
                                                      : SumProperty(request, *TargetSelector, Property));
    }

    bool HasThreshold() const {
        return !(Gt.empty() && Gte.empty() && Lt.empty() && Lte.empty() && Eq.empty() && NotEq.empty());
    }

    bool Passes(const GameState& state, int value) const {
        // Only one threshold is ever used, in this order, so two of them do not make a range: with
        // Gt "2" and Lt "5" a value of 7 passes.
        if (!Gt.empty()) return value > thresholdOf(state, Gt);
        if (!Gte.empty()) return value >= thresholdOf(state, Gte);
        if (!Lt.empty()) return value < thresholdOf(state, Lt);
        if (!Lte.empty()) return value <= thresholdOf(state, Lte);
        if (!Eq.empty()) return value == thresholdOf(state, Eq);
        if (!NotEq.empty()) return value != thresholdOf(state, NotEq);
        // With no threshold the condition asks whether there is anything at all, so a value of 0
        // fails here but passes with Eq "0".
        return value > 0;
    }

    // The property of all selected cards together, each with the constant added.
    int SumProperty(const CardProcessRequest& request, const QueltServerCore::TargetSelector& selector,
                    std::string_view property) const {
        int sum = 0;
        // The constant counts once per card: values 2, 0 and 4 with Constant 1 give 3 + 1 + 5 = 9.
        // With no cards the sum is 0, whatever the constant is.
        for (const GameCard& card : selector.GetCardTargets(request.NullCard()))
            sum += card.CardData(request.State).GetPropertyValueByString(property) + Constant;
        return sum;
    }

    // The four conditions derived from this one inherit the table, so their thresholds are written
    // under the same names.
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&CountCondition::Constant>("Constant"),
                                         Field<&CountCondition::Eq>("Eq"),
                                         Field<&CountCondition::Gt>("Gt"),
                                         Field<&CountCondition::Gte>("Gte"),
                                         Field<&CountCondition::Lt>("Lt"),
                                         Field<&CountCondition::Lte>("Lte"),
                                         Field<&CountCondition::NotEq>("NotEq"),
                                         Field<&CountCondition::Property>("Property")};
        static const MemberTable table{"CountCondition", nullptr, members};
        return table;
    }

private:
    int countTargets(const CardProcessRequest& request) const {
        return static_cast<int>(TargetSelector->GetCardTargets(request).size() +
                                TargetSelector->GetPlayerTargets(request).size());
    }

    static int thresholdOf(const GameState& state, const std::string& text) {
        // Plain numbers are settled first, so only other texts are read as a player and a
        // property.
        if (const auto number = zub::TryParseInt(text)) return *number;
        const std::size_t point = text.find('.');
        // "Current.health" gives the word "current" and the property "health". Only the player's
        // word is lowered; the property keeps its case. Without a point the whole text is the
        // player's word and the property is empty.
        const std::string written = text.substr(0, point), word = zub::ToLower(written);
        const std::string property = point == std::string::npos ? std::string() : text.substr(point + 1);
        const GamePlayer* player = word == "initiative" ? &state.InitiativePlayer()
                                   : word == "next"     ? &state.NextPlayer()
                                   : word == "current"  ? &state.CurrentPlayer()
                                   : word == "opponent" ? &state.OtherPlayer(state.InitiativePlayerId())
                                                        : nullptr;
        if (!player) {
            zub::ZubLogger::LogWarning(
                fmt::format("[GetPlayerByString] not supported player is provided [{}]", written));
            // An unknown player does not stop the game: the threshold becomes 0, so Gt then asks
            // for a value above 0.
            return 0;
        }
        return state.GetPlayerData(player->PlayerId(), false).GetPropertyValueByString(property);
    }
};

struct OppAttackersDefenseCondition : CountCondition {
    bool IsMet(const CardProcessRequest& request) const override {
        // Parsed at the first test and then shared by all objects of this type, which works
        // because the text is fixed.
        static const auto selector =
            CardRepository::ParseCardsTargetSelector("Opponent.InPlay.Is(Property:Attacker)", false);
        // Only the thresholds matter here: TargetSelector, Property and Constant are not read. Two
        // attackers with defense 3 and 4 give 7; with no threshold a sum above 0 is enough.
        return Passes(request.State, sumDefense(request, *selector));
    }

protected:
    static int sumDefense(const CardProcessRequest& request,
                          const QueltServerCore::TargetSelector& selector) {
        int sum = 0;
        for (const GameCard& card : selector.GetCardTargets(request.NullCard()))
            sum += card.Defense(request.State);
        return sum;
    }
};

struct OppDefendersDefenseCondition : OppAttackersDefenseCondition {
    bool IsMet(const CardProcessRequest& request) const override {
        static const auto selector =
            CardRepository::ParseCardsTargetSelector("Opponent.InPlay.Is(Property:Blocker)", false);
        return Passes(request.State, sumDefense(request, *selector));
    }
};

// How many more champions can attack than stand prepared against them.
int surplusAttackers(const CardProcessRequest& request) {
    static const auto attackers = CardRepository::ParseCardsTargetSelector("Current.InPlay.CanAttack", false);
    static const auto defenders =
        CardRepository::ParseCardsTargetSelector("Next.InPlay.Position(Position:Prepared)", false);
    // Both sizes are cast before the subtraction, since unsigned numbers would wrap. The result
    // may be negative: 2 that can attack against 5 prepared give -3.
    return static_cast<int>(attackers->GetCardTargets(request.NullCard()).size()) -
           static_cast<int>(defenders->GetCardTargets(request.NullCard()).size());
}

struct OutnumberChampionCondition : CountCondition {
    bool IsMet(const CardProcessRequest& request) const override {
        // Turned round, so the margin counts how many more cards stand prepared than can attack: 2
        // against 5 give 3.
        const int margin = -surplusAttackers(request);
        // A threshold can only narrow the test. A margin of -2 is not met with Lt "3", although -2
        // is below 3, because the margin must first be at least 1.
        return margin >= 1 && (!HasThreshold() || Passes(request.State, margin));
    }
};

struct OutnumberDamageCondition : CountCondition {
    bool IsMet(const CardProcessRequest& request) const override {
        const int surplus = surplusAttackers(request);
        if (surplus < 1) return false;
        // Parsed anew at each test because the surplus is part of the text: 4 that can attack
        // against 1 prepared give Take(3). The check above keeps the number at 1 or more.
        const auto weakest = CardRepository::ParseCardsTargetSelector(
            fmt::format("Current.InPlay.CanAttack.OrderBy(Offense).Take({})", surplus), false);
        // Goes through SumProperty, so Constant is added for each card taken.
        return Passes(request.State, SumProperty(request, *weakest, "Offense"));
    }
};

// Holds a function rather than an object, so the table can be constant and a condition is made
// only when it is asked for.
struct Kind {
    std::string_view Name;
    std::shared_ptr<Condition> (*Make)();
};

template <class Type>
std::shared_ptr<Condition> make() {
    return std::make_shared<Type>();
}

// A new condition can be named by card definitions only once it has a row here. The names go
// without the word Condition that the member tables carry.
constexpr Kind kinds[] = {{"And", make<AndCondition>},
                          {"Or", make<OrCondition>},
                          {"ActionTaken", make<SimpleCondition<actionTaken>>},
                          {"NoActionTaken", make<SimpleCondition<noActionTaken>>},
                          {"CardFilter", make<CardFilterCondition>},
                          {"CardLocation", make<CardLocationCondition>},
                          {"CardPosition", make<CardPositionCondition>},
                          {"CardPlayed", make<CardPlayedCondition>},
                          {"HasProperty", make<HasPropertyCondition>},
                          {"NotHasProperty", make<NotHasPropertyCondition>},
                          {"Phase", make<PhaseCondition>},
                          {"Combat", make<SimpleCondition<combat>>},
                          {"Turn", make<TurnCondition>},
                          {"TurnNumber", make<TurnNumberCondition>},
                          {"PileCompare", make<PileCompareCondition>},
                          {"Count", make<CountCondition>},
                          {"OppAttackersDefense", make<OppAttackersDefenseCondition>},
                          {"OppDefendersDefense", make<OppDefendersDefenseCondition>},
                          {"OutnumberChampion", make<OutnumberChampionCondition>},
                          {"OutnumberDamage", make<OutnumberDamageCondition>}};

} // namespace

std::shared_ptr<Condition> Condition::GetInstance(std::string_view type) {
    // The name must match exactly, including case. Each call makes a new object, so the caller may
    // fill it without touching another condition.
    const auto kind = std::ranges::find(kinds, type, &Kind::Name);
    if (kind != std::end(kinds)) return kind->Make();
    throw zub::ArgumentError("Can't find type " + std::string(type) + " of Condition");
}

bool Condition::IsMet(const CardProcessRequest& request) const {
    // An empty list is met, so something without conditions is never held back by this test.
    return AllMet(Conditions, request);
}

// The condition must not be null. For an And that holds a PileCompare and a Phase, the result is a
// new And with a new PileCompare and the same Phase object.
ConditionPtr Condition::Clone(const ConditionPtr& condition) {
    const std::shared_ptr<Condition> copy = condition->Copy();
    // Where Copy gives null, everything nested stays shared as well. A new type whose nested
    // conditions need copies must therefore override Copy, as And and Or do.
    if (!copy) return condition;
    for (ConditionPtr& nested : copy->Conditions) nested = Clone(nested);
    return copy;
}

const zub::MemberTable& Condition::GetMembers() const {
    // Gives a name but no members. TargetSelector, Conditions and the Filters of
    // CardFilterCondition are not in the member tables here.
    static const MemberTable table{"Condition"};
    return table;
}

bool CardFilterCondition::IsMet(const CardProcessRequest& request) const {
    // Every filter must accept the request; with no filters the condition is met. Nested
    // Conditions are not consulted.
    return std::ranges::all_of(Filters, [&](const auto& filter) { return filter->IsValid(request); });
}

bool AllMet(const std::vector<ConditionPtr>& conditions, const CardProcessRequest& request) {
    // Stops at the first condition that is not met, so put a condition that needs a card after one
    // that rules out requests without it.
    return std::ranges::all_of(conditions,
                               [&](const ConditionPtr& condition) { return condition->IsMet(request); });
}

} // namespace QueltServerCore
