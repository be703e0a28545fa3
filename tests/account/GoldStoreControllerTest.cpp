/*
 * Plays the gold store controller against a view that writes down its popups and a net that holds
 * back its answers. Start asks for the offers, Answer delivers them, and the click helpers run the
 * actions of the page on show. The view keeps the actions of the latest popup, so a test can
 * confirm, refuse or let the countdown end at a moment of its choosing. Calls have to come in that
 * order, since a page exists only after an answer.
 */
#include "screens/store/GoldStoreController.h"
#include "foundation/ObjectExtensions.h"
#include "net/www/HttpStatusException.h"

using namespace quelt;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Keeps what it was told.
struct View : IGoldStoreView, platform::HandleTarget {
    GoldStoreScreenViewModel Screen;
    Action Confirm, Ok, FromPicture, Navigate, TimerFinish;
    PopupAnswer Wanted = PopupAnswer::None;
    std::vector<std::string> Told;

    void Setup(const GoldStoreScreenViewModel& viewModel) override {
        Screen = viewModel;
        // A screen without a time leaves the earlier action in place, so a test can still let the
        // countdown end after such a screen was shown.
        if (viewModel.TimerTime) TimerFinish = viewModel.onTimerFinish;
    }
    void ShowInfoPopup(PopupMessage message) override {
        const std::string& second = message.button2Text;
        // Text and buttons become one string, and the bar appears only with a second button:
        // "[OK]" or "[Cancel|Confirm]".
        Told.push_back(message.text + " [" + message.button1Text + (second.empty() ? "" : "|" + second) +
                       "]");
        Ok = message.button1Click;
        Confirm = message.button2Click;
        Wanted = message.wanted;
    }
    void ShowNavigatePopup(std::string description, std::string buttonText, Action onClick) override {
        Told.push_back(description + " -> " + buttonText);
        Navigate = onClick;
    }
    void ShowPurchasePopup(std::string itemId, ItemType, std::string header, std::string cost,
                           Action onClick) override {
        Told.push_back(header + " " + itemId + " " + cost);
        FromPicture = onClick;
    }
    void ShowHintPopup(std::string itemId, ItemType, std::string) override {
        Told.push_back("hint " + itemId);
    }
    void ShowNotification(std::string text) override { Told.push_back(text); }

    template <class Page>
    const Page& Shown() const {
        // The cast to a reference throws std::bad_cast when another kind of page is shown, which
        // fails the test at that point. PageVM has to be set by then.
        return dynamic_cast<const Page&>(*Screen.PageVM);
    }
};

// Answers when the test wants it to.
struct Net : IGoldStoreNetController, platform::HandleTarget {
    // One entry for each request, so the size tells how often the offers were asked for.
    std::vector<std::function<void(const JsonGoldStoreRoot&)>> Fetches;
    std::function<void(const JsonGoldStoreBuyResult&)> Bought;
    // Shared by fetches and purchases: the later request overwrites it, so after BuyItem it is the
    // failure of the purchase.
    Failure Refused;
    std::vector<std::string> Purchases;

    void FetchAllItems(std::function<void(const JsonGoldStoreRoot&)> onSuccess, Failure onError) override {
        Fetches.push_back(onSuccess);
        Refused = onError;
    }
    void BuyItem(const JsonGoldStoreItem& item, std::function<void(const JsonGoldStoreBuyResult&)> onSuccess,
                 Failure onError) override {
        Purchases.push_back(item.StringId);
        Bought = onSuccess;
        Refused = onError;
    }
};

class GoldStore : public testing::Test {
protected:
    void Start(PageType page = PageType::ItemsMain) { Controller.Startup(Shown, Server, page); }
    void Answer(const std::string& timer = "90") {
        // Enums arrive both as names and as numbers here. The offers with "Foil" and with 0 stand
        // side by side among the foils, as do "Gold" and 3 among the exchanges.
        JsonGoldStoreRoot root = zub::ObjectExtensions::DeSerializeJson<JsonGoldStoreRoot>(R"({
            "result": "ok", "goldleft": 1250, "gemsleft": 35, "items": [
            {"StringId": "gorm", "Availability": 0, "Type": "Foil", "Quantity": 1, "Price": 1400, "PriceType": "Gold"},
            {"StringId": "imp", "Availability": "MaxItemsOwned", "Type": 0, "Price": 5, "Owned": 3},
            {"StringId": "ogre", "Availability": 1, "UnableToBuyReason": "Too dear.", "Type": 0},
            {"StringId": "wild2", "Availability": 2, "UnableToBuyReason": "Tomorrow.", "Type": "Playmat"}],
            "exchanges": [{"StringId": "g1", "Type": "Gold", "Quantity": 1000, "Price": 10, "PriceType": "Gems"},
            {"StringId": "g2", "Type": 3, "Quantity": 9000, "Availability": 1, "UnableToBuyReason": "No gems."},
            {"StringId": "g3", "Type": 3, "Availability": 3}]})");
        root.TimerUntilUpdate = timer;
        // A copy, because the callback could lead to another fetch, and a growing vector would
        // move the function while it runs.
        const auto fetched = Server.Fetches.back();
        fetched(root);
    }
    void ClickFoil(std::size_t index) {
        Shown.Shown<ItemsPageViewModel>().FoilsViewModel.at(index).OnClick();
    }
    void ClickGold(std::size_t index) {
        Shown.Shown<PurchaseGoldPageViewModel>().Entries.at(index).BuyAction();
    }
    // The screen gets other actions while this one runs.
    static void Click(std::function<void()> action) { action(); }
    int Fetches() const { return static_cast<int>(Server.Fetches.size()); }

    View Shown;
    Net Server;
    GoldStoreController Controller;
};

