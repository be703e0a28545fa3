/*
 * Keeps item counts as JSON text in the preferences, one entry for a category, with a cached copy
 * in each repository object. The static functions read and write the stored text; a save also
 * notes its moment in the shared dataUpdates_. Before an object answers a query, checkUpdates
 * compares that moment with the one of its own cache and reads the text again if the save came
 * later. Objects therefore needn't know of each other.
 */
#include "cards/ItemRepository.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Prefs.h"

#include <nlohmann/json.hpp>

namespace QueltServerCore {

namespace {

using Json = nlohmann::ordered_json;
using Items = ItemRepository::Items;

std::string keyOf(const std::string& category) {
    return "item" + category;
}

zub::PrefString storeOf(const std::string& category) {
    return zub::PrefString(keyOf(category), true);
}

std::string pretty(const Items& items) {
    return zub::ObjectExtensions::PrettyJson(Json(items));
}

// Empty text means no items. A JSON null passes too and gives none, while an array is refused,
// since its positions would otherwise be taken for item ids.
Items parse(const std::string& text) {
    Items items;
    if (text.empty()) return items;
    const Json json = zub::ObjectExtensions::ParseJson(text);
    if (!json.is_object() && !json.is_null()) throw zub::FormatError("Item counts must be a JSON object");
    for (const auto& [id, count] : json.items()) zub::TypeOf<int>().FromJson(&items[id], count);
    return items;
}

} // namespace

std::map<std::string, ItemRepository::Moment> ItemRepository::dataUpdates_;

ItemRepository::Moment ItemRepository::Moment::Now() {
    const zub::Clock& clock = zub::Clock::Current();
    return {clock.NextStamp(), clock.Now()};
}

// The order of the members matters: category_ is set first, because the parameter has been moved
// from and the cache is loaded with the member. The moment is taken after loading, so earlier
// saves cause no second read.
ItemRepository::ItemRepository(std::string category)
    : category_(std::move(category)), itemsCache_(GetItems(category_)), lastCacheUpdate_(Moment::Now()) {}

ItemRepository::Items ItemRepository::GetItems() {
    checkUpdates();
    return itemsCache_;
}

bool ItemRepository::HaveItem(const std::string& itemId) {
    checkUpdates();
    return itemsCache_.contains(itemId);
}

int ItemRepository::ItemQuantity(const std::string& itemId) {
    checkUpdates();
    const auto item = itemsCache_.find(itemId);
    return item == itemsCache_.end() ? 0 : item->second;
}

void ItemRepository::checkUpdates() {
    const auto update = dataUpdates_.find(category_);
    // With a cache of stamp 5, a save of stamp 8 goes on to reload, while one of stamp 4 returns
    // here.
    if (update == dataUpdates_.end() || update->second.Stamp <= lastCacheUpdate_.Stamp) return;
    zub::ZubLogger::Log("Updating items(Category:{0}) cache. Cache last update {1}, Data last update {2}",
                        category_, lastCacheUpdate_.Time.ToText(), update->second.Time.ToText());
    itemsCache_ = GetItems(category_);
    lastCacheUpdate_ = Moment::Now();
}

ItemRepository::Items ItemRepository::GetItems(const std::string& category) {
    // Declared outside the try so that the handler can tell the failures apart: it is still empty
    // when reading the store threw, and holds the text when parsing did.
    std::string text;
    try {
        text = storeOf(category).StringValue().value_or("");
        return parse(text);
    } catch (const std::exception& error) {
        const std::string key = keyOf(category);
        if (text.empty())
            zub::ZubLogger::Log("No items found in: {0}. PrefsVal is empty.", key);
        else {
            zub::ZubLogger::LogWarning("Cannot deserialize value: {0}, from: {1}", text, key);
            zub::ZubLogger::LogWarning("Deserialize Exception: {0}",
                                       zub::ObjectExtensions::PrettyJson(Json{{"Message", error.what()}}));
        }
        return {};
    }
}

void ItemRepository::SaveAllItems(const std::string& category, const Items& items) {
    dataUpdates_[category] = Moment::Now();
    zub::ZubLogger::Log("Save All Items: {0}, category: {1}", pretty(items), category);
    storeOf(category).SetStringValue(zub::ObjectExtensions::PrintJson(Json(items)));
}

void ItemRepository::SaveItems(const std::string& category, const Items& newItems) {
    Items all = GetItems(category);
    // An id not yet listed starts at 0. The sum is made in unsigned numbers because signed
    // overflow is undefined; 2147483647 plus 1 wraps to -2147483648.
    for (const auto& [id, count] : newItems)
        all[id] = static_cast<int>(static_cast<unsigned>(all[id]) + static_cast<unsigned>(count));
    zub::ZubLogger::Log("Save new Items: {0}, all Items: {1}", pretty(newItems), pretty(all));
    SaveAllItems(category, all);
}

void ItemRepository::ClearAllItems() {
    storeOf(FoilCategory).SetStringValue("");
}

} // namespace QueltServerCore
