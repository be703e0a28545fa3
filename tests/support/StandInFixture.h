#pragma once

#include "client/LoginInfo.h"
#include "client/QueltClientConfig.h"
#include "net/www/WwwCall.h"
#include "platform/core/scene/Object.h"
#include "quelt-standin/StandIn.h"
#include "support/SceneFixture.h"

#include <chrono>
#include <thread>

// Players without screens, and the small game server that they play on.
class StandInFixture : public SceneFixture {
protected:
    StandInFixture() {
        zub::LogConsole::PrintFrom(zub::LogLevel::Exception);
        setenv("QUELT_NETWORK_KEY", server.NetworkKey().c_str(), 1);
        quelt::QueltClientConfig::SetGameServerUrl(server.Url());
        platform::Object::Make("Session")->Add<quelt::LoginInfo>();
    }
    ~StandInFixture() override {
        quelt::LoginInfo::Instance()->RecordLogout();
        quelt::QueltClientConfig::SetGameServerUrl({});
        unsetenv("QUELT_NETWORK_KEY");
        zub::LogConsole::PrintFrom(zub::LogLevel::Info);
    }

    void SignIn(const std::string& player, const std::string& id) {
        quelt::LoginInfo::Instance()->RecordLogin(player, server.TokenOf(player), id);
    }
    // Something in whose name requests are made.
    static platform::Handle<platform::Component> MakeOwner() {
        return platform::Object::Make("Owner")->Add<quelt::WwwCall>();
    }

    // Plays frames, each a moment of real time and so many times as much game time, until it is done; false
    // when that takes longer than some minutes.
    template <class Condition>
    bool PlayUntil(double speed, Condition isDone, int minutes = 1) {
        using Time = std::chrono::steady_clock;
        const Time::time_point start = Time::now();
        for (Time::time_point last = start; !isDone(); last = Time::now()) {
            if (last - start > std::chrono::minutes(minutes)) return false;
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame(std::chrono::duration<double>(Time::now() - last).count() * speed);
        }
        return true;
    }

    StandIn server;
};
