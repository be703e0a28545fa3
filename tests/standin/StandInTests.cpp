#include "Caller.h"
#include "support/TemporaryFolder.h"

namespace {

using standin::Failure;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(StandInTest, PlayersSignUpAndInAndReadWhatIsWrong) {
    const StandIn server;
    Caller somebody(server, "");
    const std::string sso = R"({"platform":"steam","props":{"authTicket":"a"}})";
    const std::string eve = R"({"username":"Eve","password":"evening"})";
    const struct {
        const char* Call;
        std::string Body;
        int Status;
        const char* Answer;
    } cases[] = {
        {"/Profiles/RemoteLogin", "username=ann&password=lamplight", 200, "\"name\":\"Ann\""},
        {"/Profiles/RemoteLogin", "username=ann&password=lamp", 401, "is wrong"},
        {"/Profiles/RemoteLogin", "username=Eve&password=evening", 401, "is wrong"},
        {"/Profiles/SsoLogin", "{\"sso\":" + sso + "}", 461, "not linked"},
        {"/Profiles/Register", "{\"register\":" + eve + ",\"sso\":" + sso + "}", 200, "\"name\":\"Eve\""},
        {"/Profiles/Register", "{\"register\":" + eve + ",\"sso\":null}", 409, "is already taken"},
        {"/Profiles/SsoLogin", "{\"sso\":" + sso + "}", 200, "\"name\":\"Eve\""},
        {"/Profiles/Link", "{\"login\":" + eve + ",\"sso\":{}}", 200, "\"name\":\"Eve\""},
        {"/Profiles/Login", "Username=Eve&Password=even", 200, "\"result\":\"err\""},
        {"/Profiles/Register", "{\"register\":", 400, "does not understand"},
    };
    for (const auto& [call, body, status, answer] : cases) {
        const platform::WebReply reply = somebody.Post(call, body);
        EXPECT_EQ(reply.Status, status) << call << ' ' << body;
        EXPECT_THAT(reply.Body, HasSubstr(answer)) << call << ' ' << body;
    }
    EXPECT_EQ(somebody.Get("/Deck/ListDecks").Status, 401);
}

TEST(StandInTest, DecksAndSessionsOutliveTheServer) {
    const TemporaryFolder folder;
    const standin::StandInOptions options{.DataFile = folder.Path() / "server.db"};
    std::string token;
    {
        const StandIn server(options);
        Caller eve(server, "");
        eve.Post("/Profiles/Register", R"({"register":{"username":"Eve","password":"evening"},"sso":null})");
        Caller signedIn(server, "Eve");
        token = server.TokenOf("Eve");
        EXPECT_THAT(signedIn
                        .Post("/Deck/Save2",
                              "deckslotid=3&deckname=Ice%20%26%20fire&deckQty=3&deckCards=ice_drake&"
                              "deckVariants=regular&deckQty=1&deckCards=erase&deckVariants=foil")
                        .Body,
                    HasSubstr("ok"));
        EXPECT_THAT(signedIn.Post("/Deck/Save2", "deckslotid=4&deckname=Deck%20%235&isempty=True").Body,
                    HasSubstr("ok"));
        // Half a deck must not take the place of a whole one.
        for (const char* broken : {"", "&deckQty=3&deckCards=ice_drake", "&deckCards=ice_drake"})
            EXPECT_THAT(
                signedIn.Post("/Deck/Save2", "deckslotid=3&deckname=Broken" + std::string(broken)).Body,
                Not(HasSubstr("\"ok\"")));
    }
    const StandIn server(options);
    platform::WebRequest request("get", server.Url() + "/Deck/ListDecks?decktype=constructed&ts=1");
    request.SetHeader("Auth", token);
    const auto exchange = request.Send();
    ASSERT_TRUE(PumpUntil([&] { return exchange->IsDone(); }));
    const Json decks = Json::parse(exchange->Reply().Body).at("decklist");
    ASSERT_EQ(decks.size(), 2u);
    EXPECT_EQ(decks[0].at("name"), "Ice & fire");
    EXPECT_EQ(Json::parse(std::string(decks[0].at("cards"))),
              Json::parse(R"({"Items":[{"Name":"ice_drake","Variant":"regular","Count":3},
                                       {"Name":"erase","Variant":"foil","Count":1}]})"));
    EXPECT_EQ(decks[1].at("slotnumber"), 4);
}

