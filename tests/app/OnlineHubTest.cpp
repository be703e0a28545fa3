// Everything that leads to a game against another player, against the small game server for tests.
#include "client/LoginInfo.h"
#include "engine/Scenario.h"
#include "foundation/Settings.h"
#include "gamecontrol/IOnlineBoard.h"
#include "GameFixture.h"
#include "net/notifications/ZubNotificationAlert.h"
#include "online/hub/PlayOnlineNet.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/queue/RealtimeQueueScreenStarter.h"
#include "online/queue/RtQueueMan.h"
#include "platform/core/WebRequest.h"
#include "platform/ui/InputField.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "screens/deckbuilder/DeckBuilderStart.h"
#include "ServerFirst.h"

#include <nlohmann/json.hpp>

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// ServerFirst is the first base, so the server exists before the game is built and before the
// constructor asks it for Ann's token, and it is destroyed after the game. Most tests set up games
// on the server, let another player act through Elsewhere, and then compare the stack of screens
// with what should be left of it.
class OnlineHubTest : protected ServerFirst, public GameFixture {
protected:
    OnlineHubTest() { SignIn("Ann", "1"); }
    ~OnlineHubTest() override { zub::Settings::Close(); }

    // Replaces only the recorded login; open screens stay as they are. A test that turns from Ann
    // into Bob therefore has to refresh the hub afterwards.
    void SignIn(const char* name, const char* id) {
        LoginInfo::Instance()->RecordLogin(name, Server.TokenOf(name), id);
    }
    void OpenHub() {
        // Waits until the wheel is gone, thus until loading is over, and then half a second more
        // (10 frames of 0.05). Tests in which a failure or a running game comes up instead open
        // the hub themselves.
        PlayOnlineScreenStarter::Open(0);
        Wait("PlayOnline2");
        ASSERT_TRUE(Until([&] { return !IsShown("Wheel"); }));
        Frames(10, 0.05);
    }
    // Another player does this at the same time.
    void Elsewhere(const char* player, const std::string& call, const std::string& form) {
        // Does not wait and ignores the reply, so a call that fails shows only when the test later
        // waits in vain for its effect.
        WebRequest request("post", Server.Url() + call);
        request.SetHeader("Auth", Server.TokenOf(player));
        request.Body = form;
        request.Send([](const WebReply&) {});
    }
    // Finds Ann both in the queue for Random30 and after her quick match. She has to be in the
    // queue for a match to come of it.
    void BobWantsToPlay() { Elsewhere("Bob", "/newmatch/JoinRealTimeQueue3", "mmdata=Random30"); }

    void BeginADeck() {
        // The script offers three cards and its checkDeck returns new results without looking at
        // the deck. What remains open is a deck with a single card that has not been saved, on
        // which the questions about leaving depend.
        DeckBuilderStart::Open({}, "Mine", 3, {},
                               "function checkDeck(deck) return newResults() end "
                               "function getPool() return deck.Expansions('coreset').Take(3) end",
                               DeckBuilderMode::Online);
        ASSERT_TRUE(Until([&] { return IsShown("Angel of the Gate"); }));
        Frames(20, 0.05);
        Click("Cards/Angel of the Gate");
        Frames(10, 0.05);
        Click("Add");
        PressKey(Key::Escape);
    }
    void ClickNoticeOf(int game) {
        // The number is sent as text: game 5 gives {"gameid": "5"}.
        const std::string extra = R"({"gameid": ")" + std::to_string(game) + R"("})";
        // Sends again on each look until the notice has reached somebody, because Ann's connection
        // for notices may not be open yet.
        ASSERT_TRUE(Until([&] { return Server.Notify("Ann", "It is your turn.", extra) > 0; }));
        ASSERT_TRUE(Until([] { return bool(platform::Find<ZubNotificationAlert>()); }));
        // A full second (10 frames of 0.1) for the notice to come to rest, since the click goes to
        // the place where its box is at that moment.
        Frames(10, 0.1);
        Click(MiddleOf(*platform::Find<ZubNotificationAlert>()->Owner().Child("Box")));
    }

