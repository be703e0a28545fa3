#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

namespace zub {

// An event that any number of listeners may follow. Listeners run in the order in which they subscribed, from
// the list as it was when the event was raised; what one of them throws reaches whoever raised it.
// Subscribing and unsubscribing is possible from any thread.
template <class... Arguments>
class Signal {
public:
    using Listener = std::function<void(Arguments...)>;

    // Returns a number for Unsubscribe.
    int Subscribe(Listener listener) {
        std::lock_guard lock(guard_);
        auto changed = listeners_ ? std::make_shared<List>(*listeners_) : std::make_shared<List>();
        changed->emplace_back(++last_, std::move(listener));
        listeners_ = std::move(changed);
        return last_;
    }

    void Unsubscribe(int subscription) {
        std::lock_guard lock(guard_);
        if (!listeners_) return;
        auto changed = std::make_shared<List>(*listeners_);
        std::erase_if(*changed, [&](const auto& entry) { return entry.first == subscription; });
        listeners_ = std::move(changed);
    }

    void operator()(Arguments... arguments) const {
        std::shared_ptr<const List> now;
        {
            std::lock_guard lock(guard_);
            now = listeners_;
        }
        if (!now) return;
        for (const auto& [subscription, listener] : *now) listener(arguments...);
    }

private:
    using List = std::vector<std::pair<int, Listener>>;

    mutable std::mutex guard_;
    std::shared_ptr<const List> listeners_;
    int last_ = 0;
};

} // namespace zub
