/*
 * Keeps the player in the realtime queue by asking the server again and again, while a panel shows
 * how long he has waited. Joining and leaving share one polling routine; callUrl_ decides which of
 * the two it asks for. A reply that a game has begun opens the online hub, one that the queue has
 * been left ends the polling, and a failure ends it with a popup. The turn number tells replies to
 * the present wait from late ones, and the count of unanswered requests keeps joins and leaves in
 * order.
 */
#include "online/RtQueueMan.h"

#include "board/Battleboard.h"
#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "net/www/FailureText.h"
#include "net/www/ZubNetworkExtensions.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextGraphic.h"
#include "shell/device/ScreenSleep.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

#include <nlohmann/json.hpp>

using platform::Handle;
using platform::Object;

namespace quelt {

namespace {

using zub::Field;

const zub::Member members[] = {
    Field<&RtQueueMan::text>("text"),
    Field<&RtQueueMan::messageRt>("messageRt"),
    Field<&RtQueueMan::openedPos>("openedPos"),
    Field<&RtQueueMan::closedPos>("closedPos"),
    Field<&RtQueueMan::boardPos>("boardPos"),
    Field<&RtQueueMan::leaveButton>("leaveButton"),
    Field<&RtQueueMan::toggleButton>("toggleButton"),
    Field<&RtQueueMan::infoPopup>("infoPopup"),
    Field<&RtQueueMan::filter>("filter"),
    platform::Operation<&RtQueueMan::TestMessage>("TestMessage"),
};

constexpr const char* joinUrl = "/newmatch/JoinRealTimeQueue3";
constexpr const char* leaveUrl = "/newmatch/LeaveRealTimeQueue2";

// Then the way out of the queue makes room again.
constexpr double leaveButtonSeconds = 5;

} // namespace

const zub::MemberTable RtQueueMan::Members{"RtQueueMan", &Component::Members, members};

Handle<RtQueueMan> RtQueueMan::Instance() {
    return platform::Find<RtQueueMan>();
}

void RtQueueMan::OnStart() {
    // The poller is tested and not inQueue_, because polling goes on after LeaveQueue, when
    // inQueue_ is false already.
    session_.Follow({}, [this] {
        if (!poller_.IsDone()) StopQueue();
    });
}

void RtQueueMan::JoinQueue(OnlineGameType gameType, std::optional<int> deckSlot, int screensToPop) {
    // Without this a second join would overwrite timer_ while the first clock routine still runs,
    // and nothing could stop that one any more.
    if (inQueue_) return infoPopup->Show("", "You're already in queue.", "OK");
    if (screensToPop > 0) Nav2Manager::Instance()->PopScreens(screensToPop);
    gameType_ = gameType;
    deckSlot_ = deckSlot;
    inQueue_ = true;
    callUrl_ = joinUrl;
    // A player may join again while his leave is still being asked for. The new turn makes the
    // late replies to that leave count for nothing.
    ++turn_;
    FlexEvents::SetAction(leaveButton->OnClick, [this] { LeaveQueue(); });
    ShowPanel();
    filter->SetOnNotificationReceived([this] { RestartPoller(); });
    timer_ = StartRoutine(ShowWaitingTime(zub::Clock::Current().UtcNow()));
    RestartPoller();
}

// The turn stays the same, so that the reply to an earlier join is still heard and a game found
// meanwhile opens. The panel goes at once, but the polling ends only with a reply or a failure.
void RtQueueMan::LeaveQueue() {
    StopWaiting();
    callUrl_ = leaveUrl;
    RestartPoller();
}

// The new turn silences requests that are still on their way, since stopping the poller does not
// call them back.
void RtQueueMan::StopQueue() {
    ++turn_;
    StopRoutine(poller_);
    StopWaiting();
}

// The clock routine has to stop as well, because each of its rounds forbids the screen to sleep
// again.
void RtQueueMan::StopWaiting() {
    StopRoutine(timer_);
    inQueue_ = false;
    filter->SetOnNotificationReceived({});
    HidePanel();
    ScreenSleep::SetAllowed(true);
}

// Starting afresh also cuts the 15 seconds short, so a notification leads to a request at once,
// unless one for the other path is still unanswered.
void RtQueueMan::RestartPoller() {
    StopRoutine(poller_);
    poller_ = StartRoutine(Poll());
}

// A request for the same path need not wait for the one before it; only a change between join and
// leave does.
zub::Routine RtQueueMan::Poll() {
    while (unanswered_ > 0 && unansweredUrl_ != callUrl_) co_await zub::NextFrame();
    while (true) {
        Submit();
        co_await zub::Seconds(15);
    }
}

void RtQueueMan::Submit() {
    platform::WebPairs form{{"mmdata", zub::ToText(gameType_)}};
    if (deckSlot_) form.emplace_back("deckslotnumber", std::to_string(*deckSlot_));
    const auto request = ZubNetworkRequest::FormPost(QueltClientConfig::GameServerUrl() + callUrl_,
                                                     LoginInfo::Instance()->GetAuthHeaders(), form);
    ++unanswered_;
    unansweredUrl_ = callUrl_;
    // The count has to go down for every answer, even one of an old turn. Otherwise Poll would
    // wait for ever before the next change of path.
    const auto countAnswer = [this, turn = turn_] {
        --unanswered_;
        return turn == turn_;
    };
    const auto read = [this, countAnswer](const std::string& reply) {
        if (!countAnswer()) return;
        RealtimeQueueStatus status;
        zub::ReadMembers(status, zub::ObjectExtensions::ParseJson(reply));
        ProcessJoinResult(status);
    };
    // Who leaves need not hear that joining has failed.
    const auto fail = [this, countAnswer, url = callUrl_](const HttpStatusException& error) {
        // countAnswer stands first because && would skip it if the paths differed, and the answer
        // would stay uncounted.
        if (countAnswer() && url == callUrl_) OnError(error);
    };
    ZubNetworkExtensions::SubmitOnce(request, *this, read, fail);
}

// With any other status nothing happens here, and Poll asks again.
void RtQueueMan::ProcessJoinResult(const RealtimeQueueStatus& result) {
    if (result.Status == RtQueueStatusEnum::InGame) GameFound();
    if (result.Status == RtQueueStatusEnum::LeftQueue) StopQueue();
}

// The queue is stopped first, so that a second reply with the same news cannot open the hub again.
void RtQueueMan::GameFound() {
    StopQueue();
    Nav2Manager::Instance()->SetupPopUntil("LobbyScreen");
    PlayOnlineScreenStarter::Open(0);
}

// A 503 gives the general text, a 403 the one from FailureText. Polling does not resume by itself
// after either.
void RtQueueMan::OnError(const HttpStatusException& error) {
    StopQueue();
    infoPopup->Show("Error",
                    error.StatusCode > 499 ? "Something went wrong. Please try again" : FailureText(error),
                    "OK");
}

zub::Routine RtQueueMan::ShowWaitingTime(zub::DateTime start) {
    while (true) {
        // Scenes that were loaded meanwhile may have allowed it.
        ScreenSleep::SetAllowed(false);
        FindFreePlace();
        const std::int64_t ticks = zub::Clock::Current().UtcNow().Ticks - start.Ticks;
        // The time is taken from the start and not added up per round, so delays do not gather. A
        // clock that was set back shows 00:00. 125 seconds give 02:05, and 3700 give 61:40, as
        // there are no hours.
        const std::int64_t seconds = std::max<std::int64_t>(0, ticks / zub::DateTime::TicksPerSecond);
        text->SetText(zub::Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
        co_await zub::Seconds(0.33);
    }
}

void RtQueueMan::ShowPanel() {
    zub::ZubLogger::Log("Show");
    leaveButton->Owner().SetActive(false);
    // Each click starts the five seconds anew. After clicks at 0, 3 and 4 seconds the button shows
    // until 9; without the Cancel the first click would hide it at 5.
    FlexEvents::SetAction(toggleButton->OnClick, [this] {
        Object& leave = leaveButton->Owner();
        leave.SetActive(!leave.IsActiveSelf());
        Cancel<&RtQueueMan::HideLeaveButton>();
        Schedule<&RtQueueMan::HideLeaveButton>(leaveButtonSeconds);
    });
    SlideTo(*openedPos);
}

void RtQueueMan::HidePanel() {
    zub::ZubLogger::Log("Hide");
    SlideTo(*closedPos);
}

void RtQueueMan::HideLeaveButton() {
    leaveButton->Owner().SetActive(false);
}

// Only the height changes here, and SlideTo moves only along x, so the two can work on the same
// panel at once. The clock calls this each round, which lets the panel follow when a board appears
// or goes.
void RtQueueMan::FindFreePlace() {
    const Object& mark = boardPos && platform::Find<Battleboard>() ? *boardPos : *openedPos;
    platform::Vector3 place = messageRt->Place().LocalPosition();
    place.y = mark.Place().LocalPosition().y;
    messageRt->Place().SetLocalPosition(place);
}

// The slide before is ended first, or two of them would pull the panel to different places when it
// is shown and hidden quickly.
void RtQueueMan::SlideTo(const Object& mark) {
    slide_.Kill();
    slide_ = platform::Animate(
        platform::MoveLocalAxis(*messageRt, platform::Axis::X, mark.Place().LocalPosition().x), 0.3);
}

} // namespace quelt
