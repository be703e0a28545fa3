// What the screens of tournaments show and ask, without the screens.
#include "client/LoginInfo.h"
#include "client/QueltPlayerPrefs.h"
#include "foundation/ObjectExtensions.h"
#include "foundation/Settings.h"
#include "net/www/HttpStatusException.h"
#include "online/tournaments/TournamentSelectionController.h"
#include "online/tournaments/TournamentsTableParser.h"
#include "online/tournaments/TournamentTableController.h"
#include "platform/core/scene/Object.h"
#include "shell/widgets/Timer.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"

#include <fmt/core.h>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace quelt;
using testing::ElementsAre;
using testing::IsEmpty;
using zub::ObjectExtensions::DeSerializeJson;

namespace {

// Signs in as Marla, the name by which the table tests tell the player's own entry from the
// others.
class TournamentTest : public SceneFixture {
protected:
    TournamentTest() {
        // The folder is static, so it stays until the program ends. Settings are closed after the
        // variable is set, so that the next use does not go on with what was opened before.
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        zub::Settings::Close();
        platform::Object::Make("Session")->Add<LoginInfo>();
        LoginInfo::Instance()->RecordLogin("Marla", "token", "5");
    }
    // With due equal to rate the first tick comes after one whole period, not at once: a rate of 1
    // ticks after 1 and 2 seconds.
    platform::Handle<Timer> MakeTimer(const char* name, float rate) {
        const platform::Handle<Timer> timer = platform::Object::Make(name)->Add<Timer>();
        timer->rate = timer->due = rate;
        Frame(0.01); // it has begun by itself
        return timer;
    }
};

// Keeps the last thing the controller showed, for the tests to read. A button is pressed by
// calling the action kept from the popup or the page.
struct SelectionView : ITournamentSelectionView, platform::HandleTarget {
    TournamentSelectionScreenData Screen;
    TilesPageData Page;
    std::string Message;
    PopupMessage::Action TryAgain;
    bool IsLoading = false;

    void Setup(const TournamentSelectionScreenData& screen, const LoadingScreenPageData& page) override {
        Setup(screen);
        // Has to follow the plain Setup, which sets the flag back to false.
        IsLoading = page.IsLoading;
    }
    void Setup(const TournamentSelectionScreenData& screen, const TilesPageData& page) override {
        Setup(screen);
        Page = page;
    }
    // Clears the page and the loading flag as well. The other two overloads call it first and then
    // put in their own part, so old tiles never outlive a new screen.
    void Setup(const TournamentSelectionScreenData& screen) override {
        Screen = screen;
        Page = {};
        IsLoading = false;
    }
    void ShowInfoPopup(PopupMessage message) override {
        Message = std::move(message.text);
        TryAgain = std::move(message.button1Click);
    }
};

// Answers when it is told to.
struct SelectionNet : ITournamentSelectionNet, platform::HandleTarget {
    // The three lists grow together: the same index means the same request in each. Nothing is
    // removed, so a test can answer an old request after a newer one.
    std::vector<std::string> Asked;
    std::vector<std::function<void(const std::string& json)>> Answers;
    std::vector<OnError> Errors;

    void FetchAllTournaments(std::function<void(const Lobby&)> onSuccess, OnError onError) override {
        Keep("lobby", onSuccess, onError);
    }
    void FetchTournamentPage(const std::string& url, std::function<void(const Tournaments&)> onSuccess,
                             OnError onError) override {
        Keep(url, onSuccess, onError);
    }
    // Wraps a callback for a typed record in one that takes JSON, so that answers for lobbies and
    // for pages fit into one list. The text is parsed when the answer is given, not when the
    // request is made.
    template <class Record>
    void Keep(const std::string& what, std::function<void(const Record&)> onSuccess, OnError onError) {
        Asked.push_back(what);
        Answers.push_back([onSuccess](const std::string& json) { onSuccess(DeSerializeJson<Record>(json)); });
        Errors.push_back(std::move(onError));
    }
    void AnswerLast(const std::string& json) { Answers.back()(json); }
};

class TournamentSelectionTest : public TournamentTest {
protected:
    // The lobby is asked for here already, so each test starts with that one request open.
    TournamentSelectionTest() { Screen.UpdateScreen(); }

