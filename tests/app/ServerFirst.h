#pragma once

#include "platform/core/Pump.h"
#include "quelt-standin/StandIn.h"
#include "support/PumpUntil.h"

#include <cstdlib>
#include <memory>

// The small game server for tests. A fixture that derives from it before it derives from the game has its
// addresses there when the game begins.
class ServerFirst {
protected:
    ServerFirst() {
        const std::pair<const char*, std::string> settings[] = {
            {"QUELT_GAME_SERVER", Server.Url()},
            {"QUELT_NETWORK_KEY", Server.NetworkKey()},
            {"QUELT_NOTIFICATION_SERVER", Server.SocketUrl()},
            {"QUELT_BUG_REPORTS", Server.Url()},
            {"QUELT_TELEMETRY_TOKEN", Server.Url() + "/Telemetry/Token"},
        };
        FinishBackgroundWork();
        for (const auto& [name, value] : settings) {
            setenv(name, value.c_str(), 1);
            names_.push_back(name);
        }
    }
    ~ServerFirst() {
        FinishBackgroundWork();
        for (const char* name : names_) unsetenv(name);
    }

    StandIn Server;

private:
    // Libraries read the environment there, which nobody may do while it changes.
    static void FinishBackgroundWork() {
        const auto isDone = std::make_shared<bool>(false);
        platform::RunInBackground([] {}, [isDone] { *isDone = true; });
        PumpUntil([&] { return *isDone; });
    }

    std::vector<const char*> names_;
};
