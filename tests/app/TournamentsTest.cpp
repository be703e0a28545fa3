// Tournaments, against the small game server for tests.
#include "client/LoginInfo.h"
#include "foundation/Clock.h"
#include "foundation/DateFormat.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "online/tournaments/TournamentSelectionStarter.h"
#include "online/tournaments/TournamentTableStarter.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"

#include <fmt/core.h>

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

class TournamentsTest : protected ServerFirst, public GameFixture {
protected:
    TournamentsTest() { LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1"); }
    ~TournamentsTest() override { zub::Settings::Close(); }

    void Answer(const std::string& address, const std::string& json) {
        Server.AddFailure({.Address = address, .What = Failure::Refused, .Times = 0, .Status = 200, .Sentence = json});
    }
};

std::string start(double hours) {
    return zub::FormatDate(zub::Clock::Current().UtcNow().AddSeconds(hours * 3600 + 30), "yyyy-MM-ddTHH:mm:ss");
}

} // namespace

TEST_F(TournamentsTest, Pictures) {
    Answer("/TournamentLobby", fmt::format(R"({{"baseUrl": "{0}/tables/", "pages": "{{\"Draft\": \"{0}/list/d\", \"Constructed\": \"{0}/list/c\"}}"}})", Server.Url()));
    std::string list;
    const std::tuple<int, const char*, double> all[] = {{2, "Thorn and Crown", 51}, {1, "Nine Bells", 19.6}, {8, "Old Bridge Cup", -90}, {5, "Lamplighters’ Open", -1}, {9, "Ember Night", -200}, {4, "Moonrise Cup", -2}, {1, "Tide Table", 0.5}, {9, "Harvest Cup", -300}, {8, "The Long Tournament of the Great Northern Lighthouse", -400}, {0, "Later", 400}};
    int id = 0;
    for (const auto& [state, name, hours] : all) {
        ++id;
        list += fmt::format(R"({}{{"id": {}, "name": "{}", "format": "Constructed", "state": {}, "startDate": "{}", "CoreVersion": 69}})", id > 1 ? "," : "", 100 + id * 7, name, state, start(hours));
    }
    Answer("/list/c", "[" + list + "]");
    TournamentSelectionStarter::Open();
    Wait("TournamentSelection");
    Rest(60);
    KeepPicture("tournaments");
    std::string rows;
    for (int i = 0; i < 40; ++i) rows += fmt::format(R"({}{{"id": {}, "name": "{}", "points": {}, "gamesWonAsFirstPlayer": 1, "secondsLeftForGame": {}, "byesNumber": 0, "opponentPoints": {}}})", i ? "," : "", i + 1, i == 27 ? "Ann" : "Player " + std::to_string(i), 40 - i, 1800 - i * 31, i % 7);
    const std::string round = R"({"roundType": "Swiss", "ended": false, "games": [{"player1": "Ann", "player2": "Ysolde", "status": "In progress", "winner": -1, "gameId": 12, "draftId": -1},
        {"player1": "Corvane", "player2": "Old Ferrant", "status": "Ended", "winner": 1, "gameId": 13, "draftId": -1}, {"player1": "Tamsin Low", "player2": "Hobb", "status": "Ended", "winner": 2},
        {"player1": "Bramblewick", "player2": "Sedge", "status": "In progress", "winner": -1}, {"player1": "Pell and Sons", "player2": "The Quiet One", "status": "Ended", "winner": 1}, {"player1": "Wren", "status": "Bye", "winner": -1}]})";
    const std::string table = fmt::format(R"({{"id": 107, "name": "Moonrise Cup", "format": "Constructed", "fee": "50 gold", "state": 5, "startDate": "{}", "userMessage": "You play Ysolde next. Good luck!", "rankings": [{}], "rounds": [{}, {}])", start(-2), rows, round, round);
    Answer("/tables/t", table + "}");
    Answer("/Tournaments/Refresh", table + R"(, "winner": "Player 4"})");
    for (const Handle<Object>& slot : Find("Slots").Children())
        for (const Handle<Object>& tile : slot->Children())
            if (tile->Name().ends_with("Moonrise Cup")) { Click(MiddleOf(*tile)); break; }
    Wait("TournamentTable");
    Rest(60);
    KeepPicture("tournament_round");
    Click("Standings");
    Rest(20);
    KeepPicture("tournament");
    Click("Refresh");
    Rest(60);
    KeepPicture("tournament_winner");
    Server.ClearFailures();
    Answer("/Tournaments/Refresh", fmt::format(R"({{"id": 107, "name": "The Long Tournament of the Great Northern Lighthouse and its Keepers", "format": "Constructed", "fee": "50 gold", "state": 1, "startDate": "{}", "userMessage": "", "rankings": [{{"name":"Wwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwww", "points": 1000000}}], "info": "Bring a <b>deck</b> of your own. Three rounds."}})", start(50)));
    TournamentTableStarter::Open({}, {}, false);
    Rest(80);
    KeepPicture("tournament_open");
    Click("Info"); Rest(30); KeepPicture("tournament_info"); PressKey(Key::Escape);
    Click("Register"); Rest(30); KeepPicture("tournament_fee"); PressKey(Key::Escape); Rest(20);
    Server.ClearFailures();
    Server.AddFailure({.Address = "/Tournaments/Refresh", .What = Failure::Silent, .Times = 1});
    Click("Refresh"); Rest(6); KeepPicture("tournament_loading0"); Rest(20); KeepPicture("tournament_loading1"); Rest(40); KeepPicture("tournament_loading2");
    Rest(700); KeepPicture("tournament_failed");
    Window.SetSize(900, 700);Rest(5);
    KeepPicture("tournament_failed_small");
}
