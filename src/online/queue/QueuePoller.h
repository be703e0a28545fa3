#pragma once

#include "client/OnlineGameType.h"
#include "foundation/DateTime.h"
#include "foundation/Routine.h"
#include "online/queue/RealtimeQueueStatus.h"
#include "platform/core/scene/Handle.h"
#include "platform/core/WebForm.h"

#include <functional>
#include <optional>
#include <string>

namespace platform {
class Component;
}

namespace quelt {

class HttpStatusException;

// Asks the game server every 15 seconds how a player stands who waits for an opponent, or who wants to wait
// no longer. Which of the two is told by the path.
class QueuePoller {
public:
    static constexpr const char* JoinPath = "/newmatch/JoinRealTimeQueue3";

    // Both are told on the main thread; the owner must outlive this.
    QueuePoller(platform::Component& owner, std::function<void(const RealtimeQueueStatus&)> onStatus,
                std::function<void(const HttpStatusException&)> onError)
        : owner_(owner), onStatus_(std::move(onStatus)), onError_(std::move(onError)) {}

    void Join(OnlineGameType gameType, std::optional<int> deckSlot);
    // A queue that needs to know nothing but the player.
    void Join(std::string path) { Begin(std::move(path), std::nullopt); }
    void Leave(std::string path);
    // Does not wait for the rest of the time.
    void AskAtOnce();
    // What is still on its way counts no more.
    void Stop();
    bool IsRunning() const { return !poll_.IsDone(); }

    // How long it has been since then, as minutes and seconds.
    static std::string TimeSince(zub::DateTime start);
    // What a player reads when waiting has failed.
    static std::string Explain(const HttpStatusException& error);

private:
    void Begin(std::string path, std::optional<platform::WebPairs> form);
    zub::Routine Poll();
    void Submit();

    platform::Component& owner_;
    std::function<void(const RealtimeQueueStatus&)> onStatus_;
    std::function<void(const HttpStatusException&)> onError_;

    // What is told with every question; missing where nothing is.
    std::optional<platform::WebPairs> form_;
    // The path that is asked now.
    std::string path_;
    // Counts what has been joined and what has ended: an answer counts only while this is still the same as
    // when it was asked for.
    int turn_ = 0;
    // Requests on their way, and their path. None for another path goes out before all are answered: a leave
    // that overtook a join would leave the player in the queue without his knowing.
    int unanswered_ = 0;
    std::string unansweredPath_;
    zub::RoutineHandle poll_;
};

} // namespace quelt
