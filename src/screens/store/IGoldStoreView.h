#pragma once

#include "platform/core/scene/Color.h"
#include "screens/store/GoldStoreRecords.h"
#include "shell/popups/PopupMessage.h"

#include <chrono>
#include <functional>
#include <memory>

namespace quelt {

enum class PageType {
    ItemsMain,
    PurchaseGold,
    // Nothing but the header and what tells of waiting.
    None
};

// One thing on the page of items.
struct ItemViewModel {
    std::string GoldCost;
    // Rich text.
    std::string OwnedQty;
    std::function<void()> OnClick;
    std::string StringId;
    // Red when the player cannot own more of it.
    platform::Color OutlineColor = platform::White;
};

struct GoldEntryViewModel {
    std::string CountText;
    std::string Price;
    std::function<void()> BuyAction;
};

struct GoldStorePageViewModel {
    virtual ~GoldStorePageViewModel() = default;
    virtual PageType GetPageType() const = 0;
};

struct ItemsPageViewModel : GoldStorePageViewModel {
    PageType GetPageType() const override { return PageType::ItemsMain; }

    std::vector<ItemViewModel> FoilsViewModel;
    // Missing when there is no such offer.
    std::optional<ItemViewModel> AvatarViewModel, PlaymatViewModel, DeckSlotsViewModel;
};

struct PurchaseGoldPageViewModel : GoldStorePageViewModel {
    PageType GetPageType() const override { return PageType::PurchaseGold; }

    std::vector<GoldEntryViewModel> Entries;
};

// All that the store shows at one time.
struct GoldStoreScreenViewModel {
    using Page = std::shared_ptr<const GoldStorePageViewModel>;

    std::function<void()> ItemsTabClick, GoldTabClick, AddGoldClick;
    // Begins a countdown, if it is there; else one that runs goes on.
    std::optional<std::chrono::seconds> TimerTime;
    std::function<void()> onTimerFinish;
    std::string CountGold, CountGems;
    bool IsLoading = false;
    // Missing while it is still to come.
    Page PageVM;
    std::optional<int> SelectedTabIndx;

    void SetPage(PageType type, Page page) {
        PageVM = std::move(page);
        SelectedTabIndx = type == PageType::ItemsMain ? 0 : 1;
    }
    GoldStoreScreenViewModel WithTimer(std::chrono::seconds time, std::function<void()> onFinish) const {
        GoldStoreScreenViewModel copy = *this;
        copy.TimerTime = time;
        copy.onTimerFinish = std::move(onFinish);
        return copy;
    }
};

class IGoldStoreView {
public:
    using Action = std::function<void()>;

    virtual ~IGoldStoreView() = default;
    virtual void Setup(const GoldStoreScreenViewModel& viewModel) = 0;
    // Each button closes the message, then acts. The second is only there when it has a text.
    virtual void ShowInfoPopup(PopupMessage message) = 0;
    // Offers to go elsewhere, or not.
    virtual void ShowNavigatePopup(std::string description, std::string buttonText, Action onClick) = 0;
    // A large picture of what is offered.
    virtual void ShowPurchasePopup(std::string itemId, ItemType type, std::string header, std::string cost,
                                   Action onClick) = 0;
    // A note at the offer.
    virtual void ShowHintPopup(std::string itemId, ItemType type, std::string message) = 0;
    virtual void ShowNotification(std::string text) = 0;
};

} // namespace quelt
