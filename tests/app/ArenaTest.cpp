// The arena, against the small game server for tests.
#include "cards/ItemRepository.h"
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "online/arena/ArenaRequestScreenStarter.h"
#include "online/arena/ArenaRewardsScreen.h"
#include "platform/core/WebRequest.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "screens/deckbuilder/ZoomCardView.h"
#include "screens/decklists/ListDecksElementView.h"
#include "ServerFirst.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/widgets/ButtonWithTextMesh.h"

#include <ctime>
#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;
using standin::Failure;
using Json = nlohmann::ordered_json;

namespace {

// Two kinds of helpers work here. Some go through the screens like a player; Call() and what is
// built on it speak to the server directly, to bring a run quickly to the point that a test is
// about.
class ArenaTest : protected ServerFirst, public GameFixture {
protected:
    ArenaTest() {
        IsWatched = false;
        // This needs the server already, which the order of the bases provides.
        LoginInfo::Instance()->RecordLogin("Bob", Server.TokenOf("Bob"), "2");
    }
    ~ArenaTest() override { zub::Settings::Close(); }

    void OpenArena() {
        ArenaRequestScreenStarter::Open(0);
        Wait("ArenaRequest");
    }
    bool Comes(const std::string& thing) {
        return Until([&] { return IsShown(thing); }, 30);
    }
    void Answer(const std::string& button) {
        // The box is the part before the first slash, so "Failure/Box/Buttons/Button1" waits for
        // "Failure". A name without a slash is taken whole.
        ASSERT_TRUE(Comes(button.substr(0, button.find('/')))) << button;
        Frames(20, 0.05); // its box opens
        Click(button);
    }
    static int FoilsOf(const char* card) {
        using QueltServerCore::ItemRepository;
        return ItemRepository(ItemRepository::FoilCategory).ItemQuantity(card);
    }
    // Without the game.
    void Call(const char* method, const std::string& path, const std::string& form = {}) {
        WebRequest request(method, Server.Url() + path);
        // Signed with Bob's token, so the server takes the request for one of his, though no
        // screen knows of it.
        request.SetHeader("Auth", Server.TokenOf("Bob"));
        if (!form.empty()) request.Body = form;
        const auto exchange = request.Send();
        ASSERT_TRUE(Until([&] { return exchange->IsDone(); }));
        EXPECT_EQ(exchange->Reply().Status, 200) << path;
    }
    bool WaitsInQueue(std::size_t askedBefore) {
        // The waiting screen can be open before its request has arrived, and an opponent can be
        // found only for somebody in the queue. The caller takes the count before clicking "Go",
        // or the request could be missed.
        return Until([&] { return Server.Requests("/Arena/Join").size() > askedBefore; });
    }
    void FindGame() {
        Call("get", "/Arena/Join?run=" + std::to_string(run_));
        Server.FindOpponent("Bob");
    }
    void StartRun(const std::string& format) {
        Server.OfferRun("Bob", format);
        // The number is raised first, so the first run is 1. It follows the server only while each
        // run is started here; a test that also starts one on the screen would join the wrong run
        // afterwards.
        Call("post", "/Arena/Start?run=" + std::to_string(++run_), "deckslotid=0");
        FindGame();
    }
    // What opens by itself fails in every way; then the player gets home.
    void FailAndLeave(const std::string& address, const std::string& way) {
        SCOPED_TRACE(address);
        // No number of times is given, so the failure is taken back at the end. Otherwise it could
        // meet what the test does next.
        Server.AddFailure({.Address = address, .What = Failure::Refused});
        OpenArena();
        Answer(way);
        Wait("ArenaRequest");
        KeepPicture("arena_offer");
        Answer("Question/Box/Buttons/Cancel");
        Wait("LobbyScreen");
        Server.ClearFailures();
    }
    // Finds the thing once and then clicks the place, so the later clicks need nothing to be there
    // any more.
    void ClickInHaste(const std::string& thing) { ClickInHaste(MiddleOf(Find(thing))); }
    // Looked up for each use, as a test opens the builder more than once. The screen has to be
    // open, since the handle is used unchecked.
    static DeckBuilderView& Builder() { return *platform::Find<DeckBuilderView>(); }
    void Press(const Handle<Component>& button) { Click(MiddleOf(button->Owner())); }
    // One copy of each, at close range.
    void AddCards(int count) {
        // While the wheel turns, the pool may have no first card to click.
        ASSERT_TRUE(Until([&] { return !Builder().loadingWheel->IsActive(); }));
        Frames(20, 0.05);
        Click(MiddleOf(*Builder().cardPoolRoot->Child(0)));
        Frames(20, 0.02);
        for (int card = 0; card < count; ++card) {
            // The first card is already in view, so 18 cards take 17 steps forward. The count must
            // not go beyond what can be leafed through from here.
            if (card) Press(Builder().zoomCardView->nextButton);
            Press(Builder().zoomCardView->addButton);
        }
        PressKey(Key::Escape);
        Frames(20, 0.02);
    }
    void ClickInHaste(Vector2 place) {
        // Five clicks in a row: where one request or one screen is expected, the tests then check
        // that there was only one.
        for (int i = 0; i < 5; ++i) Click(place);
    }

private:
    // The last run begun through StartRun(), and 0 before the first; FindGame() joins the queue
    // for it.
    int run_ = 0;
};

} // namespace

