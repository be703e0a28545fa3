#pragma once

#include <exception>
#include <string>
#include <utility>
#include <variant>
#include <vector>

// What goes in and out of a move channel (RTNet2.h). T is a received payload, TStatus tells how the game
// stands.
namespace quelt {

// A point of the move stream.
struct RTNetState {
    // What the next move carries, whoever makes it.
    int MoveOrder = 0;
    // The server's row version at that point; may be empty.
    std::string ETag;
};

// One batch that came in from a poll or over the websocket.
template <class T, class TStatus>
struct RTNetMessage {
    RTNetMessage(int firstOrder, TStatus status, std::vector<T> payloads, std::string nextEtag)
        : FirstPayloadMoveOrder(firstOrder), NextEtag(std::move(nextEtag)), Status(std::move(status)),
          Payload(std::move(payloads)) {}
    RTNetMessage(TStatus status, std::string nextEtag)
        : RTNetMessage(-1, std::move(status), {}, std::move(nextEtag)) {}

    int FirstPayloadMoveOrder;
    std::string NextEtag;
    TStatus Status;
    // In move order, without gaps.
    std::vector<T> Payload;
    // Why the next one after these can't be read; null when there is none.
    std::exception_ptr Unreadable = nullptr;
};

// The answer to one sent move.
template <class TStatus>
struct RTNetSendReturn {
    TStatus Status;
    std::string ETag;
};

enum class SendResult : int { Ok, OutOfSync, Error };

struct RTNetRcvEmpty {};

template <class T>
struct RTNetRcvPayload {
    T Payload;
};

template <class TStatus>
struct RTNetRcvStatus {
    TStatus Status;
    // It came with the answer to an own move.
    bool IsSend;
    // Own moves were still on their way when it came.
    bool IsSending;
    // It tells of a time before moves that have come in already, such as a late answer to a poll. Its clocks
    // are wrong by now; an end is an end.
    bool IsOld = false;
};

struct RTNetRcvException {
    std::exception_ptr Exception;
};

// One item that a move channel hands to its owner.
template <class T, class TStatus>
class RTNetRcv {
public:
    RTNetRcv() = default;
    RTNetRcv(RTNetRcvPayload<T> item) : kind_(std::move(item)) {}
    RTNetRcv(RTNetRcvStatus<TStatus> item) : kind_(std::move(item)) {}
    RTNetRcv(RTNetRcvException item) : kind_(std::move(item)) {}

    template <class Item>
    bool Is() const {
        return std::holds_alternative<Item>(kind_);
    }

    // Calls the one function that fits, and returns its result.
    template <class OnPayload, class OnStatus, class OnException, class OnEmpty>
    auto MatchExt(OnPayload&& onPayload, OnStatus&& onStatus, OnException&& onException,
                  OnEmpty&& onEmpty) const {
        if (auto* payload = std::get_if<RTNetRcvPayload<T>>(&kind_)) return onPayload(payload->Payload);
        if (auto* status = std::get_if<RTNetRcvStatus<TStatus>>(&kind_)) return onStatus(*status);
        if (auto* error = std::get_if<RTNetRcvException>(&kind_)) return onException(error->Exception);
        return onEmpty();
    }
    // The same for those who only want the status itself.
    template <class OnPayload, class OnStatus, class OnException, class OnEmpty>
    auto Match(OnPayload&& onPayload, OnStatus&& onStatus, OnException&& onException,
               OnEmpty&& onEmpty) const {
        return MatchExt(
            onPayload, [&](const RTNetRcvStatus<TStatus>& item) { return onStatus(item.Status); },
            onException, onEmpty);
    }

    // Each runs its action if the item is of that kind, and tells whether it is.
    template <class Action>
    bool MatchPayload(Action&& action) const {
        return MatchItem<RTNetRcvPayload<T>>([&](const auto& item) { action(item.Payload); });
    }
    template <class Action>
    bool MatchStatus(Action&& action) const {
        return MatchStatusExt([&](const auto& item) { action(item.Status); });
    }
    template <class Action>
    bool MatchStatusExt(Action&& action) const {
        return MatchItem<RTNetRcvStatus<TStatus>>(action);
    }
    template <class Action>
    bool MatchException(Action&& action) const {
        return MatchItem<RTNetRcvException>([&](const auto& item) { action(item.Exception); });
    }

private:
    template <class Item, class Action>
    bool MatchItem(Action&& action) const {
        const Item* item = std::get_if<Item>(&kind_);
        if (item) action(*item);
        return item != nullptr;
    }

    std::variant<RTNetRcvEmpty, RTNetRcvPayload<T>, RTNetRcvStatus<TStatus>, RTNetRcvException> kind_;
};

} // namespace quelt
