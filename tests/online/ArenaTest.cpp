// What the arena shows, asks and opens, without its screens.
#include "foundation/ObjectExtensions.h"
#include "online/arena/ArenaRequestScreenController.h"
#include "online/arena/ArenaWaitingScreenController.h"

#include <fmt/core.h>
#include <gmock/gmock.h>

using namespace quelt;
using testing::ElementsAre;

namespace {

// Keeps the last model, text and actions it was handed, so a test presses a button by calling the
// stored action. The fixture holds one View for all its controllers, so what an earlier one showed
// stays until it is overwritten.
struct View : IArenaRequestScreenView, platform::HandleTarget {
    ArenaRequestScreenViewModel Model;
    std::string Info, Question;
    Action Navigate, Cancel;

    void Setup(const ArenaRequestScreenViewModel& model) override { Model = model; }
    void ShowInfoBox(const std::string& text, int screens) override {
        // The number of screens is joined to the text, so one comparison covers both: a text
        // ending in " 1" was shown with screens = 1.
        Info = text + ' ' + std::to_string(screens);
    }
    void ShowNavigatePopup(const std::string& text, const std::string&, Action navigate,
                           Action cancel) override {
        Question = text;
        Navigate = std::move(navigate);
        Cancel = std::move(cancel);
    }
};

struct Nav : IArenaRequestNav {
    std::vector<std::string> Done;
    // Stored instead of answered at once, so a test can choose a deck after the controller is
    // gone.
    std::function<void(int)> ChooseDeck;
    OnDeck SaveDeck;

    void ShowReward(const std::string& path) override { Done.push_back("chest " + path); }
    void JoinDraft(int id) override { Done.push_back("draft " + std::to_string(id)); }
    void JoinGame(int id) override { Done.push_back("game " + std::to_string(id)); }
    void GetInQueue(const std::string& join, const std::string& leave) override {
        Done.push_back(join + leave);
    }
    void SelectDeck(std::function<void(int)> onChosen) override { ChooseDeck = std::move(onChosen); }
    void OpenDeckbuilder(const Deck&, const std::string& rules, OnDeck onSaved, bool isReadOnly) override {
        // Stands for rules that cannot be read. The throw comes before anything is recorded, so
        // neither Done nor SaveDeck changes.
        if (rules == "broken") throw zub::FormatError("no script");
        Done.push_back(isReadOnly ? "look at deck" : "build");
        SaveDeck = std::move(onSaved);
    }
    void OpenReadOnlyDeckbuilder(Pool pool, const Deck& deck, Validator) override {
        // The size of the pool is reduced to "all" or "few", so the expected text does not depend
        // on the exact number of cards.
        Done.push_back(fmt::format("look at {} of {}", deck.Items.size(), pool.size() > 100 ? "all" : "few"));
    }
    void OpenSealerDeckbuilder(const Deck&, const Deck& pool, const std::string&, OnDeck, bool) override {
        // Counts the entries of the pool, not the copies within them.
        Done.push_back("build from " + std::to_string(pool.Items.size()));
    }
    void Leave() override { Done.push_back("leave"); }
};

struct Network : IArenaRequestNetwork {
    std::string Arena, Deck;
    // Read at each request for the arena or a run, so a test can switch it between two clicks.
    // Deck requests and the two sending methods ignore it.
    bool Fails = false;
    std::vector<std::string> Asked;

    void RequestArena(std::function<void(const ArenaModel&)> callback, Action onFail) override {
        Asked.push_back("arena");
        // Either callback runs before this method returns, so the screen is already filled when
        // SetUp comes back.
        if (Fails) return onFail();
        callback(zub::ObjectExtensions::DeSerializeJson<ArenaModel>(Arena));
    }
    void StartRun(const std::string& path, Action callback, OnError onError) override {
        Asked.push_back(path);
        if (!Fails) return callback();
        ArenaStatusResponse response;
        response.Error = "Not today.";
        onError(response);
    }
    // Succeeds whatever Fails says, and onError is not used.
    void RequestArenaDeck(const std::string&, std::function<void(const ArenaDeckResponse&)> callback,
                          OnError) override {
        callback(zub::ObjectExtensions::DeSerializeJson<ArenaDeckResponse>(Deck));
    }
    void StartConstructedArena(const std::string& path, const std::string& slot) override {
        Asked.push_back(path + " with " + slot);
    }
    void SaveArenaDeck(const std::string& path, const QueltServerCore::Deck& deck) override {
        Asked.push_back(path + " of " + std::to_string(deck.CardCount()));
    }
};

class ArenaTest : public testing::Test {
protected:
    // As the player enters the arena, or comes back to it.
    void Start(const std::string& arena) {
        // The outer braces are added here, so the tests write just the fields, and a format string
        // for them needs no doubled braces.
        Net->Arena = "{" + arena + "}";
        // A new controller takes the place of the old one while the view, the navigation, the
        // network and the memory stay. That makes a second Start a return to the same arena.
        Controller = std::make_unique<ArenaRequestScreenController>();
        Controller->SetUp(Screen, Ways, Net, Opened);
    }

