#pragma once

#include "client/ClientComponents.h"
#include "client/QueltClientConfig.h"
#include "foundation/Settings.h"
#include "net/NetComponents.h"
#include "online/OnlineComponents.h"
#include "platform/core/scene/Template.h"
#include "platform/core/WebForm.h"
#include "platform/sound/SoundSource.h"
#include "platform/ui/Button.h"
#include "platform/ui/Label.h"
#include "platform/ui/TextMesh.h"
#include "platform/world/World.h"
#include "shell/nav/Nav2Manager.h"
#include "shell/nav/Nav2Screen.h"
#include "shell/ShellComponents.h"
#include "support/PumpUntil.h"
#include "support/ScreenFixture.h"
#include "support/WebServer.h"
#include "uikit/anim/AnimComponents.h"

#include <gmock/gmock.h>

#include <chrono>
#include <map>
#include <mutex>
#include <thread>

// Screens that talk to a game server. It answers what a test has told it to, by the path, and remembers what
// it was asked.
class CallFixture : public ScreenFixture {
protected:
    CallFixture() {
        platform::RegisterWorld();
        platform::RegisterSound();
        quelt::RegisterClientComponents();
        quelt::RegisterAnimComponents();
        quelt::RegisterShellComponents();
        quelt::RegisterNetComponents();
        quelt::RegisterOnlineComponents();
        quelt::QueltClientConfig::SetGameServerUrl(Server.Url());
    }
    ~CallFixture() override {
        Answer("", {});
        quelt::QueltClientConfig::SetGameServerUrl({});
        // Whoever has signed in is forgotten.
        zub::Settings::Close();
    }

    // One status 0 keeps the server silent, until the next answer for that path.
    void Answer(const std::string& path, ServedReply reply) {
        const std::lock_guard lock(guard_);
        if (path.empty()) isOver_ = true;
        replies_[path] = std::move(reply);
    }
    std::vector<ServedRequest> Asked() {
        const std::lock_guard lock(guard_);
        return asked_;
    }

    // Plays frames until something has happened that the server has a part in; false when it did not.
    template <class Condition>
    bool RunUntil(Condition condition, double frameSeconds = 0.01) {
        return RepeatUntil(condition, [&] { Frame(frameSeconds); });
    }
    bool RunUntilNoted() {
        return RunUntil([this] { return !Noted.empty(); });
    }

    // Opens screens of these names, which are empty, one on the other.
    void OpenScreens(std::initializer_list<const char*> names) {
        for (const char* name : names) {
            Loop.Scenes().Define(
                name, [](platform::Scene&) { platform::Copy(platform::Template::Need("Screen")); });
            if (name == *names.begin())
                Open(name);
            else
                quelt::Nav2Manager::Instance()->PushScreen(name);
            ASSERT_TRUE(RunUntil([&] { return IsOnTop(name); }));
        }
    }
    static bool IsOnTop(std::string_view name) {
        const quelt::Nav2Manager::NavItem& top = quelt::Nav2Manager::Instance()->TopItem();
        return top.Name == name && top.Scene;
    }
    static quelt::Nav2Screen& Top() { return *platform::Find<quelt::Nav2Screen>(); }

private:
    ServedReply Serve(const ServedRequest& request) {
        std::unique_lock lock(guard_);
        asked_.push_back(request);
        const std::string path = request.Target.substr(0, request.Target.find('?'));
        while (true) {
            const auto found = replies_.find(path);
            const ServedReply reply =
                found != replies_.end() ? found->second : ServedReply{404, "No such call"};
            if (reply.Status != 0 || isOver_) return reply;
            lock.unlock();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            lock.lock();
        }
    }

    std::mutex guard_;
    bool isOver_ = false;
    std::map<std::string, ServedReply> replies_;
    std::vector<ServedRequest> asked_;

protected:
    WebServer Server{[this](const ServedRequest& request) { return Serve(request); }};
};
