/*
 * Tests cards and players against one condition at a time, for the targeting of effects.
 * GetInstance looks a word up in the table for cards or the one for players, makes the filter with
 * its default values and notes the word in it. The member table gives access to its fields by
 * name, and IsValid reads them for each candidate. Filters that differ only in their test inherit
 * fields and often the member table too, so the word, not the name of that table, tells them
 * apart, and ToString depends on it. A new filter needs an entry in its table.
 */
#include "engine/effects/TargetSelector.h"
#include "engine/GamePhase.h"
#include "engine/GameState.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"

#include <algorithm>

// The card and player filters of the targeting language. Nobody needs their classes: they are made by name
// and filled through their member tables.
namespace QueltServerCore {

namespace {

using zub::Field;
using zub::Member;
using zub::MemberTable;

// A missing card or an event raises an exception here and does not just fail the test. The filters
// for offense, defense, health and damage all go through this check.
const GameCard& championOf(const CardProcessRequest& request) {
    if (!request.Card || !request.Card->IsChampion())
        throw zub::InvalidOperationError("Non-champion card provided for champion card filter");
    return *request.Card;
}

// --- Cards ---

struct PropertyCardFilter : TargetCardFilter {
    // Held in a common base for the two filters below, whose member tables reach the field through
    // this class.
    PropertyId Property = PropertyId::Unknown;
};

struct IsCardFilter : PropertyCardFilter {
    bool IsValid(const CardProcessRequest& request) const override {
        return request.RequiredCard().Is(request.State, Property);
    }
    const MemberTable& GetMembers() const override {
        // Both statics are built on the first call and then serve all filters of this class. The
        // table is made from the array, so the array has to come first and live as long.
        static const Member members[] = {Field<&PropertyCardFilter::Property>("Property")};
        static const MemberTable table{"IsCardFilter", nullptr, members};
        return table;
    }
};

struct NotIsCardFilter : PropertyCardFilter {
    bool IsValid(const CardProcessRequest& request) const override {
        // The exact opposite of IsCardFilter for the same card and property.
        return !request.RequiredCard().Is(request.State, Property);
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&PropertyCardFilter::Property>("Property")};
        static const MemberTable table{"NotIsCardFilter", nullptr, members};
        return table;
    }
};

struct IsOrCardFilter : TargetCardFilter {
    std::vector<PropertyId> Properties;

    bool IsValid(const CardProcessRequest& request) const override {
        return request.RequiredCard().IsAny(request.State, Properties);
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&IsOrCardFilter::Properties>("Properties")};
        static const MemberTable table{"IsOrCardFilter", nullptr, members};
        return table;
    }
};

// Compares a value with the first threshold that is set; -1 stands for unset.
struct EqualityCardFilter : TargetCardFilter {
    int Eq = -1, Gt = -1, Lt = -1, Gte = -1, Lte = -1;

    // Derived filters replace only this value and inherit the comparison and the member table, so
    // they all carry the table name of this class. Used by itself, the filter compares 0.
    virtual int GetComparedValue(const CardProcessRequest&) const { return 0; }
    bool IsValid(const CardProcessRequest& request) const override {
        const int value = GetComparedValue(request);
        // The order of these tests matters. With Gt = 2 and Lt = 5 a value of 7 passes, because Gt
        // is found first and Lt is not looked at; one filter cannot express a range. A threshold
        // of -1 cannot be asked for either, as it reads as unset.
        if (Gt != -1) return value > Gt;
        if (Lt != -1) return value < Lt;
        if (Lte != -1) return value <= Lte;
        if (Gte != -1) return value >= Gte;
        // With no threshold set at all, the value is compared with the -1 that Eq starts with.
        return value == Eq;
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {
            Field<&EqualityCardFilter::Eq>("Eq"), Field<&EqualityCardFilter::Gt>("Gt"),
            Field<&EqualityCardFilter::Gte>("Gte"), Field<&EqualityCardFilter::Lt>("Lt"),
            Field<&EqualityCardFilter::Lte>("Lte")};
        static const MemberTable table{"EqualityCardFilter", nullptr, members};
        return table;
    }
};