    // The pages are JSON text inside a JSON string, not a nested object. That is why they are
    // passed as text, and why a test can put something unreadable there while the lobby around it
    // stays valid.
    static std::string LobbyOf(const std::string& pages) {
        return nlohmann::json{{"baseUrl", "http://here/"}, {"pages", pages}}.dump();
    }
    // As "state name start" each.
    static std::string List(const std::vector<std::tuple<int, const char*, const char*>>& tournaments,
                            int version = 69) {
        nlohmann::json list = nlohmann::json::array();
        for (const auto& [state, name, start] : tournaments)
            list.push_back({{"id", 7},
                            {"name", name},
                            {"format", "Constructed"},
                            {"state", state},
                            {"startDate", start},
                            {"CoreVersion", version}});
        return list.dump();
    }
    // Puts name and status of each tile into one line, in the order shown, such as "Monday: Old
    // Ended".
    std::vector<std::string> Tiles() const {
        std::vector<std::string> tiles;
        for (const TileData& tile : View.Page.Tiles)
            tiles.push_back(tile.Name + " " + zub::ToText(tile.Status));
        return tiles;
    }

    // The controller is declared last because it is built from the view, the net and the timer,
    // and it has to go before them.
    SelectionView View;
    SelectionNet Net;
    platform::Handle<Timer> Ticks = MakeTimer("Ticks", 1);
    TournamentSelectionController Screen{View, Net, Ticks};
};

// Running ones come first, then those not started, then ended ones, whatever their dates. States 7
// and 3 both count as running, and these two, with equal start times, keep the order of the list.
TEST_F(TournamentSelectionTest, RunningOnesComeFirstAndEndedOnesLast) {
    EXPECT_TRUE(View.IsLoading);
    EXPECT_FALSE(View.Screen.IsUpdateButtonInteractable);
    // The answer makes the controller ask for a page at once, so the next AnswerLast goes to that
    // page and no longer to the lobby.
    Net.AnswerLast(LobbyOf(R"({"Draft": "d", "Constructed": "c"})"));
    Net.AnswerLast(List({{8, "Old Bridge Cup", "2023-12-28T10:00:00"},
                         {2, "Nine Bells", "2024-01-06T23:30:00"},
                         {7, "Moonrise Cup", "2024-01-01T11:00:00"},
                         {3, "Lamplighters", "2024-01-01T11:00:00"}}));
    EXPECT_THAT(Net.Asked, ElementsAre("lobby", "c")) << "the last type, for who has not chosen any";
    EXPECT_THAT(Tiles(), ElementsAre("Monday: Moonrise Cup Running", "Monday: Lamplighters Running",
                                     "Saturday: Nine Bells NotStarted", "Thursday: Old Bridge Cup Ended"));
    // The order of the lobby is kept. Sorted by name, Constructed would come first.
    EXPECT_THAT(View.Page.TournamentTypes, ElementsAre("Draft", "Constructed"));

    View.Page.OnTournamentSelected("Draft");
    EXPECT_EQ(View.Page.Tiles.size(), 4u) << "the old ones stay until there are new ones";
    // Of the tournaments with version 68 the running one is left out, while the ended one is still
    // listed.
    Net.AnswerLast(
        List({{3, "Of another version", "2024-01-01T11:00:00"}, {9, "Old", "2024-01-01T11:00:00"}}, 68));
    EXPECT_THAT(Tiles(), ElementsAre("Monday: Old Ended"));
    EXPECT_EQ(QueltPlayerPrefs::SelectedTournamentType.Value(), "Draft");
}

// Request 0 is the lobby, 1 the first page, 2 Draft and 3 Constructed. Number 3 is answered first,
// and then number 2 both succeeds and fails: neither may change the tiles or open a popup.
TEST_F(TournamentSelectionTest, OnlyTheLastAnswerCounts) {
    Net.AnswerLast(LobbyOf(R"({"Draft": "d", "Constructed": "c"})"));
    Net.AnswerLast("[]");
    // A list without tournaments is no failure. It gives a notice on the page instead of a popup.
    EXPECT_NE(View.Page.Notice, "");
    View.Page.OnTournamentSelected("Draft");
    View.Page.OnTournamentSelected("Constructed");
    Net.AnswerLast(List({{9, "Right", "2024-01-01T11:00:00"}}));
    Net.Answers[2](List({{9, "Wrong", "2024-01-01T11:00:00"}}));
    Net.Errors[2]({503, "Busy."});
    EXPECT_THAT(Tiles(), ElementsAre("Monday: Right Ended"));
    EXPECT_EQ(View.Message, "");
}

TEST_F(TournamentSelectionTest, AFailureOffersWhatHasFailed) {
    // No text, no types, an array, an address that is a number, and no JSON at all: each counts as
    // a failed lobby. Trying again asks for the lobby anew, and that is the open request the next
    // round answers.
    for (const char* pages : {"", "{}", "[1]", "{\"Draft\": 7}", "rubbish"}) {
        SCOPED_TRACE(pages);
        View.Message.clear();
        Net.AnswerLast(LobbyOf(pages));
        EXPECT_NE(View.Message, "");
        EXPECT_TRUE(View.Screen.IsUpdateButtonInteractable);
        View.TryAgain();
        EXPECT_EQ(Net.Asked.back(), "lobby");
    }
    Net.AnswerLast(LobbyOf(R"({"Draft": "d", "Constructed": "c"})"));
    // When a page fails, the error's own text is shown and the types stay. Trying again asks for
    // that page alone, not for the lobby.
    Net.Errors.back()({503, "Busy."});
    EXPECT_EQ(View.Message, "Busy.");
    EXPECT_EQ(View.Page.TournamentTypes.size(), 2u) << "the others can still be had";
    EXPECT_EQ(View.Page.Notice, "");
    View.TryAgain();
    EXPECT_EQ(Net.Asked.back(), "c");
}

// Each round replaces the tiles and subscribes the new one with its number. The subscriptions of
// rounds 0 and 1 must be gone with their tiles.
TEST_F(TournamentSelectionTest, TheTimerTicksOnceASecondForTheTilesThatAreThere) {
    for (int i = 0; i < 3; ++i) {
        Screen.UpdateScreen();
        Net.AnswerLast(LobbyOf(R"({"Constructed": "c"})"));
        Net.AnswerLast(List({{1, "Nine Bells", "2024-01-06T23:30:00"}}));
        View.Page.Tiles.front().SubscribeOnTimerAction(Note(std::to_string(i)));
    }
    // 25 frames of 0.1 make 2.5 seconds, so the timer ticks twice, and just the last tile notes
    // it.
    Frames(25, 0.1);
    EXPECT_EQ(Notes(), "2 2");
}

struct TableView : ITournamentTableView, platform::HandleTarget {
    TournamentTableVM Model;
    RoundsPopupData Rounds;
    std::string Message, Info;
    PopupMessage::Action Button1;
    // Counts the popups of rounds, because a second opening with the same data could not be told
    // from the first by Rounds.
    int Openings = 0;

