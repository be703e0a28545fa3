#include "campaign/core/DeckGenerator.h"

#include "cards/CardDatabaseV2.h"
#include "foundation/Errors.h"
#include "foundation/ListExtensions.h"

namespace quelt::campaign2 {

using QueltServerCore::DbCard;

DeckGenerator DeckGenerator::Add(int count, const std::string& card) const {
    const std::vector<DbCard>& all = cards_->Cards();
    const auto found = std::ranges::find_if(
        all, [&](const DbCard& record) { return record.name == card || record.stringId == card; });
    if (found == all.end()) throw zub::ArgumentError(card + " not found");
    return AddRange({{found->stringId, Item::VARIANT_REGULAR, count}});
}

DeckGenerator DeckGenerator::Choose(int count, const std::function<bool(const DbCard&)>& condition) const {
    std::vector<Item> chosen;
    for (const DbCard& card : cards_->Cards()) {
        if (static_cast<int>(chosen.size()) >= count) break;
        if (condition(card)) chosen.push_back({card.stringId, Item::VARIANT_REGULAR, 1});
    }
    return AddRange(chosen);
}

DeckGenerator DeckGenerator::AddRange(const std::vector<Item>& items) const {
    DeckGenerator more = *this;
    more.items_.insert(more.items_.end(), items.begin(), items.end());
    return more;
}

DeckGenerator DeckGenerator::Shuffle() const {
    std::vector<Item> singles;
    for (const Item& item : items_) std::ranges::copy(ExpandDeckItem(item), std::back_inserter(singles));
    return DeckGenerator(cards_).AddRange(zub::ShuffleList(singles));
}

} // namespace quelt::campaign2
