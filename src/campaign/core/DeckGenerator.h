#pragma once

#include "cards/Deck.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <ranges>
#include <string>
#include <vector>

namespace QueltServerCore {
class ICardDatabaseV2;
}

namespace quelt::campaign2 {

// Puts a deck together from the card table. Its operations return new generators.
class DeckGenerator {
public:
    using Item = QueltServerCore::DeckItem;
    using Cards = std::shared_ptr<const QueltServerCore::ICardDatabaseV2>;

    explicit DeckGenerator(Cards cards) : cards_(std::move(cards)) {}

    // The card goes by its name or its id. Throws an ArgumentError for one that does not exist.
    DeckGenerator Add(int count, const std::string& card) const;
    // One copy of each of the first cards that pass.
    DeckGenerator Choose(int count,
                         const std::function<bool(const QueltServerCore::DbCard&)>& condition) const;
    DeckGenerator AddRange(const std::vector<Item>& items) const;
    // Single copies, in an order that nobody can repeat.
    DeckGenerator Shuffle() const;
    QueltServerCore::Deck ToDeck() const { return QueltServerCore::Deck(items_); }

    // So many single copies, each made when it is asked for.
    static auto ExpandDeckItem(const Item& item) {
        return std::views::iota(0, std::max(item.Count, 0)) |
               std::views::transform([single = Item{item.Name, item.Variant, 1}](int) { return single; });
    }

private:
    Cards cards_;
    std::vector<Item> items_;
};

} // namespace quelt::campaign2