    void Setup(const TournamentTableVM& model) override { Model = model; }
    void ShowInfoPopup(PopupMessage message) override {
        Message = std::move(message.text);
        Button1 = std::move(message.button1Click);
    }
    void OpenRoundsInfoPopup(const RoundsPopupData& data) override {
        Rounds = data;
        ++Openings;
    }
    void OpenTournamentInfoPopup(const std::string& info) override { Info = info; }
    // Writes into the model, so a test reads the date in one place, whether it came with a whole
    // table or with a tick of the timer.
    void UpdateTournamentDate(const std::string& text) override { Model.TournamentDate = text; }
};

// Answers at once, unless there is nothing to answer.
struct TableNet : ITournamentTableNet {
    using Root = TournamentTableController::Root;

    // An empty Table means that the server is busy. Asked collects a word for each request, with a
    // space after it, so that order and number can be compared as one text.
    std::string Table, Asked;

    // Calls back before the request returns, so after UpdateScreen the test can look at the result
    // without running frames.
    void Answer(const char* what, const OnTable& onSuccess, const OnError& onError) {
        Asked += what;
        Table.empty() ? onError({503, "Busy."}) : onSuccess(DeSerializeJson<Root>(Table));
    }
    void FetchCachedTournamentData(int, OnTable onSuccess, OnError onError) override {
        Answer("file ", onSuccess, onError);
    }
    void FetchTournamentDataDirectly(int, OnTable onSuccess, OnError onError) override {
        Answer("server ", onSuccess, onError);
    }
    void Register(int id, std::optional<int> deckId) override {
        Asked += fmt::format("register {}{} ", id, deckId ? " with a deck" : "");
    }
    void Unregister(int id) override { Asked += fmt::format("unregister {} ", id); }
    // Notes the player and then fails, whoever is asked for, so the tests see the way of the error
    // and not a deck.
    void GetPlayerDeck(int player, int, std::function<void(const std::string&)>, OnError onError) override {
        Asked += fmt::format("deck {} ", player);
        onError({404, "Nobody has kept it."});
    }
};

class TournamentTableTest : public TournamentTest {
protected:
    // The controller sits in an optional because the filter, the first table and both timers have
    // to be ready before it is built. Here 12 is the tournament's id, which comes back in the
    // requests.
    TournamentTableTest() {
        Filter = platform::Object::Make("Filter")->Add<DefaultNotificationsFilter>();
        Server->Table = Table(1, {});
        Screen.emplace(View, Server, MakeTimer("Ticks", 1), MakeTimer("Renewal", 60), 12, Filter);
    }

