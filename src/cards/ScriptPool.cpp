/*
 * Implements the card lists that deck scripts filter, join and shuffle. An operation leaves its
 * own pool as it is and builds the result as a new one, mostly through filtered and with, which
 * pass the random function on. The pools share their items by pointer, so a change to an item
 * shows in the other pools that hold it. Operations report the number of items they handle to
 * platform::LuaWork before the work itself.
 */
#include "cards/ScriptPool.h"

#include "cards/CardDatabaseV2.h"
#include "foundation/Text.h"
#include "platform/core/LuaBinding.h"

#include <algorithm>
#include <set>

namespace QueltServerCore {

namespace {

bool contains(const std::vector<std::string>& texts, const std::string& text) {
    return std::ranges::find(texts, text) != texts.end();
}

// Conditions are functions of scripts, which may fail.
bool holds(const ScriptPool::Condition& condition, const ScriptPool::Item& item, const char* failure) {
    // An exception from the condition becomes a LuaRuntimeError whose message starts with the
    // operation that failed, with the first exception kept as its cause.
    try {
        return condition(item);
    } catch (const std::exception& error) {
        throw platform::LuaRuntimeError(std::string(failure) + error.what(), std::current_exception());
    }
}

} // namespace

ScriptPoolItem::ScriptPoolItem(const DbCard& card)
    : Name(card.stringId), Cost(card.cost), Expansion(card.expansion), Offense(card.offense),
      Aligment(card.alignment) {}

ScriptPool::ScriptPool(const std::vector<DbCard>& cards, RandFunc randFunc) : randFunc_(std::move(randFunc)) {
    for (const DbCard& card : cards) items_.push_back(std::make_shared<ScriptPoolItem>(card));
}

// Passes randFunc_ on, without which a pool that was filtered or cut could no longer be shuffled.
ScriptPool ScriptPool::with(std::vector<Item> items) const {
    platform::LuaWork(items.size());
    ScriptPool pool;
    pool.items_ = std::move(items);
    pool.randFunc_ = randFunc_;
    return pool;
}

ScriptPool ScriptPool::filtered(const Condition& isKept) const {
    platform::LuaWork(items_.size());
    std::vector<Item> items;
    std::ranges::copy_if(items_, std::back_inserter(items), isKept);
    return with(std::move(items));
}

// Duplicates stay, as separate entries. Without arguments the result equals this pool.
ScriptPool ScriptPool::Add(const std::vector<ScriptPool>& pools) const {
    ScriptPool sum = *this;
    for (const ScriptPool& pool : pools) sum = sum.AddRange(pool.items_);
    return sum;
}

ScriptPool ScriptPool::AddRange(const std::vector<Item>& items) const {
    platform::LuaWork(items_.size() + items.size());
    ScriptPool sum = *this;
    sum.items_.insert(sum.items_.end(), items.begin(), items.end());
    return sum;
}

// Goes by name, not by pointer or Count: one entry in the other pool removes each entry of that
// name here.
ScriptPool ScriptPool::Exclude(const ScriptPool& pool) const {
    std::vector<std::string> names;
    for (const Item& item : pool.items_) names.push_back(item->Name);
    return Exclude(names);
}

ScriptPool ScriptPool::Exclude(const std::vector<std::string>& names) const {
    platform::LuaWork(names.size());
    // The set holds views into names, which stays alive until the filtering is done.
    const std::set<std::string_view> excluded(names.begin(), names.end());
    return filtered([&](const Item& item) { return !excluded.contains(item->Name); });
}

ScriptPool ScriptPool::Exclude(const Condition& isExcluded) const {
    return filtered(
        [&](const Item& item) { return !holds(isExcluded, item, "Error excluding pool cards "); });
}

ScriptPool ScriptPool::Where(const Condition& isWanted) const {
    return filtered([&](const Item& item) { return holds(isWanted, item, "Error filtering pool cards "); });
}

ScriptPool ScriptPool::Take(int n) const {
    // A pool of 5 gives 5 for Take(8) and none for Take(-1).
    const auto count = std::clamp<std::ptrdiff_t>(n, 0, std::ssize(items_));
    return with({items_.begin(), items_.begin() + count});
}

ScriptPool ScriptPool::Shuffle() const {
    platform::LuaWork(items_.size());
    ScriptPool shuffled = *this;
    const int count = static_cast<int>(items_.size());
    // Each place swaps with itself or a later one. For 3 items the picks come from 0 to 2, then 1
    // to 2, then 2. at() throws if the random function leaves the pool's range. An empty pool
    // never calls it.
    for (int i = 0; i < count; ++i)
        std::swap(shuffled.items_[i], shuffled.items_.at(static_cast<std::size_t>(randFunc_(i, count))));
    return shuffled;
}

ScriptPool ScriptPool::Expansions(const std::vector<std::string>& names) const {
    return filtered([&](const Item& item) { return contains(names, item->Expansion); });
}

ScriptPool ScriptPool::Gold() const {
    return filtered([](const Item& item) { return item->Cost == 1; });
}

ScriptPool ScriptPool::Free() const {
    return filtered([](const Item& item) { return item->Cost == 0; });
}

ScriptPool ScriptPool::OfAli(const std::string& alignment) const {
    return filtered([&](const Item& item) { return zub::EqualsIgnoreCase(item->Aligment, alignment); });
}

// The items are copied because other pools share them, and setting Count in place would change
// those too. The number replaces Count and isn't multiplied with it: an item with Count 2 has 3
// after X(3).
ScriptPool ScriptPool::X(int multiplier) const {
    platform::LuaWork(items_.size());
    std::vector<Item> items;
    for (const Item& item : items_) {
        items.push_back(std::make_shared<ScriptPoolItem>(*item));
        items.back()->Count = multiplier;
    }
    return with(std::move(items));
}

} // namespace QueltServerCore
