#include "online/queue/QueuePoller.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Clock.h"
#include "foundation/Format.h"
#include "foundation/ObjectExtensions.h"
#include "net/www/FailureText.h"
#include "net/www/ZubNetworkExtensions.h"

#include <algorithm>

namespace quelt {

void QueuePoller::Join(OnlineGameType gameType, std::optional<int> deckSlot) {
    gameType_ = gameType;
    deckSlot_ = deckSlot;
    path_ = JoinPath;
    ++turn_;
    AskAtOnce();
}

void QueuePoller::Leave(std::string path) {
    path_ = std::move(path);
    AskAtOnce();
}

void QueuePoller::AskAtOnce() {
    owner_.StopRoutine(poll_);
    poll_ = owner_.StartRoutine(Poll());
}

void QueuePoller::Stop() {
    ++turn_;
    owner_.StopRoutine(poll_);
}

zub::Routine QueuePoller::Poll() {
    while (unanswered_ > 0 && unansweredPath_ != path_) co_await zub::NextFrame();
    while (true) {
        Submit();
        co_await zub::Seconds(15);
    }
}

void QueuePoller::Submit() {
    platform::WebPairs form{{"mmdata", zub::ToText(gameType_)}};
    if (deckSlot_) form.emplace_back("deckslotnumber", std::to_string(*deckSlot_));
    const auto request = ZubNetworkRequest::FormPost(QueltClientConfig::GameServerUrl() + path_,
                                                     LoginInfo::Instance()->GetAuthHeaders(), form);
    ++unanswered_;
    unansweredPath_ = path_;
    const auto countAnswer = [this, turn = turn_] {
        --unanswered_;
        return turn == turn_;
    };
    const auto read = [this, countAnswer](const std::string& reply) {
        if (countAnswer()) onStatus_(zub::ObjectExtensions::DeSerializeJson<RealtimeQueueStatus>(reply));
    };
    // Who leaves need not hear that joining has failed.
    const auto fail = [this, countAnswer, path = path_](const HttpStatusException& error) {
        if (countAnswer() && path == path_) onError_(error);
    };
    ZubNetworkExtensions::SubmitOnce(request, owner_, read, fail);
}

std::string QueuePoller::TimeSince(zub::DateTime start) {
    const std::int64_t ticks = zub::Clock::Current().UtcNow().Ticks - start.Ticks;
    const std::int64_t seconds = std::max<std::int64_t>(0, ticks / zub::DateTime::TicksPerSecond);
    return zub::Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
}

std::string QueuePoller::Explain(const HttpStatusException& error) {
    return error.StatusCode > 499 ? "Something went wrong. Please try again" : FailureText(error);
}

} // namespace quelt
