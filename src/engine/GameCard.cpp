/*
 * Derives the lookup lists of a card definition once, then answers questions about a card in play
 * by combining that definition, the card's own values and the buffs, counters and properties held
 * in the state. The buff readers run through forEachBuff, which fixes the order in which buffs
 * count, so later ones can override earlier ones. Nothing here changes the state or the card
 * asked: buffed values exist only on a temporary copy. BareCardData and CardData end the path by
 * copying the results into plain data for display and computer players.
 */
#include "engine/GameCard.h"

#include "ai/BreakCombatTargetValue.h"
#include "engine/CardData.h"
#include "engine/effects/Ability.h"
#include "engine/effects/ChoiceEffect.h"
#include "engine/effects/ReflectionExtension.h"
#include "engine/GamePhase.h"
#include "engine/GameState.h"
#include "foundation/Errors.h"
#include "foundation/StringUtils.h"

#include <algorithm>
#include <fmt/core.h>
#include <map>
#include <mutex>

namespace QueltServerCore {

namespace {

// Calls `apply` with every buff that counts for the card, in order: its own, then those of its counters.
template <class Apply>
void forEachBuff(const GameCard& card, const GameState& state, Apply apply) {
    for (const BuffBase& buff : state.CardBuffs.All())
        if (buff.OwnerId == card.Id) apply(buff);
    // With no counters in the state, the lookup by card is skipped, as this runs for nearly each
    // question about a card.
    if (state.Counters.IsEmpty()) return;
    for (const CounterPtr& counter : state.Counters.AllCounters(card.Id))
        for (const BuffBase& buff : counter->Buffs) apply(buff);
}

// Passes the card through unchanged, so a stats method can put this check in front of its
// calculation and throw before any buff is read.
const GameCard& champion(const GameCard& card) {
    if (!card.IsChampion()) throw zub::CastError(fmt::format("{} is not a champion", card.Name()));
    return card;
}

} // namespace

// Appends to the derived lists without clearing them, so a second call would double their entries.
// The raw pointers collected here point into objects that Abilities and MainEffect own, so those
// two must stay unchanged afterwards.
void CardDefinition::Complete() {
    CardName = Name;
    StringId = zub::StringUtils::NameToStringId(Name);
    CardVariant = Variant;
    for (const AbilityPtr& ability : Abilities) {
        if (auto* power = dynamic_cast<const Power*>(ability.get())) Powers.push_back(power);
        if (auto* continuous = dynamic_cast<const ContinuousAbility*>(ability.get()))
            ContinuousAbilities.push_back(continuous);
        if (auto* triggered = dynamic_cast<const TriggeredAbility*>(ability.get())) {
            TriggeredAbilities.push_back(triggered);
            // The enum number is the bit position: EntersPlay (0) and DealsDamage (5) give 1 + 32
            // = 33, and ReactsTo shifts the bit back down. The mask has 32 bits, so trigger
            // numbers must stay below 32.
            for (TriggerTime time : triggered->TriggerTime) triggerTimes_ |= 1u << int(time);
        }
        for (const Effect* effect : ReflectionExtension::GetEffects(*ability)) Effects.push_back(effect);
    }
    HasContinuousAbility = !ContinuousAbilities.empty();
    const auto worksThere = [](const Ability* ability) { return ability->ActiveInDiscardOnly; };
    // Continuous abilities do not count here, even if they are marked as active in the discard
    // pile.
    ActsFromDiscard =
        std::ranges::any_of(TriggeredAbilities, worksThere) || std::ranges::any_of(Powers, worksThere);
    // A missing main effect gives a null pointer, which the cast turns into a null MainChoice.
    MainChoice = dynamic_cast<const ChoiceEffect*>(MainEffect.get());
}

const zub::MemberTable& CardDefinition::GetMembers() const {
    using zub::Field;
    static const zub::Member card[] = {
        Field<&CardDefinition::CanCancel>("CanCancel"), Field<&CardDefinition::GoldCost>("GoldCost"),
        Field<&CardDefinition::Name>("Name"), Field<&CardDefinition::Variant>("Variant")};
    static const zub::Member champion[] = {Field<&CardDefinition::OriginalDefense>("OriginalDefense"),
                                           Field<&CardDefinition::OriginalOffense>("OriginalOffense")};
    // The champion table links to the card table, so the shared members are listed once.
    static const zub::MemberTable cardTable{"GameCard", nullptr, card},
        championTable{"Champion", &cardTable, champion};
    return Type == CardType::Champion ? championTable : cardTable;
}

const CardDefinition& CardDefinition::Named(zub::InternedText name, int goldCost) {
    static std::mutex guard;
    // Allocated and never freed, so definitions stay usable while the program shuts down. Map
    // entries do not move on insertion, so references handed out earlier remain valid.
    static auto& named = *new std::map<std::pair<std::string, int>, CardDefinition>;
    std::lock_guard lock(guard);
    // The cost is part of the key: one name with costs 0 and 2 makes two definitions. A new entry
    // is completed under the lock, so no other thread can get it half filled.
    const auto [place, isNew] = named.try_emplace({name.Text(), goldCost});
    if (isNew) {
        place->second.Name = name.Text();
        place->second.GoldCost = goldCost;
        place->second.Complete();
    }
    return place->second;
}

// Copies the values that buffs may change and shares the rest through the pointer. Id, owner and
// location keep their defaults until the caller sets them.
GameCard::GameCard(const CardDefinition& definition)
    : OriginalOffense(definition.OriginalOffense), OriginalDefense(definition.OriginalDefense),
      Variant(definition.CardVariant), Definition(&definition) {}

GameCard GameCard::EventCard(zub::InternedText name, int id, int ownerId) {
    GameCard card(CardDefinition::Named(name));
    card.Id = id;
    card.OwnerId = card.BaseControllerId = ownerId;
    return card;
}

GameCard GameCard::GetBuffedCard(const GameState& state) const {
    GameCard card = *this;
    // Buffs are found through the original card and written to the copy, each seeing what the
    // previous ones left.
    forEachBuff(*this, state, [&](const BuffBase& buff) { buff.Apply(card); });
    return card;
}

// The last controller buff wins: base controller 1 with buffs naming 2 and then 3 gives 3. Without
// such a buff the base controller remains.
int GameCard::buffedControllerId(const GameState& state) const {
    int controller = BaseControllerId;
    forEachBuff(*this, state, [&](const BuffBase& buff) {
        if (buff.Kind == BuffKind::ControllerBuff) controller = buff.ControllerId;
    });
    return controller;
}

// Compares only the last controller buff with the controller just before it, starting from the
// owner. For owner 1, a buff naming 2 gives true, but two buffs both naming 2 give false, since
// the second changed nothing.
bool GameCard::ChampionControllerChanged(const GameState& state) const {
    int before = OwnerId, controller = OwnerId;
    forEachBuff(*this, state, [&](const BuffBase& buff) {
        if (buff.Kind != BuffKind::ControllerBuff) return;
        before = controller;
        controller = buff.ControllerId;
    });
    return controller != before;
}

bool GameCard::IsAny(const GameState& state, std::span<const PropertyId> properties) const {
    return std::ranges::any_of(properties, [&](PropertyId property) { return Is(state, property); });
}

std::vector<PropertyId> GameCard::Factions(const GameState& state) const {
    std::vector<PropertyId> factions;
    for (PropertyId faction : FACTIONS)
        if (state.CardProperties.Has(Id, faction)) factions.push_back(faction);
    return factions;
}

bool GameCard::IsCombatant(const GameState& state) const {
    static const PropertySet roles =
        PropertySet().set(std::size_t(PropertyId::Attacker)).set(std::size_t(PropertyId::Blocker));
    // A cheap test that rules out cards with neither role before the two fuller checks.
    if (!state.CardProperties.HasAnyOf(Id, roles)) return false;
    return Is(state, PropertyId::Attacker) || Is(state, PropertyId::Blocker);
}

bool GameCard::CanBeBlockedBy(const GameState& state, const GameCard& blocker) const {
    if (Is(state, PropertyId::Unblockable)) return false;
    // Being airborne restricts only who may block this card; an airborne blocker can still block
    // one on the ground.
    return !Is(state, PropertyId::Airborne) || blocker.Is(state, PropertyId::Airborne);
}

std::vector<TriggerTime> GameCard::GetAllyTriggers(const GameState& state) const {
    std::vector<PropertyId> factions;
    for (PropertyId faction : FACTIONS)
        if (Is(state, faction)) factions.push_back(faction);
    return AllyTriggersOf(factions);
}

// The result follows the table, not the input, and repeats add nothing: Good, Evil, Good gives
// AllyPlayedEvil, then AllyPlayedGood.
std::vector<TriggerTime> AllyTriggersOf(std::span<const PropertyId> properties) {
    static constexpr std::pair<PropertyId, TriggerTime> triggers[] = {
        {PropertyId::FactionEvil, TriggerTime::AllyPlayedEvil},
        {PropertyId::FactionSage, TriggerTime::AllyPlayedSage},
        {PropertyId::FactionWild, TriggerTime::AllyPlayedWild},
        {PropertyId::FactionGood, TriggerTime::AllyPlayedGood}};
    std::vector<TriggerTime> result;
    for (const auto& [faction, trigger] : triggers)
        if (std::ranges::find(properties, faction) != properties.end()) result.push_back(trigger);
    return result;
}

std::vector<CardPower> GameCard::Powers() const {
    std::vector<CardPower> powers;
    for (const Power* power : Definition->Powers)
        powers.push_back({power, FirstPowerId + static_cast<int>(powers.size()), Id});
    return powers;
}

bool GameCard::IsAvailable(const Power& power, const GameState& state) const {
    const CardProcessRequest request{this, state};
    // The location must match exactly, so a power that works in the discard pile is unavailable in
    // play. Conditions and costs are looked at only after that.
    return Location == (power.ActiveInDiscardOnly ? CardLocation::Discard : CardLocation::InPlay) &&
           AllMet(power.Conditions, request) &&
           std::ranges::all_of(power.Costs,
                               [&](const PowerCostPtr& cost) { return cost->IsPayable(request); });
}

std::vector<CardPower> GameCard::GetAvailablePowers(const GameState& state) const {
    std::vector<CardPower> powers = Powers();
    // Filtering comes after numbering, so a power keeps its id when those before it drop out.
    std::erase_if(powers, [&](const CardPower& power) { return !IsAvailable(*power.Definition, state); });
    return powers;
}

bool GameCard::HasAvailablePower(const GameState& state) const {
    return std::ranges::any_of(Definition->Powers,
                               [&](const Power* power) { return IsAvailable(*power, state); });
}

int GameCard::Offense(const GameState& state, bool forceZero) const {
    const int offense = champion(*this).GetBuffedCard(state).OriginalOffense;
    // Buffs can push offense below zero; forceZero turns -2 into 0, otherwise the negative value
    // is returned.
    return forceZero ? std::max(offense, 0) : offense;
}

int GameCard::Defense(const GameState& state) const {
    return champion(*this).GetBuffedCard(state).OriginalDefense;
}

int GameCard::Damage(const GameState& state) const {
    return champion(*this).GetBuffedCard(state).MarkedDamage;
}

// Adds up the buffs directly instead of making a buffed copy. Defense 5, marked damage 2, a stats
// buff of +1 and a damage buff of 3 leave 1; anything below zero becomes 0. Only these two kinds
// count, so a new kind that alters defense or damage must be added here too.
int GameCard::Health(const GameState& state) const {
    int left = champion(*this).OriginalDefense - MarkedDamage;
    forEachBuff(*this, state, [&](const BuffBase& buff) {
        if (buff.Kind == BuffKind::ChampionStatsBuff) left += buff.Defense;
        if (buff.Kind == BuffKind::DamageBuff) left -= buff.Modifier;
    });
    return std::max(left, 0);
}

bool GameCard::IsBroken(const GameState& state) const {
    // Health never goes below 0, so testing for equality is enough. Unbreakable overrides both
    // lost health and a deadly touch.
    return (Health(state) == 0 || Is(state, PropertyId::DeathTouched)) && !Is(state, PropertyId::Unbreakable);
}

std::vector<DamageType> GameCard::GetDamageType(const GameState& state) const {
    std::vector<DamageType> types{DamageType::Normal};
    if (Is(state, PropertyId::DeathTouch)) types.push_back(DamageType::DeathTouch);
    if (Is(state, PropertyId::Breakthrough)) types.push_back(DamageType::Breakthrough);
    return types;
}

bool GameCard::CanAttack(const GameState& state) const {
    return state.Phase().CanAttack(*this, state);
}

CardData GameCard::BareCardData(const GameState& state) const {
    // The qualified name is needed because the method CardData hides the type of the same name
    // inside this class.
    QueltServerCore::CardData data;
    data.Id = Id;
    data.StringId = Definition->StringId;
    data.Variant = Variant;
    data.Name = Definition->CardName;
    data.GoldCost = GoldCost();
    data.Location = Location;
    data.VisibleToOpponent = VisibleToOpponent();
    data.OwnerId = OwnerId;
    data.Type = Definition->Type;
    data.Properties = state.CardProperties.AllPropertyIds(Id);
    const GameCard buffed = GetBuffedCard(state);
    data.ControllerId = buffed.BaseControllerId;
    // Event cards stop here, leaving the combat fields at their defaults. For champions, Defense
    // is the buffed value and OriginalDefense the unbuffed one.
    if (!IsChampion()) return data;
    data.Offense = buffed.OriginalOffense;
    data.Defense = buffed.OriginalDefense;
    data.Damage = buffed.MarkedDamage;
    data.OriginalDefense = OriginalDefense;
    data.Position = Position;
    return data;
}

CardData GameCard::CardData(const GameState& state) const {
    QueltServerCore::CardData data = BareCardData(state);
    for (const CardProperty& property : state.CardProperties.AllProperties(Id))
        data.PropertiesData.emplace_back(property);
    // Reads the card's own buffs only: those from counters are not listed here, and damage buffs
    // are left out.
    for (const BuffBase& buff : state.CardBuffs.All())
        if (buff.OwnerId == Id && buff.Kind != BuffKind::DamageBuff) data.PropertiesData.emplace_back(buff);
    if (!IsChampion()) {
        data.CombatValue = BreakCombatTargetValue(*this, state);
        return data;
    }
    // Creates the list even when it stays empty, so a champion without counters differs from an
    // event card, whose Counters is never filled here.
    data.Counters.emplace();
    for (const CounterPtr& counter : state.Counters.AllCounters(Id))
        data.Counters->push_back(counter->ToString());
    return data;
}

// Needs no state, so it shows the owner rather than the current controller and no buffed values.
std::string GameCard::ToString() const {
    return fmt::format(
        "[Card: Id={0}, Name={1}, GoldCost={2}, Type={3}, VisibleToOpponent={4}, Abilities={5}, "
        "Location={6}, Owner={7}]",
        Id, Name(), GoldCost(), IsChampion() ? "Champion" : "EventCard",
        VisibleToOpponent() ? "True" : "False", Definition->Abilities.size(), zub::ToText(Location), OwnerId);
}

} // namespace QueltServerCore
