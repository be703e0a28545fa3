/*
 * Starts the deck list controller against a fake server and a fake view, then reads the resulting
 * screen and clicks its buttons. Serve adds records to the server's answer, and StartEditing or
 * StartChoosing makes a new controller that asks for them. The fake server answers within the
 * call, so the screen is complete once the controller has started. View and server outlive a
 * restart, which lets a test change the answer and start again on the same data.
 */
#include "screens/decklists/ListDecksController.h"

#include "cards/DeckStruct.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/Settings.h"
#include "net/www/HttpStatusException.h"
#include "screens/decklists/JsonListDecks_Root.h"
#include "support/TinyCards.h"

#include <gmock/gmock.h>

using namespace quelt;
using namespace QueltServerCore;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

// Keeps what it was told.
struct View : IListDecksView, platform::HandleTarget {
    // A copy of the latest screen. The tests click through the callbacks that it carries.
    ListDecks_ScreenVM Screen;
    std::string Message;
    PopupMessage::Action Button2;

    std::vector<DeckItem> Pool;
    Deck Opened;
    std::string OpenedName;
    int OpenedSlot = -1;
    DeckSaved Save;
    Validator Validate;

    void Setup(const ListDecks_ScreenVM& viewModel) override { Screen = viewModel; }
    void OpenDeckbuilder(std::vector<DeckItem> pool, Deck deck, std::string deckName,
                         std::optional<int> slotNr, DeckSaved deckSaved, Validator validator,
                         DeckBuilderMode mode) override {
        // Holds for each test here, as the decks of this list open in no other mode.
        EXPECT_EQ(mode, DeckBuilderMode::Online);
        Pool = std::move(pool);
        Opened = std::move(deck);
        OpenedName = std::move(deckName);
        // -1 stands for a deck without a slot. A test also sets it by hand to see that no deck
        // builder was opened.
        OpenedSlot = slotNr.value_or(-1);
        Save = std::move(deckSaved);
        Validate = std::move(validator);
    }
    void ShowInfoPopup(PopupMessage message) override {
        Message = message.header + ": " + message.text;
        // Kept and not run, so a test decides whether the question is answered with the second
        // button.
        Button2 = std::move(message.button2Click);
    }
};

// Answers at once, when it has something to answer.
struct Net : IListDecksNet {
    std::optional<JsonListDecks_Root> Decks;
    Foils OwnedFoils;
    // Requests in the order they came. Syncing foils is not entered, so an empty list means no
    // fetch, reset or save.
    std::vector<std::string> Asked;

    void FetchAllDecks(std::function<void(const JsonListDecks_Root&)> onSuccess,
                       std::function<void(const HttpStatusException&)> onError) override {
        Asked.emplace_back("decks");
        // Without Decks the request fails like a timeout, so resetting Decks takes the server
        // away.
        Decks ? onSuccess(*Decks) : onError(HttpStatusException(0, "Request timeout"));
    }
    // Only notes the request; the callback for its completion is never called.
    void ResetDeck(int slotNumber, std::function<void()>) override {
        Asked.push_back("reset " + std::to_string(slotNumber));
    }
    void SyncFoils(std::function<void(const Foils&)> onSuccess) override {
        // Stays silent when no foils are owned, so the list has to get by without this answer.
        if (!OwnedFoils.empty()) onSuccess(OwnedFoils);
    }
    void SaveOnlineDeck(const DeckBuilderProduct& product, int slotNr) override {
        Asked.push_back("save " + product.Name + " into " + std::to_string(slotNr));
    }
};

// Any variant but the regular one gets a star, so an art copy looks like a foil here.
std::string textOf(const std::vector<DeckItem>& items) {
    std::string text;
    for (const DeckItem& item : items)
        text +=
            std::to_string(item.Count) + item.Name + (item.Variant == DeckItem::VARIANT_REGULAR ? " " : "* ");
    return text;
}

class ListDecks : public testing::Test {
protected:
    ListDecks() {
        // A new fixture is made for each test, so this runs before each of them.
        zub::Settings::Close();
        Cards.Card("gorm", {{"Cost", 1}, {"Alignment", "Wild"}})
            .Card("imp", {{"Cost", 1}, {"Alignment", "Evil"}});
        Cards.Card("boss", {{"Cost", 1}, {"Expansion", "campaign"}});
    }

