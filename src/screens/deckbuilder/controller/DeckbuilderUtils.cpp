/*
 * Turns lists of card ids and counts into rows that the deck builder can show. Pool items are
 * first merged into rows by id and variant, each filled from the card's record; then the deck's
 * copies are counted into those rows and taken off the pool's. A pool that may hold unknown ids
 * has to go through DropUnknownCards before that.
 */
#include "screens/deckbuilder/controller/DeckbuilderUtils.h"

#include <algorithm>

using QueltServerCore::DbCard;
using QueltServerCore::DeckItem;
using QueltServerCore::ListCardsExtensions;

namespace quelt {

namespace {

template <class Enum>
Enum read(const std::string& text) {
    return static_cast<Enum>(zub::ParseEnum(NamesOf(Enum{}), text));
}

CardVariant variantOf(const DeckItem& item) {
    return item.Variant == DeckItem::VARIANT_REGULAR ? CardVariant::Regular : CardVariant::Foil;
}

DeckBuilderCard makeRow(const DbCard& record, CardVariant variant) {
    DeckBuilderCard row;
    row.Name = record.name;
    row.StringId = record.stringId;
    row.RulesText = record.rulesText;
    row.DiscardPileText = record.discardPileText;
    row.SubType = record.subtype;
    row.Type = record.type;
    row.Expansion = record.expansion;
    row.Cost = record.cost;
    row.IsFast = record.isFast;
    row.Variant = variant;
    row.Alignment = read<CardAlignment>(record.alignment);
    row.Rarity = read<ItemRarity>(record.rarity);
    // Needs a value from the start, because the pool's counts are added to it.
    row.Qty = 0;
    return row;
}

bool isOf(const DeckItem& item, const DeckBuilderCard& row) {
    return item.Name == row.StringId && variantOf(item) == row.Variant;
}

} // namespace

bool DeckbuilderUtils::DropUnknownCards(std::vector<DeckItem>& pool) const {
    const auto isUnknown = [this](const DeckItem& item) {
        return std::ranges::find(CardDB.Cards(), item.Name, &DbCard::stringId) == CardDB.Cards().end();
    };
    return std::erase_if(pool, isUnknown) > 0;
}

std::vector<DeckBuilderCard>
DeckbuilderUtils::CreateDeckBuilderCards(const std::vector<DeckItem>& pool,
                                         const QueltServerCore::Deck& deck) const {
    std::vector<DeckBuilderCard> rows;
    for (const DeckItem& item : pool) {
        auto row =
            std::ranges::find_if(rows, [&](const DeckBuilderCard& other) { return isOf(item, other); });
        // `row` is the end here, so this appends. Insert's result replaces it, as growing the
        // vector may invalidate the old iterator.
        if (row == rows.end())
            row = rows.insert(row,
                              makeRow(ListCardsExtensions::ById(CardDB.Cards(), item.Name), variantOf(item)));
        *row->Qty += item.Count;
    }
    for (DeckBuilderCard& row : rows) {
        for (const DeckItem& item : deck.Items)
            if (isOf(item, row)) row.QtyInDeck += std::max(item.Count, 0);
        // With 3 in the pool and 2 in the deck, 1 is left. A count of zero or less stays as it is.
        if (*row.Qty > 0) *row.Qty -= row.QtyInDeck;
    }
    return rows;
}

} // namespace quelt
