// What happens on certain days: tournaments, quests and the arena.
#include "Caller.h"
#include "cards/DeckStruct.h"

namespace {

using testing::HasSubstr;
using testing::SizeIs;

class TournamentsOfStandInTest : public testing::Test {
protected:
    Json Table(int id) {
        return Json::parse(ann.Post("/Tournaments/Refresh?tid=" + std::to_string(id), "").Body);
    }
    std::string Register(const std::string& query) {
        return ann.Post("/Tournaments/Register?" + query, "").Body;
    }
    // The game of the running round in which Ann plays; null while there is none.
    Json GameOfAnn(int id) {
        const Json table = Table(id);
        for (const Json& game : table.at("rounds").back().at("games"))
            if (game.at("status") == "In progress" &&
                (game.at("player1") == "Ann" || game.at("player2") == "Ann"))
                return game;
        return {};
    }

    StandIn server;
    Caller ann{server, "Ann"};
};

TEST_F(TournamentsOfStandInTest, EveryStateIsThere) {
    const Json lobby = Json::parse(ann.Get("/TournamentLobby").Body);
    std::set<int> states;
    const Json pages = Json::parse(std::string(lobby.at("pages")));
    for (const std::string address : pages) {
        const std::string path = address.substr(server.Url().size());
        for (const Json& one : Json::parse(ann.Get(path + "?ts=1").Body)) {
            states.insert(int(one.at("state")));
            const std::string file =
                std::string(lobby.at("baseUrl")) + "t" + one.at("id").dump() + ".json?ts=1";
            EXPECT_EQ(Json::parse(ann.Get(file.substr(server.Url().size())).Body).at("name"), one.at("name"));
        }
    }
    EXPECT_THAT(states, SizeIs(10));
}

TEST_F(TournamentsOfStandInTest, OneIsPlayedToItsEnd) {
    server.ChangeAccount("Ann", [](standin::Account& account) { account.Gold = 60; });
    EXPECT_THAT(Register("tid=1"), HasSubstr("need a deck"));
    EXPECT_THAT(Register("tid=1&deckId=3"), HasSubstr("no deck in this slot"));
    ann.Post("/Deck/Save2", "deckslotid=3&deckname=Mine&deckQty=30&deckCards=ice_drake&deckVariants=regular");
    EXPECT_THAT(Register("tid=1&deckId=3"), HasSubstr("ok"));
    EXPECT_THAT(Register("tid=1&deckId=3"), HasSubstr("already"));
    EXPECT_EQ(server.AccountOf("Ann").Gold, 10);

    server.MoveTournamentOn(1);
    int games = 0, byes = 0;
    while (Table(1).at("winner").is_null()) {
        if (const Json game = GameOfAnn(1); !game.is_null()) {
            ann.Post("/Game/Concede?gameid=" + game.at("gameId").dump(), "");
            ++games;
            ASSERT_TRUE(PumpUntil([&] { return GameOfAnn(1) != game; }));
        } else if (std::string(Table(1).at("userMessage")) == "You have a bye this round.") {
            server.MoveTournamentOn(1);
            ++byes;
        }
    }
    // The last of the table has the round free, but only once.
    EXPECT_EQ(games, 2);
    EXPECT_EQ(byes, 1);
    const Json table = Table(1);
    EXPECT_THAT(table.at("rankings"), SizeIs(5));
    EXPECT_EQ(table.at("winner"), table.at("rankings").front().at("name"));
    const std::string deck =
        ann.Post("/Tournaments/GetPlayerDeck?tid=1&pid=" + std::to_string(server.AccountOf("Ann").Id), "")
            .Body;
    EXPECT_EQ(QueltServerCore::DeckShareText::Read(deck).at(0).Name, "ice_drake");
}

TEST(ArenaOfStandInTest, RunsEndWithAChestAndTheNextFormat) {
    StandIn server;
    Caller ann(server, "Ann");
    const auto arena = [&] { return Json::parse(ann.Get("/Arena/Index?ts=1").Body); };
    const auto path = [&](const char* name) { return std::string(arena().at(name)); };
    EXPECT_EQ(arena().at("arenaFormat"), "Constructed");
    ann.Post("/Deck/Save2", "deckslotid=3&deckname=Mine&deckQty=30&deckCards=ice_drake&deckVariants=regular");
    const std::string start = path("actionUrl");
    EXPECT_EQ(ann.Post(start, "deckslotid=3").Status, 200);
    EXPECT_THAT(ann.Post(start, "deckslotid=3").Body, HasSubstr("already begun"));
    for (int loss = 0; loss < 3; ++loss) {
        const std::string join = path("actionUrl");
        EXPECT_EQ(Json::parse(ann.Get(join).Body).at("status"), 0);
        EXPECT_EQ(arena().at("state"), 4);
        server.FindOpponent("Ann");
        const std::string game = Json::parse(ann.Get(join).Body).at("gameid").dump();
        EXPECT_EQ(arena().at("gameId").dump(), game);
        ann.Post("/Game/Concede?gameid=" + game, "");
    }
    // She has three of this foil already.
    const Json chest = Json::parse(ann.Get(path("actionUrl")).Body);
    EXPECT_EQ(chest.at("items")[1].at("duplicateCard"), "steel_golem");
    const int gold = server.AccountOf("Ann").Gold;
    const std::string redeem = "/LootChests/RedeemChest?chestId=" + std::string(chest.at("chestId"));
    ann.Post(redeem, "");
    EXPECT_THAT(ann.Post(redeem, "").Body, HasSubstr("err"));
    EXPECT_EQ(server.AccountOf("Ann").Gold, gold + 80);
    EXPECT_EQ(arena().at("arenaFormat"), "ExtendedSealConstructed");
}

TEST(ArenaOfStandInTest, DecksAreCheckedBeforeAnythingIsPaid) {
    StandIn server;
    Caller ann(server, "Ann");
    const auto arena = [&] { return Json::parse(ann.Get("/Arena/Index?ts=1").Body); };
    server.OfferRun("Ann", "ExtendedSealConstructed", 5);
    EXPECT_EQ(arena().at("deckValid"), false);
    EXPECT_THAT(ann.Get(arena().at("actionUrl")).Body, HasSubstr("breaks the rules"));
    const Json pool = Json::parse(ann.Get(arena().at("getDeckUrl")).Body).at("sealedPool").at("Items");
    std::string deck;
    for (int i = 0; i < 30; ++i)
        deck += "&deckQty=1&deckCards=" + std::string(pool[i].at("Name")) + "&deckVariants=regular";
    EXPECT_THAT(
        ann.Post(arena().at("saveDeckUrl"), deck + "&deckQty=9&deckCards=erase&deckVariants=regular").Body,
        HasSubstr("not dealt"));
    EXPECT_THAT(ann.Post(arena().at("saveDeckUrl"), deck).Body, HasSubstr("ok"));
    EXPECT_THAT(ann.Get(arena().at("actionUrl")).Body, HasSubstr("ok"));
    EXPECT_EQ(server.AccountOf("Ann").Gems, 30);

    server.OfferRun("Ann", "Constructed", 31);
    EXPECT_EQ(arena().at("action"), 6);
    server.OfferRun("Ann", "");
    EXPECT_EQ(arena().at("action"), 0);
}

TEST(ArenaOfStandInTest, ADraftAgainstTheServerLeadsToItsGame) {
    StandIn server;
    Caller ann(server, "Ann");
    const auto arena = [&] { return Json::parse(ann.Get("/Arena/Index?ts=1").Body); };
    server.OfferRun("Ann", "GloamDraft");
    ann.Get(arena().at("actionUrl"));
    ann.Get(arena().at("actionUrl"));
    server.FindOpponent("Ann");
    const std::string draft = arena().at("draftId").dump();
    const auto load = [&] {
        return Json::parse(ann.Get("/GloamDraft/LoadDraftMoves?draftid=" + draft).Body);
    };
    while (load().at("gameId").is_null()) {
        const Json moves = load().at("moves");
        Json cards = moves.back().at("Cards");
        cards.erase(cards.begin() + (cards.size() == 5 ? 1 : 2), cards.end());
        ASSERT_EQ(ann.Post("/GloamDraft/AddMove", Json{{"draftId", draft},
                                                       {"moveOrder", std::to_string(moves.size() + 1)},
                                                       {"moveData", {{"Cards", cards}}}}
                                                      .dump())
                      .Status,
                  200);
    }
    ann.Post("/Game/Concede?gameid=" + load().at("gameId").dump(), "");
    EXPECT_EQ(arena().at("message"), "0 won, 1 lost so far.");
}

TEST(QuestsOfStandInTest, GrowByPlayingAndPayOnce) {
    StandIn server;
    Caller ann(server, "Ann");
    const auto quests = [&](const char* kind) { return Json::parse(ann.Get("/Quest").Body).at(kind); };
    EXPECT_THAT(quests("newquests"), SizeIs(1));
    EXPECT_THAT(quests("newquests"), SizeIs(0)); // seen
    ASSERT_THAT(quests("completedquests"), SizeIs(1));
    ASSERT_THAT(quests("activequests"), SizeIs(2));

    const std::string win = quests("activequests")[0].at("questid").dump();
    const auto complete = [&] { return ann.Post("/Quest/CompleteQuest?questId=" + win, "").Body; };
    EXPECT_THAT(complete(), HasSubstr("not done yet"));
    const int game = server.StartGame("Ann", "Bob");
    Caller(server, "Bob").Post("/Game/Concede?gameid=" + std::to_string(game), "");
    EXPECT_THAT(quests("completedquests"), SizeIs(3));
    const int gems = server.AccountOf("Ann").Gems;
    EXPECT_THAT(complete(), HasSubstr("ok"));
    EXPECT_THAT(complete(), HasSubstr("already"));
    EXPECT_EQ(server.AccountOf("Ann").Gems, gems + 3);
    EXPECT_THAT(quests("newquests"), SizeIs(1)); // the next one
}

TEST(QuestsOfStandInTest, GiveGoldForFoilsThatNobodyCouldUse) {
    StandIn server;
    server.ChangeAccount("Ann", [](standin::Account& account) { account.Foils["time_walker"] = 3; });
    Caller ann(server, "Ann");
    ann.Get("/Quest");
    const int game = server.StartGame("Ann", "Bob");
    ann.Post("/Game/Concede?gameid=" + std::to_string(game), "");
    const Json quest = Json::parse(ann.Get("/Quest").Body).at("completedquests").back();
    EXPECT_EQ(quest.at("rewards")[0].at("amount"), 50);
    const int gold = server.AccountOf("Ann").Gold;
    ann.Post("/Quest/CompleteQuest?questId=" + quest.at("questid").dump(), "");
    EXPECT_EQ(server.AccountOf("Ann").Gold, gold + 50);
    EXPECT_EQ(server.AccountOf("Ann").Foils.at("time_walker"), 3);
}

} // namespace
