// Tournaments, against the small game server for tests.
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/tournaments/TournamentSelectionStarter.h"
#include "online/tournaments/TournamentTableStarter.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/TextMesh.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "ServerFirst.h"

#include <fmt/core.h>
#include <span>

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

constexpr int lanternCup = 1;

class TournamentsTest : protected ServerFirst, public GameFixture {
protected:
    TournamentsTest() {
        IsWatched = false;
        LoginInfo::Instance()->RecordLogin("Bob", Server.TokenOf("Bob"), "2");
        Server.ChangeAccount("Bob", [](standin::Account& bob) { bob.Gold = 70; });
    }
    ~TournamentsTest() override { zub::Settings::Close(); }

    bool Comes(const std::string& thing) {
        const bool isThere = Until([&] { return IsShown(thing); });
        Frames(20, 0.05);
        return isThere;
    }
    void ClickTile(const std::string& name) {
        const auto tile = [&]() -> Handle<Object> {
            for (const Handle<Object>& slot : Find("Slots").Children())
                for (const Handle<Object>& tile : slot->Children())
                    if (tile->Name().ends_with(name)) return tile;
            return {};
        };
        ASSERT_TRUE(Until([&] { return bool(tile()); })) << name;
        Frames(5, 0.05);
        Click(MiddleOf(*tile()));
    }
    void OpenTable(int id) {
        TournamentTableStarter::Open(Server.Url() + "/Tournaments/Tables/", id, true);
        Wait("TournamentTable");
    }
    std::string Status() { return Get<Label>("State").Text(); }
    // In this round.
    bool IsFree() { return Get<Label>("Word").Text() == "You have a bye this round."; }
    void Fail(Failure failure, const std::string& address) {
        failure.Address = address;
        failure.Times = 1;
        Server.AddFailure(failure);
    }
    void ExpectMessage(const char* words) {
        EXPECT_TRUE(Comes("Message"));
        EXPECT_THAT(Get<TextMesh>("Message/Box/Text/Words").Text(), testing::HasSubstr(words));
    }
    // Sits down at the own game of this round and gives it up.
    void LoseAGame() {
        Click("Play");
        Wait("PlayScreen");
        ASSERT_TRUE(WaitForQuestion());
        Click("MenuButton");
        Frames(20, 0.05);
        Click("Concede");
        Frames(20, 0.05);
        Click("ConfirmPopup/Box/Buttons/Ok");
        ASSERT_TRUE(Until([&] { return IsShown("Defeat"); }));
        Frames(100, 0.05);
        Click("Defeat/Box/Exit");
        Wait("TournamentTable");
    }
};

const std::pair<Failure, const char*> failures[] = {
    {{.What = Failure::Dropped}, "check your connection"},
    {{.What = Failure::Lost}, "check your connection"},
    {{.What = Failure::Refused, .Sentence = "Back at noon."}, "Back at noon."},
    {{.What = Failure::Refused, .Status = 200, .Sentence = R"({"result":"err","message":"Not today."})"},
     "Not today."},
    {{.What = Failure::Refused, .Status = 200, .Sentence = "{"}, "Unable to parse result"},
};

} // namespace

