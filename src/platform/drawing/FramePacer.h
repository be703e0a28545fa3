#pragma once

#include <chrono>

namespace platform {

class Window;

// Keeps a frame loop at its rate, and nearly asleep while the screen stays as it is.
//
//   while (isRunning) {
//       step(window.TakeEvents());
//       fill(list);
//       pacer.Wait(renderer.Show(list));
//   }
class FramePacer {
public:
    explicit FramePacer(Window& window) : window_(window) {}

    // Frames in a second; -1 leaves it to the display, or takes 60 where that does not wait for us.
    void SetRate(int rate) { rate_ = rate; }
    int Rate() const { return rate_; }

    // Call it after each frame with what Renderer::Show has told. While nothing changes, input ends the wait.
    void Wait(bool wasDrawn);

private:
    using Clock = std::chrono::steady_clock;

    Window& window_;
    int rate_ = -1;
    Clock::time_point due_{};
    int framesAtRest_ = 0;
};

} // namespace platform
