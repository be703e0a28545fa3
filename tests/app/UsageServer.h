#pragma once

#include "quelt-standin/StandIn.h"
#include "support/PumpUntil.h"

#include <cstdlib>
#include <string>
#include <vector>

// Gets the game's usage events while it lives: make it before the game starts.
class UsageServer {
public:
    UsageServer() { setenv("QUELT_TELEMETRY", server_.Url().c_str(), 1); }
    ~UsageServer() { unsetenv("QUELT_TELEMETRY"); }

    // The forms of all events, in no order, as soon as there are so many.
    std::vector<std::string> Events(std::size_t count) const {
        RepeatUntil([&] { return server_.Requests("/TrackEvent").size() >= count; }, [] {});
        std::vector<std::string> all;
        for (const standin::Request& request : server_.Requests("/TrackEvent")) all.push_back(request.Body);
        return all;
    }

private:
    standin::StandIn server_;
};
