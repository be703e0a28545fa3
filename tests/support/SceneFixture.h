#pragma once

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/core/scene/SceneManager.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

// A world of its own for each test: scenes without a window, a clock that is stepped by hand, and what was
// logged.
class SceneFixture : public testing::Test {
protected:
    SceneFixture() {
        subscription_ = zub::LogConsole::Subscribe(
            [this](std::string_view message, std::string_view, zub::LogLevel level) {
                if (level >= zub::LogLevel::Error) Errors.emplace_back(message);
            });
    }
    ~SceneFixture() override { zub::LogConsole::Unsubscribe(subscription_); }

    // Runs one frame that comes so much later.
    void Frame(double seconds = 0.1) {
        Clock.SetFrameLength(seconds);
        Loop.RunFrame();
    }
    void Frames(int count, double seconds = 0.1) {
        for (int i = 0; i < count; ++i) Frame(seconds);
    }
    // For whatever tells of something: notes that it has happened.
    std::function<void()> Note(std::string text) {
        return [this, text] { Noted.push_back(text); };
    }
    // What was noted since the last call, with blanks between.
    std::string Notes() {
        std::string all;
        for (const std::string& note : std::exchange(Noted, {})) all += (all.empty() ? "" : " ") + note;
        return all;
    }

    zub::StepClock Clock;
    std::vector<std::string> Errors;
    std::vector<std::string> Noted;
    platform::FrameLoop Loop;

private:
    int subscription_ = 0;
};