// Without its picture it would be a white square.
TEST_F(ArenaTest, ThePortraitIsSeenOnceItsPictureIsThere) {
    ArenaRequestScreenStarter::Open(0);
    ASSERT_TRUE(Comes("Tools/Portrait"));
    // Being shown is not enough, as the image could be visible and still have no texture.
    EXPECT_TRUE(Get<RawImage>("Tools/Portrait").Texture);
}

// With a deck of his own, and to the third defeat.
TEST_F(ArenaTest, ARunIsPlayedToItsChest) {
    OpenArena();
    ASSERT_TRUE(Comes("Offer"));
    KeepPicture("arena");
    ClickInHaste("Go");
    Wait("ListDecksMVC");
    ASSERT_TRUE(Until([] { return platform::Find<ListDecksElementView>(); }));
    Frames(20, 0.05);
    KeepPicture("arena_decks");
    ClickInHaste(Vector2(200, 500)); // the first deck
    Wait("ArenaRequest");
    for (int loss = 1; loss <= 3; ++loss) {
        ASSERT_TRUE(Comes("Offer"));
        EXPECT_EQ(Get<Label>("Go/Text").Text(), "Join queue");
        if (loss == 2) KeepPicture("arena_queue");
        const std::size_t asked = Server.Requests("/Arena/Join").size();
        ClickInHaste("Go");
        Wait("ArenaWaitingScreen");
        ASSERT_TRUE(WaitsInQueue(asked));
        Frames(60, 0.05);
        KeepPicture("arena_waiting");
        Server.FindOpponent("Bob");
        Wait("PlayScreen");
        // The losses double as the numbers of the games, because this test has the server to
        // itself. The time that passes costs Bob the game, and the third defeat leads to the chest
        // instead of back to the arena.
        Server.PassTime(loss, 10'000);
        Nav2Manager::Instance()->PopScreen();
        Wait(loss < 3 ? "ArenaRequest" : "ArenaRewards");
    }
    ASSERT_TRUE(Comes("Continue"));
    Frames(20, 0.05);
    KeepPicture("arena_chest");
    // Taken before the chest is emptied, so the check does not depend on what the player had
    // already.
    const int before = FoilsOf("steel_golem");
    ClickInHaste("Continue");
    Wait("ArenaRequest");
    EXPECT_EQ(FoilsOf("steel_golem"), before + 1);
    EXPECT_EQ(Server.AccountOf("Bob").Foils.at("steel_golem"), 1);
    EXPECT_EQ(Server.Requests("/Arena/Start").size(), 1u);
    // One start and one chest redeemed, although "Go" and "Continue" were clicked five times each.
    EXPECT_EQ(Server.Requests("RedeemChest").size(), 1u);
}

TEST_F(ArenaTest, ChestsShowWhatTheyHold) {
    const auto open = [&](const char* items) {
        // A refusal with status 200 and a text of its own serves as a made-up answer: the game
        // takes it for a normal chest. The & in its id is there for the last check of the test.
        Server.AddFailure({.Address = "/chest",
                           .What = Failure::Refused,
                           .Times = 1,
                           .Status = 200,
                           .Sentence = R"({"chestId": "a&b", "items": [)" + std::string(items) + "]}"});
        ArenaRewardsScreen::ShowReward("/chest");
        Wait("ArenaRewards");
        ASSERT_TRUE(Comes("Continue"));
        Frames(3, 0.05);
    };
    open("");
    PressKey(Key::Return);
    ASSERT_TRUE(Comes("Leave")); // there is no such chest at the server
    PressKey(Key::Escape);
    Wait("LobbyScreen");

    // One duplicate, the same foil twice, a battleboard and an item with nothing but an itemType.
    // The last must not stop the others from being shown.
    open(
        R"({"itemType": 0, "qty": 50, "duplicateCard": "steel_golem"}, {"itemType": 2, "itemId": "gold_dragon", "qty": 1},
            {"itemType": 3, "itemId": "wild2", "qty": 1}, {"itemType": 2, "itemId": "gold_dragon", "qty": 1},
            {"itemType": 77})");
    Frames(40, 0.05);
    KeepPicture("arena_duplicate");
    Click(Vector2(640, 450)); // the foil in the middle
    ASSERT_TRUE(Comes("Large"));
    Frames(10, 0.05);
    KeepPicture("arena_foil");
    Click(Vector2(100, 100));
    EXPECT_FALSE(IsShown("Large"));
    // The server does not know this chest and would refuse it, as it did above, so this answer
    // stands for its consent.
    Server.AddFailure(
        {.Address = "RedeemChest", .What = Failure::Refused, .Times = 1, .Status = 200, .Sentence = "{}"});
    Click("Continue");
    Wait("LobbyScreen");
    // Both copies count, though they came as two items of one each.
    EXPECT_EQ(FoilsOf("gold_dragon"), 2);
    // Sent as it is, the & would end the value and begin another parameter, and the server would
    // look for chest "a".
    EXPECT_THAT(Server.Requests("RedeemChest").back().Target, testing::HasSubstr("a%26b"));
}

// For gems, and with a deck of the cards that are dealt to him.
TEST_F(ArenaTest, ADeckIsBuiltForTheArena) {
    Server.OfferRun("Bob", "ExtendedSealConstructed", 5);
    OpenArena();
    ASSERT_TRUE(Comes("Offer"));
    KeepPicture("arena_sealed");
    Click("Go");
    ASSERT_TRUE(Comes("Message"));
    // Without a deck, "Go" only explains what is missing; no run may be started yet.
    EXPECT_EQ(Server.Requests("/Arena/Start").size(), 0u);
    Frames(10, 0.05);
    Click("Message/Box/Buttons/Button1");
    Wait("ArenaRequest");
    ASSERT_TRUE(Comes("Offer"));

    ClickInHaste("Deck");
    Wait("Deckbuilder2");
    AddCards(18);
    Click("Exit");
    Frames(20, 0.05);
    KeepPicture("arena_builder");
    // Escape closes the question about leaving and stays in the builder, so the 18 cards are kept.
    PressKey(Key::Escape);
    Frames(20, 0.05);
    // The next page offers other cards, so the 12 that follow are no second copies of the first
    // 18.
    Press(Builder().nextPageBtn);
    AddCards(12);
    Server.AddFailure({.Address = "SaveDeck", .What = Failure::Refused, .Times = 1});
    ClickInHaste("Exit");
    Wait("DoNetworkScreen2");
    ASSERT_TRUE(Comes("Message"));
    Frames(10, 0.05);
    Click("Message/Box/Buttons/Button1");
    Wait("Deckbuilder2");
    // 18 and 12 cards: a save that was refused must bring the player back with the whole deck.
    ASSERT_TRUE(Until([&] { return Builder().deckTotalQtyText->Text() == "30"; }));
    Frames(20, 0.05);
    Click("Save");
    Wait("ArenaRequest");
    ASSERT_TRUE(Comes("Offer"));
    ClickInHaste("Go");
    ASSERT_TRUE(Until([&] { return Get<Label>("Go/Text").Text() == "Join queue"; }));
    EXPECT_EQ(Server.AccountOf("Bob").Gems, 30);
    EXPECT_EQ(Server.Requests("/Arena/Start").size(), 1u);
    // "Go" becomes "Join queue" under the same mouse. The rest of the five clicks must not put the
    // player into the queue at once.
    EXPECT_EQ(Server.Requests("/Arena/Join").size(), 0u);
    Frames(20, 0.05);
    Click("Deck");
    Wait("Deckbuilder2");
    Frames(20, 0.05);
    KeepPicture("arena_view_deck");
    PressKey(Key::Escape);
    Wait("ArenaRequest");
    ASSERT_TRUE(Comes("Offer"));
    Click("Go");
    Wait("ArenaWaitingScreen");
    // Zero will do here, since it was just checked that nobody had asked to join.
    ASSERT_TRUE(WaitsInQueue(0));
    Server.FindOpponent("Bob");
    Wait("PlayScreen");
}

TEST_F(ArenaTest, WhatCannotBeOpenedLetsThePlayerGo) {
    StartRun("GloamDraft");
    FailAndLeave("LoadDraftMoves", "Message/Box/Buttons/Button1");
    StartRun("Constructed");
    FailAndLeave("/Game/ListMoves", "Message/Box/Buttons/Button1");
    // The draft has taken game 1, and StartRun() has already found game 2. Only 3 and 4 still need
    // an opponent, and with the third defeat the chest opens by itself.
    for (int game = 2; game <= 4; ++game) {
        if (game > 2) FindGame();
        Server.PassTime(game, 10'000);
    }
    FailAndLeave("/Arena/Chest", "Message/Box/Buttons/Button2");
}

TEST_F(ArenaTest, NothingThatFailsKeepsThePlayer) {
    for (const Failure::Kind kind : {Failure::Refused, Failure::Dropped, Failure::Rubbish}) {
        Server.AddFailure({.Address = "/Arena/Index", .What = kind, .Times = 1});
        OpenArena();
        Answer("Failure/Box/Buttons/Button1");
        ASSERT_TRUE(Comes("Offer"));
        // After a failed check the same button repeats it, and its text says so. Times = 1 lets
        // the second try succeed.
        EXPECT_EQ(Get<Label>("Go/Text").Text(), "Try again");
        KeepPicture("arena_retry");
        Click("Go");
        ASSERT_TRUE(Until([&] { return Get<Label>("Go/Text").Text() == "Start run  (Free)"; }));
        PressKey(Key::Escape);
        Wait("LobbyScreen");
    }
    Server.AddFailure({.Address = "/Arena/Index", .What = Failure::Refused, .Times = 1, .Status = 401});
    OpenArena();
    Answer("Failure/Box/Buttons/Button1");
    Wait("LoginTest3");
    PressKey(Key::Escape);
    Wait("LobbyScreen");
    // The 401 ended in the login screen, which was left without signing in, so Bob is signed in
    // again for what follows.
    LoginInfo::Instance()->RecordLogin("Bob", Server.TokenOf("Bob"), "2");

    Server.OfferRun("Bob", "GloamDraft", 1);
    OpenArena();
    ASSERT_TRUE(Comes("Offer"));
    Server.AddFailure({.Address = "/Arena/Start",
                       .What = Failure::Refused,
                       .Times = 1,
                       .Sentence = R"({"Result": "CantAfford", "Error": "Too few gems."})"});
    Click("Go");
    ASSERT_TRUE(Comes("Question"));
    Frames(10, 0.05);
    KeepPicture("arena_refused");
    Answer("Question/Box/Buttons/Go");
    // Both boxes have to be gone before the next click, or it would hit them and not "Go".
    ASSERT_TRUE(Until([&] { return !IsShown("Question") && !IsShown("Waiting"); }));
    Click("Go");
    ASSERT_TRUE(Until([&] { return Get<Label>("Go/Text").Text() == "Join queue"; }));
    Frames(20, 0.05);
    Server.AddFailure({.Address = "/Arena/Join", .What = Failure::Refused, .Times = 1});
    Click("Go");
    Wait("ArenaWaitingScreen");
    Answer("Message/Box/Buttons/Button1");
    Wait("ArenaRequest");
    ASSERT_TRUE(Comes("Offer"));
    for (const bool hasJoined : {false, true}) {
        const std::size_t asked = Server.Requests("/Arena/Join").size();
        Click("Go");
        Wait("ArenaWaitingScreen");
        // The first round leaves at once, perhaps before the request has arrived; the second waits
        // until the server has it. For false the || skips the wait altogether.
        ASSERT_TRUE(!hasJoined || WaitsInQueue(asked));
        PressKey(Key::Escape);
        // A second Escape in haste must not go on from the arena to the lobby, which the wait
        // below would notice.
        PressKey(Key::Escape);
        Wait("ArenaRequest");
        ASSERT_TRUE(Comes("Offer"));
        Frames(20, 0.05);
    }
    PressKey(Key::Escape);
    Wait("LobbyScreen");
}

TEST_F(ArenaTest, WhoeverIsTiredOfWaitingLeaves) {
    StartRun("Constructed"); // its game would open by itself
    Server.AddFailure({.Address = "/Arena/Index", .What = Failure::Late, .Seconds = 4});
    for (const bool byKey : {true, false}) {
        SCOPED_TRACE(byKey);
        const std::size_t asked = Server.Requests("/Arena/Index").size();
        OpenArena();
        // Only when the request is on its way does leaving early mean that an answer comes later.
        ASSERT_TRUE(Until([&] { return Server.Requests("/Arena/Index").size() > asked; }));
        Frames(20, 0.05); // the box opens
        KeepPicture("arena_silent");
        // Found before the loop, as the button may be gone at the second click.
        const Vector2 back = MiddleOf(Find("Waiting/Box/Buttons/Cancel"));
        for (int i = 0; i < 2; ++i) byKey ? PressKey(Key::Escape) : Click(back);
        Wait("LobbyScreen");
    }
    const auto isElsewhere = [] { return Nav2Manager::Instance()->TopItem().Name != "LobbyScreen"; };
    // The answer is 4 seconds late and the watch lasts 5, so it arrives while the lobby is being
    // observed. The check holds only if the lobby stays on top for the whole time.
    EXPECT_FALSE(Until(isElsewhere, 5)) << "the late answer";
}

TEST_F(ArenaTest, RulesThatGoTooFarAreAFailedCheck) {
    const std::string pool = R"(function getPool() return deck.Expansions('coreset').X(1) end )";
    // The flag says whether the builder opens. In the first three only the check of the deck
    // fails: it loops for ever while making long strings, tries endless ways to match a pattern
    // without a "b", or reads from nothing. In the last two there is no pool to build from: one
    // adds it to itself 40 times, the other does not parse.
    const std::pair<std::string, bool> known[] = {
        {pool + "function checkDeck() while true do local s = ('a'):rep(1e7) end end", true},
        {pool + "function checkDeck() return ('a'):rep(100):find(('a*'):rep(20) .. 'b') end", true},
        {pool + "function checkDeck() return nothing.at.all end", true},
        {"function getPool() local p = deck for i = 1, 40 do p = p.Add(p) end return p end", false},
        {"function getPool(", false}};
    for (const auto& [rules, opens] : known) {
        SCOPED_TRACE(rules);
        Server.OfferRun("Bob", "ExtendedConstructed");
        // Written by the library, so quotes in the rules are escaped. The list of items is an
        // explicit array, because empty braces would not become one.
        const Json deck = {{"deckValidationRules", rules}, {"deck", {{"Items", Json::array()}}}};
        Server.AddFailure({.Address = "/Arena/Deck",
                           .What = Failure::Refused,
                           .Times = 1,
                           .Status = 200,
                           .Sentence = deck.dump()});
        OpenArena();
        ASSERT_TRUE(Comes("Offer"));
        // Processor time, not time on the wall: a script that keeps computing in the background
        // after it was given up would be counted, too.
        const std::clock_t start = std::clock();
        Click("Deck");
        if (opens) {
            Wait("Deckbuilder2");
            AddCards(2);
            Press(Builder().exitBtn);
            Frames(20, 0.05);
            KeepPicture("arena_rules");
            Press(Builder().infoPopupTMP->_button2);
            Wait("ArenaRequest");
        } else {
            Answer("Question/Box/Buttons/Go");
        }
        // All threads, with what reads the pictures; not what else the machine does.
        EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 8);
        // Escape goes to the topmost box first, so the boxes have to be gone before it can lead to
        // the lobby.
        ASSERT_TRUE(Until([&] { return IsShown("Offer") && !IsShown("Question") && !IsShown("Waiting"); }));
        PressKey(Key::Escape);
        Wait("LobbyScreen");
    }
}