    // What is given as more goes in behind the rankings and so has to begin with a comma. It may
    // repeat a key: the test of decks gives the format again and counts on the later one. All
    // players have the id 1, so they differ by name alone.
    static std::string Table(int state, const std::vector<std::string>& players,
                             const std::string& more = "") {
        nlohmann::json rankings = nlohmann::json::array();
        for (const std::string& name : players) rankings.push_back({{"id", 1}, {"name", name}});
        return fmt::format(R"({{"name": "Nine Bells", "format": "Sealed", "fee": "50 gold", "state": {},
                               "startDate": "2024-01-02T13:01:00", "rankings": {}{}}})",
                           state, rankings.dump(), more);
    }
    // Empties the record while reading it, so each check covers just the requests since the one
    // before.
    std::string Asked() { return std::exchange(Server->Asked, {}); }

    TableView View;
    std::shared_ptr<TableNet> Server = std::make_shared<TableNet>();
    platform::Handle<DefaultNotificationsFilter> Filter;
    std::optional<TournamentTableController> Screen;
};

TEST_F(TournamentTableTest, WhoEntersIsAskedAndWhoLeavesIsNot) {
    // True reads the cached file, false asks the server directly, as the words in Asked show.
    Screen->UpdateScreen(true);
    EXPECT_EQ(Asked(), "file ");
    EXPECT_EQ(View.Model.TournamentDate, "Starts in 1 days 1 hours");
    // The start is 2 January, 13:01, and 25 hours before it is 12:01 on the day before. The 65
    // seconds pass over that minute, so the hours fall from 1 to 0. They also pass the 60 seconds
    // of the renewal timer, which must ask for nothing while Marla is not in the table.
    Frames(65, 1);
    EXPECT_EQ(View.Model.TournamentDate, "Starts in 1 days 0 hours");
    EXPECT_EQ(Asked(), "") << "only tables of players renew themselves";
    EXPECT_EQ(View.Model.RegisterButtonText, "Register");
    // The click only opens the question with the fee in it. The registration goes out when the
    // popup's button is pressed.
    View.Model.OnRegisterClick();
    EXPECT_EQ(View.Message, "Do you really want to spend 50 gold to enter the tournament?");
    EXPECT_EQ(Asked(), "");
    View.Button1();
    EXPECT_EQ(Asked(), "register 12 ");

    Server->Table = Table(1, {"Ysolde", "Marla"});
    Screen->UpdateScreen(false);
    EXPECT_EQ(View.Model.RegisterButtonText, "Unregister");
    View.Model.OnRegisterClick();
    EXPECT_EQ(Asked(), "server unregister 12 ");
    // A player can no longer leave in state 2, nobody can enter in state 3, and state 8 is over.
    for (const auto& [state, name] : {std::pair(2, "Marla"), {3, "Bob"}, {8, "marla"}}) {
        Server->Table = Table(state, {name});
        Screen->UpdateScreen(false);
        EXPECT_FALSE(View.Model.IsRegisterButtonActive) << state;
    }
}

TEST_F(TournamentTableTest, ThePlayersTableIsReadAgainOnceAMinute) {
    Server->Table = Table(5, {"Marla"});
    Screen->UpdateScreen(false);
    EXPECT_EQ(Asked(), "server ");
    // 1250 frames of 0.1 are 125 seconds, so the timer of 60 seconds fires at 60 and 120. Renewals
    // read the file, not the server.
    Frames(1250, 0.1);
    EXPECT_EQ(Asked(), "file file ");
    // A notification reads the table at once, without waiting for the timer.
    Filter->ReceiveNotification({});
    EXPECT_EQ(Asked(), "file ");
    // The notification still brings one reading, which tells that the tournament has ended. After
    // that 130 seconds, more than two periods, bring no other.
    Server->Table = Table(8, {"Marla"});
    Filter->ReceiveNotification({});
    Frames(130, 1);
    EXPECT_EQ(Asked(), "file ") << "it has ended";
}

TEST_F(TournamentTableTest, TheRefreshButtonAsksTheServerOnceInAWhile) {
    Screen->UpdateScreen(true);
    Asked();
    // The clicks come about 0, 3 and 5.5 seconds after the start, and only the first reaches the
    // server. The others are ignored without hiding the content. One more second later a click
    // counts again.
    for (const double wait : {0.0, 3.0, 2.5}) {
        Frame(wait);
        View.Model.OnRefreshClick();
        Frames(2);
        EXPECT_TRUE(View.Model.IsScreenContentVisible);
    }
    EXPECT_EQ(Asked(), "server ");
    Frame(1);
    View.Model.OnRefreshClick();
    EXPECT_EQ(Asked(), "server ");
}

