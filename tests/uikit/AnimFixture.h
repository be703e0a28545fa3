#pragma once

#include "platform/core/TextResources.h"
#include "support/SceneFixture.h"
#include "support/TemporaryFolder.h"
#include "uikit/anim/AnimComponents.h"
#include "uikit/anim/IZubAnim.h"
#include "uikit/anim/ZubAnimController.h"
#include "uikit/anim/ZubAnimHelper.h"

#include <fstream>

// A scene with an animation queue, animations that note what is done to them, and the log.
class AnimFixture : public SceneFixture {
protected:
    // Notes "a.start a.tick a.end" and lasts so many ticks.
    class Noting : public quelt::IZubAnim {
    public:
        Noting(std::vector<std::string>& notes, std::string name, int ticks)
            : notes_(notes), name_(std::move(name)), ticksLeft_(ticks) {}

        void Start() override { Note("start"); }
        void Tick() override {
            Note("tick");
            --ticksLeft_;
        }
        bool IsEnded() override { return ticksLeft_ <= 0; }
        void End() override { Note("end"); }

    private:
        void Note(const char* what) { notes_.push_back(name_ + "." + what); }

        std::vector<std::string>& notes_;
        std::string name_;
        int ticksLeft_;
    };

    AnimFixture() {
        quelt::RegisterAnimComponents();
        subscription_ = zub::LogConsole::Subscribe(
            [this](std::string_view message, std::string_view, zub::LogLevel) { Log.emplace_back(message); });
    }
    ~AnimFixture() override { zub::LogConsole::Unsubscribe(subscription_); }

    quelt::AnimPtr Lasting(std::string name, int ticks) {
        return std::make_shared<Noting>(Noted, std::move(name), ticks);
    }
    // Runs frames of this length until the queue is idle; how many it took.
    int FramesToIdle(double seconds = 0.1) {
        int frames = 0;
        while (Queue->IsAnimating() && frames < 1000) {
            Frame(seconds);
            ++frames;
        }
        return frames;
    }
    // Loads a scene of these elements beside the others, which takes a frame.
    void AddScene(const std::string& elements) {
        std::filesystem::create_directories(folder_.Path() / "scenes");
        std::ofstream(folder_.Path() / "scenes/Test.xml") << "<Scene>" + elements + "</Scene>";
        // They read each text once.
        texts_ = std::make_unique<platform::TextResources>(std::vector{folder_.Path()});
        Loop.Scenes().SetTexts(*texts_);
        Loop.Scenes().LoadBeside("Test");
        Frame();
        EXPECT_EQ(Errors, std::vector<std::string>());
    }
    platform::Object& At(std::string_view name) { return *Loop.Scenes().FindObject(name); }
    bool HasLogged(std::string_view part) const {
        for (const std::string& line : Log)
            if (line.find(part) != line.npos) return true;
        return false;
    }

    platform::Handle<platform::Object> Root = platform::Object::Make("Scene");
    platform::Handle<quelt::ZubAnimController> Queue = Root->Add<quelt::ZubAnimController>();
    quelt::ZubAnimHelper Helper;
    std::vector<std::string> Log;

private:
    TemporaryFolder folder_;
    std::unique_ptr<platform::TextResources> texts_;
    int subscription_ = 0;
};
