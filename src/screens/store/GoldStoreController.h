#pragma once

#include "platform/core/scene/Handle.h"
#include "screens/store/IGoldStoreNetController.h"
#include "screens/store/IGoldStoreView.h"

namespace quelt {

// Decides what the store shows, and buys. Whatever changes is asked of the server anew; nothing is counted
// here. Lives as long as its screen.
class GoldStoreController {
public:
    static constexpr const char* MaxItemsHintMessage =
        "You already have \nthe maximum allowed \nquantity of this item!";

    void Startup(IGoldStoreView& view, IGoldStoreNetController& net, PageType firstPage);
    void UpdateScreen(PageType firstPage);

    static const char* GetItemNameByType(ItemType type);

private:
    using Action = std::function<void()>;
    using Page = GoldStoreScreenViewModel::Page;

    void SetStoreRoot(const JsonGoldStoreRoot& root, PageType firstPage);
    Page CreateItemsPage(const std::vector<JsonGoldStoreItem>& items, const Action& openGoldPage);
    Page CreatePurchaseGoldPage(const std::vector<JsonGoldStoreItem>& exchanges);
    ItemViewModel CreateItemViewModel(const JsonGoldStoreItem& item, const Action& openGoldPage);
    void OpenPage(PageType type, const Page& page);
    void OnTimerFinish(PageType firstPage);
    // `navigate` leads to where gold is sold; none for gold itself.
    void OnItemClick(const JsonGoldStoreItem& item, const Action& navigate);
    void AskToBuy(const JsonGoldStoreItem& item);
    void BuyItem(const JsonGoldStoreItem& item);
    void SetScreenLoading(bool isLoading);

    platform::Handle<IGoldStoreView> view_;
    platform::Handle<IGoldStoreNetController> net_;
    // What was shown last, without its countdown.
    GoldStoreScreenViewModel screen_;
    // Answers to older questions for the offers come too late.
    int lastFetch_ = 0;
    // Until the player knows what has become of his purchase, nothing else may bring the buttons back.
    bool isBuying_ = false;
};

} // namespace quelt
