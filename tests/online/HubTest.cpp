// The list of everything that a player has going on online.
#include "client/LoginInfo.h"
#include "foundation/Errors.h"
#include "foundation/Settings.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "online/hub/GameItemListManager.h"
#include "online/hub/IPlayOnlineNet.h"
#include "online/hub/PlayOnlineController.h"
#include "online/ListGameItem.h"
#include "online/queue/RealtimeQueueScreenController.h"
#include "platform/core/scene/Object.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace quelt;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Keeps the last thing shown and the actions behind it, so the tests click by calling them. A
// challenge's sender and the text of an info popup share Message.
struct View : IPlayOnlineView, platform::HandleTarget {
    std::string Message;
    PlayOnlineScreen Screen;
    Action Accept, Leave, Resume, Retry;
    // -1 means that the number of chests was not told at all, which 0 would not show.
    int Chests = -1, Bells = 0;
    bool IsLoading = false;

    void SetOnApplicationUnpaused(Action action) override { Resume = std::move(action); }
    void PlayActionNeededSound() override { ++Bells; }
    void ShowScreen(const PlayOnlineScreen& screen) override { Screen = screen; }
    void ToggleLoadingWheel(bool isShown) override { IsLoading = isShown; }
    void ShowBeginnerDeckPopup(std::function<void(int)>) override {}
    void ShowChallengePopup(Action accept, Action, PreviewSprite, const std::string& sender) override {
        Accept = std::move(accept);
        Message = sender;
    }
    void ShowQueuePopup(Action leave) override { Leave = std::move(leave); }
    void ShowInfoPopup(PopupMessage message) override {
        Message = message.text;
        Retry = std::move(message.button1Click);
    }
    void ShowFreeArenaGlow(bool) override {}
    void SetUpChestsButton(int chests) override { Chests = chests; }
};

// Answers at once.
struct Net : IPlayOnlineNet {
    std::string Reply, Error;
    std::vector<std::string> Asked;

    void RefreshGames(std::function<void(const JsonActivityResponse&)> onRefreshed,
                      std::function<void(const std::string&)> onError) override {
        // Exactly one of the two runs, and before the call returns. Reply is parsed anew each
        // time, so a second look finds the same list unless a test changes it.
        Error.empty() ? onRefreshed(JsonActivityResponse::Parse(Reply)) : onError(Error);
    }
    void StartGame(int gameId) override { Asked.push_back("game " + std::to_string(gameId)); }
    void ResumeGame(int gameId) override { Asked.push_back("resume " + std::to_string(gameId)); }
    void StartDraft(int draftId) override { Asked.push_back("draft " + std::to_string(draftId)); }
    void ResumeDraft(int draftId) override { Asked.push_back("resume draft " + std::to_string(draftId)); }
    void LeaveQueue(int, std::function<void(const std::string&)>, std::function<void()>) override {}
    void AcceptChallenge(int id, OnlineGameType type, std::optional<int> deck) override {
        // The type is written by its enum name, and " deck" is added only if a deck was passed
        // along.
        Asked.push_back("accept " + std::to_string(id) + " " + zub::ToText(type) + (deck ? " deck" : ""));
    }
    void RejectChallenge(int) override {}
};

class HubTest : public SceneFixture {
protected:
    HubTest() {
        // Static, so one folder serves all tests of this class and lasts until the program ends.
        // The variable is set before the settings are closed, so whoever opens them next finds the
        // new folder.
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        zub::Settings::Close();
        platform::Object::Make("Session")->Add<LoginInfo>();
        // Both name and id matter below: challenges are matched by "Alice", games by the id 5.
        LoginInfo::Instance()->RecordLogin("Alice", "token", "5");
        Filter = platform::Object::Make("Filter")->Add<DefaultNotificationsFilter>();
    }

    // The hub with this list, each row in a line.
    std::vector<std::string> Rows(const std::string& items) {
        // The chests are part of each reply, so a count of 3 shows that a reply got through.
        Server->Reply = R"({"items":[)" + items + R"(], "chestsNumber": 3})";
        Hub.Startup(View, Server, Filter);
        std::vector<std::string> lines;
        for (const GameViewItem& row : View.Screen.GameItems) {
            // Indexed by the enum values of both the turn and the result: 0 has no mark, 1 is a
            // plus, 2 a minus. A row reads name, title, turn with its mark, result, and "inert" if
            // it cannot be clicked.
            const std::string marks[] = {"", "+", "-"};
            lines.push_back(row.OppName + "|" + row.GameTitle + "|" + row.TurnDisplay.second +
                            marks[int(row.TurnDisplay.first)] + "|" + marks[int(row.MatchResult)] +
                            (row.IsInteractable ? "" : "|inert"));
        }
        return lines;
    }

