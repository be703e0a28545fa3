/*
 * Drives the realtime queue screen against a local web server that records each request and gives
 * whatever reply a test has set with Answer(). A test sets the reply first, then lets game time
 * pass with Asked(), which steps the clock by half seconds. After each step it waits until as many
 * answers as requests have shown up in the log, so no reply can slip into a later step. It then
 * hands over the record of requests and empties it. The reply and the record are shared with the
 * server's handler, so both sides touch them under Guard.
 */
#include "client/ClientComponents.h"
#include "client/LoginInfo.h"
#include "foundation/Settings.h"
#include "net/NetComponents.h"
#include "net/notifications/ZubNotificationManager.h"
#include "online/OnlineComponents.h"
#include "online/queue/RtQueueMan.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/Widgets.h"
#include "shell/popups/InfoPopupV2.h"
#include "shell/ShellComponents.h"
#include "support/PumpUntil.h"
#include "support/ScreenFixture.h"
#include "support/TemporaryFolder.h"
#include "support/WebServer.h"
#include "uikit/anim/AnimComponents.h"

#include <gmock/gmock.h>
#include <mutex>

using namespace quelt;
using platform::TextGraphic;

namespace {

class QueueTest : public ScreenFixture {
    int answered_ = 0;
    const int log_ =
        zub::LogConsole::Subscribe([this](std::string_view line, std::string_view, zub::LogLevel) {
            Sent += line.starts_with("SubmitOnce");
            answered_ += line.starts_with("Got an answer");
        });
    std::string asked_;
    ServedReply reply_;

protected:
    QueueTest()
        : Server([this](const ServedRequest& request) {
              const std::lock_guard lock(Guard);
              // A request leaves the last part of its path, a '?', its body and a space, so that
              // several calls make one string that tests can compare whole.
              asked_ += request.Target.substr(request.Target.rfind('/') + 1) + "?" + request.Body + " ";
              return reply_;
          }) {
        static const TemporaryFolder data;
        setenv("QUELT_DATA", data.Path().c_str(), 1);
        setenv("QUELT_GAME_SERVER", Server.Url().c_str(), 1);
        zub::Settings::Close();
        platform::RegisterWidgets();
        RegisterClientComponents();
        RegisterAnimComponents();
        RegisterShellComponents();
        RegisterNetComponents();
        RegisterOnlineComponents();
        platform::Object::Make("Session")->Add<LoginInfo>();
        LoginInfo::Instance()->RecordLogin("Marla", "token", "7");
        // The reply until a test sets another: status 0 keeps the queue asking.
        Answer("0");
        Queue = Put("RealtimeQueue").Need<RtQueueMan>();
        Frame();
    }
    ~QueueTest() override {
        // The variable belongs to the process and would otherwise still name this server once it
        // has gone.
        unsetenv("QUELT_GAME_SERVER");
        zub::LogConsole::Unsubscribe(log_);
    }

    // With code 200 the status is put into JSON, so "2" becomes {"status": 2}. With another code
    // the text itself is the body.
    void Answer(const std::string& status, int code = 200) {
        const std::lock_guard lock(Guard);
        reply_ = {code, code == 200 ? "{\"status\": " + status + "}" : status};
    }
    // What the server was asked within this time. Every answer is there before the clock goes on.
    std::string Asked(double seconds) {
        // Asked(14) plays 28 frames of half a second. The frames inside the wait have no length,
        // so a slow reply costs no game time.
        for (double t = 0; t < seconds; t += 0.5) {
            Frame(0.5);
            EXPECT_TRUE(PumpUntil([this] {
                Frame(0);
                return answered_ == Sent;
            }));
        }
        const std::lock_guard lock(Guard);
        return std::exchange(asked_, {});
    }
    // The positions must be equal, so a tab still on its way does not count as shown.
    bool IsShown() {
        return Find("Tab").Place().LocalPosition().x == Find("Opened").Place().LocalPosition().x;
    }
    std::string Message() {
        Frame();
        const platform::Object& box = Queue->infoPopup->Owner();
        // A closed box gives an empty string, whatever text it held last.
        return box.IsActive() ? Queue->infoPopup->_text->Text() : "";
    }

