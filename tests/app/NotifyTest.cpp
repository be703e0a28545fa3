// Notifications, news and the queue as a player meets them, against the small game server for tests.
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "gamecontrol/IOnlineBoard.h"
#include "GameFixture.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "net/notifications/RadarMan.h"
#include "net/notifications/SocketTrigger.h"
#include "net/notifications/ZubNotificationAlert.h"
#include "online/PlayOnlineScreenStarter.h"
#include "online/queue/RtQueueMan.h"
#include "platform/core/WebRequest.h"
#include "platform/ui/TextMesh.h"
#include "ServerFirst.h"
#include "shell/popups/InfoPopupV2.h"

using namespace platform;
using namespace quelt;

namespace {

class NotifyTest : protected ServerFirst, public GameFixture {
protected:
    NotifyTest() {
        IsWatched = false;
        SignIn();
    }
    ~NotifyTest() override { zub::Settings::Close(); }

    void SignIn() { LoginInfo::Instance()->RecordLogin("Ann", Server.TokenOf("Ann"), "1"); }
    // To the player who is signed in; the channel may still be opening.
    void Notify(const std::string& message, const std::string& extra = {}) {
        ASSERT_TRUE(Until([&] { return Server.Notify("Ann", message, extra) > 0; }));
    }
    std::string Alert() {
        const Handle<ZubNotificationAlert> alert = platform::Find<ZubNotificationAlert>();
        return alert ? alert->text->Text() : "";
    }
    bool Shows(const std::string& message) {
        return Until([&] { return Alert() == message; });
    }
};

TEST_F(NotifyTest, AlertsFollowEachOtherAndAClickOpensTheirGame) {
    Notify("Your move against Ysolde.", R"({"gameid": "42"})");
    Notify("The arena closes tonight.");
    ASSERT_TRUE(Shows("Your move against Ysolde."));
    // A click that was meant for what lies below does not count.
    const Vector2 alert = MiddleOf(*platform::Find<ZubNotificationAlert>()->Owner().Child("Box"));
    Click(alert);
    EXPECT_EQ(Alert(), "Your move against Ysolde.");
    Frames(5, 0.1);
    Click(alert);
    Click(alert);
    Frames(5, 0.1);
    EXPECT_EQ(Alert(), "The arena closes tonight.");
    Wait("DoNetworkScreen2");
    EXPECT_TRUE(Until([&] { return Server.Requests("ListMoves?GameId=42").size() == 1; }));
}

TEST_F(NotifyTest, ADraftIsNamedLikeAGame) {
    const int draft = Server.StartDraft("Ann", "Bob", true);
    Notify("New cards are waiting for you.", R"({"gameid": ")" + std::to_string(draft) + R"("})");
    ASSERT_TRUE(Shows("New cards are waiting for you."));
    Frames(5, 0.1);
    Click(MiddleOf(*platform::Find<ZubNotificationAlert>()->Owner().Child("Box")));
    Wait("DraftBoard2");
    EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 3u);
}

TEST_F(NotifyTest, NobodyIsTakenAwayForGoodByAClick) {
    Click("Gallery");
    Wait("CardsGalleryScreen");
    Notify("Your move against Ysolde.", R"({"gameid": "42"})");
    ASSERT_TRUE(Shows("Your move against Ysolde."));
    Frames(5, 0.1);
    Click(MiddleOf(*platform::Find<ZubNotificationAlert>()->Owner().Child("Box")));
    Wait("DoNetworkScreen2");
    ASSERT_TRUE(Until([&] { return IsShown("Message"); })) << "there is no such game";
    Frames(10, 0.05);
    PressKey(Key::Return);
    Wait("CardsGalleryScreen");
    EXPECT_EQ(Nav2Manager::Instance()->Stack().size(), 3u);
}

