#pragma once

#include "net/rtnet/RTNetMessages.h"

#include <algorithm>
#include <deque>
#include <functional>
#include <memory>

namespace quelt {

// What an indicator of network activity asks.
class INetStatusProvider {
public:
    virtual ~INetStatusProvider() = default;
    virtual bool IsSending() const = 0;
    virtual bool IsPolling() const = 0;
    virtual bool IsActivity() const = 0;
    virtual bool IsError() const = 0;
    virtual std::exception_ptr LastError() const = 0;
};

// Keeps the moves of one online game or draft in order. Own moves are sent one at a time, each under the next
// move order. Moves come in from polls and over a websocket, perhaps twice or with gaps; only the one with
// the next move order is taken, and the next poll asks again from there. How moves travel and what they look
// like is the caller's business: see RtNet::Connect. Main thread only; times are those of the frame's clock.
//
// The first error is final: nothing more is sent, and Receive answers with that error only. Whoever wants to
// go on opens the game anew.
template <class T, class TSend, class TStatus>
class RTNet2 : public INetStatusProvider, public std::enable_shared_from_this<RTNet2<T, TSend, TStatus>> {
public:
    using Message = RTNetMessage<T, TStatus>;
    using SendReturn = RTNetSendReturn<TStatus>;
    using Item = RTNetRcv<T, TStatus>;
    // Sends a payload under the state's move order and calls back exactly one of the two, once.
    using SenderFunction =
        std::function<void(const RTNetState&, const TSend&, std::function<void(SendReturn)> onAnswer,
                           std::function<void(std::exception_ptr)> onError)>;
    // Asks for everything from the state's move order on. Called back once, with the time of the answer.
    using PollerFunction =
        std::function<void(const RTNetState&, std::function<void(double time, Message)> onAnswer)>;

    RTNet2(SenderFunction sender, PollerFunction poller)
        : sender_(std::move(sender)), poller_(std::move(poller)) {}

    // Begins at a point of the game, with a poll.
    void StartReceive(double currentTime, int nextMoveOrder, double pollWaitSeconds,
                      std::string nextEtag = {}) {
        state_ = {nextMoveOrder, std::move(nextEtag)};
        PollWaitTimeSecs = pollWaitSeconds;
        lastInTime_ = currentTime - pollWaitSeconds;
        AskServer();
    }

    // Call it every frame. Polls when nothing has come in for the wait time and no poll is out.
    void Poll(double currentTime) {
        if (!isPolling_ && currentTime - lastInTime_ >= PollWaitTimeSecs) AskServer();
    }

    // Takes in what came from a poll or over the websocket.
    void HandleMessage(double currentTime, const Message& message) {
        if (IsError()) return;
        lastInTime_ = currentTime;
        received_.push_back(RTNetRcvStatus<TStatus>{message.Status, false, IsSending(), IsOld(message)});
        int order = message.FirstPayloadMoveOrder;
        for (const T& payload : message.Payload) {
            if (order++ != state_.MoveOrder) continue;
            received_.push_back(RTNetRcvPayload<T>{payload});
            state_ = {order, message.NextEtag};
        }
        // Whoever plays hears what came before it, and how the game stands; then there is no going on.
        if (message.Unreadable && order == state_.MoveOrder)
            received_.push_back(RTNetRcvException{message.Unreadable});
    }

    // Refused after an error, and while a received move waits unread: an own move never overtakes one that
    // the player has not seen.
    SendResult Send(TSend payload) {
        const auto isStatus = [](const Item& item) { return item.template Is<RTNetRcvStatus<TStatus>>(); };
        if (IsError() || !std::ranges::all_of(received_, isStatus)) return SendResult::OutOfSync;
        toSend_.push_back(std::move(payload));
        SendNext();
        return SendResult::Ok;
    }

    // The next item; an empty one when nothing waits.
    Item Receive() {
        if (received_.empty()) return {};
        if (IsError()) return RTNetRcvException{lastError_};
        Item next = std::move(received_.front());
        received_.pop_front();
        next.MatchException([this](std::exception_ptr error) { TakeError(error); });
        return next;
    }

    // Own moves that the server has not answered yet.
    int SendQueueLength() const { return static_cast<int>(toSend_.size()) + isSending_; }
    bool IsSending() const override { return SendQueueLength() > 0; }
    bool IsPolling() const override { return isPolling_; }
    bool IsActivity() const override { return IsSending() || IsPolling(); }
    bool IsError() const override { return lastError_ != nullptr; }
    std::exception_ptr LastError() const override { return lastError_; }

    double PollWaitTimeSecs = 0;

private:
    // An answer may come when nobody holds the channel any more.
    template <class... Arguments>
    auto Later(void (RTNet2::*operation)(Arguments...)) {
        return [self = this->weak_from_this(), operation](Arguments... arguments) {
            if (auto channel = self.lock()) ((*channel).*operation)(std::move(arguments)...);
        };
    }

    bool IsOld(const Message& message) const {
        // The server may not know the own move that is on its way.
        const bool isAhead = isSending_ && state_.MoveOrder == sendState_.MoveOrder + 1;
        const int next = message.FirstPayloadMoveOrder + static_cast<int>(message.Payload.size());
        return message.FirstPayloadMoveOrder > 0 && next < state_.MoveOrder - isAhead;
    }

    void AskServer() {
        isPolling_ = true;
        poller_(state_, Later(&RTNet2::TakePollAnswer));
    }
    void TakePollAnswer(double time, Message message) {
        isPolling_ = false;
        HandleMessage(time, message);
    }

    void SendNext() {
        if (IsError() || isSending_ || toSend_.empty()) return;
        isSending_ = true;
        const TSend payload = std::move(toSend_.front());
        toSend_.pop_front();
        sendState_ = state_;
        // The order moves on before the server has answered, so that the echo of this move is passed over.
        ++state_.MoveOrder;
        try {
            sender_(sendState_, payload, Later(&RTNet2::TakeSendAnswer), Later(&RTNet2::TakeError));
        } catch (...) {
            TakeError(std::current_exception());
        }
    }
    void TakeSendAnswer(SendReturn answer) {
        isSending_ = false;
        // A later move has come in meanwhile, and knows better.
        const bool isLate = state_.MoveOrder != sendState_.MoveOrder + 1;
        if (!IsError() && !isLate) {
            received_.push_back(RTNetRcvStatus<TStatus>{std::move(answer.Status), true, IsSending()});
            state_.ETag = std::move(answer.ETag);
        }
        SendNext();
    }
    // The failed move still counts as being sent.
    void TakeError(std::exception_ptr error) {
        if (IsError()) return;
        lastError_ = error;
        received_.push_back(RTNetRcvException{error});
    }

    SenderFunction sender_;
    PollerFunction poller_;
    std::deque<TSend> toSend_;
    std::deque<Item> received_;
    bool isSending_ = false;
    bool isPolling_ = false;
    // What the next move carries, and what the one on its way carries.
    RTNetState state_;
    RTNetState sendState_;
    double lastInTime_ = 0;
    std::exception_ptr lastError_;
};

} // namespace quelt