    // A record of the server; cards as "60 gorm".
    void Serve(int slot, const std::string& name, const std::map<std::string, int>& cards) {
        // The first record creates the answer with six slots. A test that needs another number
        // creates it before calling Serve.
        if (!Server->Decks) Server->Decks.emplace().MaxDeckSlots = 6;
        // The cards are JSON text inside the JSON record, such as {"gorm":60} written as a string,
        // and the slot is a number while the id is text.
        Server->Decks->DeckList.push_back({{"slotnumber", slot},
                                           {"name", name},
                                           {"decktype", "constructed"},
                                           {"cards", nlohmann::json(cards).dump()},
                                           {"editable", true},
                                           {"deckid", std::to_string(slot)}});
    }
    void Start(ListDecksDetails details) {
        // Destroys the controller of an earlier start before the new one begins.
        Controller.emplace().Startup(*Shown, Server, Cards, std::move(details));
    }
    void StartEditing() {
        ListDecksDetails details;
        details.AllowEdit = true;
        Start(std::move(details));
    }
    void StartChoosing(std::vector<QueltCampaignCore::DeckStruct> fixed = {}) {
        ListDecksDetails details;
        details.AvailableDecks = std::move(fixed);
        // Called with no deck when the player chooses to go without one, which is noted as "none".
        details.DeckAction = [this](const std::optional<DeckBuilderData>& deck) {
            Chosen = deck ? deck->DeckName() : "none";
        };
        Start(std::move(details));
    }
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const ListDecks_DeckVM& deck : Shown->Screen.Decks) names.push_back(deck.Name);
        return names;
    }

    TinyCards Cards;
    std::unique_ptr<View> Shown = std::make_unique<View>();
    std::shared_ptr<Net> Server = std::make_shared<Net>();
    std::optional<ListDecksController> Controller;
    std::string Chosen;
};

TEST_F(ListDecks, ThatCanBePlayedComeFirstAndEmptyOnesLast) {
    Serve(0, "", {});
    Serve(1, "Started", {{"gorm", 10}});
    Serve(3, "Ready", {{"imp", 14}, {"gorm", 46}});
    Serve(4, "Of other cards", {{"unheard_of", 60}});
    Server->Decks->DeckList.push_back({{"slotnumber", 9}});
    StartEditing();
    // Ready has 60 cards and leads, Started has 10, and the empty deck in slot 0 is named after
    // its slot plus one. The deck of unknown cards and the record with only a slot number are left
    // out.
    EXPECT_THAT(Names(), ElementsAre("Ready", "Started", "Deck #1"));
    const ListDecks_DeckVM& ready = Shown->Screen.Decks.front();
    EXPECT_EQ(ready.CardsCount, "60 cards");
    // Wild has 46 of the 60 cards against 14 evil ones, so it gives the background. The empty deck
    // has none.
    EXPECT_EQ(ready.BackgroundSprite, CardAlignment::wild);
    EXPECT_THAT(ready.Alignments, ElementsAre(Pair("evil", 14), Pair("wild", 46)));
    EXPECT_TRUE(ready.IsResetButtonActive);
    EXPECT_FALSE(Shown->Screen.Decks.back().BackgroundSprite);
    EXPECT_FALSE(Shown->Screen.IsScreenLoading);
}

TEST_F(ListDecks, GiveANewDeckASlotThatNothingIsIn) {
    Server->Decks.emplace().MaxDeckSlots = 4;
    StartEditing();
    EXPECT_EQ(Shown->Screen.NotificationText, "Please create a new deck");
    Shown->Screen.OnNewDeckClick();
    EXPECT_EQ(Shown->OpenedSlot, 0);
    EXPECT_EQ(Shown->OpenedName, "Deck #1");

    Serve(1, "Deck", {{"gorm", 1}});
    Server->Decks->DeckList.push_back({{"slotnumber", 5}});
    StartEditing();
    Shown->Screen.OnNewDeckClick();
    // The new slot is 5 + 1, although slot 0 is free and the record in slot 5 does not show in the
    // list.
    EXPECT_EQ(Shown->OpenedSlot, 6) << "above a record that cannot be read";

    // The list now has four records for four slots, and two of them name no slot that can be read.
    Server->Decks->DeckList.push_back(nullptr);
    Server->Decks->DeckList.push_back({{"slotnumber", "?"}});
    Shown->OpenedSlot = -1;
    StartEditing();
    Shown->Screen.OnNewDeckClick();
    EXPECT_EQ(Shown->OpenedSlot, -1);
    EXPECT_EQ(Shown->Message, "Add slot: Not enough deck slots to add a new deck");
}