TEST_F(NotifyTest, OnlyTheBoardOfAnOnlineGameKeepsThemToItself) {
    PlayTheComputer();
    const int game = Server.StartGame("Ann", "Bob");
    Notify("First", R"({"gameid": ")" + std::to_string(game) + R"("})");
    EXPECT_TRUE(Shows("First"));
    PlayOnlineScreenStarter::OpenOnlineGame(game, 1);
    ASSERT_TRUE(Until([] {
        const auto board = platform::Find<IOnlineBoard>();
        return board && !board->GetGameId().empty();
    }));
    EXPECT_EQ(Alert(), "") << "he has come to it";
    Notify("Second");
    EXPECT_FALSE(Until([&] { return Alert() == "Second"; }, 0.3));
}

TEST_F(NotifyTest, ASignedOutPlayerHearsNothing) {
    Notify("Hello");
    ASSERT_TRUE(Shows("Hello"));
    Notify("For Ann alone"); // waits for its turn
    Frames(5, 0.1);
    LoginInfo::Instance()->RecordLogout();
    Frames(5, 0.1);
    EXPECT_EQ(Alert(), "");
    EXPECT_TRUE(
        Until([&] { return Server.Notify("Ann", "Secret") == 0 && Server.SendRadar("Secret") == 0; }));
    SignIn();
    Notify("Back");
    EXPECT_TRUE(Shows("Back"));
}

TEST_F(NotifyTest, ANoticeTakesThePlaceOfTheOneBefore) {
    for (const char* notice : {"Invalid deck code", "Exported to clipboard", "Deck imported"})
        QueltNotificationsManager::Tell(notice);
    Frames(3, 0.1);
    EXPECT_EQ(Alert(), "Deck imported");
}

TEST_F(NotifyTest, NewsPassByOneAfterTheOther) {
    ASSERT_TRUE(Until([&] { return Server.SendRadar("A tournament begins at eight") > 0; }));
    Server.SendRadar("Ann has won the arena");
    const TextGraphic& text = *platform::Find<RadarMan>()->text;
    ASSERT_TRUE(Until([&] { return text.Text() == "A tournament begins at eight"; }));
    EXPECT_GT(text.Box().Size().x, 300) << "it stands within its banner";
    Frames(20, 0.1);
    EXPECT_EQ(text.Text(), "A tournament begins at eight");
    Frames(5, 0.1);
    EXPECT_EQ(text.Text(), "Ann has won the arena");
}

TEST_F(NotifyTest, AScreenHearsThatSomethingHasChanged) {
    int changes = 0;
    Object::Make("Quests")->Add<SocketTrigger>()->Init("quelt-quests", [&] { ++changes; });
    EXPECT_TRUE(Until([&] {
        Server.Notify("Ann", "Quest done");
        return changes > 0;
    }));
}

TEST_F(NotifyTest, ABoxOverAllScreensKeepsTheKeysWhenAnotherScreenComes) {
    for (int i = 0; i < 2; ++i) RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, std::nullopt, 0);
    const Object& box = RtQueueMan::Instance()->infoPopup->Owner();
    Nav2Manager::Instance()->PushScreen("SettingsScreen");
    Wait("SettingsScreen");
    ASSERT_TRUE(box.IsActive());
    PressKey(Key::Escape);
    Frames(10, 0.1);
    EXPECT_FALSE(box.IsActive());
    EXPECT_EQ(Nav2Manager::Instance()->TopItem().Name, "SettingsScreen");
}

TEST_F(NotifyTest, TheQueueLeadsToTheGameThatWasFound) {
    Click("Gallery");
    Wait("CardsGalleryScreen");
    RtQueueMan::Instance()->JoinQueue(OnlineGameType::Random30, std::nullopt, 0);
    Frames(10, 0.1);
    ASSERT_TRUE(Until([&] { return Server.Requests("JoinRealTimeQueue3").size() == 1; }));

    WebRequest other("post", Server.Url() + "/newmatch/JoinRealTimeQueue3");
    other.SetHeader("Auth", Server.TokenOf("Bob"));
    other.Body = "mmdata=Random30";
    other.Send([](const WebReply&) {});
    Wait("PlayOnline2");
    EXPECT_EQ(Nav2Manager::Instance()->Stack()[2].Name, "PlayOnline2");
}

} // namespace