    static std::string Stack() {
        std::string names;
        for (const auto& item : Nav2Manager::Instance()->Stack()) names += item.Name + " ";
        return names;
    }
    // Opponents and titles of the list.
    std::vector<std::string> Games() {
        // A slot without rows adds nothing. A row reads like "Bob: Random 30", and a place in the
        // queue has "In Queue" where the opponent would be.
        std::vector<std::string> games;
        for (const Handle<Object>& slot : Find("Games/Slots").Children())
            for (const Handle<Object>& row : slot->Children())
                games.push_back(row->Child("Name")->Need<Label>().Text() + ": " +
                                row->Child("Type")->Need<Label>().Text());
        return games;
    }
    // The whole list has to match, order included; {} asks for a visible but empty list. When time
    // runs out, the comma operator first records what was really listed and then yields false, so
    // the caller's own check fails as well.
    bool Lists(const std::vector<std::string>& games) {
        return Until([&] { return IsShown("Games") && Games() == games; }) ||
               (ADD_FAILURE() << testing::PrintToString(Games()), false);
    }
    std::string Told() {
        // EXPECT, because ASSERT cannot be used in a function that returns a value.
        EXPECT_TRUE(Until([&] { return IsShown("Message"); }));
        Frames(20, 0.05);
        return Get<TextMesh>("Message/Box/Text/Words").PlainText();
    }
};

TEST_F(OnlineHubTest, AQuickMatchOpensByItselfOnce) {
    OpenHub();
    KeepPicture("hub_empty");
    Click("QuickMatch");
    Wait("ListDecksMVC");
    ASSERT_TRUE(Until([&] { return IsShown("NoDeck"); }));
    Frames(10, 0.05);
    Click("NoDeck");
    Wait("PlayOnline2");
    EXPECT_TRUE(Lists({"In Queue: QuickMatch"}));
    KeepPicture("hub_queue");
    // Only after the queue is seen in the list, so that the match is found while Ann is looking at
    // the hub.
    BobWantsToPlay();
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
    // The stack shows one board, and the single request for the moves shows that the game was not
    // loaded a second time behind it.
    EXPECT_EQ(Server.Requests("ListMoves").size(), 1u);
}

TEST_F(OnlineHubTest, AGameThatIsAskedForTwiceOpensOnce) {
    const int game = Server.StartGame("Ann", "Bob", {.IsAsync = true});
    OpenHub();
    // No frame passes between the two calls, so the second one comes while the first is still
    // opening the game. Opened in this way, the game takes the place of the hub, which is missing
    // from the stack below.
    for (int i = 0; i < 2; ++i) PlayOnlineScreenStarter::OpenOnlineGame(game, 1);
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayScreen ");
}

TEST_F(OnlineHubTest, AGameWithClocksTakesThePlaceOfOneThatIsBeingOpened) {
    const int slow = Server.StartGame("Ann", "Bob", {.IsAsync = true});
    OpenHub();
    // Again without a frame in between: the game by turns is still being opened when the one with
    // clocks arrives.
    PlayOnlineNet().StartGame(slow);
    PlayOnlineNet().ResumeGame(Server.StartGame("Ann", "Bob"));
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
    // The server numbers its games in sequence, so the one started second is slow + 1.
    EXPECT_EQ(platform::Find<IOnlineBoard>()->GetGameId(), std::to_string(slow + 1));
}