struct OffenseCardFilter : EqualityCardFilter {
    int GetComparedValue(const CardProcessRequest& r) const override {
        return championOf(r).Offense(r.State, true);
    }
};

struct DefenseCardFilter : EqualityCardFilter {
    int GetComparedValue(const CardProcessRequest& r) const override {
        return championOf(r).Defense(r.State);
    }
};

struct HealthCardFilter : EqualityCardFilter {
    int GetComparedValue(const CardProcessRequest& r) const override {
        // What damage has left of the defense: 5 with 3 damage gives 2, so Lte = 2 accepts the
        // champion and Gt = 2 does not.
        return championOf(r).Defense(r.State) - r.Card->Damage(r.State);
    }
};

struct DamageCardFilter : EqualityCardFilter {
    int GetComparedValue(const CardProcessRequest& r) const override { return championOf(r).Damage(r.State); }
};

struct NamedCardFilter : TargetCardFilter {
    std::vector<std::string> Names;
    std::string Name;

    bool IsNamed(const CardProcessRequest& request) const {
        const std::string& id = request.RequiredCard().StringId();
        // Name counts only while Names is empty; if both are filled, Name is ignored. Either way
        // the comparison is with the card's StringId and must match exactly, including upper and
        // lower case.
        return Names.empty() ? id == Name : std::ranges::find(Names, id) != Names.end();
    }
    bool IsValid(const CardProcessRequest& request) const override { return IsNamed(request); }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&NamedCardFilter::Name>("Name"),
                                         Field<&NamedCardFilter::Names>("Names")};
        static const MemberTable table{"NamedCardFilter", nullptr, members};
        return table;
    }
};

struct NotNamedCardFilter : NamedCardFilter {
    // Negates the shared test IsNamed. A call of IsValid at this place would come back to this
    // method and never end.
    bool IsValid(const CardProcessRequest& request) const override { return !IsNamed(request); }
};

struct IdCardFilter : TargetCardFilter {
    int Id = 0;

    bool IsValid(const CardProcessRequest& request) const override { return request.RequiredCard().Id == Id; }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&IdCardFilter::Id>("Id")};
        static const MemberTable table{"IdCardFilter", nullptr, members};
        return table;
    }
};

struct IdsCardFilter : TargetCardFilter {
    std::vector<int> Ids;

    bool IsValid(const CardProcessRequest& request) const override {
        // An empty list accepts no card.
        return std::ranges::find(Ids, request.RequiredCard().Id) != Ids.end();
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&IdsCardFilter::Ids>("Ids")};
        static const MemberTable table{"IdsCardFilter", nullptr, members};
        return table;
    }
};

struct IsCostCardFilter : TargetCardFilter {
    int Cost = 0;

    bool IsValid(const CardProcessRequest& request) const override {
        // Accepts only the exact cost. The cost is read from the card without the state, unlike
        // offense or defense above.
        return request.RequiredCard().GoldCost() == Cost;
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&IsCostCardFilter::Cost>("Cost")};
        static const MemberTable table{"IsCostCardFilter", nullptr, members};
        return table;
    }
};

struct PositionCardFilter : TargetCardFilter {
    CardPosition Position = CardPosition::Prepared;

    bool IsValid(const CardProcessRequest& request) const override {
        // The order matters: request.Card is used directly on the right, which relies on
        // RequiredCard having been called on the left. An event fails the test whatever its
        // position says.
        return request.RequiredCard().IsChampion() && request.Card->Position == Position;
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&PositionCardFilter::Position>("Position")};
        static const MemberTable table{"PositionCardFilter", nullptr, members};
        return table;
    }
};

