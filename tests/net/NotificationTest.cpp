/*
 * Follows a notification from its source to the handlers: a phone's push service or a desktop's
 * web socket feeds the manager, which offers it to handlers by priority until one claims it.
 * FakePush takes the place of the phone's service, and local servers play the other end. Handlers
 * write what they hear into Noted, and Notes returns and empties it, so each check sees what came
 * since the last one. Signing in and out decides whether a device is registered and whether a
 * desktop listens.
 */
#include "foundation/Prefs.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "net/notifications/DesktopNotificationPlatform.h"
#include "net/notifications/FirebaseNotificationPlatform.h"
#include "net/notifications/ZubNotificationManager.h"
#include "net/notifications/ZubNotificationServer.h"
#include "platform/core/PlatformServices.h"
#include "support/DeepList.h"
#include "support/PumpUntil.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"
#include "support/WebServer.h"
#include "support/WebSocketServer.h"

#include <deque>

using namespace quelt;
using platform::Handle;
using platform::Object;
using platform::PlatformServices;

namespace {

// The push service of a phone, as the test wants it.
struct FakePush : platform::PushService {
    std::string Token;
    std::deque<Message> Messages;
    // Numbers are appended and not replaced, so a test sees each call and its order.
    std::string Badges;

    std::string DeviceToken() const override { return Token; }
    // Hands out one message per call, oldest first, and nothing once the queue is empty.
    std::optional<Message> TakeMessage() override {
        if (Messages.empty()) return std::nullopt;
        const Message message = Messages.front();
        Messages.pop_front();
        return message;
    }
    void SetBadge(int number) override { Badges += std::to_string(number) + " "; }
};

ZubNotification Saying(std::string text) {
    return ZubNotification::From(std::move(text), "");
}

class NotificationTest : public SceneFixture {
protected:
    NotificationTest() {
        // Being static, the folder is made once and outlives the single tests, so the path in the
        // environment stays valid from one to the next.
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        auto push = std::make_unique<FakePush>();
        // The pointer is taken before ownership moves to PlatformServices. It is good until the
        // destructor replaces the service.
        Push = push.get();
        PlatformServices::Replace(std::move(push));
        Manager = Object::Make("Notifications")->Add<ZubNotificationManager>();
    }
    ~NotificationTest() override { PlatformServices::Replace(std::unique_ptr<platform::PushService>()); }

    // Notes what it hears, and claims it or not.
    Handle<ZubNotificationHandler> AddHandler(std::string name, int priority, bool claims) {
        // A received message is noted as "name:message", a click as "name!gameid", with "none"
        // where no game is given.
        const Handle<ZubNotificationHandler> handler = Object::Make(name)->Add<ZubNotificationHandler>();
        handler->priority = priority;
        handler->ReceiveHandler = [this, name, claims](const ZubNotification& notification) {
            Noted.push_back(name + ":" + notification.message);
            return claims;
        };
        handler->ClickHandler = [this, name, claims](const ZubNotification& notification) {
            Noted.push_back(name + "!" + notification.GetUserData("gameid").value_or("none"));
            return claims;
        };
        return handler;
    }

