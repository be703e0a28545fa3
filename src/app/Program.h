#pragma once

#include "app/CommandLine.h"
#include "foundation/Clock.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/drawing/DrawList.h"
#include "platform/drawing/FramePacer.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Window.h"

#include <optional>

namespace quelt {

// The running game: a window, the frame loop, and what joins the two.
class Program {
public:
    // Opens the window. Throws when there is no display.
    explicit Program(const CommandLine& options);

    // Returns when the player quits or the frames asked for are over; false when it could not do what it was
    // started for.
    bool Run();

private:
    void LoadFirstScene();
    void RunFrame();
    void TakeInput();
    void Draw();
    // Follows the settings of the player.
    void FollowPace();
    bool SaveScreenshot();

    const CommandLine options_;
    // In pictures every frame takes the same time, however fast the machine draws.
    std::optional<zub::StepClock> steadyClock_;
    platform::Window window_;
    platform::Renderer renderer_;
    platform::FramePacer pacer_;
    platform::FrameLoop loop_;
    platform::DrawList list_;
    bool hasVerticalSync_ = true;
    bool wasDrawn_ = false;
};

} // namespace quelt
