/*
 * Checks how OnlineSeat turns a game's record into a board, and how two seats keep one game in
 * step. The first tests give records to Details and read what comes out, without a network. The
 * tests with two seats run both in one process against StandIn: Send hands a move over, Receive is
 * pumped every frame, and Take gives the other seat's move with a verdict. Whoever LoginInfo holds
 * when a seat is built owns that seat, so signing in comes first. Each side has its own
 * GameContext, and Carry is what moves it forward.
 */
#include "online/board/OnlineSeat.h"

#include "ai/RandomAi.h"
#include "cards/XmlLoaders.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "engine/GameContext.h"
#include "engine/Scenario.h"
#include "net/www/WwwCall.h"
#include "platform/core/scene/Object.h"
#include "quelt-standin/StandIn.h"
#include "support/PumpUntil.h"
#include "support/SceneFixture.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace {

using namespace quelt;
using namespace QueltServerCore;
using platform::Object;
using Json = nlohmann::ordered_json;
using Verdict = OnlineSeat::Verdict;

// Loaded on the first call and shared by all tests, so the card files are read once.
const CardLibrary& library() {
    static const CardLibrary cards(std::make_shared<OrvelXmlLoader>());
    return cards;
}

Json record() {
    return Json::parse(R"({"gameid": 1, "timing": "RealTime", "gametype": "Constructed", "gameseed": 5,
        "player1name": "Ann", "player2name": "Bob", "player1id": 1, "player2id": 2,
        "player1startingdeck": {}, "player2startingdeck": {}})");
}

class OnlineSeatTest : public SceneFixture {
protected:
    OnlineSeatTest() {
        Object::Make("Session")->Add<LoginInfo>();
        SignIn("Ann", "1");
    }
    // Login, server address and network key belong to the whole process, so they are cleared here
    // for the next test. In TwoSeatsTest this runs after the seats and the server are gone.
    ~OnlineSeatTest() override {
        LoginInfo::Instance()->RecordLogout();
        QueltClientConfig::SetGameServerUrl({});
        unsetenv("QUELT_NETWORK_KEY");
    }
    static void SignIn(const std::string& player, const std::string& id) {
        LoginInfo::Instance()->RecordLogin(player, "token of " + player, id);
    }
};

// The end reason and the one-based winner become a last move by the loser: Concede with winner 1
// gives a ConcedeMove by Bob. The case of the letters matters for timeout but not for concede. The
// other reasons here add no move.
TEST_F(OnlineSeatTest, AFinishedGameComesWithItsEnd) {
    struct Case {
        const char* Reason;
        int Winner;
        const char* Move;
    };
    const Case cases[] = {{"Concede", 1, "ConcedeMove: Bob"},
                          {"cONCEDE", 2, "ConcedeMove: Ann"},
                          {"timeout", 1, "EndGameMove: Bob"},
                          {"timeout", 2, "EndGameMove: Ann"},
                          {"Timeout", 1, ""},
                          {"win", 1, ""},
                          {"InProgress", 0, ""},
                          {"", 0, ""}};
    for (const char* me : {"1", "2"}) {
        SignIn(me[0] == '1' ? "Ann" : "Bob", me);
        for (const Case& one : cases) {
            Json game = record();
            game["endreason"] = one.Reason;
            game["winneridx"] = one.Winner;
            const StartBattleboardDetails details =
                OnlineSeat(OnlineGameItem(game)).Details({}, false, library());
            EXPECT_EQ(details.localPlayerId, me[0] - '1');
            std::string end;
            if (!details.ReplayData.Moves.empty()) {
                const GameMove& move = *details.ReplayData.Moves.back();
                // The loser is found by playing the move on the replayed state and taking the
                // opponent of the winner, so both viewers must arrive at the same name.
                const GameState after = move.ProcessMove(GameContext(details.ReplayData.State)).State;
                end = move.Kind() + (": " + after.OtherPlayer(after.WinnerId()).Name());
            }
            EXPECT_EQ(end, one.Move) << one.Reason << " " << one.Winner << " for player " << me;
        }
    }
}

// The first flag is streaming, the second whether the deck may be viewed: a Constructed deck is
// shown without streaming and hidden with it.
TEST_F(OnlineSeatTest, ShowsTheDeckOnlyToItsMaker) {
    const std::tuple<const char*, bool, bool> cases[] = {{"Constructed", false, true},
                                                         {"Constructed", true, false},
                                                         {"Beginner", false, false},
                                                         {"Random30", false, false},
                                                         {"GloamDraft", false, true}};
    for (const auto& [type, streaming, expected] : cases) {
        Json game = record();
        game["gametype"] = type;
        EXPECT_EQ(OnlineSeat(OnlineGameItem(game)).Details({}, streaming, library()).AllowDeckView, expected)
            << type;
    }
}

// Both seats of a game, in one program.
struct Side {
    // Seat has to be declared before Game, whose first state comes from the seat's Details. The
    // startup then runs on that state before the seat connects.
    Side(const OnlineGameItem& game, platform::Component& owner)
        : Seat(game), Game(Seat.Details({}, false, library()).ReplayData.State) {
        Seat.Details({}, false, library()).startup(Game);
        Seat.Connect({standin::Games::SendPath, standin::Games::PollPath, 1}, owner);
    }
    // Both sides must carry out the same moves in the same order to stay equal. The actions are
    // cleared because nothing here plays them.
    void Carry(const GameMove& move) {
        Game = move.ProcessMove(Game);
        Game.ClearActions();
    }

