#include "online/queue/RtQueueMan.h"

#include "board/Battleboard.h"
#include "client/IQuitGuard.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/TextGraphic.h"
#include "shell/device/ScreenSleep.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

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

constexpr const char* leavePath = "/newmatch/LeaveRealTimeQueue2";

// Then the way out of the queue makes room again.
constexpr double leaveButtonSeconds = 5;

} // namespace

const zub::MemberTable RtQueueMan::Members{"RtQueueMan", &Component::Members, members};

Handle<RtQueueMan> RtQueueMan::Instance() {
    return platform::Find<RtQueueMan>();
}

void RtQueueMan::OnStart() {
    session_.Follow({}, [this] {
        isMatchWaiting_ = false;
        if (poller_.IsRunning()) StopQueue();
    });
}

void RtQueueMan::JoinQueue(OnlineGameType gameType, std::optional<int> deckSlot, int screensToPop) {
    if (inQueue_) return infoPopup->Show({.text = "You're already in queue.", .button1Text = "OK"});
    if (screensToPop > 0) Nav2Manager::Instance()->PopScreens(screensToPop);
    inQueue_ = true;
    FlexEvents::SetAction(leaveButton->OnClick, [this] { LeaveQueue(); });
    ShowPanel();
    filter->SetOnNotificationReceived([this] { poller_.AskAtOnce(); });
    timer_ = StartRoutine(ShowWaitingTime(zub::Clock::Current().UtcNow()));
    poller_.Join(gameType, deckSlot);
}

void RtQueueMan::LeaveQueue() {
    StopWaiting();
    poller_.Leave(leavePath);
}

void RtQueueMan::StopQueue() {
    poller_.Stop();
    StopWaiting();
}

void RtQueueMan::StopWaiting() {
    StopRoutine(timer_);
    inQueue_ = false;
    filter->SetOnNotificationReceived({});
    HidePanel();
    ScreenSleep::SetAllowed(true);
}

void RtQueueMan::ProcessJoinResult(const RealtimeQueueStatus& result) {
    if (result.Status == RtQueueStatusEnum::InGame) GameFound(result);
    if (result.Status == RtQueueStatusEnum::LeftQueue) StopQueue();
}

void RtQueueMan::GameFound(const RealtimeQueueStatus& result) {
    StopQueue();
    if (!std::exchange(isMatchWaiting_, true)) StartRoutine(OpenMatch(result));
}

// Whoever refuses to let the player go asks him, and what he answers may lead to another screen. So this asks
// again on each one that he comes to.
zub::Routine RtQueueMan::OpenMatch(RealtimeQueueStatus match) {
    const auto open = [this] {
        isMatchWaiting_ = false;
        Nav2Manager::Instance()->SetupPopUntil("LobbyScreen");
        PlayOnlineScreenStarter::Open(0);
    };
    const IQuitGuard::Leaving leaving{"An opponent has been found. ", "Play", open};
    Handle<platform::Scene> asked;
    while (isMatchWaiting_) {
        const Handle<platform::Scene> scene = Nav2Manager::Instance()->TopItem().Scene;
        if ((match.GameId && PlayOnlineScreenStarter::IsOpen(*match.GameId)) ||
            (match.DraftId && PlayOnlineScreenStarter::IsDraftOpen(*match.DraftId))) {
            isMatchWaiting_ = false;
        } else if (scene && scene != asked) {
            asked = scene;
            if (IQuitGuard::AllAllowQuit(leaving)) open();
        }
        co_await zub::NextFrame();
    }
}

void RtQueueMan::OnError(const HttpStatusException& error) {
    StopQueue();
    infoPopup->Show({.header = "Error", .text = QueuePoller::Explain(error), .button1Text = "OK"});
}

zub::Routine RtQueueMan::ShowWaitingTime(zub::DateTime start) {
    while (true) {
        // Scenes that were loaded meanwhile may have allowed it.
        ScreenSleep::SetAllowed(false);
        FindFreePlace();
        text->SetText(QueuePoller::TimeSince(start));
        co_await zub::Seconds(0.33);
    }
}

void RtQueueMan::ShowPanel() {
    zub::ZubLogger::Log("Show");
    leaveButton->Owner().SetActive(false);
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

void RtQueueMan::FindFreePlace() {
    const Object& mark = boardPos && platform::Find<Battleboard>() ? *boardPos : *openedPos;
    platform::Vector3 place = messageRt->Place().LocalPosition();
    place.y = mark.Place().LocalPosition().y;
    messageRt->Place().SetLocalPosition(place);
}

void RtQueueMan::SlideTo(const Object& mark) {
    slide_.Kill();
    slide_ = platform::Animate(
        platform::MoveLocalAxis(*messageRt, platform::Axis::X, mark.Place().LocalPosition().x), 0.3);
}

} // namespace quelt
