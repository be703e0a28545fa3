#pragma once

namespace zub {

// How fast the player wants the program to draw. Settings write it; whoever runs the frame loop looks at it
// in every frame.
struct FramePace {
    static constexpr int DefaultRate = -1;

    static FramePace& Current() {
        static FramePace pace;
        return pace;
    }

    bool HasVerticalSync = true;
    // Frames a second; DefaultRate leaves it to the platform.
    int TargetFrameRate = DefaultRate;
};

} // namespace zub
