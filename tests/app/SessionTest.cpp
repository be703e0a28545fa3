// Screens that ask the game server, when it no longer knows the player or says something odd.
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "GameFixture.h"
#include "net/notifications/ZubNotificationAlert.h"
#include "online/arena/ArenaRequestScreenStarter.h"
#include "online/arena/ArenaRewardsScreen.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/quests/QuestsScreen.h"
#include "online/queue/RealtimeQueueScreenStarter.h"
#include "online/queue/RtQueueMan.h"
#include "online/tournaments/TournamentSelectionStarter.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextGraphic.h"
#include "screens/deckbuilder/view/DeckBuilderView.h"
#include "screens/decklists/ListDecksStarter.h"
#include "screens/profile/ProfileScreenStarter.h"
#include "screens/rewards/ChestsScreen.h"
#include "screens/social/FriendsListStart.h"
#include "screens/social/LeaderboardsScreenStart.h"
#include "screens/store/GoldStoreStart.h"
#include "ServerFirst.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/popups/InfoPopupV2TMP.h"
#include "shell/widgets/ButtonWithTextMesh.h"
#include "support/DeepList.h"

using namespace platform;
using namespace quelt;
using standin::Failure;

namespace {

// What a player opens, and what then asks the server.
const std::pair<const char*, std::function<void()>> screens[] = {
    {"PlayOnline2", [] { PlayOnlineScreenStarter::Open(0); }},
    {"GoldStore", [] { GoldStoreStart::Open(PageType::ItemsMain); }},
    {"ListDecksMVC", [] { ListDecksStarter::Open({.AllowEdit = true}); }},
    {"ProfileScreen", [] { ProfileScreenStarter::Open(); }},
    {"FriendsList", [] { FriendsListStart::Open(); }},
    {"Leaderboards", [] { LeaderboardsScreenStart::Open(LeaderboardType::Monthly); }},
    {"QuestsScreen", [] { QuestsScreen::Open(); }},
    {"ArenaRequest", [] { ArenaRequestScreenStarter::Open(0); }},
    {"RewardsScreenV2", [] { RewardsScreenV2Starter::Open(0); }},
    {"TournamentSelection", [] { TournamentSelectionStarter::Open(); }},
};

// Puts the game into the state where it believes Ann is signed in while the server refuses her,
// and follows where the player ends up. Forget creates that state, GoToSignIn follows the game to
// the sign-in screen, and SignIn makes the server answer normally again before it fills in the
// form. Stack then shows whether the player came back to the right screen with nothing left over
// in between.
class SessionTest : protected ServerFirst, public GameFixture {
protected:
    SessionTest() {
        IsWatched = false;
        Remember();
    }
    ~SessionTest() override { zub::Settings::Close(); }

