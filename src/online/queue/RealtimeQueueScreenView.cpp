/*
 * Shows the player that he waits for an opponent, and drives the poller that asks the server.
 * PrepareAssets comes first, then Setup, whose Begin fills the screen and hands out the poller to
 * join with; from then on every status goes to onStatus_. The waiting ends through LeaveQueue,
 * GameFound, Back or OnError, and all of these but Back use StopWaiting to put the screen at rest.
 */
#include "online/queue/RealtimeQueueScreenView.h"

#include "cards/XmlLoaders.h"
#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "foundation/Text.h"
#include "net/notifications/DefaultNotificationsFilter.h"
#include "net/www/FailureMessage.h"
#include "online/GameTypeNames.h"
#include "online/queue/QueueTipsManager.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/TextMesh.h"
#include "shell/bundles/ImageCache.h"
#include "shell/device/ScreenAwake.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/popups/InfoPopupV2.h"
#include "uikit/input/FlexEvents.h"

using platform::Required;
using zub::Field;

namespace quelt {

using This = RealtimeQueueScreenView;

namespace {

const zub::Member members[] = {
    Required(Field<&This::screen>("screen")),
    Required(Field<&This::infoPopup>("infoPopup")),
    Required(Field<&This::title>("title")),
    Required(Field<&This::queueTime>("queueTime")),
    Required(Field<&This::message>("message")),
    Required(Field<&This::cancelButton>("cancelButton")),
    Required(Field<&This::tip>("tip")),
    Required(Field<&This::tipCardImage>("tipCardImage")),
    Required(Field<&This::tipText>("tipText")),
    Required(Field<&This::notificationsFilter>("notificationsFilter")),
};

} // namespace

const zub::MemberTable This::Members{"RealtimeQueueScreenView", &Component::Members, members};

void This::PrepareAssets(const std::function<void()>& onReady) {
    // While pictures load, the button only drops the loading and closes the screen. Since onReady
    // then doesn't run, nobody joins. Begin later replaces this action with the caller's.
    FlexEvents::SetAction(cancelButton->OnClick, [this] {
        StopRoutine(loading_);
        StopWaiting("");
        Back();
    });
    loading_ = StartRoutine(ImageCache::LoadAsync(
        *this,
        [this, onReady](std::shared_ptr<ImageCache> images) {
            imageCache = std::move(images);
            onReady();
        },
        [onReady] {
            // A failure goes on as well: imageCache stays null, and ShowTip then hides the card's
            // picture.
            zub::ZubLogger::LogError("Cant create image cache");
            onReady();
        }));
}

void This::Setup(OnlineGameType gameType, std::optional<int> deckId,
                 std::function<void(const RealtimeQueueStatus&)> onStatus, std::function<void()> onCancel) {
    Begin(ReadableName(gameType), QueueTipsManager::GetDefaultTip(gameType), std::move(onStatus),
          std::move(onCancel))
        .Join(gameType, deckId);
}

QueuePoller& This::Begin(const std::string& name, const QueueTip& queueTip,
                         std::function<void(const RealtimeQueueStatus&)> onStatus,
                         std::function<void()> onCancel) {
    title->SetText(name);
    // Must be set before anyone joins: the poller's callback calls onStatus_ unchecked, and an
    // empty std::function throws.
    onStatus_ = std::move(onStatus);
    FlexEvents::SetAction(cancelButton->OnClick, std::move(onCancel));
    notificationsFilter->SetOnNotificationReceived([this] { poller_.AskAtOnce(); });
    timer_ = StartRoutine(ShowWaitingTime(zub::Clock::Current().UtcNow()));
    ShowTip(queueTip);
    StartRoutine(ShowOtherTip());
    return poller_;
}

QueueTip This::RandomTip() {
    QueltServerCore::OrvelXmlLoader loader;
    return QueueTipsManager::Random(loader);
}

void This::LeaveQueue(const std::string& path) {
    // The timer and the button go at once, so a second cancel can't be sent, but the poller isn't
    // stopped: it still has to tell the server.
    StopWaiting("Leaving queue...");
    poller_.Leave(path);
}

void This::GameFound() {
    StopWaiting("Game found!");
    poller_.Stop();
}

void This::Back() {
    poller_.Stop();
    screen->NavManager->PopScreen();
}

void This::OnError(const HttpStatusException& error) {
    StopWaiting("");
    poller_.Stop();
    PopupMessage message = FailureMessage(QueuePoller::Explain(error));
    message.header = "Error";
    infoPopup->Ask(std::move(message));
}

void This::StopWaiting(const std::string& words) {
    cancelButton->Owner().SetActive(false);
    StopRoutine(timer_);
    notificationsFilter->SetOnNotificationReceived({});
    message->SetText(words);
}

void This::ShowTip(const QueueTip& queueTip) {
    tipCardImage->Texture = imageCache ? imageCache->GetCardFace(queueTip.CardId) : nullptr;
    tipCardImage->Owner().SetActive(tipCardImage->Texture != nullptr);
    // A paragraph mark becomes two line breaks at 30% of the text size, which gives a gap smaller
    // than a blank line.
    tipText->SetText(zub::ReplaceAll(queueTip.Tip, "<p>", "<size=30%><br><br></size>"));
}

zub::Routine This::ShowWaitingTime(zub::DateTime start) {
    // Belongs to the routine's frame, so it lasts just as long as the time is counted.
    const ScreenAwake awake;
    while (true) {
        // Taken from the start anew at each tick and not added up, so late ticks cause no drift.
        queueTime->SetText(QueuePoller::TimeSince(start));
        co_await zub::Seconds(0.33);
    }
}

zub::Routine This::ShowOtherTip() {
    using platform::CanvasGroup;
    constexpr double fadeSeconds = 0.25;
    const auto fade = [this](float alpha) {
        return platform::Animate(platform::Change(*tip, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha),
                                 fadeSeconds);
    };
    // The tip changes once. Fading out begins at 20 s, the words and the picture are swapped at
    // 20.25 s when nothing of them is seen, and then the new tip fades in.
    co_await zub::Seconds(20);
    fade(0);
    co_await zub::Seconds(fadeSeconds);
    ShowTip(RandomTip());
    fade(1);
}

} // namespace quelt