    OnlineSeat Seat;
    GameContext Game;
};

class TwoSeatsTest : public OnlineSeatTest {
protected:
    TwoSeatsTest() {
        zub::LogConsole::PrintFrom(zub::LogLevel::Exception);
        // Key and address have to be in place before the first seat is built and connects.
        setenv("QUELT_NETWORK_KEY", server.NetworkKey().c_str(), 1);
        QueltClientConfig::SetGameServerUrl(server.Url());
        const int id = server.StartGame("Ann", "Bob", {.HasRules = false});
        Json game = record();
        game["gameid"] = id;
        for (const char* name : {"Ann", "Bob"}) {
            LoginInfo::Instance()->RecordLogin(name, server.TokenOf(name), name[0] == 'A' ? "1" : "2");
            const Json reply{{"game", game}, {"websocketgameurl", server.SocketUrl() + "/game"}};
            sides.push_back(std::make_unique<Side>(OnlineGameItem::OfReply(reply), *owner));
        }
        // From here on somebody else is signed in. The seats must go on as Ann and Bob, with what
        // they took from the login when they were made.
        LoginInfo::Instance()->RecordLogout();
        LoginInfo::Instance()->RecordLogin("Cora", "somebody else now", "3");
    }
    ~TwoSeatsTest() override { zub::LogConsole::PrintFrom(zub::LogLevel::Info); }

    // Sends as Ann whatever she likes, and gives what Bob makes of it.
    OnlineSeat::Taken Received(const GameMove& move) {
        EXPECT_EQ(sides[0]->Seat.Send(move, sides[0]->Game.State), SendResult::Ok);
        std::optional<OnlineSeat::Taken> taken;
        // Waits for both ends: Bob has taken a move and Ann has nothing left to send. Take is not
        // called again once it has given something, so the first verdict stays.
        EXPECT_TRUE(RepeatUntil([&] { return taken && sides[0]->Seat.IsAllSent(); },
                                [&] {
                                    Frame(0.001);
                                    for (const auto& side : sides) side->Seat.Receive();
                                    if (!taken) taken = sides[1]->Seat.Take(sides[1]->Game.State);
                                }));
        // When the wait runs out the test has already failed, and an empty result lets the caller
        // go on.
        return taken.value_or(OnlineSeat::Taken{});
    }

    // Members are destroyed in reverse order: the seats first, then the owner of their calls, and
    // last the server they talk to.
    StandIn server;
    platform::Handle<platform::Component> owner = Object::Make("Owner")->Add<WwwCall>();
    std::vector<std::unique_ptr<Side>> sides;
};

TEST_F(TwoSeatsTest, NobodyMakesTheOtherOneLose) {
    // Whoever is asked first answers for the hand.
    while (sides[1]->Game.State.ActingPlayer().PlayerId() != 0) {
        RandomAi player(1);
        const GameMovePtr move = player.NextMove(sides[1]->Game);
        for (const auto& side : sides) side->Carry(*move);
    }
    // Ann may let Bob win, but neither win by her own word nor concede for him. Received carries
    // nothing out, so each move is judged in the same state.
    EXPECT_EQ(Received(EndGameMove(0)).Is, Verdict::Invalid);
    EXPECT_EQ(Received(ConcedeMove(1)).Is, Verdict::Invalid);
    EXPECT_EQ(Received(GainGoldMove()).Is, Verdict::Invalid);
    EXPECT_EQ(Received(EndGameMove(1)).Is, Verdict::Valid);
}

TEST_F(TwoSeatsTest, BothSeeTheSameGame) {
    RandomAi player(3);
    const auto isOver = [&] { return sides[0]->Game.State.GameEnded() && sides[1]->Game.State.GameEnded(); };
    ASSERT_TRUE(RepeatUntil(
        isOver,
        [&] {
            Frame(0.001);
            for (const auto& side : sides) {
                side->Seat.Receive();
                // A side with a move still on its way neither plays nor takes anything, so its own
                // moves go out one by one.
                if (side->Game.State.GameEnded() || !side->Seat.IsAllSent()) continue;
                if (side->Game.State.ActingPlayer().PlayerId() == side->Seat.PlayerId()) {
                    const GameMovePtr move = player.NextMove(side->Game);
                    // The move is carried out before it is sent, so Send gets the state after it.
                    // The receiver does the reverse and judges the move in the state before it.
                    side->Carry(*move);
                    ASSERT_EQ(side->Seat.Send(*move, side->Game.State), SendResult::Ok);
                } else if (const auto taken = side->Seat.Take(side->Game.State)) {
                    ASSERT_EQ(taken->Is, Verdict::Valid) << taken->Move->Kind();
                    side->Carry(*taken->Move);
                }
            }
        },
        60));
    EXPECT_EQ(DescribeState(sides[0]->Game.State), DescribeState(sides[1]->Game.State));
    EXPECT_TRUE(server.MovesOf(1).back().Type.starts_with("win"));
}

} // namespace
