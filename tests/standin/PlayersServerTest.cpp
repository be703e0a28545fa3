// The server that players have with their game.
#include "Caller.h"
#include "foundation/SettingsFile.h"
#include "foundation/Text.h"
#include "platform/core/Folders.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <sqlite3.h>

namespace {

using testing::HasSubstr;
using testing::Not;

constexpr const char* eve = R"({"register":{"username":"Eve","password":"evening"},"sso":null})";

std::string tokenIn(const platform::WebReply& reply) {
    return reply.Status == 200 ? Json::parse(reply.Body).at("login").at("token2") : Json(reply.Body);
}

platform::WebReply replyTo(const platform::WebRequest& request) {
    const auto exchange = request.Send();
    EXPECT_TRUE(PumpUntil([&] { return exchange->IsDone(); }));
    return exchange->Reply();
}

TEST(PlayersServerTest, OnlyLetsInWhoHasProvedHimself) {
    const TemporaryFolder folder;
    const standin::StandInOptions options{.DataFile = folder.Path() / "server.db", .IsForPlayers = true};
    std::string token;
    {
        const StandIn server(options);
        Caller somebody(server, "");
        token = tokenIn(somebody.Post("/Profiles/Register", eve));
        const struct {
            const char *Address, *Body;
            int Status;
        } refused[] = {
            {"/Profiles/RemoteLogin", "username=Eve&password=morning", 401},
            {"/Profiles/RemoteLogin", "username=Eve&password=", 401},
            // Known to developers; absent.
            {"/Profiles/RemoteLogin", "username=Ann&password=lamplight", 401},
            {"/Profiles/RemoteLogin", "username=Maud&password=maud", 401},
            {"/Profiles/Register", R"({"register":{"username":"maud","password":"x"},"sso":null})", 409},
            {"/Profiles/SsoLogin", R"({"sso":{}})", 404},
            {"/standin/notify", "player=Eve&message=x", 404},
            {"/StandIn/time", "gameid=1&seconds=1", 404},
        };
        for (const auto& [address, body, status] : refused)
            EXPECT_EQ(somebody.Post(address, body).Status, status) << address << ' ' << body;
        for (const std::string guess : {"", "standin-token-of-Eve", "standin-token-of-Maud"})
            EXPECT_EQ(Caller(server.Url(), guess).Get("/Deck/ListDecks").Status, 401) << guess;
        const std::string byId = "&userid=" + std::to_string(server.AccountOf("Eve").Id);
        for (const auto& [channel, isRefused] :
             {std::pair("quelt", false), {"quelt-game-1", true}, {"quelt-gloamdraft-1", true}})
            EXPECT_EQ(Listener(server.SocketUrl() + "/listen?channel=" + channel + byId).IsClosed(),
                      isRefused)
                << channel;
        EXPECT_THAT(server.Requests(), testing::IsEmpty());
    }
    const StandIn server(options);
    EXPECT_EQ(Caller(server.Url(), token).Get("/Deck/ListDecks").Status, 200);
    const std::string second =
        tokenIn(Caller(server, "").Post("/Profiles/RemoteLogin", "username=eve&password=evening"));
    EXPECT_NE(second, token);
    EXPECT_EQ(Caller(server.Url(), token).Get("/Deck/ListDecks").Status, 200) << "on another device";

    std::string kept;
    for (const auto& file : std::filesystem::directory_iterator(folder.Path()))
        kept += std::string(std::istreambuf_iterator(std::ifstream(file.path()).rdbuf()), {});
    EXPECT_THAT(kept, HasSubstr("Eve"));
    for (const std::string& secret : {std::string("evening"), token, second})
        EXPECT_THAT(kept, Not(HasSubstr(secret)));
}

TEST(PlayersServerTest, SaysWhenItCannotKeepSomethingAndTriesAgain) {
    const TemporaryFolder folder;
    const standin::StandInOptions options{.DataFile = folder.Path() / "server.db", .IsForPlayers = true};
    constexpr const char* login = "username=Eve&password=evening";
    {
        const StandIn server(options);
        sqlite3* other = nullptr;
        ASSERT_EQ(sqlite3_open(options.DataFile.c_str(), &other), SQLITE_OK);
        ASSERT_EQ(sqlite3_exec(other, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr), SQLITE_OK);
        platform::WebRequest request("post", server.Url() + "/Profiles/Register");
        request.Body = eve;
        const platform::WebReply refusal = replyTo(request);
        EXPECT_EQ(refusal.Status, 504);
        EXPECT_EQ(refusal.Body, "The server cannot write to its disk.");
        sqlite3_close(other);
        EXPECT_EQ(Caller(server, "").Post("/Profiles/RemoteLogin", login).Status, 200);
    }
    const StandIn server(options);
    EXPECT_EQ(Caller(server, "").Post("/Profiles/RemoteLogin", login).Status, 200);
}

// A newer build may have written it.
TEST(PlayersServerTest, LeavesWhatItCannotRead) {
    const TemporaryFolder folder;
    const standin::StandInOptions options{.DataFile = folder.Path() / "server.db", .IsForPlayers = true};
    const auto file = [&] { return zub::SettingsFile(options.DataFile); };
    const auto post = [](const StandIn& server, const std::string& address, const std::string& body) {
        return Caller(server, "").Post(address, body).Status;
    };
    {
        const StandIn server(options);
        post(server, "/Profiles/Register", eve);
        Caller(server, "Eve").Post("/Deck/Save2", "deckslotid=5&deckname=Mine&isempty=True");
    }
    const auto kept = file().Read();
    zub::SettingsFile::Changes unreadable{{"Wallets/7", "{}"}};
    for (const auto& [key, text] : kept) unreadable[key] = '[' + text + ']';
    file().Write(unreadable);

    // She finds her name free, and begins anew.
    const char* again = R"({"register":{"username":"Eve","password":"morning"},"sso":null})";
    EXPECT_EQ(post(StandIn(options), "/Profiles/Register", again), 200);
    {
        const StandIn server(options);
        EXPECT_EQ(post(server, "/Profiles/RemoteLogin", "username=Eve&password=morning"), 200);
        EXPECT_THAT(server.DecksOf("Eve"), testing::SizeIs(2));
    }
    const auto left = file().Read();
    for (const auto& [key, text] : unreadable) EXPECT_EQ(left.at(key), text);

    file().Write({kept.begin(), kept.end()});
    const StandIn server(options);
    EXPECT_EQ(post(server, "/Profiles/RemoteLogin", "username=Eve&password=evening"), 200);
    EXPECT_EQ(server.DecksOf("Eve").back().Name, "Mine");
}

TEST(PlayersServerTest, StandsWhateverItIsSent) {
    const std::string deep = std::string(50000, '[') + std::string(50000, ']');
    // The longest thing that the game sends: a report with its log, of which each letter may become three.
    const std::string log = zub::ReplaceAll(std::string(50000, '{'), "{", "%7B");
    const struct {
        std::string Address, Body;
        int Status;
    } cases[] = {
        {"/Profiles/Register", R"({"register":{"username":"X","password":"x"},"sso":)" + deep + "}", 400},
        {"/Deck/SaveSealed", "deckslotid=3&deckname=Deep&deckcards=" + deep, 400},
        // No UTF-8.
        {"/Friends/AddFriend?friendName=%FF", "", 200},
        {"/Deck/Save2", "deckslotid=3&deckname=%FF&isempty=True", 200},
        {"/Game/ReportInvalidMove", "GameId=1&Logs=" + log, 200},
        {"/Profiles/Register", std::string(1'000'000, ' '), 0},
    };
    const StandIn server({.IsForPlayers = true});
    Caller(server, "").Post("/Profiles/Register", eve);
    Caller player(server, "Eve");
    for (const auto& [address, body, status] : cases)
        EXPECT_EQ(player.Post(address, body).Status, status) << address << ' ' << body.substr(0, 50);
    EXPECT_EQ(player.Get("/Deck/ListDecks").Status, 200);
}

TEST(PlayersServerTest, WebPagesGetNoAnswer) {
    const StandIn server;
    platform::WebRequest request("get", server.Url() + "/ads/quelt-steam.xml");
    request.SetHeader("Origin", "https://example.com");
    EXPECT_EQ(replyTo(request).Status, 403);
}

// A program in the place of the game.
class GameStarterTest : public testing::Test {
protected:
    std::string Start(const std::string& settings, const std::string& script) const {
        const std::string command = "env -u QUELT_GAME_SERVER QUELT_DATA='" + folder.Path().string() +
                                    "' PROGRAM='" + program + "' " + settings + " timeout 60 '" + program +
                                    "' --game /bin/sh -c '" + script + "' 2>/dev/null";
        FILE* pipe = popen(command.c_str(), "r");
        std::string printed;
        for (int letter; (letter = fgetc(pipe)) != EOF;) printed += static_cast<char>(letter);
        return printed + std::to_string(WEXITSTATUS(pclose(pipe)));
    }