    View Screen;
    std::shared_ptr<Nav> Ways = std::make_shared<Nav>();
    std::shared_ptr<Network> Net = std::make_shared<Network>();
    // Shared by the successive controllers of one test and made anew for the next test. It carries
    // over what has been opened; with a fresh one in each Start, everything would open by itself
    // again.
    ArenaRequestScreenController::Memory Opened = std::make_shared<std::string>();
    std::unique_ptr<ArenaRequestScreenController> Controller;
};

} // namespace

TEST_F(ArenaTest, TheMainButtonSaysWhatItCosts) {
    // No fee and a fee of zero both read as free, one gem is singular, a bare number counts as
    // gems, and a text that is no amount of gems is shown as it stands. The fees are raw JSON, so
    // the quotes belong to the table.
    const std::pair<const char*, const char*> fees[] = {
        {"null", "Start run  (Free)"},       {"\"0 gem\"", "Start run  (Free)"},
        {"\"1 gem\"", "Start run  (1 gem)"}, {"\"5 gem\"", "Start run  (5 gems)"},
        {"7", "Start run  (7 gems)"},        {"\"a song\"", "Start run  (a song)"}};
    for (const auto& [fee, text] : fees) {
        Start(fmt::format(R"("action": 2, "entryFee": {}, "Expansions": ["coreset", "Ember"])", fee));
        EXPECT_EQ(Screen.Model.ButtonText, text);
    }
    // Looks at the model left by the last pass of the loop. "coreset" gets its display name, while
    // "Ember" is kept.
    EXPECT_THAT(Screen.Model.Expansions, ElementsAre("Core Set", "Ember"));
    EXPECT_TRUE(Screen.Model.ButtonClickHandler);
    // With this action the button has no handler at all, which is how the view can tell that it
    // does nothing. The message goes below the description, on a line of its own.
    Start(R"("action": 6, "arenaFormat": "Constructed", "arenaDescription": "Duels", "message": "Too dear")");
    EXPECT_FALSE(Screen.Model.ButtonClickHandler);
    EXPECT_FALSE(Screen.Model.ShowDeckButton);
    EXPECT_EQ(Screen.Model.Message, "Duels\nToo dear");
}

TEST_F(ArenaTest, WhatOpensByItselfDoesSoOnce) {
    const std::pair<const char*, const char*> known[] = {
        {R"("action": 1, "actionUrl": "/c")", "chest /c"},
        {R"("action": 4, "gameId": 7)", "game 7"},
        {R"("action": 5, "draftId": 8)", "draft 8"},
        {R"("action": 3, "state": 4, "actionUrl": "/join", "leaveUrl": "/leave")", "/join/leave"},
    };
    for (const auto& [arena, opened] : known) {
        // What was opened is forgotten here, but the memory in Opened is not. Each case thus
        // starts while the one before is still remembered and must open all the same, so the
        // memory has to tell arenas apart and not just note that something was opened.
        Ways->Done.clear();
        Screen.Question.clear();
        Start(arena);
        EXPECT_THAT(Ways->Done, ElementsAre(opened));
        // The same arena again: Done does not grow, and a question is put instead.
        Start(arena);
        EXPECT_THAT(Ways->Done, ElementsAre(opened));
        EXPECT_NE(Screen.Question, "");
        // Going on opens it a second time and cancelling leaves, hence the three entries below.
        Screen.Navigate();
        Screen.Cancel();
        EXPECT_THAT(Ways->Done, ElementsAre(opened, opened, "leave"));
    }
    Start(R"("action": 0)");
    EXPECT_EQ(Screen.Info, "Arena is not available, or already started 1");
    // The network answers within the call, so the error for an unknown action passes through SetUp
    // and Start to here.
    EXPECT_THROW(Start(R"("action": 9)"), zub::ArgumentError);
}

