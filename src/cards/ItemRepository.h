#pragma once

#include "foundation/DateTime.h"

#include <map>
#include <string>

namespace QueltServerCore {

// How many of each item the player owns, as last told by the server, within one category. Follows later saves
// by itself. For the main thread.
class ItemRepository {
public:
    // By item id; foils go by the card's string id.
    using Items = std::map<std::string, int>;

    static constexpr const char* FoilCategory = "40";

    explicit ItemRepository(std::string category);

    Items GetItems();
    // An item that is listed counts as owned, whatever its number.
    bool HaveItem(const std::string& itemId);
    int ItemQuantity(const std::string& itemId);

    // What is stored; nothing, with a message in the log, when it can't be read.
    static Items GetItems(const std::string& category);
    static void SaveAllItems(const std::string& category, const Items& items);
    // Adds to what is stored.
    static void SaveItems(const std::string& category, const Items& newItems);
    // Forgets the foils when the player logs out. Repositories made before don't notice.
    static void ClearAllItems();

private:
    // The stamp tells what came later, the time is for the log.
    struct Moment {
        std::int64_t Stamp = 0;
        zub::DateTime Time;

        static Moment Now();
    };

    void checkUpdates();

    // When each category was last saved in this run.
    static std::map<std::string, Moment> dataUpdates_;

    std::string category_;
    Items itemsCache_;
    Moment lastCacheUpdate_;
};

} // namespace QueltServerCore
