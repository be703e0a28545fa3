#pragma once

#include <functional>
#include <memory>

namespace platform {

class SceneManager;
class TimedCalls;
class Tweens;

// The places in a frame where other parts of the program join in.
enum class Stage {
    Input,  // keys and pointer
    Layout, // after all motion, before drawing
    Drawing,
    FrameEnd // after drawing
};

// Runs the program frame by frame, always in one order: scene changes, replies from other threads, input
// events, timed calls, first starts and frame steps of components, routines, tweens, layout, drawing,
// end-of-frame waits. Game time stands still within a frame. It owns everything that lives in scenes; one
// exists at a time, and tests make their own:
//
//     zub::StepClock clock;
//     FrameLoop loop;
//     ... make objects ...
//     loop.RunFrame();
class FrameLoop {
public:
    FrameLoop();
    ~FrameLoop();
    FrameLoop(const FrameLoop&) = delete;
    FrameLoop& operator=(const FrameLoop&) = delete;

    static FrameLoop& Current();

    void RunFrame();
    // Calls back in every frame, in order of registration.
    void Join(Stage stage, std::function<void()> work);

    SceneManager& Scenes() { return *scenes_; }
    TimedCalls& Calls() { return *calls_; }
    platform::Tweens& Tweens() { return *tweens_; }

    // For the one who runs the frames: tells all components that the program ends, or that its window is back
    // after it was minimised.
    void SendQuit();
    void SendResumed();

    // The program is to end after this frame.
    void Quit() { isQuitting_ = true; }
    bool IsQuitting() const { return isQuitting_; }

private:
    struct Guest {
        platform::Stage Stage;
        std::function<void()> Work;
    };
    void Run(Stage stage);

    std::unique_ptr<TimedCalls> calls_;
    std::unique_ptr<platform::Tweens> tweens_;
    std::unique_ptr<SceneManager> scenes_;
    std::vector<Guest> guests_;
    FrameLoop* previous_ = nullptr;
    bool isQuitting_ = false;
};

} // namespace platform