TEST_F(TournamentsTest, OneIsPlayedToItsEnd) {
    PlayOnlineScreenStarter::Open(0);
    Wait("PlayOnline2");
    Frames(10, 0.05);
    Click("Tournaments");
    Wait("TournamentSelection");
    ClickTile("Lantern Cup");
    Wait("TournamentTable");
    ASSERT_TRUE(Comes("Register"));
    EXPECT_THAT(Status(), testing::StartsWith("Starts in 14 minutes"));
    Click("Register");
    Frames(20, 0.05);
    EXPECT_EQ(Get<TextMesh>("Message/Box/Text/Words").Text(),
              "Do you really want to spend 50 gold to enter the tournament?");
    Click("Message/Box/Buttons/Button1");
    Wait("ListDecksMVC");
    ASSERT_TRUE(Comes("AI: Sage beatdown"));
    const Vector2 deck = MiddleOf(Find("AI: Sage beatdown"));
    for (int i = 0; i < 5; ++i) Click(deck); // in haste
    Wait("TournamentTable");
    ASSERT_TRUE(Until([&] { return IsShown("Register") && Get<Button>("Register").Text() == "Unregister"; }));
    EXPECT_EQ(Server.Requests("/Tournaments/Register").size(), 1u);
    EXPECT_EQ(Server.AccountOf("Bob").Gold, 20);
    EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 5u);
    KeepPicture("tournament_entered");

    Server.MoveTournamentOn(lanternCup);
    int games = 0;
    while (!HasFailure() && !IsShown("Winner")) {
        ASSERT_TRUE(Until([&] { return IsShown("Play") || IsShown("Winner") || IsFree(); }, 30));
        Frames(10, 0.05);
        KeepPicture(fmt::format("tournament_round_{}", games));
        if (IsShown("Play")) {
            LoseAGame();
            ++games;
        } else if (!IsShown("Winner")) {
            Server.MoveTournamentOn(lanternCup);
            ASSERT_TRUE(Until([&] { return !IsFree(); }));
        }
    }
    EXPECT_EQ(games, 2);
    KeepPicture("tournament_winner");
    const std::string winner = Get<TextMesh>("Hero").Text();
    Click("Standings");
    Frames(10, 0.05);
    KeepPicture("tournament_ended");
    Click(winner + "/Deck");
    Wait("Deckbuilder2");
    ASSERT_TRUE(Until([&] { return !platform::Find<DeckBuilderView>()->loadingWheel->IsActive(); }));
    Rest(40);
    KeepPicture("tournament_deck");
    EXPECT_EQ(platform::Find<DeckBuilderView>()->GetDeckName(), winner + "’s deck");
    PressKey(Key::Escape);
    Wait("TournamentTable");
}

TEST_F(TournamentsTest, ADraftOpensOnce) {
    constexpr int gloamingCup = 16, draft = 1;
    OpenTable(gloamingCup);
    ASSERT_TRUE(Comes("Register"));
    Click("Register");
    Frames(20, 0.05);
    Click("Message/Box/Buttons/Button1");
    ASSERT_TRUE(Until([&] { return IsShown("Register") && Get<Button>("Register").Text() == "Unregister"; }));
    Server.MoveTournamentOn(gloamingCup);
    ASSERT_TRUE(Until([&] { return IsShown("Play"); }));
    Frames(10, 0.05);
    Click("Play");
    PlayOnlineScreenStarter::OpenMatch(draft, 0); // as its notification does
    Wait("DraftBoard2");
    EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 4u);
    EXPECT_EQ(Server.Requests(fmt::format("LoadDraftMoves?draftid={}&ts", draft)).size(), 1u);
}

TEST_F(TournamentsTest, DecksOfForgottenCardsCanStillBeOpened) {
    constexpr int firstFrost = 12;
    OpenTable(firstFrost);
    ASSERT_TRUE(Comes("Standings"));
    Click("Standings");
    Frames(10, 0.05);
    Click(MiddleOf(*Find("Rows/Viewport/Content").Child(0)->Child("Deck")));
    Wait("Deckbuilder2");
    ASSERT_TRUE(Until([&] { return !platform::Find<DeckBuilderView>()->loadingWheel->IsActive(); }));
    Rest(40);
    KeepPicture("tournament_lost_deck");
    PressKey(Key::Escape);
    Wait("TournamentTable");
}

// Each request fails in every way: the player reads why, and can go on or leave.
TEST_F(TournamentsTest, FailuresAreToldAndNobodyIsStuck) {
    for (const auto& [failure, words] : failures) {
        SCOPED_TRACE(words);
        for (const char* call : {"/TournamentLobby", "/Tournaments/Lists"}) {
            Fail(failure, call);
            TournamentSelectionStarter::Open();
            Wait("TournamentSelection");
            ExpectMessage(words);
            Click("Message/Box/Buttons/Button1");
            ClickTile("Lantern Cup");
            Wait("TournamentTable");
            ASSERT_TRUE(Comes("Register"));
        }
        Fail(failure, "/Tournaments/Refresh");
        Click("Refresh");
        ExpectMessage(words);
        EXPECT_FALSE(IsShown("Register"));
        Click("Message/Box/Buttons/Button2");
        Wait("TournamentSelection");
        // The requests of this screen must not take the next failure.
        ClickTile("Lantern Cup");
        Wait("TournamentTable");
        Nav2Manager::Instance()->PopUntil("LobbyScreen");
        Wait("LobbyScreen");
    }
    Errors.clear();
}

