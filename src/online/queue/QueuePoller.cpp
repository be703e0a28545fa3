/*
 * Keeps asking the server about a place in a queue and hands each answer that still counts to the
 * owner's callbacks. Joining and leaving only swap the path and restart the polling routine, so at
 * most one loop runs. The turn number and the count of open requests decide which answers are
 * heard and when a new path may be asked.
 */
#include "online/queue/QueuePoller.h"

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "foundation/Clock.h"
#include "foundation/Format.h"
#include "net/www/FailureText.h"
#include "net/www/RecordRequest.h"

#include <algorithm>

namespace quelt {

void QueuePoller::Join(OnlineGameType gameType, std::optional<int> deckSlot) {
    platform::WebPairs form{{"mmdata", zub::ToText(gameType)}};
    if (deckSlot) form.emplace_back("deckslotnumber", std::to_string(*deckSlot));
    Begin(JoinPath, std::move(form));
}

void QueuePoller::Begin(std::string path, std::optional<platform::WebPairs> form) {
    path_ = std::move(path);
    form_ = std::move(form);
    ++turn_;
    AskAtOnce();
}

void QueuePoller::Leave(std::string path) {
    // turn_ stays as it is, so a join answer that is still on its way is reported even now, for
    // instance that a game has been found.
    path_ = std::move(path);
    AskAtOnce();
}

void QueuePoller::AskAtOnce() {
    owner_.StopRoutine(poll_);
    poll_ = owner_.StartRoutine(Poll());
}

void QueuePoller::Stop() {
    ++turn_;
    // Requests already sent still come back and lower unanswered_, but the raised turn_ keeps them
    // from the callbacks.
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
    const std::string url = QueltClientConfig::GameServerUrl() + path_;
    const platform::WebPairs headers = LoginInfo::Instance()->GetAuthHeaders();
    const auto request =
        form_ ? ZubNetworkRequest::FormPost(url, headers, *form_) : ZubNetworkRequest::Get(url, headers);
    ++unanswered_;
    unansweredPath_ = path_;
    // Has to run once for every outcome, also for outdated answers. If one were missed,
    // unanswered_ would stay above 0 and Poll would wait forever before asking another path.
    const auto countAnswer = [this, turn = turn_] {
        --unanswered_;
        return turn == turn_;
    };
    // Who leaves need not hear that joining has failed.
    const auto fail = [this, path = path_](const HttpStatusException& error) {
        if (path == path_) onError_(error);
    };
    const auto read = [this, countAnswer, fail](const std::string& reply) {
        if (!countAnswer()) return;
        RealtimeQueueStatus status;
        if (const auto failure = ReadReply(status, reply)) return fail(*failure);
        onStatus_(status);
    };
    ZubNetworkExtensions::SubmitOnce(request, owner_, read,
                                     [countAnswer, fail](const HttpStatusException& error) {
                                         if (countAnswer()) fail(error);
                                     });
}

std::string QueuePoller::TimeSince(zub::DateTime start) {
    const std::int64_t ticks = zub::Clock::Current().UtcNow().Ticks - start.Ticks;
    const std::int64_t seconds = std::max<std::int64_t>(0, ticks / zub::DateTime::TicksPerSecond);
    // Minutes are not split into hours: 3725 seconds give 62:05. A start in the future gives
    // 00:00.
    return zub::Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
}

std::string QueuePoller::Explain(const HttpStatusException& error) {
    return error.StatusCode > 499 ? "Something went wrong. Please try again" : FailureText(error);
}

} // namespace quelt
