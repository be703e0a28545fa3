/*
 * Feeds a DraftNetworkGame with known moves and prepared poll answers, and checks what it hands to
 * the interface. Start passes the moves and three callbacks that write into the fixture's notes.
 * The tests then take moves out with ReceiveMove, either directly or again and again within
 * PlayUntil while polls go on. The last test prepares no answers and sends a real pick through
 * DraftNetController to a draft begun on the server.
 */
#include "foundation/Errors.h"
#include "net/notifications/ZubNotificationHandler.h"
#include "online/gloamdraft/DraftNetController.h"
#include "support/StandInFixture.h"

#include <gmock/gmock.h>

namespace {

using namespace quelt;
using standin::Failure;
using enum GloamDraftMoveType;

// One full round as a player sees it: one card is taken from a hand of five, then two from a hand
// of four, which makes three drafted cards.
const GloamDraftMoveData five{receive, {"a", "b", "c", "d", "e"}}, one{send, {"b"}},
    four{receive, {"f", "g", "h", "i"}}, two{send, {"i", "f"}};

class DraftNetworkGameTest : public StandInFixture {
protected:
    // The id 1 is what WinnerId is compared with in the tests below.
    DraftNetworkGameTest() { SignIn("Ann", "1"); }

    // Every poll is answered with this.
    void Answer(const std::string& json) {
        // The former answer has to go first, so that only the new one is left. A failure with
        // status 200 reaches the game as an ordinary answer with json as its body.
        server.ClearFailures();
        server.AddFailure(
            {.Address = "LoadDraftMoves", .What = Failure::Refused, .Status = 200, .Sentence = json});
    }
    void Start(std::vector<GloamDraftMoveData> moves) {
        game.StartNet(
            *owner,
            {.PollUrl = server.Url() + "/GloamDraft/LoadDraftMoves",
             .AuthToken = "token",
             .draftId = 7,
             .oppName = "Bob",
             .moves = std::move(moves),
             .onEnd = [this](std::optional<int> id) { Note("game " + std::to_string(id.value_or(0)))(); },
             .onConcedeTimeout = [this](const std::string& text) { Note(text)(); },
             .onReload = Note("reload")});
    }
    template <class Move>
    Move Next() {
        // The move is taken out even when it has the wrong type. The test is then marked as failed
        // but goes on with an empty Move, instead of reading an optional that holds nothing.
        const std::optional<DraftUiMove> move = game.ReceiveMove();
        EXPECT_TRUE(move && std::holds_alternative<Move>(*move));
        return move && std::holds_alternative<Move>(*move) ? std::get<Move>(*move) : Move{};
    }