struct NotPositionCardFilter : PositionCardFilter {
    bool IsValid(const CardProcessRequest& request) const override {
        // Not the plain opposite of PositionCardFilter: both demand a champion, so an event fails
        // the two of them.
        return request.RequiredCard().IsChampion() && request.Card->Position != Position;
    }
};

struct PlayerWordCardFilter : TargetCardFilter {
    // Stored as a word and turned into a player at each test, so the same filter can mean
    // different players in different states.
    TargetSelectorPlayerEnum Player = TargetSelectorPlayerEnum::Current;

    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&PlayerWordCardFilter::Player>("Player")};
        static const MemberTable table{"PlayerWordCardFilter", nullptr, members};
        return table;
    }
};

struct OwnedByCardFilter : PlayerWordCardFilter {
    bool IsValid(const CardProcessRequest& request) const override {
        // The owner is read straight from the card, while the next filter works the controller out
        // from the state. The two filters differ for a card that somebody other than its owner
        // controls.
        return request.RequiredCard().OwnerId ==
               GameState_TargetSelectorPlayer::GetPlayer(request.State, Player).PlayerId();
    }
};

struct ControlledByCardFilter : PlayerWordCardFilter {
    bool IsValid(const CardProcessRequest& request) const override {
        return request.RequiredCard().ControllerId(request.State) ==
               GameState_TargetSelectorPlayer::GetPlayer(request.State, Player).PlayerId();
    }
};

// Whether the card dealt damage to the player this turn.
struct DealtDamageToCardFilter : PlayerWordCardFilter {
    bool IsValid(const CardProcessRequest& request) const override {
        const GameCard& card = request.RequiredCard();
        // This lookup also gets the card, unlike those of the two filters above, so the word can
        // be taken relative to it.
        const int playerId =
            GameState_TargetSelectorPlayer::GetPlayerFor(request.State, Player, &card).PlayerId();
        // Damage to a player is recorded as a buff: OwnerId is the player who was hit and SourceId
        // the card that did it. All four conditions must hold for the same buff, and the duration
        // limits the search to records that end with the turn.
        return std::ranges::any_of(request.State.PlayerBuffs.All(), [&](const BuffBase& buff) {
            return buff.Kind == BuffKind::PlayerDamageBuff && buff.Duration == BuffTiming::TillEndOfTurn &&
                   buff.OwnerId == playerId && buff.SourceId == card.Id;
        });
    }
};

// Whether a card that now lies in a discard pile has buffed it.
struct IsBuffedCardFilter : TargetCardFilter {
    bool IsValid(const CardProcessRequest& request) const override {
        // Fetched once, before the search through the discarded cards, and not again for each of
        // them.
        const std::vector<BuffBase> buffs = request.State.CardBuffs.AllBuffs(request.RequiredCard().Id);
        return std::ranges::any_of(request.State.AllCards(CardLocation::Discard), [&](const GameCard& card) {
            // Compares names and not ids, so a discarded card with the same name as the source of
            // the buff is enough, even if it is another copy.
            return std::ranges::find(buffs, card.Definition->CardName, &BuffBase::SourceName) != buffs.end();
        });
    }
    const MemberTable& GetMembers() const override {
        static const MemberTable table{"IsBuffedCardFilter"};
        return table;
    }
};

struct CanBlockCardFilter : TargetCardFilter {
    // With both flags at false the phase applies its full check; each flag lifts one part of it.
    bool IgnorePhase = false, IgnoreLocation = false;

    bool IsValid(const CardProcessRequest& request) const override {
        // The phase flag goes before the location flag here, whereas CanPlay below is given
        // location, phase and then cost. All of them are plain bools, so the compiler would not
        // notice a swap.
        return request.State.Phase().CanBlock(request.RequiredCard(), request.State, IgnorePhase,
                                              IgnoreLocation);
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&CanBlockCardFilter::IgnoreLocation>("IgnoreLocation"),
                                         Field<&CanBlockCardFilter::IgnorePhase>("IgnorePhase")};
        static const MemberTable table{"CanBlockCardFilter", nullptr, members};
        return table;
    }
};