TEST_F(GoldStore, ShowsOffersAndAnswersEachKindOfClick) {
    Start();
    EXPECT_TRUE(Shown.Screen.IsLoading);
    Answer();
    EXPECT_EQ(Shown.Screen.CountGold, "1,250");
    const auto& page = Shown.Shown<ItemsPageViewModel>();
    EXPECT_EQ(page.FoilsViewModel.at(0).GoldCost, "1,400");
    EXPECT_NE(page.FoilsViewModel.at(1).OutlineColor, platform::White);
    EXPECT_FALSE(page.AvatarViewModel);
    // Three reasons against buying get three answers: imp, owned to the maximum, a hint; ogre, too
    // dear, the way to the gold page; wild2 a plain message.
    for (std::size_t i : {1, 2}) ClickFoil(i);
    page.PlaymatViewModel->OnClick();
    EXPECT_THAT(Shown.Told, ElementsAre("hint imp", "Too dear. -> Gold for gems shop", "Tomorrow. [OK]"));

    Shown.Navigate();
    EXPECT_EQ(Shown.Screen.SelectedTabIndx, 1);
    // Availability 1 ends in a plain message here, whereas among the items it offered the way to
    // this very page.
    ClickGold(1);
    EXPECT_EQ(Shown.Told.back(), "No gems. [OK]");
    ClickGold(2);
    EXPECT_EQ(Shown.Told.back(), std::string(GoldStoreController::MaxItemsHintMessage) + " [OK]");
    EXPECT_THAT(Server.Purchases, IsEmpty());
}

TEST_F(GoldStore, BuysOnceForEachConfirmation) {
    Start();
    Answer();
    ClickFoil(0);
    EXPECT_EQ(Shown.Told.back(), "Foil gorm 1,400");
    // The picture of the offer comes first and the question about the price second; nothing is
    // bought at either step.
    Shown.FromPicture();
    EXPECT_EQ(Shown.Told.back(), "Would you like to purchase Foil for 1,400 Gold? [Cancel|Confirm]");
    EXPECT_FALSE(Shown.Ok) << "Escape would have something to do";
    EXPECT_EQ(Shown.Wanted, PopupAnswer::Second) << "Enter would give up";
    EXPECT_THAT(Server.Purchases, IsEmpty());
    Shown.Confirm();
    // The same action runs twice, as with a double click, and must send one purchase only.
    Shown.Confirm();
    EXPECT_THAT(Server.Purchases, ElementsAre("gorm"));

    // Neither the countdown nor a late answer bring the buttons back before the purchase has ended.
    Shown.TimerFinish();
    // No second fetch has been made, so this runs the callback of the first one again.
    Answer();
    EXPECT_TRUE(Shown.Screen.IsLoading);
    EXPECT_EQ(Fetches(), 1);
    // The end of the purchase asks for the offers anew, and the answer to that request takes the
    // loading state away.
    Server.Bought({});
    EXPECT_EQ(Fetches(), 2);
    Answer();
    EXPECT_FALSE(Shown.Screen.IsLoading);
}

TEST_F(GoldStore, TellsWhyAPurchaseFailedAndGoesOn) {
    Start(PageType::PurchaseGold);
    Answer();
    ClickGold(0);
    EXPECT_EQ(Shown.Told.back(), "Would you like to purchase Gold for 10 Gems? [Cancel|Confirm]");
    Shown.Confirm();
    // BuyItem was the last to set Refused, so this fails the purchase and not the fetch.
    Server.Refused(HttpStatusException(503, "The server sleeps."));
    EXPECT_THAT(Shown.Told, testing::Contains("Purchase failed!"));
    EXPECT_EQ(Shown.Told.back(), "The server sleeps. [OK]");
    Shown.TimerFinish();
    EXPECT_EQ(Fetches(), 1) << "the player is still reading";
    Shown.Ok();
    EXPECT_EQ(Fetches(), 2);
    // After a failure the store comes back on the first tab, although the purchase began on the
    // gold page; after the success below it stays on tab 1.
    EXPECT_EQ(Shown.Screen.SelectedTabIndx, 0);
    Answer();
    Click(Shown.Screen.GoldTabClick);
    ClickGold(0);
    Shown.Confirm();
    EXPECT_EQ(Server.Purchases.size(), 2u);
    Server.Bought({});
    EXPECT_EQ(Shown.Screen.SelectedTabIndx, 1);
}

TEST_F(GoldStore, ComesAnewAtTheEndOfTheCountdownOnTheSamePage) {
    // Fractions are cut off, so 3600.9 gives 3600, but a rest of 0.9 still counts as 1. Zero,
    // negative numbers and words come out as 0, where a missing time and a time of zero are taken
    // as equal.
    const std::pair<const char*, int> cases[] = {{"3600.9", 3600}, {"0.9", 1},  {"0", 0},
                                                 {"-5", 0},        {"soon", 0}, {"", 0}};
    Start();
    for (const auto& [text, seconds] : cases) {
        Answer(text);
        EXPECT_EQ(Shown.Screen.TimerTime.value_or(std::chrono::seconds(0)).count(), seconds) << text;
        EXPECT_TRUE(Shown.Screen.PageVM) << text;
    }
    Click(Shown.Screen.GoldTabClick);
    // If the last screens of the loop had no time, the view still holds the action of an earlier
    // one.
    Shown.TimerFinish();
    // The loop only repeated the answer to the first request, so the second entry comes from the
    // countdown.
    EXPECT_EQ(Fetches(), 2);
    Answer();
    EXPECT_EQ(Shown.Shown<PurchaseGoldPageViewModel>().Entries.size(), 3u);
}

} // namespace
