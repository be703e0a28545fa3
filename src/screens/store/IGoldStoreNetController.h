/*
 * Lets the store fetch its offers and buy one without knowing how the server is reached; answers
 * come through onSuccess or onError, not as a return value.
 */
#pragma once

#include "screens/store/GoldStoreRecords.h"

#include <functional>

namespace quelt {

class HttpStatusException;

// What the store asks of the game server.
class IGoldStoreNetController {
public:
    using Failure = std::function<void(const HttpStatusException&)>;

    virtual ~IGoldStoreNetController() = default;
    virtual void FetchAllItems(std::function<void(const JsonGoldStoreRoot&)> onSuccess, Failure onError) = 0;
    virtual void BuyItem(const JsonGoldStoreItem& item,
                         std::function<void(const JsonGoldStoreBuyResult&)> onSuccess, Failure onError) = 0;
};

} // namespace quelt
