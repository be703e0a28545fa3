#include "engine/scripting/ScriptViews.h"

#include "ai/TargetEvaluators.h"
#include "engine/effects/Ability.h"
#include "engine/GamePhase.h"
#include "foundation/Errors.h"

#include <algorithm>
#include <cmath>

namespace QueltServerCore {

namespace {

using platform::LuaClass;
using platform::LuaField;
using platform::LuaMethod;
using platform::LuaProperty;

// Runs a step that calls into the script and names what failed.
template <class Step>
ScriptCards named(const char* what, Step step) {
    try {
        return step();
    } catch (const std::exception& error) {
        throw zub::Error(std::string(what) + error.what(), std::current_exception());
    }
}

int sumOf(const ScriptCards& cards, int CardData::*value) {
    int sum = 0;
    for (const ScriptCard& card : cards) sum += card.CardData().*value;
    return sum;
}

bool hasProperty(const ScriptCard& card, const std::string& property) {
    return card.CardData().Is(CardProperties::Find(property));
}

// A value of the card's view.
template <class Value>
auto ofData(Value CardData::*member) {
    return std::function<Value(const ScriptCard&)>(
        [member](const ScriptCard& card) { return card.CardData().*member; });
}

auto zone(CardLocation location) {
    return std::function<ScriptCardLocation(const ScriptGamePlayer&)>(
        [location](const ScriptGamePlayer& player) { return player.Zone(location); });
}

} // namespace

CardData ScriptCard::CardData() const {
    return scriptGame->GetCardData(cardId);
}

bool ScriptCard::HasTrigger(TriggerTime time) const {
    const GameCard card = scriptGame->State.GetCard(cardId);
    return std::ranges::any_of(card.Definition->Abilities, [&](const AbilityPtr& ability) {
        const auto* triggered = dynamic_cast<const TriggeredAbility*>(ability.get());
        return triggered && triggered->Reacts(time);
    });
}

bool ScriptCard::HasDiscardPower() const {
    const GameCard card = scriptGame->State.GetCard(cardId);
    return std::ranges::any_of(card.Definition->Abilities, [](const AbilityPtr& ability) {
        return ability->ActiveInDiscardOnly && !dynamic_cast<const ContinuousAbility*>(ability.get());
    });
}

bool ScriptCard::CanAttack() const {
    const QueltServerCore::CardData data = CardData();
    return data.Position == CardPosition::Prepared &&
           (!data.Is(PropertyId::Deploying) || data.Is(PropertyId::Blitz));
}

bool ScriptCard::CanPlay() const {
    const GameState& state = scriptGame->State;
    return state.Phase().CanPlay(state.GetCard(cardId), state, false, false, false, false);
}

bool ScriptCard::BuffedThisTurn() const {
    const std::vector<BuffBase> buffs = scriptGame->State.CardBuffs.AllBuffs(cardId);
    return std::ranges::any_of(scriptGame->State.AllCards(CardLocation::Discard), [&](const GameCard& card) {
        return std::ranges::find(buffs, card.Definition->StringId, &BuffBase::SourceStringId) != buffs.end();
    });
}

float ScriptCard::PlayValue() const {
    std::optional<int> best;
    const EffectTarget self(cardId, TargetType::Card);
    for (const auto& eval : scriptGame->State.GetCard(cardId).Definition->Evals)
        if (eval->Type == AiActionType::Play) {
            const int weight = eval->GetResult(self, scriptGame->State).Weight;
            best = std::max(best.value_or(weight), weight);
        }
    return static_cast<float>(best.value_or(0));
}

float ScriptCard::BoardValue() const {
    static const std::unique_ptr<BaseTargetEvaluator> board = BaseTargetEvaluator::GetInstance("Board");
    return static_cast<float>(board->Evaluate(EffectTarget(cardId, TargetType::Card), scriptGame->State));
}

ScriptCards ScriptCardLocation::AllCards() const {
    ScriptCards cards;
    for (const GameCard& card : scriptGame->State.GetCards(loc, playerId))
        cards.push_back({scriptGame, card.Id});
    return cards;
}

ScriptCards ScriptCardLocation::AllEvilCards() const {
    ScriptCards cards = AllCards();
    std::erase_if(cards, [&](const ScriptCard& card) {
        return !card.Card()->Is(scriptGame->State, PropertyId::FactionEvil);
    });
    return cards;
}

ScriptCards ScriptCardLocation::GetNCards(int count) const {
    return named("Error taking N cards ", [&] {
        ScriptCards cards = AllCards();
        if (static_cast<int>(cards.size()) > count)
            cards.resize(static_cast<std::size_t>(std::max(count, 0)));
        return cards;
    });
}

ScriptCards ScriptCardLocation::GetCards(const ScriptCardTest& test) const {
    return named("Error filtering cards ", [&] {
        ScriptCards cards;
        std::ranges::copy_if(AllCards(), std::back_inserter(cards), test);
        return cards;
    });
}

ScriptCards ScriptCardLocation::GetNFilteredCards(const ScriptCardTest& test, int count) const {
    return named("Error filtering N cards ", [&] {
        ScriptCards cards;
        for (const ScriptCard& card : AllCards()) {
            if (static_cast<int>(cards.size()) >= count) break;
            if (test(card)) cards.push_back(card);
        }
        return cards;
    });
}

int ScriptCardLocation::SumCards(const std::function<int(const ScriptCard&)>& value) const {
    int sum = 0;
    for (const ScriptCard& card : AllCards()) sum += value(card);
    return sum;
}

ScriptCard ScriptCardLocation::GetNamedCard(const std::string& name) const {
    for (const ScriptCard& card : AllCards())
        if (card.Card()->StringId() == name) return card;
    throw platform::LuaRuntimeError("Unable to find card " + name);
}

ScriptCards ScriptGamePlayer::Combatants() const {
    const ScriptMoment moment = Context();
    ScriptCards cards = Zone(CardLocation::InPlay).AllCards();
    std::erase_if(cards, [&](const ScriptCard& card) { return !card.Card()->IsCombatant(moment->State); });
    return cards;
}

ScriptCards ScriptGamePlayer::AllCards(const ScriptCardTest& test) const {
    const ScriptMoment moment = Context();
    ScriptCards cards;
    for (const GameCard& card : moment->State.AllCards())
        if (card.ControllerId(moment->State) == playerId)
            if (const ScriptCard view{moment, card.Id}; test(view)) cards.push_back(view);
    return cards;
}

ScriptEffectTarget::ScriptEffectTarget(const EffectTarget& target, const GameState& state)
    : Id(target.Id), OwnerId(target.Id), ControllerId(target.Id), Type(target.TargetType) {
    if (Type != TargetType::Card) return;
    const GameCard card = state.GetCard(Id);
    OwnerId = card.OwnerId;
    ControllerId = card.ControllerId(state);
}

// --- How scripts see them ---

const LuaClass<PropertyData>& LuaTypeOf(const PropertyData*) {
    static const LuaClass<PropertyData> type{
        "PropertyData",
        {LuaField("Name", &PropertyData::Name), LuaField("Timing", &PropertyData::Timing),
         LuaField("Type", &PropertyData::Type),
         LuaProperty("SourceName", [](const PropertyData& p) { return p.SourceName.Text(); }),
         LuaProperty("SourceStringId", [](const PropertyData& p) { return p.SourceStringId.Text(); })}};
    return type;
}

const LuaClass<CardData>& LuaTypeOf(const CardData*) {
    static const LuaClass<CardData> type{
        "CardData",
        {LuaField("Id", &CardData::Id),
         LuaProperty("StringId", [](const CardData& c) { return c.StringId.Text(); }),
         LuaProperty("Name", [](const CardData& c) { return c.Name.Text(); }),
         LuaProperty("Variant", [](const CardData& c) { return c.Variant.Text(); }),
         LuaField("GoldCost", &CardData::GoldCost),
         LuaField("Location", &CardData::Location),
         LuaField("VisibleToOpponent", &CardData::VisibleToOpponent),
         LuaField("OwnerId", &CardData::OwnerId),
         LuaField("ControllerId", &CardData::ControllerId),
         LuaField("Type", &CardData::Type),
         LuaField("Offense", &CardData::Offense),
         LuaField("Defense", &CardData::Defense),
         LuaField("Damage", &CardData::Damage),
         LuaField("OriginalDefense", &CardData::OriginalDefense),
         LuaField("Position", &CardData::Position),
         LuaProperty("Properties", &CardData::PropertyNames),
         LuaField("PropertiesData", &CardData::PropertiesData),
         LuaField("Counters", &CardData::Counters),
         LuaField("BoardValue", &CardData::BoardValue),
         LuaField("CombatValue", &CardData::CombatValue),
         LuaMethod("Copy", [](const CardData& c) { return c; }),
         LuaMethod("Is", [](const CardData& c,
                            const std::string& name) { return c.Is(CardProperties::Find(name)); }),
         LuaProperty("IsFoil", &CardData::IsFoil),
         LuaProperty("IsRegular", &CardData::IsRegular),
         LuaProperty("IsArt", &CardData::IsArt),
         LuaProperty("IsToken", &CardData::IsToken),
         LuaMethod("IsInCombat", &CardData::IsInCombat),
         LuaMethod("CanBlock", &CardData::CanBlock),
         LuaMethod("CanKillAttacker", &CardData::CanKillAttacker),
         LuaMethod("CanDieFromAttacker", &CardData::CanDieFromAttacker),
         LuaMethod("GetPropertyValueByString",
                   [](const CardData& c, const std::string& p) { return c.GetPropertyValueByString(p); }),
         LuaMethod("Compare", &CardData::Compare)}};
    return type;
}

const LuaClass<EffectTarget>& LuaTypeOf(const EffectTarget*) {
    static const LuaClass<EffectTarget> type{
        "EffectTarget",
        {LuaField("Id", &EffectTarget::Id), LuaField("TargetType", &EffectTarget::TargetType),
         LuaField("ControllerId", &EffectTarget::ControllerId), LuaField("OwnerId", &EffectTarget::OwnerId),
         LuaField("IsChampion", &EffectTarget::IsChampion), LuaField("IsToken", &EffectTarget::IsToken),
         LuaField("IsUnbreakable", &EffectTarget::IsUnbreakable),
         LuaField("IsUnbanishable", &EffectTarget::IsUnbanishable),
         LuaProperty("Warning",
                     [](const EffectTarget& t) {
                         return t.Warning.IsEmpty() ? std::nullopt : std::optional(t.Warning.Text());
                     }),
         LuaProperty("Properties",
                     [](const EffectTarget& t) { return CardProperties::SortedNames(t.Properties); })}};
    return type;
}

const LuaClass<ScriptCard>& LuaTypeOf(const ScriptCard*) {
    static const LuaClass<ScriptCard> type{
        "ScriptCard",
        {LuaField("cardId", &ScriptCard::cardId),
         LuaProperty("CardData", &ScriptCard::CardData),
         LuaProperty("ControllerId", ofData(&CardData::ControllerId)),
         LuaProperty("Name", [](const ScriptCard& c) { return c.CardData().Name.Text(); }),
         LuaProperty("StringId", [](const ScriptCard& c) { return c.CardData().StringId.Text(); }),
         LuaProperty("Offense", ofData(&CardData::Offense)),
         LuaProperty("Defense", ofData(&CardData::Defense)),
         LuaProperty("Damage", ofData(&CardData::Damage)),
         LuaProperty("Counters",
                     [](const ScriptCard& c) {
                         const auto counters = c.CardData().Counters;
                         return counters ? counters->size() : 0;
                     }),
         LuaProperty("Position", [](const ScriptCard& c) { return zub::ToText(c.CardData().Position); }),
         LuaMethod("HasProperty", hasProperty),
         LuaMethod("NotHasProperty",
                   [](const ScriptCard& c, const std::string& p) { return !hasProperty(c, p); }),
         LuaProperty("IsChampion", &ScriptCard::IsChampion),
         LuaProperty("CostGold", [](const ScriptCard& c) { return c.CardData().GoldCost == 1; }),
         LuaProperty("HasLoyalty", [](const ScriptCard& c) { return c.HasTrigger(TriggerTime::Loyalty); }),
         LuaProperty("HasTribute", [](const ScriptCard& c) { return c.HasTrigger(TriggerTime::Tribute); }),
         LuaProperty("HasDiscardPower", &ScriptCard::HasDiscardPower),
         LuaProperty("CanAttack", &ScriptCard::CanAttack),
         LuaProperty("CanPlay", &ScriptCard::CanPlay),
         LuaProperty("BuffedThisTurn", &ScriptCard::BuffedThisTurn),
         LuaProperty("PlayValue", &ScriptCard::PlayValue),
         LuaProperty("BoardValue", &ScriptCard::BoardValue)}};
    return type;
}

const LuaClass<ScriptCardLocation>& LuaTypeOf(const ScriptCardLocation*) {
    static const LuaClass<ScriptCardLocation> type{
        "ScriptCardLocation",
        {LuaField("loc", &ScriptCardLocation::loc), LuaField("playerId", &ScriptCardLocation::playerId),
         LuaProperty("AllCards", &ScriptCardLocation::AllCards),
         LuaProperty("AllEvilCards", &ScriptCardLocation::AllEvilCards),
         LuaMethod("GetNCards", &ScriptCardLocation::GetNCards),
         LuaMethod("GetCards", &ScriptCardLocation::GetCards),
         LuaMethod("GetNFilteredCards", &ScriptCardLocation::GetNFilteredCards),
         LuaMethod("SumCards", &ScriptCardLocation::SumCards),
         LuaMethod("GetNamedCard", &ScriptCardLocation::GetNamedCard)}};
    return type;
}

const LuaClass<ScriptGamePlayer>& LuaTypeOf(const ScriptGamePlayer*) {
    using Player = ScriptGamePlayer;
    static const LuaClass<Player> type{
        "ScriptGamePlayer",
        {LuaField("playerId", &Player::playerId),
         LuaProperty("Health", [](const Player& p) { return p.GamePlayer().Health; }),
         LuaProperty("IsCurrent",
                     [](const Player& p) { return p.Context()->State.CurrentPlayerId() == p.playerId; }),
         LuaMethod("HasProperty",
                   [](const Player& p, const std::string& name) {
                       return p.GamePlayer().Is(p.Context()->State, CardProperties::Find(name));
                   }),
         LuaMethod("IsAtPhase",
                   [](const Player& p, GamePhaseEnum phase) { return p.Context()->State.Phase().Is(phase); }),
         LuaMethod("IsNotAtPhase", [](const Player& p,
                                      GamePhaseEnum phase) { return !p.Context()->State.Phase().Is(phase); }),
         LuaProperty("Hand", zone(CardLocation::Hand)), LuaProperty("Deck", zone(CardLocation::Deck)),
         LuaProperty("Discard", zone(CardLocation::Discard)),
         LuaProperty("InPlay", zone(CardLocation::InPlay)),
         LuaProperty("RevealDeck", zone(CardLocation::RevealDeck)),
         LuaProperty("Combatants", &Player::Combatants),
         LuaProperty("TotalCombatantsOffense",
                     [](const Player& p) { return sumOf(p.Combatants(), &CardData::Offense); }),
         LuaProperty("TotalCombatantsDefense",
                     [](const Player& p) { return sumOf(p.Combatants(), &CardData::Defense); }),
         LuaProperty("TotalOffense",
                     [](const Player& p) {
                         return sumOf(p.Zone(CardLocation::InPlay).AllCards(), &CardData::Offense);
                     }),
         LuaProperty("TotalDefense",
                     [](const Player& p) {
                         return sumOf(p.Zone(CardLocation::InPlay).AllCards(), &CardData::Defense);
                     }),
         LuaMethod("AllCards", &Player::AllCards)}};
    return type;
}

const LuaClass<ScriptEffectTarget>& LuaTypeOf(const ScriptEffectTarget*) {
    static const LuaClass<ScriptEffectTarget> type{
        "ScriptEffectTarget",
        {LuaField("Id", &ScriptEffectTarget::Id), LuaField("OwnerId", &ScriptEffectTarget::OwnerId),
         LuaField("ControllerId", &ScriptEffectTarget::ControllerId),
         LuaField("Type", &ScriptEffectTarget::Type)}};
    return type;
}

} // namespace QueltServerCore
