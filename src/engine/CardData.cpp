/*
 * Works out combat questions, property lookups, comparisons and texts from snapshots of cards and
 * players. Most answers come from the snapshot's own fields; only the test for damaging an
 * opponent goes back to the game state. Player warnings build on the rule for passing and name the
 * card behind each restriction.
 */
#include "engine/CardData.h"

#include "engine/Buff.h"
#include "engine/GameState.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"

#include <algorithm>
#include <fmt/core.h>
#include <fmt/ranges.h>

namespace QueltServerCore {

namespace {

template <class Data>
struct NamedValue {
    // Must be written in lower case, because the name asked for is lowered before it is compared.
    std::string_view Name;
    int Data::*Value;
};

// Finds a field through a pointer to member, so cards and players share one lookup: "Gold" becomes
// "gold" and reads PlayerData::Gold. An unknown name is logged and gives 0, which the caller
// cannot tell from a real 0.
template <class Data, std::size_t N>
int valueByName(const Data& data, const NamedValue<Data> (&values)[N], std::string_view property) {
    const std::string name = zub::ToLower(property);
    for (const NamedValue<Data>& value : values)
        if (value.Name == name) return data.*value.Value;
    zub::ZubLogger::LogError(
        fmt::format("[GetPropertyValueByString] not supported property is provided [{}]", property));
    return 0;
}

// The name of the card that gave the player the property.
std::string sourceOf(const PlayerData& player, std::initializer_list<std::string_view> properties) {
    // The player's own order decides, not that of the names passed in. Without a match the text is
    // empty.
    for (const PropertyData& data : player.PropertiesData)
        if (std::ranges::find(properties, data.Name) != properties.end()) return data.SourceName;
    return {};
}

} // namespace

PropertyData::PropertyData(const CardProperty& property)
    : Name(property.Name()), Timing(property.Duration), SourceName(property.SourceName),
      SourceStringId(property.SourceStringId) {}

// Uses the buff's display text as its name, such as "+2 {offence}", and marks the entry as a buff.
PropertyData::PropertyData(const BuffBase& buff)
    : Name(buff.ToString()), Timing(buff.Duration), Type(CardDataType::Buff), SourceName(buff.SourceName),
      SourceStringId(buff.SourceStringId) {}

// Asks whether this card could block the given one, by properties alone. Unblockable rules out
// everyone, and an airborne attacker needs an airborne blocker.
bool CardData::CanBlock(const CardData& card) const {
    return !card.Is(PropertyId::Unblockable) && (!card.Is(PropertyId::Airborne) || Is(PropertyId::Airborne));
}

bool CardData::CanKillAttacker(const CardData& card) const {
    // Equal numbers are enough: offense 3 kills defense 3. CanDieFromAttacker is the mirror image,
    // and both can be true when the two would trade.
    return CanBlock(card) && Offense >= card.Defense;
}

bool CardData::CanDieFromAttacker(const CardData& card) const {
    return CanBlock(card) && card.Offense >= Defense;
}

// Judges by evasion. Unblockable settles it without a look at the board, and a card with neither
// property gets false. An airborne one gets through when no champion of the other player can block
// it, judged by each champion's values in this state.
bool CardData::CanDamageOpponent(const GameState& state) const {
    if (Is(PropertyId::Unblockable)) return true;
    if (!Is(PropertyId::Airborne)) return false;
    const CardList opponents =
        state.GetCards(CardLocation::InPlay, state.OtherPlayer(ControllerId).PlayerId());
    return std::ranges::none_of(opponents, [&](const GameCard& card) {
        return card.IsChampion() && card.CardData(state).CanBlock(*this);
    });
}

int CardData::GetPropertyValueByString(std::string_view property) const {
    static constexpr NamedValue<CardData> values[] = {
        {"offense", &CardData::Offense}, {"defense", &CardData::Defense}, {"damage", &CardData::Damage}};
    return valueByName(*this, values, property);
}

// Ids are not compared, so two copies of a card can match. Counters are compared only when this
// side has them, and a missing list on the other side then counts as empty.
bool CardData::Compare(const CardData& other) const {
    return StringId == other.StringId && Location == other.Location && Position == other.Position &&
           Damage == other.Damage && Defense == other.Defense && Offense == other.Offense &&
           Properties == other.Properties &&
           (!Counters ||
            zub::Join(*Counters, ",") == zub::Join(other.Counters.value_or(std::vector<std::string>{}), ","));
}

std::string CardData::ToString() const {
    return fmt::format(
        "[Card: Id={0}, Name={1}, GoldCost={2}, Type=CardData, VisibleToOpponent={3}, pos={4}, loc={5} "
        "props={6}]",
        Id, Name.Text(), GoldCost, VisibleToOpponent ? "True" : "False", zub::ToText(Position),
        zub::ToText(Location), zub::Join(PropertyNames(), ","));
}

bool PlayerData::Is(std::string_view property) const {
    return std::ranges::find(Properties, property) != Properties.end();
}

// CannotAttack lifts the duty to attack, but not the duty to block.
bool PlayerData::CantPass() const {
    return (Is("MustAttack") && !Is("CannotAttack")) || Is("MustBlock");
}

std::string PlayerData::CantPassReason() const {
    if (!CantPass()) return "Some went terribly wrong";
    return "You can't pass because of " + sourceOf(*this, {"MustAttack", "MustBlock"});
}

// Warnings come in a fixed order and several can apply at once. The reason for not passing is
// asked for only when CantPass holds, so its fallback text does not appear here.
std::vector<std::string> PlayerData::Warnings() const {
    std::vector<std::string> warnings;
    if (Is("CannotAttack"))
        warnings.push_back("Can't attack because of " + sourceOf(*this, {"CannotAttack"}));
    if (Is("Untargetable"))
        warnings.push_back("Can't be targeted because of " + sourceOf(*this, {"Untargetable"}));
    if (CantPass()) warnings.push_back(CantPassReason());
    if (Discarding > 0)
        warnings.push_back(fmt::format("Player discards {} card(s) at the end of turn", Discarding));
    return warnings;
}

int PlayerData::GetPropertyValueByString(std::string_view property) const {
    static constexpr NamedValue<PlayerData> values[] = {{"health", &PlayerData::Health},
                                                        {"gold", &PlayerData::Gold}};
    return valueByName(*this, values, property);
}

std::string PlayerData::ToString() const {
    return fmt::format(
        "Id:{0}, Name: [{1}], Avatar: [{2}], Gold: {3}, Health: {4}, tOffense: {5}, tBreak: {6}, "
        "DeckCount: {7}",
        Id, Name, Avatar, Gold, Health, TotalOffense, TotalBreakthrough, DeckCount);
}

} // namespace QueltServerCore
