/*
 * Checks the translation between the server's JSON and the client's game types: the record of a
 * game, its entry in the list of games, the moves sent and received, and the failures on the way.
 * Moves travel encrypted with the network key salted by the game's id, so helpers here encrypt and
 * decrypt as the server would. The fixture sets the key and signs in Marla with id 12, which
 * decides which of the two players is "me".
 */
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/AesUtils.h"
#include "net/rtnet/NetworkGame.h"
#include "net/rtnet/NetworkHelpers.h"
#include "net/rtnet/OnlineGameItem.h"
#include "net/rtnet/OnlineMoves.h"
#include "net/www/WwwRun.h"
#include "platform/core/scene/Object.h"
#include "support/SceneFixture.h"

#include <cstdlib>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace {

using namespace quelt;
using Json = nlohmann::ordered_json;

class OnlineGameTest : public SceneFixture {
protected:
    OnlineGameTest() {
        // The key comes from the environment, so it has to be set before a test encrypts or reads
        // anything.
        setenv("QUELT_NETWORK_KEY", "1 -2 3 4", 1);
        platform::Object::Make("Session")->Add<LoginInfo>();
        // The token has a space and a slash so that its escaping shows in the channel's address.
        LoginInfo::Instance()->RecordLogin("Marla", "a b/c", "12");
    }
    ~OnlineGameTest() override {
        LoginInfo::Instance()->RecordLogout();
        unsetenv("QUELT_NETWORK_KEY");
    }

    // The record mixes forms on purpose of the tests: one id is a number and the other a string,
    // the winner is null, the current player is an empty string, and some fields are left out.
    Json Game() const {
        return Json::parse(R"({"gameid": 42, "timing": "REALTIME", "gametype": "gloamdraft",
            "player1name": "Marla", "player2name": "Tobin", "player1id": 12, "player2id": "34",
            "rowversion": "0x7", "lastmoveorder": 6, "player1avatar": "avatars/set2/Knight", "player2avatar": "",
            "player2playmat": "mats/evil3", "endreason": "InProgress", "winneridx": null, "gameseed": -5,
            "player1startingdeck": {"items": [1]}, "player2startingdeck": {"items": []},
            "currentplayeridx": "", "player2secondsleft": 61.5})");
    }
};

TEST_F(OnlineGameTest, ReadsTheServersRecord) {
    const OnlineGameItem game(Game());
    EXPECT_EQ(game.GameId, 42);
    EXPECT_EQ(game.Timing, GameTiming::RealTime);
    EXPECT_EQ(game.GameType, OnlineGameType::GloamDraft);
    // Joining the ids shows that both are text: "12" and "34" give "1234", where numbers would
    // give 46.
    EXPECT_EQ(game.P1Id + game.P2Id, "1234");
    // Of a path the last part is kept. An empty avatar and a missing playmat get a default name.
    EXPECT_EQ(game.P1Avatar, "Knight");
    EXPECT_EQ(game.P2Avatar, "MurderousNecromancer");
    EXPECT_EQ(game.P1Playmat, "good1");
    EXPECT_EQ(game.P2Playmat, "evil3");
    EXPECT_EQ(game.P1Deck, R"({"items":[1]})");
    EXPECT_EQ(game.Seed, -5);
    EXPECT_EQ(game.LastMoveOrder, 6);
    EXPECT_EQ(game.CurrentPlayerIdx, 0);
    // This field is missing in the record and reads as 0.
    EXPECT_EQ(game.player1secondsleft, 0);
    EXPECT_EQ(game.player2secondsleft, 61.5f);
    // Marla's id 12 is that of player one.
    EXPECT_EQ(game.myIndex(), 1);

    for (const char* needed : {"timing", "gametype", "player1startingdeck", "player2startingdeck"}) {
        Json damaged = Game();
        damaged.erase(needed);
        EXPECT_THROW(OnlineGameItem{damaged}, zub::Error) << needed;
        // The brackets put the erased field back with a wrong value: null for the decks, whose
        // names start with p, and an unknown word for the other two.
        damaged[needed] = needed[0] == 'p' ? Json() : Json("strange");
        EXPECT_THROW(OnlineGameItem{damaged}, zub::Error) << needed;
    }
}

TEST_F(OnlineGameTest, KnowsTheAddressOfItsChannel) {
    const Json reply{
        {"game", Game()}, {"turntimeout", 180}, {"websocketgameurl", "wss://game.example/listen"}};
    EXPECT_EQ(OnlineGameItem::OfReply(reply).TurnTimout, 180);
    // The channel's name is built from the game's id, and the token is escaped: "a b/c" becomes
    // a%20b%2Fc.
    EXPECT_EQ(OnlineGameItem::OfReply(reply).WebsocketGameUrl,
              "wss://game.example/listen?channel=quelt-game-42&token=a%20b%2Fc");
    QueltClientConfig::IsDevEnvironment.SetValue(true);
    EXPECT_THAT(OnlineGameItem::OfReply(reply).WebsocketGameUrl,
                testing::HasSubstr("?channel=queltdev-game-42&"));
    // The setting is shared, so it goes back for the tests that follow. A failed EXPECT does not
    // end the test, so this line is still reached.
    QueltClientConfig::IsDevEnvironment.SetValue(false);
}

