#pragma once

#include "platform/core/scene/Component.h"
#include "screens/store/IGoldStoreNetController.h"

namespace quelt {

// Stands where no view hides it: hidden components get no answers.
class GoldStoreNetController : public platform::Component, public IGoldStoreNetController {
public:
    static constexpr const char* FetchAllItemsEndpoint = "/Store";
    static constexpr const char* BuyItemEndpoint = "/Store/Buy";

    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void FetchAllItems(std::function<void(const JsonGoldStoreRoot&)> onSuccess, Failure onError) override;
    // A purchase goes on when the player leaves the store meanwhile; then nobody is told of its end.
    void BuyItem(const JsonGoldStoreItem& item, std::function<void(const JsonGoldStoreBuyResult&)> onSuccess,
                 Failure onError) override;
};

} // namespace quelt
