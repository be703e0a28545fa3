#pragma once

#include "foundation/ValueTypes.h"

#include <string_view>

namespace quelt {

enum class ItemRarity : int { legendary, rare, uncommon, common };
zub::EnumNames NamesOf(ItemRarity);

class ItemRarityExtensions {
public:
    // In any letter case. Throws an InvalidCastError for other words.
    static ItemRarity ToItemRarity(std::string_view rarityString);
    // Reads the card records anew at each call. Throws when there is no such card, or it tells no rarity.
    static ItemRarity GetCardRarityByCardId(std::string_view cardId);
};

} // namespace quelt