    const std::string program = platform::Folders::Program() / "quelt-standin";
    TemporaryFolder folder;
};

TEST_F(GameStarterTest, AServerComesOnlyWhereThereIsNone) {
    constexpr const char* tellServer = "echo ${QUELT_GAME_SERVER:-none} $QUELT_BUG_REPORTS; exit 7";
    EXPECT_THAT(Start("", tellServer), testing::MatchesRegex("http://127.0.0.1:[0-9]+\n7"));
    EXPECT_EQ(Start("QUELT_GAME_SERVER=http://game.example", tellServer), "http://game.example\n7");
    EXPECT_EQ(Start("", std::string(tellServer) + "' --offscreen '"), "none\n7");
    std::ofstream(folder.Path() / "client.conf") << "game-server = http://game.example\n";
    EXPECT_EQ(Start("", tellServer), "none\n7");
}

// However that ends: the file is free at once, or the second game would have to do without.
TEST_F(GameStarterTest, TheServerEndsWithTheGame) {
    for (const char* signal : {"INT", "TERM", "KILL"}) {
        Start("", std::string("kill -") + signal + " $$; sleep 60");
        EXPECT_THAT(Start("", "echo $QUELT_GAME_SERVER"), HasSubstr("http")) << signal;
    }
    // While one runs, the next game for the same folder has none.
    EXPECT_EQ(
        Start("", "env -u QUELT_GAME_SERVER \"$PROGRAM\" --game /usr/bin/printenv PROGRAM QUELT_GAME_SERVER"),
        program + "\n1");
}

} // namespace