struct CanPlayCardFilter : TargetCardFilter {
    bool IgnoreLocation = false, IgnoreCost = false, IgnorePhase = false, UseActingPlayer = false;

    bool IsValid(const CardProcessRequest& request) const override {
        // The four flags are handed on in a different order from that of the declaration above, so
        // a new one must be placed with care in both.
        return request.State.Phase().CanPlay(request.RequiredCard(), request.State, IgnoreLocation,
                                             IgnorePhase, IgnoreCost, UseActingPlayer);
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&CanPlayCardFilter::IgnoreCost>("IgnoreCost"),
                                         Field<&CanPlayCardFilter::IgnoreLocation>("IgnoreLocation"),
                                         Field<&CanPlayCardFilter::IgnorePhase>("IgnorePhase"),
                                         Field<&CanPlayCardFilter::UseActingPlayer>("UseActingPlayer")};
        static const MemberTable table{"CanPlayCardFilter", nullptr, members};
        return table;
    }
};

// A filter without members: one test of the card.
template <bool (*Test)(const CardProcessRequest&)>
struct SimpleCardFilter : TargetCardFilter {
    // The test is a template argument, so each function gives a class of its own and the object
    // needs no field for it.
    bool IsValid(const CardProcessRequest& request) const override { return Test(request); }
    const MemberTable& GetMembers() const override {
        // Each of these classes has its own static table, but all carry the same name, so the name
        // does not tell which test is behind it.
        static const MemberTable table{"TargetCardFilter"};
        return table;
    }
};

bool isChampion(const CardProcessRequest& r) {
    // Without a card both this test and isEvent answer false, so they are opposites only when
    // there is a card.
    return r.Card && r.Card->IsChampion();
}
bool isEvent(const CardProcessRequest& r) {
    return r.Card && !r.Card->IsChampion();
}
bool canAttack(const CardProcessRequest& r) {
    // The rules for attacking stay in the phase. This test and canUsePowers ask for the card
    // through RequiredCard and have no answer of their own for a missing one.
    return r.State.Phase().CanAttack(r.RequiredCard(), r.State);
}
bool canUsePowers(const CardProcessRequest& r) {
    return r.State.Phase().CanUsePowers(r.RequiredCard(), r.State);
}

// --- Players ---

struct PropertyPlayerFilter : TargetPlayerFilter {
    PropertyId Property = PropertyId::Unknown;

    // Both filters below inherit this table, so it names the class IsPlayerFilter for either of
    // them.
    const MemberTable& GetMembers() const override {
        static const Member members[] = {Field<&PropertyPlayerFilter::Property>("Property")};
        static const MemberTable table{"IsPlayerFilter", nullptr, members};
        return table;
    }
};

struct IsPlayerFilter : PropertyPlayerFilter {
    bool IsValid(const GamePlayer& player, const GameState& state) const override {
        return player.Is(state, Property);
    }
};

struct NotIsPlayerFilter : PropertyPlayerFilter {
    bool IsValid(const GamePlayer& player, const GameState& state) const override {
        return !player.Is(state, Property);
    }
};

struct HealthPlayerFilter : TargetPlayerFilter {
    int Eq = -1, Gt = -1, Gte = -1, Lt = -1, Lte = -1;

