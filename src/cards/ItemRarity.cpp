/*
 * Translates rarity words into ItemRarity through one name table, which also serves NamesOf. A
 * card's rarity is found by loading the card database, looking the card up by id and translating
 * the word in its record.
 */
#include "cards/ItemRarity.h"

#include "cards/CardDatabaseV2.h"
#include "cards/XmlLoaders.h"
#include "foundation/Errors.h"
#include "foundation/Text.h"

using QueltServerCore::CardDatabaseV2;
using QueltServerCore::DbCard;

namespace quelt {

namespace {

// The numbers must match the enumerators of ItemRarity, because ToItemRarity casts them directly:
// "Rare" finds 1, which is ItemRarity::rare.
constexpr zub::EnumName names[] = {{"legendary", 0}, {"rare", 1}, {"uncommon", 2}, {"common", 3}};

} // namespace

zub::EnumNames NamesOf(ItemRarity) {
    return names;
}

ItemRarity ItemRarityExtensions::ToItemRarity(std::string_view rarityString) {
    for (const zub::EnumName& rarity : names)
        if (zub::EqualsIgnoreCase(rarity.Name, rarityString)) return static_cast<ItemRarity>(rarity.Value);
    throw zub::CastError("Unknown card rarity: " + std::string(rarityString));
}

ItemRarity ItemRarityExtensions::GetCardRarityByCardId(std::string_view cardId) {
    QueltServerCore::OrvelXmlLoader loader;
    const CardDatabaseV2 database(loader);
    const DbCard& card = QueltServerCore::ListCardsExtensions::ById(database.Cards(), cardId);
    if (card.rarity.empty()) throw zub::FormatError("Card " + std::string(cardId) + " doesn't found");
    return ToItemRarity(card.rarity);
}

} // namespace quelt