TEST_F(OnlineHubTest, AMatchWaitsForAHalfBuiltDeck) {
    BeginADeck();
    // Joins without the queue's own screen, so the deck builder stays on top when the match is
    // found.
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, {}, 0);
    BobWantsToPlay();
    ASSERT_TRUE(Until([&] { return IsShown("Question"); }));
    Frames(20, 0.05);
    KeepPicture("match_over_deck");
    // Escape puts the match off but does not give it up: it remains to be clicked as "Found".
    PressKey(Key::Escape);
    Frames(20, 0.05);
    KeepPicture("match_waits");
    // The three clicks must neither leave the deck nor pile up questions; the stack is still the
    // same and one answer is enough.
    for (int i = 0; i < 3; ++i) Click("Found"); // in haste
    Frames(20, 0.05);
    EXPECT_EQ(Stack(), "Start LobbyScreen Deckbuilder2 ");
    Click("Question/Box/Buttons/Button1"); // saves first
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
    // The deck was never saved by hand, so the one the server now has comes from the answer to the
    // question.
    EXPECT_EQ(Server.DecksOf("Ann").size(), 1u);
}

// A match that is found there would take the deck along, and could not ask.
TEST_F(OnlineHubTest, ANoticeAsksBeforeItsGameCoversADeck) {
    const int game = Server.StartGame("Ann", "Bob", {.IsAsync = true});
    BeginADeck();
    ClickNoticeOf(game);
    ASSERT_TRUE(Until([&] { return IsShown("Question"); }));
    Frames(20, 0.05);
    KeepPicture("notice_over_deck");
    // Goes on without saving. Unlike a match, the game from a notice is laid over the deck
    // builder, which stays in the stack.
    Click("Question/Box/Buttons/Button2");
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen Deckbuilder2 PlayScreen ");
    Nav2Manager::Instance()->PopScreen();
    Wait("Deckbuilder2");
    // The single card from BeginADeck must still be there after the return.
    ASSERT_TRUE(Until([&] { return IsShown("Total") && Get<Label>("Total").Text() == "1"; }));
}

TEST_F(OnlineHubTest, ANoticeAsksNothingOverADraftThatGoesOn) {
    const int game = Server.StartGame("Ann", "Bob", {.IsAsync = true});
    Click("Computer");
    Wait("VSAITest");
    Click("GloamDraft");
    Wait("DraftBoard2");
    Frames(40, 0.05);
    // ClickNoticeOf is followed directly by the wait for the board: a question would keep
    // PlayScreen from opening. The draft stays below the game, so nothing is lost that would need
    // one.
    ClickNoticeOf(game);
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen VSAITest DraftBoard2 PlayScreen ");
}

TEST_F(OnlineHubTest, AMatchLeavesTheGameAgainstTheComputerAsItIs) {
    PlayTheComputer();
    Click("MulliganDone");
    ASSERT_TRUE(WaitForQuestion());
    // Taken while the game waits for an answer, so the description is of a state at rest that can
    // be compared after resuming.
    const auto left = QueltServerCore::DescribeState(Board().State());
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, {}, 0);
    BobWantsToPlay();
    Wait("PlayOnline2");
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
    // The online game must really be loaded before it is left, or it could not have disturbed the
    // saved one.
    ASSERT_TRUE(Until([&] { return Board().GameDetails() != nullptr; }));
    Frames(20, 0.05);
    Click("MenuButton");
    Frames(20, 0.05);
    Click("ToLobby");
    Wait("LobbyScreen");
    Click("Computer");
    Frames(20, 0.05);
    Click("Message/Box/Buttons/Button1");
    Wait("PlayScreen");
    ASSERT_TRUE(WaitForQuestion());
    EXPECT_EQ(QueltServerCore::DescribeState(Board().State()), left);
}

TEST_F(OnlineHubTest, AMatchTakesNobodyAwayFromARunningClock) {
    const int game = Server.StartGame("Ann", "Cora");
    // False while there is no online board, so it can be polled while one game gives way to
    // another.
    const auto plays = [](int id) {
        const auto board = platform::Find<IOnlineBoard>();
        return board && board->GetGameId() == std::to_string(id);
    };
    PlayOnlineScreenStarter::Open(0);
    ASSERT_TRUE(Until([&] { return plays(game); }));
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, {}, 0);
    BobWantsToPlay();
    ASSERT_TRUE(Until([&] { return IsShown("Found"); }));
    // Two seconds (40 frames of 0.05) in which the match could wrongly take over; only then does
    // it mean something that the first game is still on.
    Frames(40, 0.05);
    KeepPicture("match_waits_for_game");
    EXPECT_TRUE(plays(game));
    Click("Found");
    // The match is the next game the server creates after Cora's, hence game + 1.
    EXPECT_TRUE(Until([&] { return plays(game + 1); }));
}