TEST_F(OnlineGameTest, ListsTheGameAsThePlayerSeesIt) {
    OnlineGameItem item(Game());
    // Marla is player one, so with player two to move she waits.
    item.CurrentPlayerIdx = 2;
    item.ClientData = R"({"P2Sanity": 31})";
    const NetworkGame game(item);
    EXPECT_EQ(game.Status(), NetworkGameStatus::WaitTurn);
    EXPECT_EQ(game.VsText(), "vs\nTobin");
    EXPECT_EQ(game.Description(), "Marla vs Tobin");
    // The client data knows only the second player's value, 31; the missing one reads as 50.
    EXPECT_EQ(game.PlayerSanity() + " " + game.OpponentSanity(), "50 31");

    item.EndReason = "Concede";
    item.WinnerIdx = 1;
    EXPECT_EQ(NetworkGame(item).Status(), NetworkGameStatus::Won);
    item.P1Id = "99";
    // Whoever is not player one gets index 2, even if the second id, 34, is not his either.
    // Listing the game is stricter and throws for someone who is neither.
    EXPECT_EQ(item.myIndex(), 2);
    EXPECT_THROW(NetworkGame{item}, zub::Error);
}

TEST_F(OnlineGameTest, TypesOfListedGamesHaveNames) {
    EXPECT_EQ(OnlineGameTypeHelper::Parse("RANDOM30"), OnlineGameType::Random30);
    EXPECT_EQ(OnlineGameTypeHelper::Parse("thistle"), OnlineGameType::Thistle);
    // Some real types are not accepted from a list, and neither is a bare number.
    for (const char* unlisted : {"QuickMatch", "ExtendedConstructed", "none", "", "4"})
        EXPECT_THROW(OnlineGameTypeHelper::Parse(unlisted), zub::ArgumentError) << unlisted;
}

// What the other end of the wire does.
std::string encrypt(const Json& json, int salt = 42) {
    return zub::AesUtils::EncodeAesString(QueltClientConfig::networkKey().Salt(salt), json.dump()).ToString();
}
// Replies to requests wrap the encrypted text like this; messages from the socket come without it.
std::string replyWith(const std::string& data) {
    return Json{{"result", "ok"}, {"data", data}}.dump();
}

TEST_F(OnlineGameTest, SendsMovesAsTheServerReadsThem) {
    const RtnetSendPacket packet{"nextplayer2", {R"({"player0":"Marla"})"}, {R"({"MoveType":"PassMove"})"}};
    const Json wrapper = Json::parse(OnlineMoves(42).WriteSend({7, "E"}, packet));
    EXPECT_EQ(wrapper["gameid"], 42);
    const std::string plain = zub::AesUtils::DecodeAes128String(wrapper["data"].get<std::string>(),
                                                                QueltClientConfig::networkKey().Salt(42));
    // RowVersion carries the move order 7 and not the tag "E". The client data and the move, given
    // as text, are put in as JSON objects and not as quoted strings.
    EXPECT_EQ(plain, R"({"RowVersion":"7","MoveType":"nextplayer2","ClientData":{"player0":"Marla"},)"
                     R"("MoveData":{"MoveType":"PassMove"}})");
}