    ::View View;
    std::shared_ptr<Net> Server = std::make_shared<Net>();
    platform::Handle<DefaultNotificationsFilter> Filter;
    PlayOnlineController Hub;
};

TEST_F(HubTest, ShowsWhatEachItemWants) {
    // Eight items give seven rows, because the tournament is left out. Timing and type are read in
    // any case of letters, and the type also as a number: 5 is Random 30. The challenge by "ALICE"
    // is the player's own in spite of the capitals, so it waits for the opponent and is inert
    // although actionneeded is set. Finn's is addressed to the player and can be answered.
    EXPECT_THAT(
        Rows(R"(
            {"type":"game","gameid":1,"timing":"Async","gametype":"constructed","opponentname":"Bob",
             "gamestatus":"InProgress","actionneeded":true,"timeoutLeft":7500},
            {"type":"game","gameid":2,"timing":"REALTIME","gametype":5,"opponentname":"Cora","gamestatus":"Timeout",
             "won":true},
            {"type":"tournament","gameid":3},
            {"type":"draft","draftid":4,"gameid":null,"opponentname":"Dan","won":true},
            {"type":"queue","queueid":5,"gametype":"Thistle"},
            {"type":"challenge","challengeid":6,"challengername":"ALICE","opponentname":"Eve","status":"Open",
             "gametype":"Random30","actionneeded":true},
            {"type":"challenge","challengeid":7,"challengername":"Finn","opponentname":"Alice","status":"Open",
             "gametype":"Random30","actionneeded":true},
            {"type":"challenge","challengeid":8,"challengername":"Gil","status":"Rejected","gametype":"Sealed"}
        )"),
        ElementsAre("Bob|Constructed|Your Move+|", "Cora|Random 30||+", "Dan|Gloam Draft|Opponent's Move-|",
                    "In Queue|Thistle||", "Eve|Random 30 Challenge|Waiting for opponent-||inert",
                    "Finn|Random 30 Challenge|Awaiting response+|", "Gil|Sealed Challenge Rejected|||inert"));
    EXPECT_EQ(View.Chests, 3);
    // Two rows want an action, Bob's and Finn's, but the sound is played once for the whole list.
    EXPECT_EQ(View.Bells, 1);
    // Cora's game is a real-time one, but it has ended by timeout, so there is nothing to resume.
    EXPECT_THAT(Server->Asked, IsEmpty()) << "no real-time game runs";

    // The indices count rows, not items: without the tournament, 2 is Dan's draft and 5 is Finn's
    // challenge.
    View.Screen.GameItems[0].OnClick();
    View.Screen.GameItems[2].OnClick();
    View.Screen.GameItems[5].OnClick();
    EXPECT_EQ(View.Message, "Finn");
    // Clicking a challenge only opens the popup; the server is asked when it is accepted.
    View.Accept();
    EXPECT_THAT(Server->Asked, ElementsAre("game 1", "draft 4", "accept 7 Random30"));
}

TEST_F(HubTest, OpensWhatRunsInRealTimeByItself) {
    // Only the last two are running: game 1 is won, draft 5 is not in real time, and draft 6
    // already has its game. The game is resumed before the draft although it stands after it in
    // the list.
    Rows(R"({"type":"game","gameid":1,"timing":"RealTime","gametype":"thistle","gamestatus":"Win"},
            {"type":"draft","draftid":5,"timing":"Async"},
            {"type":"draft","draftid":6,"timing":"RealTime","gameid":1},
            {"type":"draft","draftid":7,"timing":"RealTime","gameid":null},
            {"type":"game","gameid":2,"timing":"RealTime","gametype":"thistle","gamestatus":"InProgress"})");
    EXPECT_THAT(Server->Asked, ElementsAre("resume 2", "resume draft 7"));
    // Even an empty notification causes a new look. The list is unchanged, so both are resumed
    // again, which makes 2 + 2 = 4.
    Filter->ReceiveNotification({});
    EXPECT_EQ(Server->Asked.size(), 4u) << "each notification makes it look again";
}

TEST_F(HubTest, LooksAgainAfterAFailure) {
    // Set before Rows, so that the very first look fails. The loading wheel has to be switched off
    // on this path too.
    Server->Error = "No answer.";
    EXPECT_THAT(Rows(""), IsEmpty());
    EXPECT_EQ(View.Message, "No answer.");
    EXPECT_FALSE(View.IsLoading);
    Server->Error.clear();
    // The popup's button repeats the request. Rows has left a good reply behind, so the chests
    // arrive now.
    View.Retry();
    EXPECT_EQ(View.Chests, 3);
    // A list at the top level is an error, whereas an object without items is simply an empty
    // list.
    EXPECT_THROW(JsonActivityResponse::Parse("[]"), zub::FormatError);
    EXPECT_THAT(JsonActivityResponse::Parse("{\"freearenarun\": true}").gamesList, IsEmpty());
}