TEST_F(OnlineHubTest, AMatchAsksBeforeADraftIsLost) {
    Click("Computer");
    Wait("VSAITest");
    Click("GloamDraft");
    Wait("DraftBoard2");
    Frames(40, 0.05);
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, {}, 0);
    BobWantsToPlay();
    ASSERT_TRUE(Until([&] { return IsShown("Question"); }));
    Frames(20, 0.05);
    KeepPicture("match_over_draft");
    // Here the second button means staying with the draft, whereas over a deck it meant going on
    // to the game.
    Click("Question/Box/Buttons/Button2");
    Frames(40, 0.05);
    for (int i = 0; i < 3; ++i) Click("Found"); // in haste
    Frames(20, 0.05);
    KeepPicture("match_waits_for_draft");
    Click("Question/Box/Buttons/Button2");
    Frames(40, 0.05);
    EXPECT_EQ(Stack(), "Start LobbyScreen VSAITest DraftBoard2 ") << "he stays";
    // Once he leaves, the match is there.
    Click("Back");
    Frames(20, 0.05);
    // Confirms leaving the draft. The waiting match then opens without another click on "Found",
    // and the screens of the draft are gone from the stack.
    Click("Question/Box/Buttons/Button1");
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
}

TEST_F(OnlineHubTest, ADraftLeadsToItsGameHoweverOften) {
    const std::string game = std::to_string(Server.StartGame("Ann", "Bob", {.IsAsync = true}));
    const auto answer = [&](const char* address, const std::string& reply) {
        // A refusal with status 200 is in effect a prepared answer. No .Times is given, so it
        // holds for both rounds of the loop below.
        Server.AddFailure({.Address = address, .What = Failure::Refused, .Status = 200, .Sentence = reply});
    };
    // The list still speaks of a draft, although its game already exists. Clicking it must lead to
    // that game.
    answer("ListActivity2", R"({"items": [{"type": "draft", "timing": "Async", "draftid": 7, "gameid": )" +
                                game + R"(, "opponentname": "Bob"}]})");
    answer("LoadDraftMoves",
           R"({"moves": [{"MoveType": 1, "Cards": []}], "status": 6, "gameId": )" + game + "}");
    OpenHub();
    // The second round shows that coming back from the game leaves the entry usable.
    for (int i = 0; i < 2; ++i) {
        Click("Bob");
        Wait("PlayScreen");
        ASSERT_TRUE(Until([&] { return Board().GameDetails() != nullptr; }));
        EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
        Nav2Manager::Instance()->PopScreen();
        Wait("PlayOnline2");
        ASSERT_TRUE(Until([&] { return IsShown("Bob"); }));
        Frames(10, 0.05);
    }
}

