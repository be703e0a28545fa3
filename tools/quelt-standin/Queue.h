#pragma once

#include "Games.h"

namespace standin {

// Where players wait for an opponent.
class Queue {
public:
    Queue(Games& games, Channels& channels) : games_(games), channels_(channels) {}
    void Register(Calls& calls);

private:
    using Time = std::chrono::steady_clock;

    struct Place {
        std::string Wish; // only those with the same wish play with each other
        Time::time_point AskedAt;
        int Game = 0; // once there is an opponent
    };

    Reply Join(const Request& request, const Account& caller);
    Reply Leave(const Account& caller);
    void ForgetOldPlaces();

    Games& games_;
    Channels& channels_;
    std::map<const Account*, Place> places_;
};

} // namespace standin
