// Drafts against other players, on their board and on the way to it.
#include "client/LoginInfo.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Settings.h"
#include "gamecontrol/IOnlineBoard.h"
#include "GameFixture.h"
#include "online/gloamdraft/board/DraftCardController.h"
#include "online/gloamdraft/board/DraftViewController.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/Folders.h"
#include "platform/core/WebRequest.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <future>
#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// The token of a second player, whose program this is. It has no server of its own.
constexpr const char* BobsToken = "QUELT_TEST_BOB";

// The token decides the role: with it this program is Bob and owns no server, without it the
// program is Ann and runs the server for both. OnlineDraftTest names this base before GameFixture,
// so the server is built before the game and destroyed after it.
class ServerOfBoth {
protected:
    // The using-declaration makes Server public here, so that it can be reached through the Own
    // pointer.
    struct Running : ServerFirst {
        using ServerFirst::Server;
    };
    // Has to be declared before Own, whose initializer reads it, because members are initialized
    // in the order of declaration. Null in the program that plays Ann.
    const char* const Bob = std::getenv(BobsToken);
    const std::unique_ptr<Running> Own = Bob ? nullptr : std::make_unique<Running>();
};

class OnlineDraftTest : protected ServerOfBoth, public GameFixture {
protected:
    // Bob's program cannot ask a server object for his token, so it takes the one that runBob
    // passed in the environment.
    OnlineDraftTest() {
        IsWatched = false;
        if (Bob)
            LoginInfo::Instance()->RecordLogin("Bob", Bob, "2");
        else
            LoginInfo::Instance()->RecordLogin("Ann", Server().TokenOf("Ann"), "1");
    }
    ~OnlineDraftTest() override { zub::Settings::Close(); }

    // Must not be called in Bob's program, where Own is null. The test with two programs therefore
    // asks for Bob first.
    StandIn& Server() { return Own->Server; }
    nlohmann::json State(int draft) { return nlohmann::json::parse(Server().StateOf(draft)); }
    // Names run from the bottom screen to the top one, and each is followed by a space, which is
    // why the expected texts end with one.
    static std::string Stack() {
        std::string names;
        for (const auto& item : Nav2Manager::Instance()->Stack()) names += item.Name + " ";
        return names;
    }

    // What Bob does without a board.
    void DoAsBob(const std::string& call, const std::string& form) {
        // Goes straight to the server with Bob's token, while the game in this program stays
        // signed in as Ann. The form has to be URL-encoded already. A failed ASSERT ends only this
        // helper, not the test that called it.
        WebRequest request("post", Server().Url() + call);
        request.SetHeader("Auth", Server().TokenOf("Bob"));
        request.Body = form;
        bool isDone = false;
        request.Send([&](const WebReply& reply) { isDone = reply.IsSuccess(); });
        ASSERT_TRUE(Until([&] { return isDone; }));
    }
    // A running draft in real time opens by itself.
    void OpenDraft() {
        draft = Server().StartDraft("Ann", "Bob");
        PlayOnlineScreenStarter::Open(0);
        Wait("DraftBoard2");
        ASSERT_TRUE(Until([&] { return IsShown("Pick"); }));
    }
    std::string Task() { return Get<TextMesh>("Task").Text(); }
    // All picks that have reached the server.
    std::size_t Picks() { return Server().Requests("AddMove").size(); }

    DraftViewController& View() { return *platform::Find<DraftViewController>(); }
    // Counts as 0 while no draft board exists, so it can be polled while screens change.
    std::size_t DeckSize() {
        const auto view = platform::Find<DraftViewController>();
        return view ? view->cards->DeckIds().size() : 0;
    }
    // Takes what lies on the left whenever something can be taken, until something else is so.
    template <class Condition>
    bool PickUntil(Condition condition) {
        // Each round does one step at most and then reports false, so the board can react before
        // the next look. The limit of 100 is given because many picks may be needed.
        return Until(
            [&] {
                // Comes before the look for the board, since the condition may become true just
                // when the board is gone, as when PlayScreen follows the draft.
                if (condition()) return true;
                // Select goes through View(), which dereferences the controller without a check.
                if (!platform::Find<DraftViewController>()) return false;
                // Selecting sends nothing yet. A finished choice has to be taken first, or the
                // next round would click the same cards again.
                if (IsShown("Take"))
                    Click("Take");
                else if (IsShown("Pick"))
                    for (int card : {0, 1}) Select(card);
                return false;
            },
            100);
    }
    void Select(int card) { Click(PixelOf(View().cards->myHand->elements().at(card))); }
    bool PickCards(std::size_t count) {
        // At least, not exactly: one pick can add two cards. In the test of the clock the deck
        // grows from 1 to 3, so an exact count could be jumped over.
        return PickUntil([&] { return DeckSize() >= count; });
    }

    // Number of the draft that OpenDraft started, 0 before that.
    int draft = 0;
};