    // The first threshold that is set counts; their order differs from that of cards.
    bool IsValid(const GamePlayer& player, const GameState&) const override {
        // With Gte = 2 and Lt = 5, a health of 7 passes here because Gte is looked at before Lt. A
        // card filter with the same values looks at Lt first and refuses 7.
        if (Gt != -1) return player.Health > Gt;
        if (Gte != -1) return player.Health >= Gte;
        if (Lt != -1) return player.Health < Lt;
        if (Lte != -1) return player.Health <= Lte;
        // Reached when the four others are unset. If Eq is unset too, only a health of exactly -1
        // would pass.
        return player.Health == Eq;
    }
    const MemberTable& GetMembers() const override {
        static const Member members[] = {
            Field<&HealthPlayerFilter::Eq>("Eq"), Field<&HealthPlayerFilter::Gt>("Gt"),
            Field<&HealthPlayerFilter::Gte>("Gte"), Field<&HealthPlayerFilter::Lt>("Lt"),
            Field<&HealthPlayerFilter::Lte>("Lte")};
        static const MemberTable table{"HealthPlayerFilter", nullptr, members};
        return table;
    }
};

// Unaligned gold only.
template <bool Wanted>
struct GoldPlayerFilter : TargetPlayerFilter {
    bool IsValid(const GamePlayer& player, const GameState&) const override {
        // One gold is enough to count as having some, and only exactly 0 counts as having none.
        return Wanted ? player.Gold > 0 : player.Gold == 0;
    }
    const MemberTable& GetMembers() const override {
        // Wanted is known at compile time, so each of the two classes has its own static table
        // with its own name.
        static const MemberTable table{Wanted ? "HasGoldPlayerFilter" : "HasNoGoldPlayerFilter"};
        return table;
    }
};

template <class Base>
struct Kind {
    // The word by which the filter is asked for. It must be unique within its table, since the
    // search stops at the first match.
    std::string_view Name;
    // A plain function pointer, which lets the whole table be a compile-time constant.
    std::shared_ptr<Base> (*Make)();
    // What the text form adds to the name of the class; {0} is the value of the member.
    std::string_view Text = {}, Member = {};
};

template <class Base, class Filter>
std::shared_ptr<Base> make() {
    // The result is converted to the base, so the makers of all filters in a table have the same
    // function type.
    return std::make_shared<Filter>();
}

template <class Filter>
constexpr auto makeCard = &make<TargetCardFilter, Filter>;

template <class Filter>
constexpr auto makePlayer = &make<TargetPlayerFilter, Filter>;

// An entry without Text adds nothing to the printed class name, and one without Member has no
// value to show. The name in Member must be one that the filter's own member table lists, or the
// value prints as empty.
constexpr Kind<TargetCardFilter> cardFilters[] = {
    {"Is", makeCard<IsCardFilter>, "{0}", "Property"},
    {"NotIs", makeCard<NotIsCardFilter>, "not{0}", "Property"},
    {"IsOr", makeCard<IsOrCardFilter>},
    {"Named", makeCard<NamedCardFilter>, "{0}", "Names"},
    {"NotNamed", makeCard<NotNamedCardFilter>, "{0}", "Names"},
    {"Id", makeCard<IdCardFilter>, "{0}", "Id"},
    {"Ids", makeCard<IdsCardFilter>, "{0}", "Ids"},
    {"IsChampion", makeCard<SimpleCardFilter<isChampion>>, "IsChampionCardFilter"},
    {"IsEvent", makeCard<SimpleCardFilter<isEvent>>, "IsEventCardFilter"},
    {"IsCost", makeCard<IsCostCardFilter>, "{0}", "Cost"},
    {"Position", makeCard<PositionCardFilter>, "PositionCardFilter : {0}", "Position"},
    {"NotPosition", makeCard<NotPositionCardFilter>, "NotPositionCardFilter : {0}", "Position"},
    {"OwnedBy", makeCard<OwnedByCardFilter>, "OwnedByCardFilter"},
    {"ControlledBy", makeCard<ControlledByCardFilter>, "ControlledByCardFilter"},
    {"DealtDamageTo", makeCard<DealtDamageToCardFilter>},
    {"IsBuffed", makeCard<IsBuffedCardFilter>},
    {"CanAttack", makeCard<SimpleCardFilter<canAttack>>},
    {"CanBlock", makeCard<CanBlockCardFilter>},
    {"CanPlay", makeCard<CanPlayCardFilter>},
    {"CanUsePowers", makeCard<SimpleCardFilter<canUsePowers>>},
    {"Equality", makeCard<EqualityCardFilter>},
    {"Offense", makeCard<OffenseCardFilter>},
    {"Defense", makeCard<DefenseCardFilter>},
    {"Health", makeCard<HealthCardFilter>},
    {"Damage", makeCard<DamageCardFilter>}};

