/*
 * Keeps the player in the queue while he uses other screens, and brings him to the match.
 * JoinQueue starts the poller and the panel; its answers come back through ProcessJoinResult,
 * where InGame leads to GameFound. That fills found_ and starts KeepMatch, which runs each frame
 * until the match is on its board or found_ is emptied. inQueue_ stands for the waiting and found_
 * for the match after it, and ShowPanel picks its buttons by found_, so found_ has to be settled
 * before the panel is shown.
 */
#include "online/queue/RtQueueMan.h"

#include "board/Battleboard.h"
#include "client/IQuitGuard.h"
#include "client/LoginInfo.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "gamecontrol/IOnlineBoard.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "net/notifications/QueltNotificationsManager.h"
#include "online/gloamdraft/DraftStartPoint.h"
#include "online/PlayOnlineScreenStarter.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/TextGraphic.h"
#include "shell/device/ScreenAwake.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

#include <algorithm>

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
    Field<&RtQueueMan::lowPos>("lowPos"),
    Field<&RtQueueMan::boardPos>("boardPos"),
    Field<&RtQueueMan::leaveButton>("leaveButton"),
    Field<&RtQueueMan::toggleButton>("toggleButton"),
    Field<&RtQueueMan::foundButton>("foundButton"),
    Field<&RtQueueMan::infoPopup>("infoPopup"),
    Field<&RtQueueMan::filter>("filter"),
    platform::Operation<&RtQueueMan::TestMessage>("TestMessage"),
};

constexpr const char* leavePath = "/newmatch/LeaveRealTimeQueue2";

// Then the way out of the queue makes room again.
constexpr double leaveButtonSeconds = 5;

// So many pixels of a control may be covered: some begin just where the panel ends.
constexpr float touch = 4;

// Whether the panel would cover a control of the screen if it stood at this mark.
bool coversControl(Object& mark, const Object& panel) {
    const auto place = mark.Box().WorldCorners(); // lower left, upper left, upper right
    return std::ranges::any_of(platform::FindAll<platform::Selectable>(), [&](const auto& control) {
        Object& object = control->Owner();
        const Handle<platform::Canvas> canvas = platform::Canvas::Of(object);
        // Controls that can't be seen don't count, nor do the panel's own, which would always lie
        // beneath it.
        if (!canvas || !canvas->IsOnScreen() || object.IsInside(panel)) return false;
        const auto other = object.Box().WorldCorners();
        // The boxes must overlap by more than touch on both axes. If the mark spans x from 100 to
        // 300, a control that begins at 297 is free, as 301 is not below 300, while one that
        // begins at 295 gives 299 and is covered if the other three tests hold too.
        return other[0].x + touch < place[2].x && place[0].x + touch < other[2].x &&
               other[0].y + touch < place[2].y && place[0].y + touch < other[2].y;
    });
}

// Another match would cost the player this one.
bool playsAgainstTheClock() {
    const auto game = platform::Find<IOnlineBoard>();
    const auto draft = platform::Find<DraftStartPoint>();
    return (game && game->HasClocks()) || (draft && draft->IsRealtime());
}

} // namespace

const zub::MemberTable RtQueueMan::Members{"RtQueueMan", &Component::Members, members};

Handle<RtQueueMan> RtQueueMan::Instance() {
    return platform::Find<RtQueueMan>();
}

void RtQueueMan::OnStart() {
    session_.Follow(*this, {}, [this] {
        found_.reset();
        // LeaveQueue clears inQueue_ at once though the poller still asks the server, so the
        // poller is what tells whether something has to end.
        if (!poller_.IsRunning()) return;
        StopQueue();
        // Alerts of before go with the session.
        Schedule(0, [] {
            if (LoginInfo::HasExpired())
                QueltNotificationsManager::Tell("You have left the queue. Please sign in again.");
        });
    });
}

void RtQueueMan::JoinQueue(OnlineGameType gameType, std::optional<int> deckSlot, int screensToPop) {
    if (inQueue_) return infoPopup->Show({.text = "You're already in queue.", .button1Text = "OK"});
    if (screensToPop > 0) Nav2Manager::Instance()->PopScreens(screensToPop);
    inQueue_ = true;
    // A match that still waits is found again.
    StopRoutine(lead_);
    // KeepMatch has to be stopped by now: on its next frame it would meet the empty found_ and
    // hide the panel that is shown below.
    found_.reset();
    FlexEvents::SetAction(leaveButton->OnClick, [this] { LeaveQueue(); });
    ShowPanel();
    filter->SetOnNotificationReceived([this] { poller_.AskAtOnce(); });
    timer_ = StartRoutine(ShowWaitingTime(zub::Clock::Current().UtcNow()));
    poller_.Join(gameType, deckSlot);
}

void RtQueueMan::LeaveQueue() {
    // From here inQueue_ is false, so the player may join again. Answers still arrive until the
    // server agrees, and one that says InGame is taken as a match like any other.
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
}

void RtQueueMan::ProcessJoinResult(const RealtimeQueueStatus& result) {
    // InQueue and JoiningQueue change nothing: the poller goes on.
    if (result.Status == RtQueueStatusEnum::InGame) GameFound(result);
    if (result.Status == RtQueueStatusEnum::LeftQueue) StopQueue();
}

