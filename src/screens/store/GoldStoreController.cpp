#include "screens/store/GoldStoreController.h"

#include "client/QueltClientConfig.h"
#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "foundation/Text.h"
#include "net/www/FailureMessage.h"
#include "net/www/FailureText.h"

#include <algorithm>

namespace quelt {

namespace {

constexpr platform::Color Red{1, 0, 0, 1};

std::string amountText(int amount) {
    return zub::FormatNumber(amount, QueltClientConfig::GameCurrencyFormat);
}

// Whole seconds, but never less than one while any time is left; none when there is nothing to count.
std::optional<std::chrono::seconds> timeOf(const std::string& text) {
    constexpr double longest = 1e9;
    try {
        const double seconds = zub::ParseDouble(text);
        if (seconds > 0 && seconds < longest)
            return std::chrono::seconds(std::max(1, static_cast<int>(seconds)));
    } catch (const zub::FormatError&) {
        // The page does without it.
    }
    return {};
}

} // namespace

void GoldStoreController::Startup(IGoldStoreView& view, IGoldStoreNetController& net, PageType firstPage) {
    view_ = view;
    net_ = net;
    UpdateScreen(firstPage);
}

void GoldStoreController::UpdateScreen(PageType firstPage) {
    isBuying_ = false;
    GoldStoreScreenViewModel loading{.IsLoading = true};
    loading.SetPage(firstPage, nullptr);
    view_->Setup(loading);
    const auto isLast = [this, fetch = ++lastFetch_] { return fetch == lastFetch_; };
    net_->FetchAllItems(
        [=, this](const JsonGoldStoreRoot& root) {
            if (isLast()) SetStoreRoot(root, firstPage);
        },
        [=, this](const HttpStatusException& failure) {
            if (!isLast()) return;
            SetScreenLoading(false);
            view_->ShowInfoPopup(FailureMessage(FailureText(failure)));
        });
}

void GoldStoreController::SetStoreRoot(const JsonGoldStoreRoot& root, PageType firstPage) {
    const Page goldPage = CreatePurchaseGoldPage(root.Exchanges);
    const auto openGoldPage = [this, goldPage] { OpenPage(PageType::PurchaseGold, goldPage); };
    const Page itemsPage = CreateItemsPage(root.Items, openGoldPage);

    screen_ = {};
    screen_.CountGold = amountText(root.GoldLeft.value_or(0));
    screen_.CountGems = amountText(root.GemsLeft.value_or(0));
    screen_.ItemsTabClick = [this, itemsPage] { OpenPage(PageType::ItemsMain, itemsPage); };
    screen_.GoldTabClick = screen_.AddGoldClick = openGoldPage;
    if (firstPage != PageType::None)
        screen_.SetPage(firstPage, firstPage == PageType::ItemsMain ? itemsPage : goldPage);
    const std::optional<std::chrono::seconds> time = timeOf(root.TimerUntilUpdate);
    view_->Setup(time ? screen_.WithTimer(*time, [=, this] { OnTimerFinish(firstPage); }) : screen_);
}

GoldStoreController::Page
GoldStoreController::CreatePurchaseGoldPage(const std::vector<JsonGoldStoreItem>& exchanges) {
    auto page = std::make_shared<PurchaseGoldPageViewModel>();
    for (const JsonGoldStoreItem& offer : exchanges)
        page->Entries.push_back({amountText(offer.Quantity) + " Gold", amountText(offer.Price),
                                 [this, offer] { OnItemClick(offer, {}); }});
    return page;
}

GoldStoreController::Page GoldStoreController::CreateItemsPage(const std::vector<JsonGoldStoreItem>& items,
                                                               const Action& openGoldPage) {
    auto page = std::make_shared<ItemsPageViewModel>();
    for (const JsonGoldStoreItem& item : items)
        if (item.Type == ItemType::Foil)
            page->FoilsViewModel.push_back(CreateItemViewModel(item, openGoldPage));
    const auto firstOf = [&](ItemType type) -> std::optional<ItemViewModel> {
        const auto item = std::ranges::find(items, type, &JsonGoldStoreItem::Type);
        if (item == items.end()) return {};
        return CreateItemViewModel(*item, openGoldPage);
    };
    page->AvatarViewModel = firstOf(ItemType::Avatar);
    page->PlaymatViewModel = firstOf(ItemType::Playmat);
    page->DeckSlotsViewModel = firstOf(ItemType::DeckSlots);
    return page;
}

ItemViewModel GoldStoreController::CreateItemViewModel(const JsonGoldStoreItem& item,
                                                       const Action& openGoldPage) {
    return {amountText(item.Price), zub::Format("OWN:<b>{0}</b>", item.Owned),
            [=, this] { OnItemClick(item, openGoldPage); }, item.StringId,
            item.Availability == ItemAvailability::MaxItemsOwned ? Red : platform::White};
}

void GoldStoreController::OpenPage(PageType type, const Page& page) {
    screen_.SetPage(type, page);
    view_->Setup(screen_);
}

void GoldStoreController::OnTimerFinish(PageType firstPage) {
    // The offers come anew after every purchase.
    if (!isBuying_) UpdateScreen(screen_.PageVM ? screen_.PageVM->GetPageType() : firstPage);
}

void GoldStoreController::OnItemClick(const JsonGoldStoreItem& item, const Action& navigate) {
    switch (item.Availability) {
    case ItemAvailability::Available:
        return AskToBuy(item);
    case ItemAvailability::NotEnoughCurrency:
        if (navigate) return view_->ShowNavigatePopup(item.UnableToBuyReason, "Gold for gems shop", navigate);
        return view_->ShowInfoPopup({.text = item.UnableToBuyReason, .button1Text = "OK"});
    case ItemAvailability::AlreadyPurchasedToday:
        return view_->ShowInfoPopup({.text = item.UnableToBuyReason, .button1Text = "OK"});
    case ItemAvailability::MaxItemsOwned:
        // Gold has no tile at which a hint could stand.
        if (item.Type == ItemType::Gold)
            return view_->ShowInfoPopup({.text = MaxItemsHintMessage, .button1Text = "OK"});
        return view_->ShowHintPopup(item.StringId, item.Type, MaxItemsHintMessage);
    }
    throw zub::Error("Unknown item availability type");
}

void GoldStoreController::AskToBuy(const JsonGoldStoreItem& item) {
    const std::string name = GetItemNameByType(item.Type), price = amountText(item.Price);
    const auto confirm = [=, this] {
        // "Cancel" has no action, which makes it the answer of whoever hits Escape.
        view_->ShowInfoPopup(
            {.text = "Would you like to purchase " + name + " for " + price + " " + item.PriceType + "?",
             .button1Text = "Cancel",
             .button2Text = "Confirm",
             .button2Click = [=, this] { BuyItem(item); },
             .wanted = PopupAnswer::Second});
    };
    if (item.Type == ItemType::Gold) return confirm();
    view_->ShowPurchasePopup(item.StringId, item.Type, name, price, confirm);
}

void GoldStoreController::BuyItem(const JsonGoldStoreItem& item) {
    if (std::exchange(isBuying_, true)) return;
    ++lastFetch_;
    SetScreenLoading(true);
    const PageType nextPage = item.Type == ItemType::Gold ? PageType::PurchaseGold : PageType::ItemsMain;
    net_->BuyItem(
        item,
        [=, this](const JsonGoldStoreBuyResult&) {
            view_->ShowNotification("Purchase successful");
            UpdateScreen(nextPage);
        },
        [this](const HttpStatusException& failure) {
            view_->ShowNotification("Purchase failed!");
            SetScreenLoading(false);
            view_->ShowInfoPopup(FailureMessage(FailureText(failure), {},
                                                {"", [this] { UpdateScreen(PageType::ItemsMain); }}));
        });
}

void GoldStoreController::SetScreenLoading(bool isLoading) {
    view_->Setup({.IsLoading = isLoading});
}

const char* GoldStoreController::GetItemNameByType(ItemType type) {
    switch (type) {
    case ItemType::Foil:
        return "Foil";
    case ItemType::Avatar:
        return "Avatar";
    case ItemType::Playmat:
        return "BattleBoard";
    case ItemType::Gold:
        return "Gold";
    case ItemType::DeckSlots:
        return "4 Deck Slots";
    }
    throw zub::ArgumentError("Unknown type of the item");
}

} // namespace quelt
