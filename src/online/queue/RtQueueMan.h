#pragma once

#include "client/OnlineGameType.h"
#include "client/SessionListener.h"
#include "online/MatchOnItsWay.h"
#include "online/queue/QueuePoller.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

#include <optional>
#include <string>

namespace platform {
class Button;
class TextGraphic;
} // namespace platform

namespace zub {
struct DateTime;
}

namespace quelt {

class DefaultNotificationsFilter;
class HttpStatusException;
class InfoPopupV2;

// Waits for an opponent, whatever the player does meanwhile: a small panel tells how long already, and lets
// him leave. When a match has been found, the screen for online games opens. Who would lose something where
// he is gets asked first. Until the match lies on its board the panel says so, and a click on it leads there.
//
//     RtQueueMan::Instance()->JoinQueue(OnlineGameType::Constructed, deckSlot, 1);
class RtQueueMan : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    static platform::Handle<RtQueueMan> Instance();

    // The waiting time.
    platform::Handle<platform::TextGraphic> text;
    // What slides, and where it stands while it is seen and while it is not.
    platform::Handle<platform::Object> messageRt;
    platform::Handle<platform::Object> openedPos;
    platform::Handle<platform::Object> closedPos;
    // How high it stands where controls lie at the first place, and where a game is played; may be missing.
    platform::Handle<platform::Object> lowPos;
    platform::Handle<platform::Object> boardPos;
    platform::Handle<platform::Button> leaveButton;
    // Shows the leave button, and hides it again.
    platform::Handle<platform::Button> toggleButton;
    // Takes its place when a match has been found, and leads there.
    platform::Handle<platform::Button> foundButton;
    platform::Handle<InfoPopupV2> infoPopup;
    // Any notification may be about the game that is waited for.
    platform::Handle<DefaultNotificationsFilter> filter;

    void JoinQueue(OnlineGameType gameType, std::optional<int> deckSlot, int screensToPop);
    // Asks the server until it agrees. A game that it has found meanwhile is played.
    void LeaveQueue();
    // Leads the player to the match that was found, as a click on the panel does; false for another one.
    bool OpenFound(const OnlineMatch& match);
    // What runs by now, as the hub has heard: the match that was found, the game that has followed its draft,
    // or nothing any more.
    void TakeRunningMatch(const std::optional<OnlineMatch>& running) {
        if (found_) found_ = running;
    }
    // To try the panel.
    void TestMessage() { JoinQueue(OnlineGameType::Random30, std::nullopt, 0); }

protected:
    void OnStart() override;

private:
    void ProcessJoinResult(const RealtimeQueueStatus& result);
    void OnError(const HttpStatusException& error);
    void GameFound(const RealtimeQueueStatus& result);
    void StopQueue();
    // What every end of the waiting has in common.
    void StopWaiting();
    void ShowPanel();
    void HidePanel();
    void HideLeaveButton();
    // Where it covers nothing on the screen that the player is on.
    void FindFreePlace();
    void SlideTo(const platform::Object& mark);
    zub::Routine KeepMatch();
    void LeadToMatch();
    zub::Routine ShowWaitingTime(zub::DateTime start);

    bool inQueue_ = false;
    QueuePoller poller_{*this, [this](const RealtimeQueueStatus& status) { ProcessJoinResult(status); },
                        [this](const HttpStatusException& error) { OnError(error); }};
    // Has been found, and the player is still elsewhere.
    std::optional<OnlineMatch> found_;
    // He has been on the way there without a click on the panel.
    bool isLed_ = false;
    zub::RoutineHandle timer_, lead_;
    platform::Tween slide_;
    SessionListener session_;
};

} // namespace quelt