    int Sent = 0;
    // Whoever holds it keeps the server from answering.
    std::mutex Guard;
    platform::Handle<RtQueueMan> Queue;
    // As the last member it is destroyed first, before Guard, asked_ and reply_, which its handler
    // uses.
    WebServer Server;
};

// The join goes out at once and again at 15 s, so the first 14 s hold one call and the next 2 s
// another. The notification at 16 s brings a call of its own, and the 15 s count from there: the
// next one is due at about 31 s.
TEST_F(QueueTest, AsksEvery15SecondsAndAfterEachNotification) {
    EXPECT_FALSE(IsShown());
    Queue->JoinQueue(OnlineGameType::Constructed, 3, 0);
    const std::string call = "JoinRealTimeQueue3?mmdata=Constructed&deckslotnumber=3 ";
    EXPECT_EQ(Asked(14), call);
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(Asked(2), call);

    platform::Object::Make("Manager")->Add<ZubNotificationManager>()->ReceiveNotification(
        ZubNotification::From("Somebody has come", ""));
    EXPECT_EQ(Asked(14), call);
    EXPECT_EQ(Asked(2), call);

    Queue->JoinQueue(OnlineGameType::Random30, std::nullopt, 0);
    EXPECT_EQ(Message(), "You're already in queue.");
}

TEST_F(QueueTest, TellsHowLongThePlayerHasWaited) {
    Queue->TestMessage();
    const TextGraphic& time = Get<TextGraphic>("Time");
    EXPECT_EQ(time.Text(), "00:00");
    Frames(59, 1);
    EXPECT_EQ(time.Text(), "00:59");
    Frame(1);
    EXPECT_EQ(time.Text(), "01:00");
    // One long frame takes the clock from 60 s to 6000 s. Minutes run on to three digits instead
    // of turning into hours.
    Frame(99 * 60);
    EXPECT_EQ(time.Text(), "100:00");
}

TEST_F(QueueTest, LeavesUntilTheServerAgrees) {
    Queue->TestMessage();
    // Takes the join request out of the record, so that the later checks see only requests to
    // leave.
    Asked(1);
    Click("Toggle");
    Click("Leave");
    const std::string call = "LeaveRealTimeQueue2?mmdata=Random30 ";
    EXPECT_EQ(Asked(14), call);
    // The tab hides although the server has not agreed yet and the request is still being
    // repeated.
    EXPECT_FALSE(IsShown());
    Answer("2");
    EXPECT_EQ(Asked(2), call);
    EXPECT_EQ(Asked(40), "");
    EXPECT_EQ(Message(), "");
}

TEST_F(QueueTest, NoRequestToLeaveOvertakesOneToJoin) {
    {
        // Asked() cannot be used in this block: it waits for an answer that cannot come, and it
        // locks Guard itself.
        const std::lock_guard slow(Guard);
        Queue->TestMessage();
        Queue->LeaveQueue();
        // These 20 s are longer than the 15 s between calls, yet neither a second join nor the
        // leave goes out while the first join is unanswered.
        Frames(40, 0.5);
        EXPECT_EQ(Sent, 1);
    }
    PumpUntil([&] {
        Frame(0);
        return Sent == 2;
    });
    Answer("2");
    EXPECT_EQ(Asked(1), "JoinRealTimeQueue3?mmdata=Random30 LeaveRealTimeQueue2?mmdata=Random30 ");
}

TEST_F(QueueTest, AnswersToAnEarlierJoinCountNoMore) {
    Queue->TestMessage();
    Asked(1);
    Answer("2");
    Queue->LeaveQueue();
    // The server has agreed, but the player does not know yet.
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    Answer("0");
    Queue->TestMessage();
    Asked(10);
    EXPECT_TRUE(IsShown());
    LoginInfo::Instance()->RecordLogout();
    EXPECT_EQ(Asked(40), "");
    EXPECT_FALSE(IsShown());
}

TEST_F(QueueTest, AFailureEndsTheWaitingAndIsTold) {
    // The text of a 400 is shown to the player as it is, while a 503 gets a general message in
    // place of the server's words.
    const std::pair<int, std::string> cases[] = {{400, "This deck is too small."},
                                                 {503, "Something went wrong. Please try again"}};
    for (const auto& [status, message] : cases) {
        Answer("This deck is too small.", status);
        Queue->TestMessage();
        Asked(2);
        EXPECT_EQ(Message(), message);
        EXPECT_EQ(Asked(40), "");
        EXPECT_FALSE(IsShown());
    }
    setenv("QUELT_GAME_SERVER", "http://127.0.0.1:1", 1);
    Queue->TestMessage();
    Asked(2);
    EXPECT_THAT(Message(), testing::EndsWith("Please check your connection and try again."));
}

} // namespace
