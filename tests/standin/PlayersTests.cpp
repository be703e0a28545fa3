// What players find on a server that nobody else has come to.
#include "Caller.h"
#include "support/TemporaryFolder.h"

namespace {

using testing::HasSubstr;
using testing::SizeIs;

class PlayersOfStandInTest : public testing::Test {
protected:
    PlayersOfStandInTest() {
        Start();
        Caller(*server, "")
            .Post("/Profiles/Register", R"({"register":{"username":"Eve","password":"evening"},"sso":null})");
        eve.emplace(*server, "Eve");
    }
    // Also anew, with what has lasted.
    void Start() {
        server.reset();
        server.emplace(standin::StandInOptions{
            .DataFile = folder.Path() / "server.db", .IsForPlayers = true, .Patience = 0.1});
    }
    Json Get(const std::string& address) { return Json::parse(eve->Get(address).Body); }
    Json Activity() { return Get("/Game/ListActivity2?ts=1").at("items"); }
    std::string Post(const std::string& address, const std::string& form = {}) {
        return eve->Post(address, form).Body;
    }

    TemporaryFolder folder;
    std::optional<StandIn> server;
    std::optional<Caller> eve;
};

TEST_F(PlayersOfStandInTest, BeginWithLittleButCanDoEverything) {
    const Json profile = Get("/Profiles/UserProfile2").at("profile");
    for (const char* level : {"constructedlevel", "draftlevel", "randomlevel"})
        EXPECT_EQ(profile.at(level), 1);
    EXPECT_THAT(Get("/Deck/ListDecks").at("decklist"), SizeIs(2));
    EXPECT_THAT(Get("/LootChests/ListChests").at("Chests"), SizeIs(1));
    EXPECT_THAT(Get("/Quest").at("newquests"), SizeIs(3));
    EXPECT_THAT(Post(Get("/Arena/Index").at("actionUrl"), "deckslotid=0"), HasSubstr("ok"));
}

TEST_F(PlayersOfStandInTest, FindAChestAgainThatTheyHaveOnlyOpened) {
    Post("/LootChests/OpenChest?chestId=welcome");
    Start();
    eve.emplace(*server, "Eve");
    EXPECT_EQ(Get("/Game/ListActivity2?ts=1").at("chestsNumber"), 1);
    const std::string chest = Get("/LootChests/ListChests").at("Transit").at("chestId");
    const int gold = server->AccountOf("Eve").Gold;
    Post("/LootChests/RedeemChest?chestId=" + chest);
    EXPECT_EQ(server->AccountOf("Eve").Gold, gold + 100);
    EXPECT_EQ(Get("/Game/ListActivity2?ts=1").at("chestsNumber"), 0);
}

// In every queue. The server plays its side of each game.
TEST_F(PlayersOfStandInTest, GetAnOpponentWhenNobodyComes) {
    for (const std::string wish : {"Constructed&deckslotnumber=1", "Random30", "QuickMatch", "GloamDraft"}) {
        SCOPED_TRACE(wish);
        const auto join = [&] { return Json::parse(Post("/newmatch/JoinRealTimeQueue3", "mmdata=" + wish)); };
        EXPECT_EQ(join().at("status"), 0);
        ASSERT_TRUE(PumpUntil([&] { return join().at("status") == 1; }));
        if (wish == "GloamDraft") {
            Post("/GloamDraft/Concede", "draftid=" + join().at("draftid").dump());
            continue;
        }
        const int game = join().at("gameid");
        // The second player is asked first whether he keeps his hand: that is the server.
        EXPECT_TRUE(PumpUntil([&] { return !server->MovesOf(game).empty(); }));
        Post("/Game/Concede?gameid=" + std::to_string(game));
    }
    EXPECT_EQ(server->AccountOf("Eve").Losses, 3);
}

TEST_F(PlayersOfStandInTest, MayWaitWithADeckThatNobodyCanPlay) {
    Post("/Deck/Save2",
         "deckslotid=5&deckname=Odd&isempty=False&deckQty=60&deckCards=no_such_card&deckVariants=regular");
    Post("/newmatch/JoinRealTimeQueue3", "mmdata=Constructed&deckslotnumber=5");
    // An opponent comes for him in vain meanwhile, and the server goes on.
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    Post("/newmatch/LeaveRealTimeQueue3");
    const auto join = [&] { return Json::parse(Post("/newmatch/JoinRealTimeQueue3", "mmdata=Random30")); };
    EXPECT_TRUE(PumpUntil([&] { return join().at("status") == 1; }));
}

TEST_F(PlayersOfStandInTest, GetOneAtOnceWhenTheyPlayByTurns) {
    const std::string wish = "mmdata=%7B%22gametype%22%3A%22constructed%22%7D";
    Post("/NewMatch/JoinAsyncQueue", wish + "&deckslotnumber=0");
    EXPECT_THAT(Activity(), SizeIs(1));
    Post("/NewMatch/Challenge", wish + "&deckslotid=0&opponent=Hobb");
    ASSERT_THAT(Activity(), SizeIs(2));
    for (const Json& item : Activity()) {
        EXPECT_EQ(item.at("type"), "game");
        EXPECT_EQ(item.at("timing"), "Async");
    }
    EXPECT_EQ(Activity()[0].at("opponentname"), "Hobb");
}

TEST_F(PlayersOfStandInTest, RiseByWinsInEachKindOfGames) {
    const auto win = [&](const char* type) {
        // Hobb has to move first, and is not there.
        const int game = server->StartGame("Eve", "Hobb", {.Type = type});
        server->PassTime(game, 200);
        Get("/Game/ListActivity2");
    };
    win("Constructed");
    EXPECT_EQ(server->AccountOf("Eve").Constructed.Level, 1);
    EXPECT_EQ(server->AccountOf("Eve").Constructed.Progress, 1);
    win("Constructed");
    win("GloamDraft");
    const standin::Account account = server->AccountOf("Eve");
    EXPECT_EQ(account.Constructed.Level, 2);
    EXPECT_EQ(account.Constructed.Progress, 0);
    EXPECT_EQ(account.Draft.Progress, 1);
    EXPECT_EQ(account.Random.Progress, 0);
    EXPECT_EQ(account.Wins, 3);
}

TEST_F(PlayersOfStandInTest, AlwaysFindATournamentToEnter) {
    const auto offered = [&] {
        Json all = Json::array();
        for (const std::string address : Json::parse(std::string(Get("/TournamentLobby").at("pages"))))
            for (const Json& one : Get(address.substr(server->Url().size()))) all.push_back(one);
        return all;
    };
    ASSERT_THAT(offered(), SizeIs(3));
    for (const Json& one : offered()) EXPECT_EQ(one.at("state"), 1);
    // Nobody has entered, so it waits.
    server->MoveTournamentOn(1);
    EXPECT_THAT(offered(), SizeIs(3));

    const int gold = server->AccountOf("Eve").Gold;
    EXPECT_THAT(Post("/Tournaments/Register?tid=1&deckId=0"), HasSubstr("ok"));
    EXPECT_LT(server->AccountOf("Eve").Gold, gold);
    server->MoveTournamentOn(1);
    EXPECT_THAT(offered(), SizeIs(4));
    EXPECT_EQ(Get("/Tournaments/Tables/t1.json").at("rankings").size(), 8u);
    EXPECT_EQ(Get("/Tournaments/Tables/t4.json").at("state"), 1);

    // It is cut off, and the money comes back: once.
    for (int start = 0; start < 2; ++start) {
        Start();
        EXPECT_EQ(server->AccountOf("Eve").Gold, gold);
    }
}

} // namespace
