#pragma once

#include "engine/CardProperty.h"
#include "engine/Enums.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QueltServerCore {

class GameState;
struct BuffBase;

// A property or buff as card and player panels show it, with the card that gave it.
struct PropertyData {
    PropertyData() = default;
    explicit PropertyData(const CardProperty& property);
    explicit PropertyData(const BuffBase& buff);

    std::string Name;
    BuffTiming Timing = BuffTiming::Permanent;
    CardDataType Type = CardDataType::Property;
    zub::InternedText SourceName, SourceStringId;
};

// What the board, the computer players and scripts see of a card: a snapshot taken from one state that never
// follows later changes. Its holder may change it.
struct CardData {
    int Id = 0;
    zub::InternedText StringId, Variant, Name;
    int GoldCost = 0;
    CardLocation Location = CardLocation::Hand;
    bool VisibleToOpponent = false;
    int OwnerId = 0, ControllerId = 0;
    CardType Type = CardType::Event;
    int Offense = 0, Defense = 0, Damage = 0; // after buffs
    int OriginalDefense = 0;
    CardPosition Position = CardPosition::Prepared;
    PropertySet Properties;
    std::vector<PropertyData> PropertiesData;
    std::optional<std::vector<std::string>> Counters; // champions only
    float BoardValue = 0;
    float CombatValue = 0; // events only

    bool Is(PropertyId property) const {
        return property != PropertyId::Unknown && Properties[std::size_t(property)];
    }
    // The names of the properties, sorted.
    std::vector<std::string> PropertyNames() const { return CardProperties::SortedNames(Properties); }
    bool IsFoil() const { return Variant == "foil"; }
    bool IsRegular() const { return Variant == "regular"; }
    bool IsArt() const { return Variant == "art"; }
    bool IsToken() const { return Is(PropertyId::Token); }
    bool IsInCombat() const { return Is(PropertyId::Attacker) || Is(PropertyId::Blocker); }

    // This champion as a blocker of the attacker `card`.
    bool CanBlock(const CardData& card) const;
    bool CanKillAttacker(const CardData& card) const;
    bool CanDieFromAttacker(const CardData& card) const;
    // Whether this card, attacking, is sure to get through.
    bool CanDamageOpponent(const GameState& state) const;
    // "offense", "defense" or "damage" in any letter case; anything else is logged and gives 0.
    int GetPropertyValueByString(std::string_view property) const;

    // Whether the card looks the same, to tell whether a shown card has changed.
    bool Compare(const CardData& other) const;
    std::string ToString() const;
    friend bool operator==(const CardData& a, const CardData& b) {
        return a.Id == b.Id && a.Name == b.Name && a.Compare(b);
    }
};

// The same for a player.
struct PlayerData {
    int Id = 0;
    std::string Name, Avatar, Playmat;
    int Gold = 0, EvilGold = 0, GoodGold = 0, SageGold = 0, WildGold = 0;
    int Health = 0;
    int TotalOffense = 0, TotalBreakthrough = 0;
    int DeckCount = 0;
    // Full views only.
    std::optional<std::vector<CardData>> Hand, DiscardPile, InPlay, SpellCast;
    std::vector<std::string> Properties;
    std::vector<CardData> Banished;
    std::vector<PropertyData> PropertiesData;
    int Discarding = 0; // cards to discard at the end of the turn

    bool Is(std::string_view property) const;
    bool CantPass() const;
    std::string CantPassReason() const;
    std::vector<std::string> Warnings() const;
    // "health" or "gold" in any letter case; anything else is logged and gives 0.
    int GetPropertyValueByString(std::string_view property) const;
    std::string ToString() const;
};

} // namespace QueltServerCore