// The second program is this same test once more. It is closed in the middle, and comes back.
TEST_F(OnlineDraftTest, TwoProgramsDraftToTheGameThatFollows) {
    // Runs this test program as a child and blocks until it ends. The token in its environment
    // makes the child play Bob; without it the child would start a server and a Bob of its own.
    // The result is empty on success, otherwise everything the child printed.
    const auto runBob = [&](const std::string& settings) {
        // A new folder for each run, so the Bob who comes back finds nothing that the first run
        // stored there and must get his draft from the server. The log lies in it too and is read
        // before the folder goes out of scope.
        const TemporaryFolder data;
        const std::string log = (data.Path() / "log").string();
        // Without the shares of tests that this program was given.
        const int status =
            std::system(("env -u GTEST_TOTAL_SHARDS -u GTEST_SHARD_INDEX QUELT_DATA='" +
                         data.Path().string() + "' " + BobsToken + "='" + Server().TokenOf("Bob") + "' " +
                         settings + " '" + (Folders::Program() / "test_app").string() +
                         "' --gtest_filter='OnlineDraftTest.TwoPrograms*' >'" + log + "' 2>&1")
                            .c_str());
        std::ifstream printed(log);
        return status == 0 ? "" : std::string(std::istreambuf_iterator<char>(printed), {});
    };
    // A future from std::async waits in its destructor. Even if an assertion ends the test early,
    // Bob's program is finished before runBob and the server go away.
    std::future<std::string> bob;
    if (!Bob) {
        // With .Chance and without .Times these failures may strike throughout the draft, which
        // has to reach its game all the same.
        for (const Failure::Kind kind : {Failure::Dropped, Failure::Lost})
            Server().AddFailure({.Address = "AddMove", .What = kind, .Chance = 0.05});
        for (const Failure::Kind kind : {Failure::MessageDropped, Failure::MessageTwice, Failure::MessageCut})
            Server().AddFailure({.Address = "-gloamdraft-", .What = kind, .Chance = 0.05});
        // Needs its own thread, because std::system blocks while Ann has to play here. The second
        // run starts only if the first one, which leaves in the middle, succeeded.
        bob = std::async(std::launch::async, [&] {
            const std::string error = runBob("QUELT_TEST_LEAVES=1");
            return error.empty() ? runBob("") : error;
        });
    }

    // Only whether the variable is set counts, not its value.
    const bool leaves = std::getenv("QUELT_TEST_LEAVES");
    PlayOnlineScreenStarter::Open(0);
    // The Bob who comes back skips this: his draft is still running and has to open from the hub
    // without a new request.
    if (!Bob || leaves) {
        Wait("PlayOnline2");
        Click("NewGame");
        Wait("StartWsGame");
        Click("GloamDraft/Now");
    }
    // By itself, since it runs in real time.
    Wait("DraftBoard2");
    if (leaves) {
        // Returning here ends the child with a passed test, thus with status 0, which runBob needs
        // before it lets Bob return.
        ASSERT_TRUE(PickCards(4));
        return;
    }
    // EXPECT rather than ASSERT, so that after a failure Ann still gets to bob.get() and shows
    // what Bob's program printed.
    EXPECT_TRUE(PickUntil([] { return Nav2Manager::Instance()->TopItem().Name == "PlayScreen"; }));
    Wait("PlayScreen");
    EXPECT_TRUE(
        Until([&] { return Board().GameDetails() && !platform::Find<IOnlineBoard>()->GetGameId().empty(); }));
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
    if (!Bob) {
        EXPECT_EQ(bob.get(), "");
    }
}

TEST_F(OnlineDraftTest, TheClockPicksAndTheEndIsTold) {
    OpenDraft();
    // Nothing has been selected, so the card that the deck gains is one the clock picked.
    Server().PassTime(draft, 40);
    ASSERT_TRUE(
        Until([&] { return IsShown("MissedTurns") && Task() == "Select two cards to add to your deck"; }));
    EXPECT_EQ(DeckSize(), 1u);
    KeepPicture("draft_missed");

    // A complete choice is sent when the time is up.
    Frames(20, 0.05);
    Select(0);
    Select(2);
    // Zero also covers the missed turn: its card arrived without an AddMove from this program.
    // "Take" is not clicked here, so the one request seen below is sent by the board itself.
    EXPECT_EQ(Picks(), 0u);
    Server().PassTime(draft, 38);
    EXPECT_TRUE(Until([&] { return Picks() == 1 && Task() == "Waiting for the opponent"; }));
    EXPECT_EQ(DeckSize(), 3u);

    DoAsBob("/GloamDraft/Concede", "draftid=" + std::to_string(draft));
    ASSERT_TRUE(Until([&] { return IsShown("End"); }));
    EXPECT_EQ(Get<TextMesh>("EndMessage").PlainText(), "You have won!\n Your opponent conceded");
    KeepPicture("draft_won");
    Frames(10, 0.05);
    Click("EndGame");
    Wait("PlayOnline2");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 ");
}