TEST_F(HubTest, ClocksAreToldInTheirLargestUnits) {
    // The limits belong to the smaller unit: exactly 3600 is still told in minutes and exactly 60
    // in seconds, and only more than that moves up. 7540 seconds are 2 hours, 5 minutes and 40
    // seconds, and the 40 are dropped, so "2:05" means hours here but would mean minutes for 125.
    const std::pair<double, const char*> cases[] = {{7540, "2:05"},  {3600.5, "1:00"}, {3600, "60:00"},
                                                    {3599, "59:59"}, {61, "1:01"},     {60, "60"},
                                                    {59.4, "59"},    {0, "0"}};
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(GameItemListManager::GetTimeSpanStringFormatted(seconds), text);
}

TEST_F(HubTest, AListedGameIsSeenFromTheOwnSide) {
    const auto read = [](const char* json) { return ListGameItem(nlohmann::ordered_json::parse(json)); };
    // The reply does not say that an action is needed; it follows from the challenge being open
    // and addressed to the player.
    const ListGameItem open = read(R"({"challengeid":1,"gametype":"random30","status":"Open",
        "challengername":"Bob","opponentname":"Alice"})");
    EXPECT_TRUE(open.ActionNeeded && open.IsChallenge());
    EXPECT_EQ(open.OppName, "Bob");
    // The other way round: for an own challenge the actionneeded of the reply is overruled, and
    // the opponent is the one challenged.
    const ListGameItem own = read(R"({"challengeid":1,"gametype":"random30","status":"Open",
        "challengername":"alice","opponentname":"Bob","actionneeded":true})");
    EXPECT_FALSE(own.ActionNeeded);
    EXPECT_EQ(own.OppName, "Bob");

    // The ids may come as numbers or as texts. Player 0 has the id 5 of the login, so 12 is the
    // own health and 20 the opponent's.
    const ListGameItem game = read(R"({"gameid":2,"gametype":"Constructed","player0id":5,"player1id":"9",
        "clientdata":{"player0health":12,"player1health":20},"lastUpdatedTime":"2024-12-31T23:05:00"})");
    EXPECT_EQ(game.OppHealth, 20);
    EXPECT_EQ(game.MyHealth, 12);
    EXPECT_EQ(game.lastUpdate.Ticks, zub::DateTime::Of(2024, 12, 31, 23, 5, 0).Ticks);
    // A date in another form leaves the time at 0 and does not cost the whole entry.
    const ListGameItem undated =
        read(R"({"gameid":3,"gametype":"Sealed","lastupdatedtime":"31.12.2024 23:05"})");
    EXPECT_EQ(undated.GameId, 3);
    EXPECT_EQ(undated.lastUpdate.Ticks, 0);
    // The type, by contrast, is required: a missing or unknown one throws and is not replaced by a
    // default.
    EXPECT_THROW(read(R"({"gameid":2})"), zub::ArgumentError);
    EXPECT_THROW(read(R"({"gameid":2,"gametype":"QuickMatch"})"), zub::ArgumentError);
}

TEST(QueueScreen, EndsOnceWhateverElseTheServerSays) {
    // Keeps the status callback, so the test can play the server by hand. Done collects the calls
    // in order, which shows repeated ones too. The view is declared before the controller and
    // therefore outlives it.
    struct : IRealtimeQueueScreenView, platform::HandleTarget {
        std::function<void(const RealtimeQueueStatus&)> Tell;
        std::string Done;

        void Setup(OnlineGameType, std::optional<int>,
                   std::function<void(const RealtimeQueueStatus&)> onStatus, std::function<void()>) override {
            Tell = std::move(onStatus);
        }
        void LeaveQueue(const std::string&) override {}
        void GameFound() override { Done += "found "; }
        void Back() override { Done += "back "; }
    } view;
    RealtimeQueueScreenController controller;
    controller.SetUp(&view, OnlineGameType::Random30, {}, [&](int id, bool isDraft) {
        view.Done += (isDraft ? "draft " : "game ") + std::to_string(id) + " ";
    });
    RealtimeQueueStatus status;
    // The first two answers change nothing and the third ends the queue. The repeated InGame must
    // not open the draft twice, and LeftQueue after it must not lead back. DraftId is set from the
    // start, so only the status decides when to go.
    for (const auto answer :
         {RtQueueStatusEnum::InQueue, RtQueueStatusEnum::JoiningQueue, RtQueueStatusEnum::InGame,
          RtQueueStatusEnum::InGame, RtQueueStatusEnum::LeftQueue}) {
        status.Status = answer;
        status.DraftId = 31;
        view.Tell(status);
    }
    EXPECT_EQ(view.Done, "found draft 31 ");
}

} // namespace
