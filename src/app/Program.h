#pragma once

#include "app/CommandLine.h"
#include "foundation/Clock.h"
#include "platform/core/scene/FrameLoop.h"
#include "platform/drawing/DrawList.h"
#include "platform/drawing/FramePacer.h"
#include "platform/drawing/Renderer.h"
#include "platform/drawing/Window.h"
#include "platform/sound/SoundMixer.h"
#include "platform/ui/UserInterface.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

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
    // False when there is no such scene: then a placeholder tells of it.
    bool LoadFirstScene();
    void RunFrame();
    void ConnectInterface();
    void PlaySound(const std::string& name);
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
    platform::UserInterface interface_;
    // What widgets let sound at the moment.
    std::vector<std::unique_ptr<platform::SoundVoice>> sounds_;
    platform::DrawList list_;
    bool hasVerticalSync_ = true;
    bool wasDrawn_ = false;
};

} // namespace quelt
