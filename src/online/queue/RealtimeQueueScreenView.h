#pragma once

#include "foundation/DateTime.h"
#include "online/queue/IRealtimeQueueScreenView.h"
#include "online/queue/QueuePoller.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Button;
class CanvasGroup;
class Label;
class RawImage;
class TextMesh;
} // namespace platform

namespace quelt {

class DefaultNotificationsFilter;
class ImageCache;
class InfoPopupV2;
class Nav2Screen;
struct QueueTip;

class RealtimeQueueScreenView : public platform::Component, public IRealtimeQueueScreenView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<Nav2Screen> screen;
    platform::Handle<InfoPopupV2> infoPopup;
    platform::Handle<platform::Label> title;
    platform::Handle<platform::Label> queueTime;
    // What is going on.
    platform::Handle<platform::Label> message;
    platform::Handle<platform::Button> cancelButton;
    // The tip, which is faded, with its card and its words.
    platform::Handle<platform::CanvasGroup> tip;
    platform::Handle<platform::RawImage> tipCardImage;
    platform::Handle<platform::TextMesh> tipText;
    platform::Handle<DefaultNotificationsFilter> notificationsFilter;

    // Loads the faces of cards. Without them the player waits all the same. Who cancels now never joins.
    void PrepareAssets(const std::function<void()>& onReady);

    void Setup(OnlineGameType gameType, std::optional<int> deckId,
               std::function<void(const RealtimeQueueStatus&)> onStatus,
               std::function<void()> onCancel) override;
    void LeaveQueue(const std::string& path) override;
    void GameFound() override;
    void Back() override;

protected:
    // Shows that somebody waits, with something to read. Gives what he joins the queue with.
    QueuePoller& Begin(const std::string& name, const QueueTip& queueTip,
                       std::function<void(const RealtimeQueueStatus&)> onStatus,
                       std::function<void()> onCancel);
    static QueueTip RandomTip();

private:
    void OnError(const HttpStatusException& error);
    // No more time is counted, and there is nothing to cancel.
    void StopWaiting(const std::string& words);
    void ShowTip(const QueueTip& queueTip);
    zub::Routine ShowWaitingTime(zub::DateTime start);
    zub::Routine ShowOtherTip();

    std::shared_ptr<ImageCache> imageCache;
    std::function<void(const RealtimeQueueStatus&)> onStatus_;
    QueuePoller poller_{*this, [this](const RealtimeQueueStatus& status) { onStatus_(status); },
                        [this](const HttpStatusException& error) { OnError(error); }};
    zub::RoutineHandle loading_, timer_;
};

} // namespace quelt