    DraftNetworkGame game;
    platform::Handle<platform::Component> owner = MakeOwner();
};

TEST_F(DraftNetworkGameTest, ShowsTheRoundOfNowFromItsStart) {
    using enum DraftUiInputMode;
    // Finished rounds are not played again but only counted: after five, one, four, two and
    // another five, 1 + 2 = 3 cards are drafted and a single hand is shown. Within the round,
    // moves already answered come with Null, and only the last one asks for a pick or waits.
    const struct {
        std::vector<GloamDraftMoveData> Moves;
        std::size_t Drafted; // before this round
        std::vector<DraftUiInputMode> Inputs;
    } cases[] = {
        {{five}, 0, {Send1}},
        {{five, one}, 0, {Null, Wait}},
        {{five, one, four}, 0, {Null, Null, Send2}},
        {{five, one, four, two, five}, 3, {Send1}},
    };
    for (const auto& [moves, drafted, inputs] : cases) {
        game = {};
        Start(moves);
        EXPECT_EQ(Next<DraftUiInitMove>().InitialGameState.DraftedCards.size(), drafted);
        for (const DraftUiInputMode input : inputs) EXPECT_EQ(Next<DraftUiReceiveMove>().InputMode, input);
        EXPECT_FALSE(game.ReceiveMove());
    }
    // A draft cannot begin with the hand of four, nor can a hand of one card follow the five.
    EXPECT_THROW(DraftNetworkGame::CheckMoves({four}), zub::Error);
    EXPECT_THROW(DraftNetworkGame::CheckMoves({five, {receive, {"a"}}}), zub::Error);
}

TEST_F(DraftNetworkGameTest, EndsOnce) {
    // Without a WinnerId the player counts as having lost, and the reason stays empty, which
    // leaves the trailing space.
    const std::pair<const char*, const char*> cases[] = {
        {R"("status": 0, "gameId": 77)", "game 77"},
        {R"("status": 2, "WinnerId": 1)", "You have won!\n<size=20> Your opponent timed out"},
        {R"("status": 1, "WinnerId": 2)", "You have lost! You timed out"},
        {R"("status": 3)", "You have lost! "},
        {R"("status": 5, "WinnerId": 1)", "You have won!\n<size=20> Your opponent conceded"},
    };
    for (const auto& [status, told] : cases) {
        // The game comes a little later than the end.
        Answer(R"({"moves": [], "status": 6})");
        game = {};
        Start({five});
        const auto isTold = [&] {
            game.ReceiveMove();
            return !Noted.empty();
        };
        ASSERT_TRUE(PlayUntil(100, isTold));
        EXPECT_EQ(Notes(), "game 0");
        Answer(std::string(R"({"moves": [], )") + status + "}");
        // A poll answered before the change may still note "game 0", so the wait goes on until the
        // last note is another one. isTold has to come first, because back() needs a list that is
        // not empty.
        ASSERT_TRUE(PlayUntil(100, [&] { return isTold() && Noted.back() != "game 0"; }));
        EXPECT_EQ(Noted.back(), told);
        Noted.clear();
        const std::size_t polls = server.Requests("LoadDraftMoves").size();
        // Gives the game three more polls in which to say something wrong, and stops early if it
        // does.
        ASSERT_TRUE(
            PlayUntil(100, [&] { return isTold() || server.Requests("LoadDraftMoves").size() > polls + 2; }));
        EXPECT_EQ(Notes(), "") << "further news change nothing";
    }
}

TEST_F(DraftNetworkGameTest, OnePickForEachHand) {
    Answer(R"({"moves": [], "status": 0, "secondsLeft": 30})");
    Start({five});
    Next<DraftUiInitMove>();
    const auto pick = Next<DraftUiReceiveMove>().InputModeCallback;
    // "f" is not in the hand, and two cards are too many for a hand of five. Refused picks must
    // not use up the turn, as "b" is still accepted after them.
    pick({"f"});
    pick({"a", "b"});
    EXPECT_FALSE(game.ReceiveMove()) << "none of these can be picked";
    pick({"b"});
    // The hand has been answered by now, so this second pick is dropped, though the card was in
    // it.
    pick({"a"});
    EXPECT_EQ(Next<DraftUiReceiveMove>().Move, one);
    EXPECT_FALSE(game.ReceiveMove());
}

TEST_F(DraftNetworkGameTest, TheTimeOfAnEarlierHandIsNotTold) {
    // Returns the last time told while five polls go out, or nothing if none was told. Times are
    // kept only from the second request on.
    const auto clockAfterPolls = [&](const std::string& answer) {
        Answer(answer);
        std::optional<float> seconds;
        const std::size_t polls = server.Requests("LoadDraftMoves").size();
        EXPECT_TRUE(PlayUntil(100, [&] {
            const auto move = game.ReceiveMove();
            const std::size_t since = server.Requests("LoadDraftMoves").size() - polls;
            // The answer before may still have been on its way.
            if (since > 1 && move && std::holds_alternative<DraftUiTimerMove>(*move))
                seconds = std::get<DraftUiTimerMove>(*move).TimeLeft;
            return since > 4;
        }));
        return seconds;
    };
    Answer(R"({"moves": [], "status": 0, "secondsLeft": 40})");
    Start({five, one, four});
    EXPECT_EQ(clockAfterPolls(R"({"moves": [], "status": 0, "secondsLeft": 40})"), 40);
    // The game already knows three moves, and this answer brings only the first again. Its 2
    // seconds belong to the hand of five, so they must not show on the clock of the hand of four.
    EXPECT_EQ(clockAfterPolls(R"({"moves": [{"MoveType": 1, "Cards": ["a", "b", "c", "d", "e"]}],
        "movesFirstMoveOrder": 1, "status": 0, "secondsLeft": 2})"),
              std::nullopt);
}

TEST_F(DraftNetworkGameTest, AnUnreadableHandMeansLoadingAnew) {
    // Placed as the second move, a hand of two cards cannot follow the five, so the known moves
    // can no longer be continued.
    Answer(R"({"moves": [{"MoveType": 1, "Cards": ["a", "b"]}], "movesFirstMoveOrder": 2, "status": 0})");
    Start({five});
    ASSERT_TRUE(PlayUntil(100, [&] {
        const auto move = game.ReceiveMove();
        // The game only hands over the wish to reload; the note appears once the receiver of the
        // move calls onReload.
        if (move && std::holds_alternative<DraftReloadGameMove>(*move))
            std::get<DraftReloadGameMove>(*move).onReload();
        return !Noted.empty();
    }));
    EXPECT_EQ(Notes(), "reload");
}

TEST_F(DraftNetworkGameTest, ScenesCanBringTheirOwnCalls) {
    const auto part = [] { return platform::Object::Make("Part"); };
    const auto call = [&](const char* endpoint) {
        const auto made = part()->Add<WwwCall>();
        made->settings = std::make_shared<WwwQueltSettings>();
        made->endpoint = endpoint;
        return made;
    };
    const auto scene = part()->Add<DraftNetController>();
    scene->sendCall = call("/GloamDraft/AddMove");
    scene->pollCall = call("/GloamDraft/LoadDraftMoves");
    scene->websocketUrl = server.SocketUrl();
    scene->notificationHandler = part()->Add<ZubNotificationHandler>();
    scene->networkActivity = part();

    const auto channel = scene->Connect(server.StartDraft("Ann", "Bob"), 1);
    GloamDraftMoveData hand;
    // Waits for the activity of connecting to end as well, so that what is seen below comes from
    // the pick.
    ASSERT_TRUE(PlayUntil(1, [&] {
        channel->Receive().MatchPayload([&](const GloamDraftMoveData& move) { hand = move; });
        return hand.Cards.size() == 5 && !channel->IsActivity();
    }));
    EXPECT_EQ(channel->Send({send, {hand.Cards[0]}}), SendResult::Ok);
    // The sign for network activity is looked at after one frame, while the pick is still on its
    // way.
    Frame();
    EXPECT_TRUE(scene->networkActivity->IsActiveSelf());
    ASSERT_TRUE(PlayUntil(1, [&] { return !channel->IsSending(); }));
    EXPECT_EQ(server.Requests("AddMove").size(), 1u);
    EXPECT_FALSE(channel->IsError());
}

} // namespace