TEST_F(OnlineGameTest, ReadsMovesFromEveryRoad) {
    const OnlineMoves moves(42);
    const Json pass = Json::parse(QueltServerCore::GameMove::Serialize(QueltServerCore::PassMove()));
    const Json single{{"P1GameTimeoutSeconds", 1.5},
                      {"P2GameTimeoutSeconds", 2},
                      {"P1TurnTimeoutSeconds", 3},
                      {"P2TurnTimeoutSeconds", 4},
                      {"rowversion", "E8"},
                      {"moveorder", 8},
                      {"movedata", pass},
                      {"senderidx", 2}};

    // The one move is read by two roads: as the answer to a send, where its tag and times count,
    // and as a pushed message, which also hands out the move under its number 8.
    const auto sent = moves.ParseSendReturn(replyWith(encrypt(single)));
    EXPECT_EQ(sent.ETag, "E8");
    EXPECT_EQ(sent.Status.P1GameTimeout, 1.5f);
    EXPECT_EQ(sent.Status.P2TurnTimeout, 4);

    const auto pushed = moves.ParseSocketMessage(encrypt(single));
    EXPECT_EQ(pushed.FirstPayloadMoveOrder, 8);
    ASSERT_EQ(pushed.Payload.size(), 1u);
    EXPECT_EQ(pushed.Payload[0].Move->SenderIdx, 2);
    EXPECT_EQ(pushed.Payload[0].P2GameTimeoutSeconds, 2);
    EXPECT_EQ(pushed.Status.WinReason, "");

    // A list names its times differently from a single move, player1secondsleft instead of
    // P1GameTimeoutSeconds. They stand once for the whole list and are copied to its moves.
    const Json list{{"player1secondsleft", 600},
                    {"player2timeoutleft", 12},
                    {"rowversion", "E9"},
                    {"winner", "P1Win"},
                    {"winReason", "timeout"},
                    {"moves",
                     {{{"moveorder", 7}, {"movedata", pass}, {"senderidx", 1}},
                      {{"moveorder", 8}, {"movedata", pass}, {"senderidx", 2}}}}};
    const auto polled = moves.ParseMoves(7, replyWith(encrypt(list)));
    EXPECT_EQ(polled.FirstPayloadMoveOrder, 7);
    ASSERT_EQ(polled.Payload.size(), 2u);
    EXPECT_EQ(polled.Payload[1].Move->SenderIdx, 2);
    EXPECT_EQ(polled.Payload[1].P1GameTimeoutSeconds, 600);
    EXPECT_EQ(polled.Status.Winner, "P1Win");
    EXPECT_EQ(polled.Status.WinReason, "timeout");
    EXPECT_EQ(polled.NextEtag, "E9");

    Json strange = list;
    // The second move gets a type that this client does not know. The first is still delivered,
    // and Unreadable tells the channel that one behind it could not be read.
    strange["moves"][1]["movedata"] = {{"MoveType", "FromANewerClient"}};
    const auto partly = moves.ParseMoves(7, replyWith(encrypt(strange)));
    EXPECT_EQ(partly.Payload.size(), 1u);
    EXPECT_EQ(partly.Status.WinReason, "timeout") << "the end of the game counts all the same";
    EXPECT_TRUE(partly.Unreadable);

    // With salt 43 instead of 42 the text does not decrypt for this game.
    EXPECT_THROW(moves.ParseSocketMessage(encrypt(single, 43)), NetworkException) << "another game's key";
    EXPECT_THROW(moves.ParseMoves(7, "<html>"), zub::Error);
    EXPECT_THROW(moves.ParseMoves(7, "{}"), zub::Error);
}

// Turns a result into one comparable text: the value itself, or the number of the status and the
// message. Other kinds of exception pass through and fail the test.
std::string failureOf(const zub::Exceptional<std::string>& result) {
    try {
        return result.Value();
    } catch (const NetworkException& error) {
        return zub::Format("{0}: {1}", static_cast<int>(error.status), error.Message());
    }
}

TEST_F(OnlineGameTest, FailuresTellWhatToDo) {
    const std::pair<const char*, const char*> replies[] = {
        {R"({"result": "ok", "data": "D"})", "D"},
        {R"({"result": "ok"})", "2: Null data"},
        {R"({"result": "err", "data": "D", "message": "No such game"})", "4: No such game"}};
    for (const auto& [reply, expected] : replies)
        EXPECT_EQ(failureOf(NetworkHelpers::GetResultMessage(reply)), expected);
    EXPECT_TRUE(NetworkHelpers::GetResultMessage("<html>").IsException());

    const zub::Aes128Key key(1, 2, 3, 4);
    const std::string good = zub::AesUtils::EncodeAesString(key, "words").ToString();
    EXPECT_EQ(failureOf(NetworkHelpers::DecryptAes(good, key)), "words");
    for (const std::string& damaged :
         {good + "#", good.substr(good.find('#') + 1), std::string(), "?" + good})
        EXPECT_EQ(failureOf(NetworkHelpers::DecryptAes(damaged, key)), "4: Error decoding aes") << damaged;

    int traces = 0;
    const int logging =
        zub::LogConsole::Subscribe([&](std::string_view line, std::string_view, zub::LogLevel) {
            // The comparison adds 1 for a line that reports a trace and 0 for other lines.
            traces += line.starts_with("[TelemetrySaver] [SaveTraceOnServer]");
        });
    const std::pair<int, const char*> codes[] = {
        {-1, "2: reason"}, {408, "2: reason"}, {409, "3: reason"}, {500, "4: reason"}, {200, "text"}};
    for (const auto& [code, expected] : codes) {
        WwwRun run({});
        // The run is marked as done by hand, so its code and text can be judged without a request.
        run.IsDone = true;
        run.ResponseCode = code;
        (code == 200 ? run.Text : run.Error) = code == 200 ? "text" : "reason";
        EXPECT_EQ(failureOf(NetworkHelpers::GetWwwText(run)), expected) << code;
        // The comparison on the right is 1 for code 500 and 0 otherwise, so one report is expected
        // there and none for the other codes.
        EXPECT_EQ(traces, code == 500) << "only what nobody can explain is reported";
        traces = 0;
    }
    // The subscriber refers to the local counter and must be gone before the test returns.
    zub::LogConsole::Unsubscribe(logging);
}

} // namespace
