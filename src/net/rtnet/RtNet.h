#pragma once

#include "foundation/Clock.h"
#include "foundation/Routine.h"
#include "net/rtnet/RTNet2.h"

namespace quelt {

// Makes move channels and keeps them polling: `RtNet::Connect<GameMoveChannel>(...)`.
struct RtNet {
    template <class Channel>
    using Answer = std::function<void(typename Channel::Message)>;

    // The channel expects `nextMoveOrder` next. It polls at once, and then whenever nothing has come in for
    // `pollWaitSeconds`, as long as the owner lives. `poller` calls back once with the message that it reads;
    // `receiver` is called once, with a function that takes every message from the websocket.
    template <class Channel>
    static std::shared_ptr<Channel> Connect(typename Channel::SenderFunction sender,
                                            std::function<void(const RTNetState&, Answer<Channel>)> poller,
                                            const std::function<void(Answer<Channel>)>& receiver,
                                            zub::RoutineOwner& owner, int nextMoveOrder,
                                            double pollWaitSeconds) {
        using Message = typename Channel::Message;
        auto channel = std::make_shared<Channel>(
            std::move(sender), [poller = std::move(poller)](const RTNetState& state, auto onAnswer) {
                poller(state, [onAnswer](Message message) { onAnswer(Now(), std::move(message)); });
            });
        channel->StartReceive(Now(), nextMoveOrder, pollWaitSeconds);
        owner.StartRoutine(Poll(channel));
        receiver([channel](const Message& message) { channel->HandleMessage(Now(), message); });
        return channel;
    }

private:
    static double Now() { return zub::Clock::Current().Time(); }

    template <class Channel>
    static zub::Routine Poll(std::shared_ptr<Channel> channel) {
        while (true) {
            channel->Poll(Now());
            co_await zub::NextFrame();
        }
    }
};

} // namespace quelt