TEST_F(OnlineDraftTest, AConcessionThatFailsLeadsBackToTheDraft) {
    OpenDraft();
    ASSERT_TRUE(PickUntil([&] { return Picks() == 1; }));
    // Strikes once, so the first concession fails and the second one goes through.
    Server().AddFailure({.Address = "Concede", .What = Failure::Refused, .Times = 1});
    const auto concede = [&] {
        Frames(20, 0.05);
        PressKey(Key::Escape);
        Frames(10, 0.05);
        Click("Question/Box/Buttons/Button1");
        Wait("DoNetworkScreen");
    };
    concede();
    // Two messages: what the server says, and what has failed.
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(Until([&] { return IsShown("Message"); }));
        Frames(10, 0.05);
        PressKey(Key::Return);
    }
    // The board is opened anew, and the one card picked before the failure has to be in the deck
    // again.
    Wait("DraftBoard2");
    ASSERT_TRUE(Until([&] { return DeckSize() == 1 && Task() == "Waiting for the opponent"; }));
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 DraftBoard2 ");
    concede();
    Wait("PlayOnline2");
    // Asks the server's own record, since the hub alone would not prove that the concession
    // arrived.
    EXPECT_EQ(State(draft).at("status"), 4);
}

TEST_F(OnlineDraftTest, WhoIsForgottenSignsInToGoOn) {
    OpenDraft();
    // The test sends nothing itself; the 401 meets the next draft request that the board makes.
    const auto goOn = [&] {
        Server().AddFailure({.Address = "/GloamDraft/", .What = Failure::Refused, .Times = 1, .Status = 401});
        ASSERT_TRUE(Until([&] { return IsShown("End"); }));
        Frames(10, 0.05);
        PressKey(Key::Return);
        Wait("LoginTest3");
    };
    goOn();
    Click("User");
    Type("Ann");
    Click("Password");
    Type("lamplight");
    PressKey(Key::Return);
    Wait("DraftBoard2");
    ASSERT_TRUE(Until([&] { return IsShown("Pick"); }));
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 DraftBoard2 ");

    // This time the sign-in is cancelled, which has to lead to the hub and not back to the board.
    goOn();
    PressKey(Key::Escape);
    Wait("PlayOnline2");
}

TEST_F(OnlineDraftTest, OneDraftByTurnsLeadsToTheNext) {
    // The encoded part reads {"gametype":"gloamdraft"}.
    DoAsBob("/NewMatch/Challenge", "opponent=Ann&mmdata=%7B%22gametype%22%3A%22gloamdraft%22%7D");
    PlayOnlineScreenStarter::Open(0);
    Wait("PlayOnline2");
    ASSERT_TRUE(Until([&] { return IsShown("Bob"); }));
    Frames(10, 0.05);
    Click("Bob");
    Frames(20, 0.05);
    Click("Accept");
    Wait("DoNetworkScreen2");
    Wait("PlayOnline2");
    ASSERT_TRUE(Until([&] { return IsShown("Bob"); }));
    Frames(10, 0.05);
    KeepPicture("hub_draft");
    // Started while the hub is already open, so "NextGame" has a second draft to lead to once Ann
    // must wait for Bob.
    const int other = Server().StartDraft("Ann", "Cora", true);
    Click("Bob");
    Wait("DraftBoard2");
    ASSERT_TRUE(PickUntil([&] { return IsShown("NextGame"); }));
    KeepPicture("draft_next");
    Click("NextGame");
    // Both drafts use DraftBoard2, so waiting for the screen's name would prove nothing. The
    // opponent's name shows that the board has changed, and the controller is looked for first
    // because it may be missing in between.
    ASSERT_TRUE(Until(
        [&] { return platform::Find<DraftViewController>() && Get<TextMesh>("OppName").Text() == "Cora"; }));
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 DraftBoard2 ");
    // Counted over both drafts: one pick against Bob and one against Cora. The next line checks
    // that Cora's draft was really addressed.
    EXPECT_TRUE(PickUntil([&] { return Picks() == 2; }));
    EXPECT_EQ(Server().Requests("draftid=" + std::to_string(other)).size() > 0, true);

    ASSERT_TRUE(Until([&] { return IsShown("NextGame"); }));
    Server().AddFailure({.Address = "/Game/NextGame", .What = Failure::Refused, .Times = 1, .Status = 401});
    Click("NextGame");
    ASSERT_TRUE(Until([&] { return IsShown("Message"); }));
    Frames(20, 0.05);
    PressKey(Key::Return); // "Sign in"
    Wait("LoginTest3");
    // No click before typing: the name field must have the focus already, and Tab must lead to the
    // password.
    Type("Ann");
    PressKey(Key::Tab);
    Type("lamplight");
    PressKey(Key::Return);
    Wait("DraftBoard2");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 DraftBoard2 ");
}

} // namespace