TEST(StandInTest, WhatIsBoughtShowsInEveryLaterAnswer) {
    StandIn server;
    Caller ann(server, "Ann"), bob(server, "Bob");
    const auto read = [](const platform::WebReply& reply) { return Json::parse(reply.Body); };
    const auto buy = [&](Caller& player, const std::string& type, const std::string& item, int amount = 1) {
        return read(player.Post(
            "/Store/Buy?item=" + item + "&itemType=" + type + "&amount=" + std::to_string(amount), ""));
    };
    std::map<std::string, int> availability;
    const Json store = read(ann.Get("/Store?ts=1"));
    for (const Json& offer : store.at("items")) availability[offer.at("stringid")] = offer.at("availability");
    EXPECT_EQ(availability["ice_drake"], 0);
    EXPECT_EQ(availability["gold_dragon"], 1);
    EXPECT_EQ(availability["steel_golem"], 3);

    EXPECT_EQ(buy(ann, "Gold", "gold-1000", 1000).at("GoldLeft"), 2250);
    for (const auto& [type, item] : {std::pair("Foil", "ice_drake"),
                                     {"Avatar", "Druid"},
                                     {"Playmat", "wild2"},
                                     {"DeckSlots", "deck-slots"}})
        EXPECT_EQ(buy(ann, type, item).at("result"), "ok") << item;
    const struct {
        const char *Type, *Item, *Error;
    } refused[] = {{"Foil", "ice_drake", "any more"},
                   {"Foil", "gold_dragon", "enough gold"},
                   {"Avatar", "Druid", "any more"},
                   {"Avatar", "Witch", "has ended"},
                   {"Gold", "gold-1000", "has ended"}};
    for (const auto& [type, item, error] : refused) {
        const Json reply = buy(ann, type, item);
        EXPECT_EQ(reply.at("result"), "err") << item;
        EXPECT_THAT(std::string(reply.at("Error")), HasSubstr(error));
    }
    EXPECT_EQ(buy(bob, "Foil", "steel_golem").at("result"), "ok");
    EXPECT_THAT(std::string(buy(bob, "Foil", "steel_golem").at("Error")), HasSubstr("today"));

    const Json profile = read(ann.Get("/Profiles/UserProfile2")).at("profile");
    EXPECT_EQ(profile.at("goldcount"), 250);
    EXPECT_EQ(profile.at("gemscount"), 25);
    EXPECT_EQ(read(ann.Get("/Profiles/UserFoils2")).at("foils").at("ice_drake"), 3);
    EXPECT_EQ(read(ann.Get("/Deck/ListDecks")).at("maxdeckslots"), 12);
    EXPECT_THAT(ann.Post("/Profiles/SetAvatar", "avatar=Druid").Body, HasSubstr("ok"));
    EXPECT_THAT(ann.Post("/Profiles/SetPlaymat", "playmat=wild2").Body, HasSubstr("ok"));
    EXPECT_THAT(bob.Post("/Profiles/SetAvatar", "avatar=Druid").Body, HasSubstr("do not own"));

    server.ChangeOffersIn(0);
    EXPECT_EQ(read(ann.Get("/Store")).at("items")[0].at("stringid"), "soul_hunter");
}