// The button repeats the request that failed, again from the file, and the content appears only
// when the table is there.
TEST_F(TournamentTableTest, AFailureIsToldAndTriedAgain) {
    const std::string table = std::exchange(Server->Table, "");
    Screen->UpdateScreen(true);
    EXPECT_EQ(View.Message, "Busy.");
    EXPECT_FALSE(View.Model.IsLoading || View.Model.IsScreenContentVisible);
    Server->Table = table;
    View.Button1();
    EXPECT_EQ(Asked(), "file file ");
    EXPECT_TRUE(View.Model.IsScreenContentVisible);
}

TEST_F(TournamentTableTest, DecksCanBeSeenAfterwards) {
    // Both conditions are needed: the tournament has ended and its format is constructed, in
    // whatever case. State 7 fails the first and sealed the second.
    for (const auto& [state, format, expected] :
         {std::tuple(7, "constructed", false), {8, "sealed", false}, {9, "CONSTRUCTED", true}}) {
        Server->Table = Table(state, {"Marla", "Ysolde"}, fmt::format(R"(, "format": "{}")", format));
        Screen->UpdateScreen(true);
        EXPECT_EQ(View.Model.IsCopyDeckAvailable, expected) << format;
    }
    Asked();
    View.Model.Entries.back().OnCopyDeckClick();
    EXPECT_EQ(Asked(), "deck 1 ");
    EXPECT_EQ(View.Message, "Nobody has kept it.");
}

TEST_F(TournamentTableTest, RoundsOpenAtTheLastOne) {
    Screen->UpdateScreen(true);
    EXPECT_EQ(View.Openings, 0);
    EXPECT_FALSE(View.Model.IsRoundsButtonEnable);
    // Winner 1 or 2 names a player, -1 leaves the game undecided, and 0 makes both lose. The
    // second round has no games.
    Server->Table = Table(5, {"Ysolde", "Marla", "Bob"}, R"(, "winner": "Bob", "rounds": [
        {"roundType": "Swiss", "games": [{"player1": "Marla", "player2": "Bob", "status": "Ended", "winner": 2},
                                         {"player1": "Ysolde", "status": "Bye", "winner": -1}]},
        {"games": []},
        {"games": [{"player1": "Marla", "player2": "Ysolde", "status": "In progress", "winner": -1, "gameId": 3},
                   {"player1": "marla", "player2": "Bob", "status": "In progress", "winner": 0}]}])");
    // Each update with rounds opens the popup, so two updates give two openings.
    Screen->UpdateScreen(true);
    Screen->UpdateScreen(true);
    EXPECT_EQ(View.Openings, 2);
    // The pages are round 1, round 3 and the winner. The empty round gets no page, but the numbers
    // of the others do not move up. The popup starts at index 2, the winner.
    ASSERT_EQ(View.Rounds.Pages.size(), 3u);
    EXPECT_EQ(View.Rounds.StartPageIdx, 2);
    std::string told;
    for (const auto& page : View.Rounds.Pages) {
        told += page->Header + ":";
        const auto* round = dynamic_cast<const RoundInfoPage*>(page.get());
        if (!round) continue;
        // Plus is a winner and minus a loser. A player without either belongs to a game that has
        // no result.
        const auto sign = [](const TournamentGameVM::Player& player) {
            return player.Nickname + (!player.IsWinner ? "" : *player.IsWinner ? "+" : "-");
        };
        for (const TournamentGameVM& game : round->Games)
            told += " " + sign(game.Player1) + "/" + sign(game.Player2) + "/" + game.GameStatus;
        told += "; ";
    }
    // Only the running game with an id offers Play. The page of the winner is no RoundInfoPage, so
    // its header stands alone, without the closing semicolon.
    EXPECT_EQ(told, "Round 1: Marla-/Bob+/ Ysolde//Bye; Round 3: Marla/Ysolde/Play marla-/Bob-/; Winner:");

    std::vector<TournamentTableEntryColor> colors;
    for (const TournamentTableEntryVM& entry : View.Model.Entries) colors.push_back(entry.Color);
    using enum TournamentTableEntryColor;
    // Ysolde has no colour of her own, Marla is the one signed in, and Bob has won.
    EXPECT_THAT(colors, ElementsAre(Transparent, Bluish, Golden));
}

} // namespace
