#include "ai/LegalMoves.h"
#include "ai/RandomAi.h"
#include "Caller.h"
#include "foundation/SettingsFile.h"
#include "support/TemporaryFolder.h"

namespace {

using namespace QueltServerCore;
using testing::HasSubstr;

// Ann and Bob, who call the server.
class OnlineGamesTest : public testing::Test {
protected:
    Caller& Player(int seat) { return seat == 1 ? ann : bob; }
    int Send(int game, int sender, int order, const std::string& type, const std::string& move) {
        return Player(sender)
            .Post(standin::Games::SendPath, moveBody(game, order, type, Json::parse(move)))
            .Status;
    }
    Json Game(int id) { return dataOf(ann.Get("/Game/ListMoves?GameId=" + std::to_string(id)), id); }
    Json Status(int id) {
        return dataOf(ann.Get(standin::Games::PollPath + ("&MoveOrder=1&GameId=" + std::to_string(id))), id);
    }
    Json State(int id) const { return Json::parse(server.StateOf(id)); }
    static Json Activity(Caller& player) {
        return Json::parse(player.Get("/Game/ListActivity2?ts=1").Body).at("items");
    }

    StandIn server;
    Caller ann{server, "Ann"}, bob{server, "Bob"};
};

TEST_F(OnlineGamesTest, WholeGamesGoByTheRules) {
    for (const bool isAsync : {false, true}) {
        const int id = server.StartGame("Ann", "Bob", {.IsAsync = isAsync});
        GameContext game = begin(Game(id).at("game"), isAsync ? GameType::Asynchronous : GameType::Realtime);
        RandomAi random(3);
        int order = 0;
        while (!game.State.GameEnded()) {
            const GameMovePtr move = random.NextMove(game);
            const int sender = game.State.ActingPlayer().PlayerId() + 1;
            game = move->ProcessMove(game);
            const std::string record = GameMove::Serialize(*move);
            const std::string outcome = outcomeOf(game.State);
            if (++order < 20) {
                EXPECT_EQ(Send(id, 3 - sender, order, outcome, record), 409);
                EXPECT_EQ(Send(id, sender, order, outcome == "win1" ? "win2" : "win1", record), 409);
            }
            ASSERT_EQ(Send(id, sender, order, outcome, record), 200) << order << ' ' << record;
        }
        EXPECT_EQ(State(id), Json(DescribeState(game.State)));
        EXPECT_EQ(server.MovesOf(id).size(), order);
    }
}

TEST_F(OnlineGamesTest, NobodyEndsAGameByAMove) {
    const int id = server.StartGame("Ann", "Bob");
    for (const char* move : {R"({"MoveType":"EndGameMove","WinnerId":1,"Reason":"Timer"})",
                             R"({"MoveType":"ConcedeMove","LoserId":1})", R"({"MoveType":"GainGoldMove"})",
                             R"({"MoveType":"NoSuchMove"})"})
        for (const char* outcome : {"win2", "win1", "nextplayer2", ""})
            EXPECT_EQ(Send(id, 2, 1, outcome, move), 409) << move << ' ' << outcome;
    EXPECT_EQ(State(id).at("winner"), -1);
}

TEST_F(OnlineGamesTest, ClocksRunForWhoeverHasToActAndTheFirstEndCounts) {
    // The second player is asked first, whether he keeps his hand.
    const int late = server.StartGame("Ann", "Bob");
    server.PassTime(late, 100);
    EXPECT_NEAR(Status(late).at("player2timeoutleft"), 80, 5);
    EXPECT_EQ(Status(late).at("player1timeoutleft"), 180);
    server.PassTime(late, 100);
    bob.Post("/Game/Concede?gameid=" + std::to_string(late), "");
    EXPECT_EQ(Status(late).at("winReason"), "timeout");
    EXPECT_EQ(Status(late).at("winner"), "P1Win");
    EXPECT_EQ(State(late).at("winner"), 0);
    EXPECT_EQ(State(late).at("reason"), "Timer");

    const int slow = server.StartGame("Ann", "Bob", {.IsAsync = true});
    server.PassTime(slow, 47 * 3600);
    EXPECT_THAT(ann.Post("/Game/Concede?gameid=" + std::to_string(slow), "").Body, HasSubstr("ok"));
    EXPECT_THAT(bob.Post("/Game/Concede?gameid=" + std::to_string(slow), "").Body, HasSubstr("ok"));
    server.PassTime(slow, 47 * 3600);
    EXPECT_EQ(Status(slow).at("winReason"), "concede");
    EXPECT_EQ(State(slow).at("winner"), 1);
}

TEST_F(OnlineGamesTest, PlayersMeetInQueuesAsTheyWish) {
    Caller cora(server, "Cora");
    const auto join = [](Caller& player, const std::string& wish, const std::string& slot = "") {
        const platform::WebReply reply =
            player.Post("/newmatch/JoinRealTimeQueue3",
                        "mmdata=" + wish + (slot.empty() ? "" : "&deckslotnumber=" + slot));
        return reply.Status == 200 ? Json::parse(reply.Body) : Json(reply.Body);
    };
    EXPECT_THAT(join(ann, "Constructed", "0"), HasSubstr("There is no deck in this slot"));
    EXPECT_THAT(join(ann, "Sealed"), HasSubstr("no games of this kind"));
    EXPECT_EQ(join(bob, "Constructed", "1").at("status"), 0);
    // Ann has no deck, so they don't fit together. Cora takes whatever there is.
    EXPECT_EQ(join(ann, "QuickMatch").at("status"), 0);
    const Json found = join(cora, "QuickMatch");
    EXPECT_EQ(found.at("status"), 1);
    EXPECT_EQ(join(ann, "QuickMatch").at("gameid"), found.at("gameid"));
    EXPECT_EQ(Game(found.at("gameid")).at("game").at("gametype"), "Random30");
    ASSERT_EQ(Activity(bob).size(), 1u);
    EXPECT_EQ(Activity(bob)[0].at("gametype"), "Constructed");

    const std::string place = Activity(bob)[0].at("queueid").dump();
    ann.Post("/NewMatch/LeaveQueue?ts=1", "queueid=" + place);
    EXPECT_EQ(Activity(bob).size(), 1u);
    bob.Post("/NewMatch/LeaveQueue?ts=1", "queueid=" + place);
    EXPECT_EQ(Activity(bob).size(), 0u);

    const std::string async = "clientid=%20&playerdata=%20&mmdata=%7B%22gametype%22%3A%22thistle%22%7D";
    bob.Post("/NewMatch/JoinAsyncQueue", async);
    bob.Post("/NewMatch/JoinAsyncQueue", async);
    ASSERT_EQ(Activity(bob).size(), 1u);
    EXPECT_EQ(Activity(bob)[0].at("timing"), "Async");
    cora.Post("/NewMatch/JoinAsyncQueue", async);
    ASSERT_EQ(Activity(bob).size(), 1u);
    EXPECT_EQ(Activity(bob)[0].at("gametype"), "Thistle");
    EXPECT_EQ(Activity(bob)[0].at("opponentname"), "Cora");
}

TEST_F(OnlineGamesTest, TheLastTenThatAreOverAreKept) {
    const int running = server.StartGame("Ann", "Bob");
    int last = 0;
    for (int i = 0; i < 12; ++i) {
        last = server.StartGame("Ann", "Bob");
        ann.Post("/Game/Concede?gameid=" + std::to_string(last), "");
    }
    const Json items = Activity(ann);
    ASSERT_EQ(items.size(), 11u);
    EXPECT_EQ(items[0].at("gameid"), running);
    EXPECT_EQ(items[1].at("gameid"), last);
    EXPECT_EQ(ann.Get("/Game/ListMoves?GameId=" + std::to_string(last - 10)).Status, 404);
}

TEST_F(OnlineGamesTest, WhoPlaysByTurnsIsToldWhenItMatters) {
    const Listener annHears(ann.Listen("quelt")), bobHears(bob.Listen("quelt"));
    const int id = server.StartGame("Ann", "Bob", {.IsAsync = true, .HasRules = false});
    const auto told = [id](const Listener& listener, std::size_t count) {
        const std::vector<std::string> all = listener.Received(count);
        EXPECT_EQ(all.size(), count);
        const Json last = Json::parse(all.back());
        EXPECT_EQ(Json::parse(std::string(last.at("extra"))).at("gameid"), std::to_string(id));
        return std::string(last.at("message"));
    };
    Send(id, 1, 1, "nextplayer1", "{}");
    Send(id, 1, 2, "nextplayer2", "{}");
    EXPECT_THAT(told(bobHears, 1), HasSubstr("your turn"));
    Send(id, 2, 3, "nextplayer1", "{}");
    EXPECT_THAT(told(annHears, 1), HasSubstr("your turn"));
    ann.Post("/Game/Concede?gameid=" + std::to_string(id), "");
    EXPECT_THAT(told(bobHears, 2), HasSubstr("has ended"));
    EXPECT_EQ(annHears.Received().size(), 1u);
}

// A page of the file was damaged. The other games go on.
TEST(KeptGamesTest, AGameThatHasLostMovesIsGone) {
    const TemporaryFolder folder;
    const standin::StandInOptions options{.DataFile = folder.Path() / "server.db"};
    int whole = 0, torn = 0;
    {
        StandIn server(options);
        for (int* id : {&whole, &torn}) {
            *id = server.StartGame("Ann", "Bob", {.HasRules = false});
            for (int order : {1, 2, 3})
                Caller(server, "Ann")
                    .Post(standin::Games::SendPath, moveBody(*id, order, "nextplayer1", Json::object()));
        }
    }
    zub::SettingsFile(options.DataFile)
        .Write({{"Games/" + std::to_string(torn) + "/000002", std::nullopt}, {"LastMatch/", std::nullopt}});
    StandIn server(options);
    const auto statusOf = [&](int id) {
        return Caller(server, "Ann").Get("/Game/ListMoves?GameId=" + std::to_string(id)).Status;
    };
    EXPECT_EQ(statusOf(whole), 200);
    EXPECT_EQ(statusOf(torn), 404);
    EXPECT_GT(server.StartGame("Ann", "Bob"), torn);
}

TEST_F(OnlineGamesTest, AChallengeIsAnsweredOnce) {
    const auto challenge = [&](Caller& player, const std::string& opponent, const std::string& type) {
        return player
            .Post("/NewMatch/Challenge", "opponent=" + opponent +
                                             "&playerdata=%20&mmdata=%7B%22gametype%22%3A%22" + type +
                                             "%22%7D&deckslotid=0")
            .Status;
    };
    EXPECT_EQ(challenge(ann, "Nobody", "random30"), 404);
    EXPECT_EQ(challenge(ann, "ann", "random30"), 400);
    EXPECT_EQ(challenge(ann, "bob", "constructed"), 400);
    EXPECT_EQ(challenge(ann, "bob", "random30"), 200);
    EXPECT_EQ(challenge(bob, "ann", "thistle"), 200);

    const auto answer = [&](Caller& player, const char* call, int id) {
        return player
            .Post(call, "challengeid=" + std::to_string(id) + "&mmdata=%7B%22gametype%22%3A%22random30%22%7D")
            .Status;
    };
    EXPECT_EQ(answer(ann, "/NewMatch/AcceptChallenge", 1), 404);
    EXPECT_EQ(answer(bob, "/NewMatch/AcceptChallenge", 1), 200);
    EXPECT_EQ(answer(bob, "/NewMatch/AcceptChallenge", 1), 404);
    EXPECT_EQ(answer(ann, "/NewMatch/RejectChallenge?ts=1", 2), 200);
    EXPECT_EQ(answer(ann, "/NewMatch/AcceptChallenge", 2), 404);

    const Json items = Activity(bob);
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].at("type"), "game");
    EXPECT_EQ(items[0].at("actionneeded"), true);
    EXPECT_EQ(items[1].at("status"), "Rejected");
    const Json next = Json::parse(bob.Get("/Game/NextGame?ts=1").Body);
    EXPECT_EQ(next.at("gameItem").at("gameid"), items[0].at("gameid"));
    EXPECT_EQ(decrypted(next.at("gameData"), 0).at("game").at("player1name"), "Ann");
    EXPECT_EQ(Json::parse(ann.Get("/Game/NextGame?ts=1").Body).at("gameData"), "");
}

} // namespace