    void Remember() { LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1"); }
    // From now on, the server does not know that Ann has signed in.
    void Forget() {
        // The login is recorded anew first, so the game still sends requests as Ann and learns of
        // the refusal only from the reply.
        Remember();
        // Without an address or a count the refusal is not tied to one request. It lasts until
        // ClearFailures, which a test must reach before it expects normal answers.
        Server.AddFailure({.What = Failure::Refused, .Status = 401, .Sentence = "Who are you?"});
    }
    void SignIn(const char* name, const char* password) {
        Wait("LoginTest3");
        // Must come before the form is sent, or the sign-in itself would be refused with 401.
        Server.ClearFailures();
        Click("User");
        Type(name);
        Click("Password");
        Type(password);
        PressKey(Key::Return);
    }
    static bool IsOnTop(const char* scene) { return Nav2Manager::Instance()->TopItem().Name == scene; }
    // The offer may come in either of two kinds of popup, so both are searched. A box counts only
    // while it is active and its first button reads exactly "Sign in"; the caption is looked for
    // among hidden objects too.
    static bool IsSignInOffered() {
        const auto offers = [](const auto& boxes) {
            return std::ranges::any_of(boxes, [](const auto& box) {
                const auto& button = *box->_button1;
                const auto caption = button.Owner().template InChildren<TextGraphic>(Search::All);
                return box->Owner().IsActive() && caption && caption->Text() == "Sign in";
            });
        };
        return offers(platform::FindAll<InfoPopupV2>()) || offers(platform::FindAll<InfoPopupV2TMP>());
    }
    void GoToSignIn() {
        ASSERT_TRUE(Until([] { return IsOnTop("LoginTest3") || IsSignInOffered(); }, 10)) << Stack();
        Frames(10, 0.05);
        // Checked a second time because the sign-in screen may have come up during the frames
        // above, and Return would then go to its form instead of to a popup.
        if (!IsOnTop("LoginTest3")) PressKey(Key::Return);
        Wait("LoginTest3");
    }
    // Each name is followed by a blank, the last one included, so expected values end in one:
    // "Start LobbyScreen QuestsScreen ".
    static std::string Stack() {
        std::string names;
        for (const auto& item : Nav2Manager::Instance()->Stack()) names += item.Name + " ";
        return names;
    }
};

TEST_F(SessionTest, EveryScreenLeadsThroughTheSignInBackToItself) {
    for (const auto& [scene, open] : screens) {
        SCOPED_TRACE(scene);
        Forget();
        open();
        GoToSignIn();
        EXPECT_FALSE(LoginInfo::IsSignedIn());
        SignIn("Ann", "lamplight");
        Wait(scene);
        // The whole stack is compared, so a sign-in screen left underneath or a second copy of the
        // screen would be noticed.
        EXPECT_EQ(Stack(), std::string("Start LobbyScreen ") + scene + " ");

        Forget();
        // Pops nothing but loads the top screen again, which makes it ask the server with the
        // refused login. This time the player declines, and Escape must lead to the lobby.
        Nav2Manager::Instance()->PopScreens(0);
        GoToSignIn();
        PressKey(Key::Escape);
        Wait("LobbyScreen");
        Server.ClearFailures();
    }
}

TEST_F(SessionTest, WhateverTheServerSaysThereIsAWayBack) {
    const std::pair<const char*, std::function<void()>> more[] = {
        {"a game", [] { PlayOnlineScreenStarter::OpenOnlineGame(7, 0); }},
        {"a draft", [] { DraftStartPoint::PushStartDraftScreen(7); }},
        {"a chest of the arena", [] { ArenaRewardsScreen::ShowReward("/Arena/Chest"); }},
        {"a queue", [] { RealtimeQueueScreenStarter::Open(OnlineGameType::Constructed, 0, 0); }},
    };
    const auto tryOut = [this](const auto& opened, const std::string& answer) {
        // Forty characters tell the answers apart without printing the whole nested list.
        SCOPED_TRACE(opened.first + (" " + answer.substr(0, 40)));
        // Each attempt needs a recorded login of its own, since an earlier one may have ended it.
        Remember();
        // Status 200 makes the odd text look like a proper reply, and without a count it meets
        // each request the screen sends.
        Server.AddFailure({.What = Failure::Refused, .Status = 200, .Sentence = answer});
        opened.second();
        // Enter in haste, and then Escape.
        for (int i = 0; i < 10; ++i) {
            Rest(5);
            PressKey(Key::Return);
        }
        // The odd answers end before the way back, so that the lobby can load with real ones.
        Server.ClearFailures();
        // The condition itself acts: each time it is asked it presses Escape once, unless the
        // lobby is already on top, so no key is sent to the lobby.
        EXPECT_TRUE(Until([&] {
            if (IsOnTop("LobbyScreen")) return true;
            PressKey(Key::Escape);
            Frames(10, 0.05);
            return false;
        })) << Stack();
        Wait("LobbyScreen");
    };
    // Three kinds of odd reply: a good result with a deeply nested extra, an array where an object
    // belongs, and a plain error.
    for (const std::string& answer : {R"({"result": "ok", "extra": )" + DeepList() + "}", std::string("[]"),
                                      std::string(R"({"result": "err", "message": "Not today"})")}) {
        for (const auto& screen : screens) tryOut(screen, answer);
        for (const auto& screen : more) tryOut(screen, answer);
    }
}

TEST_F(SessionTest, ABoardThatIsJustBeingLoadedAsksForTheSignIn) {
    // The server must really have this game and this draft, because the boards are to load
    // properly until the login expires.
    const int game = Server.StartGame("Ann", "Bob"), draft = Server.StartDraft("Ann", "Bob");
    const std::pair<const char*, std::function<void()>> boards[] = {
        {"PlayScreen", [game] { PlayOnlineScreenStarter::OpenOnlineGame(game, 0); }},
        {"DraftBoard2", [draft] { DraftStartPoint::PushStartDraftScreen(draft); }},
    };
    for (const auto& [board, open] : boards) {
        for (const bool signsIn : {true, false}) {
            SCOPED_TRACE(board);
            Remember();
            open();
            // The board is on the stack before it has finished loading, and the expiry below is
            // meant to fall into that time.
            ASSERT_TRUE(Until([board] { return IsOnTop(board); }));
            LoginInfo::Instance()->RecordExpiry();
            Wait("LoginTest3");
            if (signsIn) {
                SignIn("Ann", "lamplight");
                Wait(board);
                EXPECT_EQ(Stack(), std::string("Start LobbyScreen ") + board + " ");
                // After signing in the board is on top again and has to be left; after Escape the
                // game returns to the lobby by itself.
                Nav2Manager::Instance()->PopScreen();
            } else {
                PressKey(Key::Escape);
            }
            Wait("LobbyScreen");
        }
    }
}

TEST_F(SessionTest, TheLobbyShowsWhoIsSignedIn) {
    EXPECT_FALSE(IsShown("SignIn"));
    Forget();
    Nav2Manager::Instance()->PopScreens(0);
    ASSERT_TRUE(Until([&] { return IsShown("SignIn"); }));
    Server.ClearFailures();
    // The lobby is not opened again here: recording the login must be enough for it to hide SignIn
    // and fetch the gold.
    Remember();
    ASSERT_TRUE(
        Until([&] { return !IsShown("SignIn") && Get<Label>("AccountPlate/Known/Gold").Text() == "1,250"; }));
}

TEST_F(SessionTest, WhoWaitsForAMatchHearsThatHeHasLeftTheQueue) {
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, {}, 0);
    // Joining must have reached the server first, or the refusal would hit the request to join and
    // there would be no queue to leave.
    ASSERT_TRUE(Until([&] { return !Server.Requests("JoinRealTimeQueue3").empty(); }));
    Forget();
    ASSERT_TRUE(Until([] {
        const auto alert = platform::Find<ZubNotificationAlert>();
        return alert && alert->text->Text() == "You have left the queue. Please sign in again.";
    }));
}

TEST_F(SessionTest, ADeckIsForNobodyButItsPlayer) {
    const std::size_t decks = Server.DecksOf("Bob").size();
    ListDecksDetails details;
    details.AllowEdit = true;
    ListDecksStarter::Open(details);
    Wait("ListDecksMVC");
    ASSERT_TRUE(Until([&] { return IsShown("NewDeck"); }));
    Click("NewDeck");
    // Looked up anew on each call, since the builder is left for the sign-in and loaded again
    // afterwards, which makes an older handle useless.
    const auto builder = [] { return platform::Find<DeckBuilderView>(); };
    const auto waitForBuilder = [&] {
        Wait("Deckbuilder2");
        ASSERT_TRUE(Until([&] { return builder() && !builder()->loadingWheel->IsActive(); }));
        Frames(10, 0.05);
    };
    waitForBuilder();
    const auto save = [&] {
        Click(MiddleOf(builder()->popupSaveBtn->Owner()));
        Wait("DoNetworkScreen2");
        GoToSignIn();
    };
    // Stays in force through both attempts to save: Escape does not clear it, only SignIn does.
    Forget();
    save();
    PressKey(Key::Escape); // he does not want to, and his deck is still there
    waitForBuilder();
    save();
    SignIn("Bob", "harbour");
    // Bob signs in where Ann was working, so he must not return to her deck builder but land in
    // the lobby.
    Wait("LobbyScreen");
    EXPECT_EQ(Stack(), "Start LobbyScreen ");
    EXPECT_EQ(Server.DecksOf("Bob").size(), decks);
    // One request for each refused attempt. A third would mean that Ann's deck was sent again in
    // Bob's name.
    EXPECT_EQ(Server.Requests("/Deck/Save2").size(), 2u);
}

} // namespace