TEST(StandInTest, EveryMoveOfAGameCountsOnceAndReachesBothPlayers) {
    StandIn server;
    const int game = server.StartGame("Ann", "Bob", {.HasRules = false});
    Caller ann(server, "Ann"), bob(server, "Bob"), cora(server, "Cora");
    const std::string channel = "quelt-game-" + std::to_string(game);
    const Listener annHears(ann.Listen(channel)), bobHears(bob.Listen(channel)),
        coraHears(cora.Listen(channel));
    const auto send = [&](Caller& player, int order, const char* type, const char* move) {
        return player.Post(standin::Games::SendPath, moveBody(game, order, type, {{"MoveType", move}}));
    };

    const platform::WebReply first = send(ann, 1, "nextplayer2", "PassMove");
    EXPECT_EQ(dataOf(first, game).at("moveorder"), 1);
    // The answer was lost; or somebody else was quicker, or the sender has lost count.
    EXPECT_EQ(dataOf(send(ann, 1, "nextplayer2", "PassMove"), game), dataOf(first, game));
    EXPECT_EQ(send(ann, 1, "nextplayer2", "OtherMove").Status, 409);
    EXPECT_EQ(send(bob, 1, "nextplayer2", "PassMove").Status, 409);
    EXPECT_EQ(send(bob, 3, "nextplayer1", "PassMove").Status, 409);
    EXPECT_EQ(send(cora, 2, "nextplayer1", "PassMove").Status, 403);
    EXPECT_EQ(send(bob, 2, "win2", "PassMove").Status, 200);
    EXPECT_EQ(send(ann, 3, "nextplayer1", "PassMove").Status, 409);

    const std::string poll =
        std::string(standin::Games::PollPath) + "&MoveOrder=2&GameId=" + std::to_string(game) + "&ts=1";
    const Json status = dataOf(ann.Get(poll), game);
    ASSERT_EQ(status.at("moves").size(), 1u);
    EXPECT_EQ(status.at("moves")[0].at("senderidx"), 2);
    EXPECT_EQ(status.at("winner"), "P2Win");
    const Json whole = dataOf(ann.Get("/Game/ListMoves?GameId=" + std::to_string(game)), game);
    EXPECT_EQ(whole.at("game").at("lastmoveorder"), 2);
    EXPECT_EQ(whole.at("moves").size(), 2u);
    EXPECT_FALSE(whole.at("game").at("player1startingdeck").at("Items").empty());

    for (const Listener* listener : {&annHears, &bobHears}) {
        const std::vector<std::string> heard = listener->Received(2);
        ASSERT_EQ(heard.size(), 2u);
        for (int i = 0; i < 2; ++i) EXPECT_EQ(decrypted(heard[i], game).at("moveorder"), i + 1);
    }
    EXPECT_TRUE(coraHears.Received().empty());
}

TEST(StandInTest, TwoWhoWaitForTheSameGetAGameAndAreTold) {
    const StandIn server;
    Caller ann(server, "Ann"), bob(server, "Bob"), cora(server, "Cora");
    const Listener annHears(ann.Listen("quelt"));
    const auto ask = [](Caller& player, const char* call, const char* wish) {
        return Json::parse(player.Post(call, "mmdata=" + std::string(wish)).Body);
    };
    constexpr const char* join = "/newmatch/JoinRealTimeQueue3";
    constexpr const char* leave = "/newmatch/LeaveRealTimeQueue2";
    EXPECT_EQ(ask(ann, join, "Random30").at("status"), 0);
    EXPECT_EQ(ask(ann, join, "Random30").at("status"), 0);
    EXPECT_EQ(ask(cora, join, "Beginner").at("status"), 0);
    EXPECT_EQ(ask(cora, leave, "Beginner").at("status"), 2);
    EXPECT_EQ(ask(bob, join, "Beginner").at("status"), 0);

    const Json found = ask(bob, join, "Random30");
    EXPECT_EQ(found.at("status"), 1);
    EXPECT_EQ(ask(ann, join, "Random30"), found);
    const Json told = Json::parse(annHears.Received(1).at(0));
    EXPECT_EQ(Json::parse(std::string(told.at("extra"))).at("gameid"), found.at("gameid").dump());
}