// Is, NotIs and Health are words for cards too, but stand for other classes there. The caller's
// base class decides which table is searched.
constexpr Kind<TargetPlayerFilter> playerFilters[] = {
    {"Is", makePlayer<IsPlayerFilter>, "{0}", "Property"},
    {"NotIs", makePlayer<NotIsPlayerFilter>, "{0}not{0}", "Property"},
    {"HasGold", makePlayer<GoldPlayerFilter<true>>, "has gold"},
    {"HasNoGold", makePlayer<GoldPlayerFilter<false>>, "has no gold"},
    {"Health", makePlayer<HealthPlayerFilter>}};

template <class Base, std::size_t Count>
const Kind<Base>& kindOf(const Kind<Base> (&kinds)[Count], std::string_view word, const char* base) {
    // The array comes by reference with its length, so one search serves both tables. The word
    // must match exactly; an unknown one raises an error that also names the base.
    const auto kind = std::ranges::find(kinds, word, &Kind<Base>::Name);
    if (kind != std::end(kinds)) return *kind;
    throw zub::ArgumentError("Can't find type " + std::string(word) + " of " + base);
}

template <class Base>
std::shared_ptr<Base> newFilter(const Kind<Base>& kind) {
    const std::shared_ptr<Base> filter = kind.Make();
    // ToString finds the entry again by this word, so it has to be set on each new filter. It is
    // taken from the table, whose text lives as long as the program, and not from the caller's
    // view.
    filter->Word = kind.Name;
    return filter;
}

template <class Base>
std::string textOf(const Base& filter, const Kind<Base>& kind, const char* classEnd) {
    std::string value;
    // If no member is found, value stays empty and the text is printed without it. The const_cast
    // is there because Address wants an object that is not const; the value is only printed.
    if (const Member* member = filter.GetMembers().Find(kind.Member))
        value = member->Type->Print(member->Address(const_cast<Base&>(filter)));
    // A cost filter with Cost = 3 gives QueltServerCore.IsCostCardFilter3: the word, the class
    // end, then the text with the value put in. A text without a placeholder, such as that of
    // HasGold, is added as it stands.
    return "QueltServerCore." + std::string(kind.Name) + classEnd + zub::Format(kind.Text, value);
}

} // namespace

std::shared_ptr<TargetCardFilter> TargetCardFilter::GetInstance(std::string_view type) {
    // The new filter still has its default values; its fields are to be filled before IsValid
    // gives a useful answer.
    return newFilter(kindOf(cardFilters, type, "TargetCardFilter"));
}

std::string TargetCardFilter::ToString() const {
    // A Word that is not in the table makes this throw, just as GetInstance does for an unknown
    // type.
    return textOf(*this, kindOf(cardFilters, Word, "TargetCardFilter"), "CardFilter");
}

std::shared_ptr<TargetPlayerFilter> TargetPlayerFilter::GetInstance(std::string_view type) {
    return newFilter(kindOf(playerFilters, type, "TargetPlayerFilter"));
}

std::string TargetPlayerFilter::ToString() const {
    // The table and the class end must belong together: the word Is prints as IsPlayerFilter here
    // and as IsCardFilter for cards.
    return textOf(*this, kindOf(playerFilters, Word, "TargetPlayerFilter"), "PlayerFilter");
}

} // namespace QueltServerCore