TEST_F(OnlineHubTest, AChallengeLeadsToAGameByTurns) {
    OpenHub();
    Click("Challenge");
    Wait("ChallengeScreen");
    KeepPicture("challenge");
    // No name has been entered, so the message has to come without a challenge being sent.
    Click("Random30");
    ASSERT_TRUE(Until([&] { return IsShown("Message"); })) << "nobody is named";
    Frames(10, 0.05);
    PressKey(Key::Return);
    Frames(10, 0.05);
    // The blanks around the name are intended: the answer below quotes "Nobody" without them.
    Type(" Nobody ");
    Click("Random30");
    Wait("DoNetworkScreen2");
    EXPECT_EQ(Told(), "There is no player named \"Nobody\".");
    PressKey(Key::Return);
    Wait("ChallengeScreen");
    Click("Name");
    Type("Bob");
    Click("Beginner");
    Wait("PlayOnline2");
    EXPECT_TRUE(Lists({"Bob: Thistle Challenge"}));
    // The button is called "Beginner", but the game type that the server gets is "thistle", and
    // the list's title follows the latter.
    EXPECT_EQ(Server.Requests("/NewMatch/Challenge").back().FormValue("mmdata"), R"({"gametype":"thistle"})");

    SignIn("Bob", "2");
    Click("Refresh");
    ASSERT_TRUE(Lists({"Ann: Thistle Challenge"}));
    Frames(10, 0.05);
    Click("Ann");
    Frames(20, 0.05);
    KeepPicture("challenged");
    Click("Accept");
    Wait("DoNetworkScreen2");
    Wait("PlayOnline2");
    // Once accepted, the same entry loses the word "Challenge" from its title.
    EXPECT_TRUE(Lists({"Ann: Thistle"}));
    KeepPicture("hub_game");
    Click("Ann");
    Wait("PlayScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen PlayOnline2 PlayScreen ");
}

TEST_F(OnlineHubTest, APlaceInTheListIsTakenAndGivenUp) {
    OpenHub();
    Click("NewGame");
    Wait("StartWsGame");
    Click("Help");
    Frames(20, 0.05);
    KeepPicture("speeds");
    PressKey(Key::Return);
    Frames(10, 0.05);
    Click("Random30/Slowly");
    Wait("PlayOnline2");
    ASSERT_TRUE(Lists({"In Queue: Random 30"}));
    Frames(10, 0.05);
    // The entry is found by the words that stand in place of an opponent.
    Click("In Queue");
    Frames(20, 0.05);
    KeepPicture("leave_queue");
    Click("LeaveQueue");
    EXPECT_TRUE(Lists({}));
}

TEST_F(OnlineHubTest, FailuresAreToldWithAWayOn) {
    Server.AddFailure({.Address = "ListActivity2", .What = Failure::Dropped, .Times = 1});
    PlayOnlineScreenStarter::Open(0);
    Wait("PlayOnline2");
    ASSERT_TRUE(Until([&] { return IsShown("Question"); }));
    Frames(20, 0.05);
    KeepPicture("no_list");
    // Started only after the first list has failed, so seeing it proves that the button asks the
    // server again.
    Server.StartGame("Ann", "Bob", {.IsAsync = true});
    Click("Question/Box/Buttons/Button1");
    ASSERT_TRUE(Lists({"Bob: Random 30"}));
    Frames(10, 0.05);

    // Without this variable the game cannot be opened. The message has to say what is missing, and
    // closing it has to lead back to the hub.
    unsetenv("QUELT_NETWORK_KEY");
    Click("Bob");
    Wait("DoNetworkScreen2");
    EXPECT_THAT(Told(), testing::HasSubstr("message key"));
    KeepPicture("no_key");
    PressKey(Key::Return);
    Wait("PlayOnline2");
}

TEST_F(OnlineHubTest, TheQueueHasAScreenOfItsOwn) {
    SignIn("Bob", "2"); // has decks
    RealtimeQueueScreenStarter::Open(OnlineGameType::Constructed, 0, 0);
    Wait("RealtimeQueueScreen");
    ASSERT_TRUE(Until([&] { return !Server.Requests("JoinRealTimeQueue3").empty(); }));
    Frames(20, 0.05);
    KeepPicture("queue");
    // 50 frames of 0.5 make 25 seconds of waiting, for a picture of the screen after some time.
    Frames(50, 0.5);
    KeepPicture("queue_later");
    Click("Cancel");
    Wait("LobbyScreen");
    // Cancelling must tell the server, and exactly once, or Bob would keep his place in the queue.
    EXPECT_EQ(Server.Requests("LeaveRealTimeQueue3").size(), 1u);
}

} // namespace