// He sees then whether he takes part. Any answer without a refusal will do, so the last failure is none here.
TEST_F(TournamentsTest, WhoCannotEnterOrLeaveIsTold) {
    constexpr int nightMarket = 2;
    OpenTable(nightMarket);
    for (const auto& [failure, words] : std::span(failures).first(4)) {
        for (const std::string call : {"Register", "Unregister"}) {
            SCOPED_TRACE(call + ": " + words);
            const auto offers = [&] { return IsShown("Register") && Get<Button>("Register").Text() == call; };
            const auto act = [&] {
                ASSERT_TRUE(Until(offers));
                Frames(20, 0.05);
                Click("Register");
                Frames(20, 0.05);
                if (call == "Register") Click("Message/Box/Buttons/Button1");
            };
            Fail(failure, "/Tournaments/" + call);
            act();
            Wait("DoNetworkScreen2");
            ExpectMessage(words);
            PressKey(Key::Return);
            Wait("TournamentTable");
            if (failure.What != Failure::Lost) act();
        }
    }
    Errors.clear();
}

TEST_F(TournamentsTest, WhoHurriesRegistersOnce) {
    constexpr int nightMarket = 2;
    OpenTable(nightMarket);
    const auto clickAway = [this](const std::string& button) {
        const Vector2 place = MiddleOf(Find(button));
        for (int i = 0; i < 5; ++i) Click(place);
    };
    const auto enters = [&] {
        ASSERT_TRUE(Comes("Register"));
        Click("Register");
        Frames(20, 0.05);
        EXPECT_EQ(Get<TextMesh>("Message/Box/Text/Words").Text(),
                  "Do you really want to enter the tournament?");
        clickAway("Message/Box/Buttons/Button1");
    };
    // It is done, but only a look at the table tells.
    Server.AddFailure({.Address = "/Tournaments/Register", .What = Failure::Lost, .Times = 1});
    enters();
    Wait("DoNetworkScreen2");
    ASSERT_TRUE(Comes("Message"));
    PressKey(Key::Return);
    Wait("TournamentTable");
    ASSERT_TRUE(Comes("Register"));
    EXPECT_EQ(Get<Button>("Register").Text(), "Unregister");
    clickAway("Register");
    ASSERT_TRUE(Until([&] { return IsShown("Register") && Get<Button>("Register").Text() == "Register"; }));
    enters();
    ASSERT_TRUE(Until([&] { return IsShown("Register") && Get<Button>("Register").Text() == "Unregister"; }));
    EXPECT_EQ(Server.Requests("/Tournaments/Register").size(), 2u);
    EXPECT_EQ(Server.Requests("/Tournaments/UnRegister").size(), 1u);
    EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 3u);
    Errors.clear();
}

TEST_F(TournamentsTest, ATableThatRenewsItselfKeepsItsPlace) {
    constexpr int lamplightersOpen = 8;
    OpenTable(lamplightersOpen);
    const auto renew = [this] {
        const std::size_t asked = Server.Requests("/Tournaments/Tables").size();
        ASSERT_TRUE(Until([&] { return Server.Notify("Bob", "Somebody has won.") > 0; }));
        ASSERT_TRUE(Until([&] { return Server.Requests("/Tournaments/Tables").size() > asked; }));
        Rest(20);
    };
    ASSERT_TRUE(Comes("Standings"));
    Object& round = Find("Games");
    const Handle<Object> game = round.Need<ScrollView>().Content->Child(9);
    round.Need<ScrollView>().SetVerticalPosition(0.5f);
    Frames(10, 0.05);
    renew();
    EXPECT_TRUE(game) << "its games are still the same objects";
    EXPECT_NEAR(round.Need<ScrollView>().VerticalPosition(), 0.5f, 0.01f);

    Click("Standings");
    Get<ScrollView>("Rows").SetVerticalPosition(0.3f);
    Frames(10, 0.05);
    renew();
    ASSERT_TRUE(IsShown("Games")) << "the rounds open again";
    Click("Standings");
    Frames(10, 0.05);
    EXPECT_NEAR(Get<ScrollView>("Rows").VerticalPosition(), 0.3f, 0.01f);
}
