#pragma once

#include "cards/Deck.h"
#include "cards/ItemRarity.h"
#include "foundation/ValueTypes.h"
#include "platform/core/scene/Handle.h"

#include <optional>
#include <string>
#include <vector>

namespace quelt {

class IDeckEntry;

enum class DeckBuilderMode : int {
    Online,
    Campaign, // every change is saved at once
    ReadOnly  // shows a deck, without a pool
};

enum class CardVariant : int { Regular, Foil };
// "regular" or "foil", as deck items tell it.
std::string VariantText(CardVariant variant);

// In the order in which the pool shows them.
enum class CardAlignment : int { good, evil, sage, wild };
zub::EnumNames NamesOf(CardAlignment);

// A card in one variant, and where its copies are.
struct DeckBuilderCard {
    std::string Name;     // as players read it
    std::string StringId; // the key of its face, its foil and its keywords
    std::string RulesText, DiscardPileText, SubType;
    std::string Type;      // "champion" or "event"
    std::string Expansion; // the card set, such as "coreset"
    int Cost = 0;
    bool IsFast = false;
    CardVariant Variant = CardVariant::Regular;
    CardAlignment Alignment = CardAlignment::good;
    ItemRarity Rarity = ItemRarity::common;

    std::optional<int> Qty; // copies still free in the pool
    int QtyInDeck = 0;

    // What shows it now: a cell of the pool's page, and a line of the deck.
    platform::Handle<IDeckEntry> PoolEntry, DeckEntry;

    // A card that costs nothing is a free one, all others are gold.
    bool IsGold() const { return Cost > 0; }
};

// What the player made, for whoever opened the deck builder.
struct DeckBuilderProduct {
    std::vector<QueltServerCore::DeckItem> Pool; // the copies left over
    QueltServerCore::Deck Deck;
    std::string Name;
};

} // namespace quelt
