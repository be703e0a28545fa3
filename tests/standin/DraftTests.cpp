#include "Caller.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

// Ann and Bob draft.
class DraftTest : public testing::Test {
protected:
    enum Status { InProgress, P1Timeout, P2Timeout, BothTimeout, P1Concede, P2Concede, Finished };

    Json Load(Caller& player, const std::string& more = "") {
        return Json::parse(
            player.Get("/GloamDraft/LoadDraftMoves?draftid=" + std::to_string(id) + "&ts=1" + more).Body);
    }
    platform::WebReply Pick(Caller& player, int order, const Json& cards) {
        return player.Post("/GloamDraft/AddMove", Json{{"draftId", std::to_string(id)},
                                                       {"moveOrder", std::to_string(order)},
                                                       {"moveData", {{"MoveType", 0}, {"Cards", cards}}}}
                                                      .dump());
    }
    // The first ones of the hand; gives the move.
    Json Pick(Caller& player) {
        const Json moves = Load(player).at("moves");
        Json cards = moves.back().at("Cards");
        cards.erase(cards.begin() + (cards.size() == 5 ? 1 : 2), cards.end());
        EXPECT_EQ(Pick(player, static_cast<int>(moves.size()) + 1, cards).Status, 200);
        return cards;
    }
    Json State() const { return Json::parse(server.StateOf(id)); }

    StandIn server;
    Caller ann{server, "Ann"}, bob{server, "Bob"};
    int id = server.StartDraft("Ann", "Bob");
};

TEST_F(DraftTest, LeadsToAGameWithBothDecks) {
    for (int i = 0; i < 20; ++i) {
        Pick(ann);
        Pick(bob);
    }
    const Json state = State(), end = Load(bob);
    EXPECT_EQ(state.at("status"), Finished);
    EXPECT_THAT(state.at("decks"), ElementsAre(SizeIs(30), SizeIs(30)));
    EXPECT_THAT(end.at("moves").back().at("Cards"), SizeIs(0));
    EXPECT_THAT(end.at("moves"), SizeIs(41));

    const int game = end.at("gameId");
    EXPECT_NE(game, id);
    const Json record = dataOf(ann.Get("/Game/ListMoves?GameId=" + std::to_string(game)), game).at("game");
    Json cards;
    for (const Json& item : record.at("player1startingdeck").at("Items")) cards.push_back(item.at("Name"));
    EXPECT_EQ(cards, state.at("decks")[0]);
    EXPECT_EQ(record.at("gametype"), "GloamDraft");
}

TEST_F(DraftTest, EachPickCountsOnce) {
    const Json hand = Load(ann).at("moves")[0].at("Cards");
    EXPECT_THAT(hand, SizeIs(5));
    const Json one{hand[2]}, other{hand[3]};
    const std::pair<int, Json> refused[] = {
        {1, one}, {3, one}, {2, Json{hand[0], hand[1]}}, {2, Json{"no_such_card"}}, {2, Json::array()}};
    for (const auto& [order, cards] : refused)
        EXPECT_EQ(Pick(ann, order, cards).Status, 409) << order << cards;
    for (int i = 0; i < 2; ++i) EXPECT_THAT(Pick(ann, 2, one).Body, HasSubstr(R"("result":"OK")"));
    EXPECT_EQ(Pick(ann, 2, other).Status, 409);
    EXPECT_EQ(Pick(ann, 3, other).Status, 409) << "she waits for Bob";
    EXPECT_THAT(State().at("decks"), ElementsAre(SizeIs(0), SizeIs(0)));

    const Json his = Pick(bob);
    EXPECT_EQ(State().at("decks"), Json({one, his}));
    // What he passed on, as a poll tells it.
    const Json news = Load(ann, "&moveorder=3");
    EXPECT_EQ(news.at("movesFirstMoveOrder"), 3);
    ASSERT_THAT(news.at("moves"), SizeIs(1));
    EXPECT_THAT(news.at("moves")[0].at("Cards"), SizeIs(4));
    EXPECT_NEAR(news.at("secondsLeft"), 40, 1);
    EXPECT_EQ(Caller(server, "Cora").Get("/GloamDraft/LoadDraftMoves?draftid=" + std::to_string(id)).Status,
              403);
}

TEST_F(DraftTest, TheThirdMissedTurnLoses) {
    const Listener annHears(ann.Listen("quelt-gloamdraft-" + std::to_string(id)));
    server.PassTime(id, 31);
    EXPECT_EQ(State().at("missed"), Json({0, 0})) << "clients still send what was chosen";
    Pick(ann);
    for (int missed = 1; missed <= 3; ++missed) {
        server.PassTime(id, 45);
        EXPECT_EQ(State().at("missed"), Json({0, missed}));
        if (missed < 3) Pick(ann);
    }
    EXPECT_EQ(State().at("status"), P2Timeout);
    EXPECT_EQ(State().at("WinnerId"), server.AccountOf("Ann").Id);
    const Json news = Json::parse(annHears.Received(3)[2]);
    EXPECT_EQ(news.at("status"), P2Timeout);

    const int both = id = server.StartDraft("Ann", "Bob");
    for (int i = 0; i < 3; ++i) server.PassTime(both, 50);
    EXPECT_EQ(State().at("status"), BothTimeout);
    EXPECT_EQ(State().at("WinnerId"), nullptr);
}

TEST_F(DraftTest, AConcessionIsToldToBoth) {
    const Listener bobHears(bob.Listen("quelt-gloamdraft-" + std::to_string(id)));
    const std::string form = "draftid=" + std::to_string(id);
    EXPECT_THAT(ann.Post("/GloamDraft/Concede", form).Body, HasSubstr("ok"));
    EXPECT_THAT(bob.Post("/GloamDraft/Concede", form).Body, HasSubstr("already ended"));
    const Json news = Json::parse(bobHears.Received(1)[0]);
    EXPECT_EQ(news.at("status"), P1Concede);
    EXPECT_EQ(news.at("WinnerId"), server.AccountOf("Bob").Id);
}

// Its text is none that a draft's client could read.
TEST_F(DraftTest, ADraftsChannelBringsNoNotifications) {
    const Listener draft(ann.Listen("quelt-gloamdraft-" + std::to_string(id))), all(ann.Listen("quelt"));
    int listeners = 0; // the server may need a moment to know them
    EXPECT_TRUE(PumpUntil([&] { return (listeners = server.Notify("Ann", "Hello")) > 0; }));
    EXPECT_EQ(listeners, 1);
    all.Received(1);
    EXPECT_THAT(draft.Received(), SizeIs(0));
}

TEST_F(DraftTest, PlayersMeetInTheQueue) {
    const auto join = [](Caller& player) {
        return Json::parse(player.Post("/newmatch/JoinRealTimeQueue3", "mmdata=GloamDraft").Body);
    };
    EXPECT_EQ(join(ann).at("status"), 0);
    const Json found = join(bob);
    EXPECT_EQ(found.at("gameid"), nullptr);
    EXPECT_EQ(join(ann).at("draftid"), found.at("draftid"));
    const Json items = Json::parse(bob.Get("/Game/ListActivity2?ts=1").Body).at("items");
    ASSERT_THAT(items, SizeIs(2));
    EXPECT_EQ(items[0].at("draftid"), found.at("draftid"));
    EXPECT_EQ(items[0].at("timing"), "RealTime");

    const Json next = Json::parse(bob.Get("/Game/NextGame?ts=1").Body);
    EXPECT_EQ(next.at("gameItem").at("draftid"), id) << "the older one has less time left";
    EXPECT_THAT(next.at("draftData").at("moves"), SizeIs(1));
}

} // namespace
