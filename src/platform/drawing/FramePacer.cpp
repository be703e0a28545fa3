#include "platform/drawing/FramePacer.h"

#include "platform/drawing/Window.h"

#include <algorithm>
#include <thread>

namespace platform {

namespace {

// After half a second without a change every other frame is left out. The game's clocks still run on time
// enough, and a computer that shows a still screen stays cool.
constexpr int FramesUntilRest = 30;

} // namespace

void FramePacer::Wait(bool wasDrawn) {
    framesAtRest_ = wasDrawn ? 0 : framesAtRest_ + 1;
    bool hasDisplayWaited = wasDrawn && rate_ <= 0 && window_.HasVerticalSync();
    if (hasDisplayWaited) return;

    auto frame = std::chrono::duration_cast<Clock::duration>(
        std::chrono::duration<double>(1. / (rate_ > 0 ? rate_ : 60)));
    if (framesAtRest_ > FramesUntilRest) frame *= 2;
    Clock::time_point now = Clock::now();
    // A late frame is not made up for by a hurried one.
    due_ = std::max(due_ + frame, now);
    due_ = std::min(due_, now + frame);
    if (framesAtRest_ > FramesUntilRest) {
        window_.WaitForEvents(std::chrono::duration<float>(due_ - now).count());
    } else {
        std::this_thread::sleep_until(due_);
    }
}

} // namespace platform