TEST_F(ArenaTest, WhoJoinsTheQueueByHandIsNotSentBackIntoIt) {
    // Without a state the queue is not entered by itself, so it takes the click. No leaveUrl is
    // given, so the entry is just "/join".
    Start(R"("action": 3, "actionUrl": "/join")");
    Screen.Model.ButtonClickHandler();
    // State 4 alone would open the queue, as in the test above. The click has to be remembered
    // like an automatic opening, or the player would be put into the queue twice.
    Start(R"("action": 3, "state": 4, "actionUrl": "/join")");
    EXPECT_THAT(Ways->Done, ElementsAre("/join"));
    EXPECT_NE(Screen.Question, "");
}

TEST_F(ArenaTest, DecksAreSentWhenTheArenaIsGone) {
    Start(R"("action": 2, "arenaFormat": "Constructed", "actionUrl": "/start")");
    Screen.Model.ButtonClickHandler();
    // The deck is chosen after the controller is destroyed, so the callback must own whatever it
    // needs, such as the network and the path. A plain pointer to the controller would dangle
    // here.
    Controller.reset();
    Ways->ChooseDeck(4);
    EXPECT_EQ(Net->Asked.back(), "/start with 4");

    // Rules without a sealed pool lead to OpenDeckbuilder, the call that fills SaveDeck for the
    // step below.
    Net->Deck = R"({"deckValidationRules": "some", "deck": {"Items": []}})";
    Start(R"("action": 2, "arenaFormat": "ExtendedConstructed", "saveDeckUrl": "/save", "deckValid": false)");
    // With deckValid false a click gives only this hint; the 0 is the number of screens passed
    // with it.
    Screen.Model.ButtonClickHandler();
    EXPECT_EQ(Screen.Info, "Please create a valid deck first 0");
    Screen.Model.DeckClickHandler();
    Controller.reset();
    // One entry with three copies: CardCount adds up copies, so it is sent as 3.
    Ways->SaveDeck(QueltServerCore::Deck({{"gorm", "regular", 3}}));
    EXPECT_EQ(Net->Asked.back(), "/save of 3");
}

TEST_F(ArenaTest, DecksAreShownWithWhatTheyCanBeBuiltFrom) {
    const std::string deck = R"("deck": {"Items": [{"Name": "gorm", "Count": 1}]})";
    // The answer decides which deckbuilder opens. Neither rules nor a pool gives the read-only one
    // with the wide choice of cards, rules alone give the usual one locked for looking, and a
    // sealed pool gives its own, here with two entries.
    const std::pair<std::string, const char*> known[] = {
        {"{" + deck + R"(, "deckValidationRules": null, "sealedPool": null})", "look at 1 of all"},
        {"{" + deck + R"(, "deckValidationRules": "some"})", "look at deck"},
        {"{" + deck +
             R"(, "sealedPool": {"Items": [{"Name": "lash", "Count": 1}, {"Name": "gorm", "Count": 1}]}})",
         "build from 2"},
    };
    for (const auto& [answer, opened] : known) {
        Net->Deck = answer;
        Start(R"("action": 3, "arenaFormat": "ExtendedConstructed")");
        Screen.Model.DeckClickHandler();
        EXPECT_EQ(Ways->Done.back(), opened);
    }
    // Nav throws on these rules from within the click. The controller has to turn that into a
    // question, since an error that left the handler would end the test here.
    Net->Deck = R"({"deckValidationRules": "broken"})";
    Start(R"("action": 3, "arenaFormat": "ExtendedConstructed")");
    Screen.Model.DeckClickHandler();
    EXPECT_THAT(Screen.Question, testing::HasSubstr("cannot be checked"));
}

TEST_F(ArenaTest, FailuresLeaveAButtonToTryAgain) {
    Start(R"("action": 2, "actionUrl": "/start")");
    // Set after Start, so the arena itself loads and only what follows fails.
    Net->Fails = true;
    Screen.Model.ButtonClickHandler();
    EXPECT_EQ(Screen.Question, "Not today.");
    // Requests still fail at this point, so going on leaves a button to try again. Once they
    // succeed, that button brings back the usual one, free because the arena names no fee.
    Screen.Navigate();
    EXPECT_EQ(Screen.Model.ButtonText, "Try again");
    Net->Fails = false;
    Screen.Model.ButtonClickHandler();
    EXPECT_EQ(Screen.Model.ButtonText, "Start run  (Free)");
}