TEST_F(ListDecks, AreKeptForTheTimeWithoutServer) {
    Serve(2, "", {{"imp", 2}});
    Serve(0, "Pack", {{"gorm", 60}});
    // This start reaches the server, and the decks it gets are kept for the next ones, which do
    // not.
    StartChoosing();
    Server->Decks.reset();

    StartChoosing({QueltCampaignCore::DeckStruct({"imp", "imp", "gorm"}).Named("Fixed")});
    // The kept decks mix with those of the caller. The unnamed one from slot 2 still gets its name
    // from the slot, Deck #3.
    EXPECT_THAT(Names(), ElementsAre("Pack", "Fixed", "Deck #3"));
    EXPECT_FALSE(Shown->Screen.Decks.front().IsResetButtonActive);
    Shown->Screen.Decks.front().OnClick();
    EXPECT_EQ(Chosen, "Pack");
    Shown->Screen.OnEmptyDeckClick();
    EXPECT_EQ(Chosen, "none");

    // Kept decks are offered for choosing only; editing needs the server and shows an error with
    // an empty list.
    StartEditing();
    EXPECT_THAT(Names(), IsEmpty());
    EXPECT_FALSE(Shown->Screen.IsScreenLoading);
    EXPECT_EQ(Shown->Message, "Error: Unable to get decks. \n Check your internet connection.");

    const std::string pack = DeckShareText::Write({{"gorm", "regular", 60}});
    // The stored list holds a number, a deck whose text cannot be read and a good one. The first
    // two are skipped without losing the third.
    QueltPlayerPrefs::LocalDecks.SetValue(R"([1, {"Name":"Broken","Deck":"?"}, {"Name":"Pack","Deck":")" +
                                          pack + R"("}])");
    StartChoosing();
    EXPECT_THAT(Names(), ElementsAre("Pack"));
    // Empty, blank or unreadable storage counts as no decks and must not throw.
    for (const char* text : {"", "  ", "no list"}) {
        QueltPlayerPrefs::LocalDecks.SetValue(text);
        StartChoosing();
        EXPECT_THAT(Names(), IsEmpty()) << text;
    }
}

TEST_F(ListDecks, OfTheCallerAloneAreShownForEditing) {
    ListDecksDetails details;
    details.AllowEdit = true;
    details.IncludeCampaignCards = true;
    details.AvailableDecks = {QueltCampaignCore::DeckStruct({"boss"}).Named("Story")};
    Start(details);
    EXPECT_THAT(Names(), ElementsAre("Story"));
    // With decks from the caller, editing does not fetch the server's, so "Story" stands alone.
    EXPECT_THAT(Server->Asked, IsEmpty());
}

TEST_F(ListDecks, AreEditedWithAllCardsAndTheOwnedFoils) {
    Server->Decks.emplace().MaxDeckSlots = 1;
    Server->Decks->DeckList.push_back(
        {{"slotnumber", 0},
         {"name", "Shiny"},
         {"decktype", "Constructed"},
         {"cards", Deck({{"gorm", "foil", 2}, {"imp", "art", 1}, {"imp", "regular", 1}}).ToJson()},
         {"editable", false},
         {"deckid", "1"}});
    Server->OwnedFoils = {{"gorm", 7}, {"unheard_of", 1}};
    StartEditing();
    // A deck that is not editable cannot be reset from the list, yet a click still opens it.
    EXPECT_FALSE(Shown->Screen.Decks.front().IsResetButtonActive);
    Shown->Screen.Decks.front().OnClick();
    // The server has not told of the imp, but the deck has it.
    EXPECT_EQ(textOf(Shown->Pool), "3gorm* 1imp* 3gorm 3imp ");
    // The opened deck keeps its variants apart, with the starred imp beside the regular one.
    EXPECT_EQ(textOf(Shown->Opened.Items), "2gorm* 1imp* 1imp ");

    // By now the list has made way for the deck builder.
    const IListDecksView::DeckSaved save = Shown->Save;
    // Copies are needed because the view that holds both callbacks is destroyed next. The
    // controller goes before it, since it was started on that view.
    const IListDecksView::Validator validate = Shown->Validate;
    Controller.reset();
    Shown.reset();
    // The callback has to work without controller and view; it still knows the server and slot 0.
    save({.Name = "Shinier"});
    EXPECT_THAT(Server->Asked, ElementsAre("decks", "save Shinier into 0"));
    // The limit is 60 cards, and 60 copies of a single card pass this check.
    EXPECT_FALSE(validate(Deck({{"gorm", "regular", 59}})).Ok());
    EXPECT_TRUE(validate(Deck({{"gorm", "regular", 60}})).Ok());
}

TEST_F(ListDecks, AreEmptiedAfterAQuestion) {
    Serve(4, "Pack", {{"gorm", 60}});
    StartEditing();
    Shown->Screen.Decks.front().OnReset();
    EXPECT_EQ(Shown->Message, "Reset Deck: Are you sure you want to reset deck to empty?");
    // Clicking reset only asks. The request for slot 4 goes out once the second button is pressed.
    EXPECT_THAT(Server->Asked, ElementsAre("decks"));
    Shown->Button2();
    EXPECT_THAT(Server->Asked, ElementsAre("decks", "reset 4"));
}

} // namespace
