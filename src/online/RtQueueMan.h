#pragma once

#include "client/OnlineGameType.h"
#include "client/SessionListener.h"
#include "online/RealtimeQueueStatus.h"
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
// him leave. When a game has been found, the screen for online games opens.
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
    // How high it stands where a game is played; may be missing.
    platform::Handle<platform::Object> boardPos;
    platform::Handle<platform::Button> leaveButton;
    // Shows the leave button, and hides it again.
    platform::Handle<platform::Button> toggleButton;
    platform::Handle<InfoPopupV2> infoPopup;
    // Any notification may be about the game that is waited for.
    platform::Handle<DefaultNotificationsFilter> filter;

    void JoinQueue(OnlineGameType gameType, std::optional<int> deckSlot, int screensToPop);
    // Asks the server until it agrees. A game that it has found meanwhile is played.
    void LeaveQueue();
    // To try the panel.
    void TestMessage() { JoinQueue(OnlineGameType::Random30, std::nullopt, 0); }

protected:
    void OnStart() override;

private:
    void Submit();
    void ProcessJoinResult(const RealtimeQueueStatus& result);
    void OnError(const HttpStatusException& error);
    void GameFound();
    void StopQueue();
    // What every end of the waiting has in common.
    void StopWaiting();
    void RestartPoller();
    void ShowPanel();
    void HidePanel();
    void HideLeaveButton();
    // Where it covers nothing on the screen that the player is on.
    void FindFreePlace();
    void SlideTo(const platform::Object& mark);
    zub::Routine Poll();
    zub::Routine ShowWaitingTime(zub::DateTime start);

    OnlineGameType gameType_{};
    std::optional<int> deckSlot_;
    bool inQueue_ = false;
    // The path that is asked now.
    std::string callUrl_;
    // Counts what has been joined and what has ended: an answer counts only while this is still the same as
    // when it was asked for.
    int turn_ = 0;
    // Requests on their way, and their path. None for another path goes out before all are answered: a leave
    // that overtook a join would leave the player in the queue without his knowing.
    int unanswered_ = 0;
    std::string unansweredUrl_;
    zub::RoutineHandle timer_;
    zub::RoutineHandle poller_;
    platform::Tween slide_;
    SessionListener session_;
};

} // namespace quelt