TEST(StandInTest, RequestsFailAsTheyAreToldTo) {
    StandIn server;
    Caller ann(server, "Ann"), hasty(server, "Ann");
    hasty.Patience = 1;
    const struct {
        Failure::Kind Kind;
        int Status;
        const char* Text; // of the answer or the error
        bool IsDone;
    } cases[] = {
        {Failure::Silent, 0, "Request timeout", false},
        {Failure::Dropped, 0, "", false},
        {Failure::Lost, 0, "", true},
        {Failure::Late, 200, "ok", true},
        {Failure::Refused, 503, "try again", false},
        {Failure::Rubbish, 200, "<html>", false},
    };
    int slot = 0;
    for (const auto& [kind, status, text, isDone] : cases) {
        server.AddFailure({.Address = "/deck/save2", .What = kind, .Times = 1, .Seconds = 0.1});
        const std::size_t decks = server.DecksOf("Ann").size();
        const std::string deck = "isempty=true&deckname=A&deckslotid=" + std::to_string(++slot);
        const platform::WebReply reply = (kind == Failure::Silent ? hasty : ann).Post("/Deck/Save2", deck);
        EXPECT_EQ(reply.Status, status) << standin::FailureName(kind);
        EXPECT_THAT(reply.Body + reply.Error, HasSubstr(text)) << standin::FailureName(kind);
        EXPECT_EQ(server.DecksOf("Ann").size(), decks + isDone) << standin::FailureName(kind);
        // Only once.
        EXPECT_EQ(ann.Post("/Deck/Save2", deck).Status, 200);
    }
    EXPECT_EQ(server.Requests("save2").size(), 2 * std::size(cases));

    // The same seed gives the same failures.
    server.AddFailure({.Address = "/Deck", .What = Failure::Refused, .Chance = 0.5});
    std::string runs[2];
    for (std::string& run : runs) {
        server.SeedFailures(7);
        for (int i = 0; i < 20; ++i) run += ann.Get("/Deck/ListDecks").Status == 200 ? '+' : '-';
    }
    EXPECT_EQ(runs[0], runs[1]);
    EXPECT_THAT(runs[0], testing::AllOf(HasSubstr("+"), HasSubstr("-")));
}

TEST(StandInTest, MessagesFailAsTheyAreToldTo) {
    StandIn server;
    Caller ann(server, "Ann"), nobody(server, "");
    EXPECT_TRUE(Listener(nobody.Listen("public-queltradar")).IsClosed());

    const Listener radar(ann.Listen("public-queltradar"));
    const auto line = [](const std::string& text) { return Json{{"Message", text}}.dump(); };
    for (const Failure::Kind kind : {Failure::MessageDropped, Failure::MessageTwice, Failure::MessageSwapped})
        server.AddFailure({.Address = "radar", .What = kind, .Times = 1});
    for (const char* text : {"dropped", "twice", "swapped", "well"}) EXPECT_EQ(server.SendRadar(text), 1);
    EXPECT_THAT(radar.Received(4), ElementsAre(line("twice"), line("twice"), line("well"), line("swapped")));

    server.AddFailure({.What = Failure::MessageLate, .Times = 1, .Seconds = 0.1});
    server.AddFailure({.What = Failure::MessageRubbish, .Times = 1});
    for (const char* text : {"late", "rubbish"}) server.SendRadar(text);
    EXPECT_FALSE(Json::accept(radar.Received(5)[4]));
    EXPECT_EQ(radar.Received(6)[5], line("late"));

    server.AddFailure({.What = Failure::MessageCut, .Times = 1});
    server.SendRadar("cut");
    EXPECT_TRUE(PumpUntil([&] { return radar.IsClosed(); }));
    EXPECT_TRUE(PumpUntil([&] { return server.SendRadar("nobody listens") == 0; }));
}

} // namespace
