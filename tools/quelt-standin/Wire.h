#pragma once

#include "Request.h"

#include <cstdint>
#include <functional>
#include <memory>

namespace standin {

// How a request ends.
struct Answer {
    enum class Way { Sent, Dropped, Withheld };

    Reply What = {};
    Way How = Way::Sent;
    double Delay = 0; // seconds
};

using ChannelId = std::uint64_t;

// The network side of the server: one port of this machine alone, for web requests and websockets, and the
// one thread on which everything else happens.
class Wire {
public:
    struct Events {
        // Also for a websocket that wants to open.
        std::function<Answer(const Request&)> Asked;
        std::function<void(ChannelId, const Request&)> Opened;
        std::function<void(ChannelId)> Closed;
        // After the work of Do() and After().
        std::function<void()> Worked;
    };

    // Port 0 takes any that is free. Throws when the port is taken. Requests wait until Start(). Those with a
    // larger body, in bytes, get no answer.
    Wire(int port, std::uint64_t largestBody, Events events);
    ~Wire();
    void Start();
    int Port() const;

    // From any thread: does the work on the server's own, when nothing goes on apart from it, and waits for
    // its end. What it throws comes back.
    void Do(const std::function<void()>& work);

    // Only on the server's thread.
    void After(double seconds, std::function<void()> work);
    // Does long work on another thread, so that nobody waits for it, and then what that gives on this one.
    void Apart(std::function<std::function<void()>()> work);
    void Send(ChannelId channel, std::string text);
    void Cut(ChannelId channel);

private:
    struct Network;
    std::unique_ptr<Network> network_;
};

} // namespace standin