    FakePush* Push;
    Handle<ZubNotificationManager> Manager;
};

// The filter has priority 20 and claims nothing, so "first" and "second" follow with 10 each, the
// earlier one first. "second" claims it, and "low" hears nothing.
TEST_F(NotificationTest, TheFirstHandlerThatClaimsItIsTheLast) {
    AddHandler("low", 0, true);
    AddHandler("first", 10, false);
    AddHandler("second", 10, true);
    const Handle<DefaultNotificationsFilter> filter =
        Object::Make("Filter")->Add<DefaultNotificationsFilter>();
    filter->priority = 20;
    filter->SetOnNotificationReceived([this] { Noted.push_back("filter"); });

    Manager->ReceiveNotification(Saying("Hi"));
    EXPECT_EQ(Notes(), "filter first:Hi second:Hi");
    Manager->ClickNotification(ZubNotification::From("Hi", R"({"gameid": "12"})"));
    // The filter's callback is for received messages, so a click leaves no note from it.
    EXPECT_EQ(Notes(), "first!12 second!12");

    filter->SetOnNotificationReceived({});
    // With the only claiming handler of priority 10 inactive, the message gets down to "low".
    Loop.Scenes().FindObject("second")->SetActive(false);
    Manager->ReceiveNotification(Saying("Hi"));
    EXPECT_EQ(Notes(), "first:Hi low:Hi");
}

TEST_F(NotificationTest, TheBadgeIsSetEvenWithoutAMessage) {
    AddHandler("any", 0, true);
    for (const int badge : {-1, 0, 1, 7}) {
        ZubNotification notification;
        notification.badgeNumber = badge;
        Manager->ReceiveNotification(notification);
    }
    // Of the four numbers 0 is missing: it leaves the badge as it is, while -1 is passed on.
    EXPECT_EQ(Push->Badges, "-1 1 7 ");
    EXPECT_EQ(Notes(), "");
}

TEST_F(NotificationTest, ADeviceIsRegisteredOnceItHasAToken) {
    std::string asked;
    std::mutex guard;
    const WebServer server([&](const ServedRequest& request) {
        // The server's handler and the test both use the text, so each access takes the lock.
        const std::lock_guard lock(guard);
        asked += request.Headers.find("auth")->second + " " + request.Body + "\n";
        // The server refuses with 500, and the token is stored as registered all the same.
        return ServedReply{500, "no"};
    });
    const auto takeAsked = [&] {
        const std::lock_guard lock(guard);
        return std::exchange(asked, {});
    };
    const zub::PrefString registered("ios.devicetoken");
    const auto platform =
        std::make_shared<FirebaseNotificationPlatform>(std::make_shared<ZubNotificationServer>(
            server.Url(), "android", [](platform::WebRequest& request) { request.SetHeader("Auth", "me"); }));
    Manager->Login();
    Manager->StartNotifications(platform);
    // Signed in but without a token, the client has nothing to register and sends no request.
    Frames(30);
    EXPECT_EQ(takeAsked(), "");

    Push->Token = "new one";
    PumpUntil([&] {
        Frame();
        return registered.StringValue() == "new one";
    });
    // The old token is empty because none was registered before. Signing out sends the pair the
    // other way round, with the new token empty.
    EXPECT_EQ(takeAsked(), "me olddevicetoken=&newdevicetoken=new%20one&deviceplatform=android\n");

    Manager->Logout();
    PumpUntil([&] {
        Frame();
        // The lock is released after each look, or the server could not add its request while the
        // test waits.
        const std::lock_guard lock(guard);
        return !asked.empty();
    });
    EXPECT_EQ(takeAsked(), "me olddevicetoken=new%20one&newdevicetoken=&deviceplatform=android\n");
}

TEST_F(NotificationTest, PushedMessagesComeOneAFrame) {
    AddHandler("any", 0, true);
    Push->Token = "device";
    Manager->StartNotifications(std::make_shared<FirebaseNotificationPlatform>(nullptr));
    Frames(2);
    Push->Messages = {{"one", ""}, {"broken", "[1"}, {"two", R"({"gameid": "12"})"}};
    std::string all;
    for (int i = 0; i < 10; ++i) {
        Frame();
        // A comma closes each frame, so ",any:one,,any:two," reads as one message, a frame without
        // any, and the next message. The broken one uses up its frame and leaves one error.
        all += Notes() + ",";
    }
    EXPECT_NE(all.find(",any:one,,any:two,"), all.npos) << all;
    EXPECT_EQ(Errors.size(), 1u);
}

TEST_F(NotificationTest, ADesktopListensWhileSomebodyIsSignedIn) {
    AddHandler("any", 0, true);
    // The server speaks when it is pinged.
    const WebSocketServer server([](const SocketFrame& frame) -> std::vector<SocketFrame> {
        // Of the six texts the first and the last are good. Between them are one that is no JSON,
        // two with lists that are too deep, outside and inside "extra", and one whose "extra"
        // cannot be read. None of these four may reach a handler or stop the ones behind it.
        if (frame.What != SocketFrame::Ping) return {};
        // "extra" is a string that holds JSON itself, hence the escaped quotes.
        return {{SocketFrame::Text, R"({"message": "Your move", "extra": "{\"gameid\": 12}"})"},
                {SocketFrame::Text, "rubbish"},
                {SocketFrame::Text, R"({"message": "x", "more": )" + DeepList() + "}"},
                {SocketFrame::Text, R"({"message": "x", "extra": "{\"more\": )" + DeepList() + "}\"}"},
                {SocketFrame::Text, R"({"message": "x", "extra": "rubbish"})"},
                {SocketFrame::Text, R"({"message": "Bye"})"}};
    });
    Manager->StartNotifications(
        std::make_shared<DesktopNotificationPlatform>([&] { return server.Url() + "/listen?token=secret"; }));
    // Here the sign-in comes after the start, while the phone test does it the other way round;
    // both orders have to work.
    Manager->Login();
    std::string heard;
    PumpUntil([&] {
        Frame(0.5);
        heard += Notes();
        return heard.ends_with("Bye");
    });
    // The notes are joined without a space because the two messages came in different frames.
    // Further pings may bring more, so only the beginning is compared.
    EXPECT_TRUE(heard.starts_with("any:Your moveany:Bye")) << heard;

    Manager->Logout();
    // These are 50 s of game time in which a connection still open would have been heard.
    Frames(100, 0.5);
    EXPECT_EQ(Notes(), "");
}

TEST(ZubNotificationTest, ReadsWhatTheSenderAdds) {
    const ZubNotification one = ZubNotification::From("Hi", R"({"gameid": 12, "from": "Marla"})");
    EXPECT_EQ(one.GetUserData("from"), "Marla");
    EXPECT_EQ(one.GameId(), 12);
    EXPECT_EQ(one.GetUserData("to"), std::nullopt);
    EXPECT_EQ(ZubNotification::From("Hi", "").GameId(), std::nullopt);
    // A gameid that is no number gives no id, just like a missing one.
    EXPECT_EQ(ZubNotification::From("Hi", R"({"gameid": "none"})").GameId(), std::nullopt);
}

} // namespace