void RtQueueMan::GameFound(const RealtimeQueueStatus& result) {
    // This slides the panel shut; ShowPanel turns the slide round once found_ is set, and then
    // foundButton stands where toggleButton was.
    StopQueue();
    found_ = {result.GameId, result.DraftId};
    isLed_ = false;
    FlexEvents::SetAction(foundButton->OnClick, [this] { LeadToMatch(); });
    ShowPanel();
    // Only one KeepMatch may run, or two would lead the player about.
    StopRoutine(lead_);
    lead_ = StartRoutine(KeepMatch());
}

// Whoever refuses to let the player go asks him, and what he answers may lead to another screen. So this asks
// again on each one that he comes to. Who plays against the clock only sees the panel. Once he has been led
// there, only his click does so again: he may have come back on purpose.
zub::Routine RtQueueMan::KeepMatch() {
    Handle<platform::Scene> asked;
    while (found_ && !found_->IsOnBoard()) {
        const Handle<platform::Scene> scene = Nav2Manager::Instance()->TopItem().Scene;
        // Stays true once set, until GameFound starts over with another match.
        isLed_ = isLed_ || MatchOnItsWay::Is(*found_);
        if (!isLed_ && scene && scene != asked && !playsAgainstTheClock()) {
            // Remembered before asking, so that a refusal isn't followed by the same question on
            // the next frame. Only the last scene is kept: going from A to B and back to A asks
            // three times, unless he has been led meanwhile.
            asked = scene;
            LeadToMatch();
        }
        co_await zub::NextFrame();
    }
    found_.reset();
    HidePanel();
}

void RtQueueMan::LeadToMatch() {
    if (found_ && MatchOnItsWay::Is(*found_)) return;
    // Used in two ways: it runs right here if nobody objects, and otherwise it goes along with the
    // question as what "Play" does.
    const auto open = [this] {
        isLed_ = true;
        Nav2Manager::Instance()->SetupPopUntil("LobbyScreen");
        PlayOnlineScreenStarter::Open(0);
    };
    if (IQuitGuard::AllAllowQuit({"An opponent has been found. ", "Play", open})) open();
}

bool RtQueueMan::OpenFound(const OnlineMatch& match) {
    if (!found_ || !found_->MayBe(match)) return false;
    LeadToMatch();
    return true;
}

void RtQueueMan::OnError(const HttpStatusException& error) {
    StopQueue();
    infoPopup->Show({.header = "Error", .text = QueuePoller::Explain(error), .button1Text = "OK"});
}

zub::Routine RtQueueMan::ShowWaitingTime(zub::DateTime start) {
    const ScreenAwake awake;
    while (true) {
        text->SetText(QueuePoller::TimeSince(start));
        co_await zub::Seconds(0.33);
    }
}

void RtQueueMan::ShowPanel() {
    zub::ZubLogger::Log("Show");
    leaveButton->Owner().SetActive(false);
    toggleButton->Owner().SetActive(!found_);
    foundButton->Owner().SetActive(found_.has_value());
    FlexEvents::SetAction(toggleButton->OnClick, [this] {
        Object& leave = leaveButton->Owner();
        // Each click starts the time anew. Shown at 0 s, hidden at 3 s and shown again at 4 s, the
        // button goes at 9 s and not at 5 s.
        leave.SetActive(!leave.IsActiveSelf());
        Cancel<&RtQueueMan::HideLeaveButton>();
        Schedule<&RtQueueMan::HideLeaveButton>(leaveButtonSeconds);
    });
    // Runs at once and then again and again, since the screen beneath may change while the panel
    // is open. HidePanel ends it.
    ScheduleEvery<&RtQueueMan::FindFreePlace>(0, 0.33);
    SlideTo(*openedPos);
}

void RtQueueMan::HidePanel() {
    zub::ZubLogger::Log("Hide");
    Cancel<&RtQueueMan::FindFreePlace>();
    SlideTo(*closedPos);
}

void RtQueueMan::HideLeaveButton() {
    leaveButton->Owner().SetActive(false);
}

void RtQueueMan::FindFreePlace() {
    const Object* mark = openedPos.Get();
    // A board on the screen comes before all else. Otherwise the low place is taken only if it
    // helps: when both places would cover a control, the panel stays at the first.
    if (boardPos && platform::Find<Battleboard>())
        mark = boardPos.Get();
    else if (lowPos && coversControl(*openedPos, Owner()) && !coversControl(*lowPos, Owner()))
        mark = lowPos.Get();
    // Only the height is set here, because x belongs to SlideTo, which may be moving it at this
    // moment.
    platform::Vector3 place = messageRt->Place().LocalPosition();
    place.y = mark->Place().LocalPosition().y;
    messageRt->Place().SetLocalPosition(place);
}

void RtQueueMan::SlideTo(const Object& mark) {
    // A slide may still be under way, as when GameFound hides and shows the panel in one go, and
    // two of them would pull x in different directions.
    slide_.Kill();
    slide_ = platform::Animate(
        platform::MoveLocalAxis(*messageRt, platform::Axis::X, mark.Place().LocalPosition().x), 0.3);
}

} // namespace quelt
