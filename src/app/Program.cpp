#include "app/Program.h"

#include "client/IQuitGuard.h"
#include "foundation/Errors.h"
#include "foundation/FramePace.h"
#include "foundation/Logging.h"
#include "platform/core/Pump.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/Placeholder.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Textures.h"
#include "platform/world/Camera.h"
#include "platform/world/World.h"
#include "screens/settings/DisplayOptions.h"
#include "shell/device/ScreenSleepController.h"
#include "shell/scenery/QuietTime.h"

#include <chrono>
#include <thread>

namespace quelt {

using namespace platform;

namespace {

WindowSettings settingsFor(const CommandLine& options) {
    WindowSettings settings;
    settings.Title = "Quelt";
    settings.Width = options.Width;
    settings.Height = options.Height;
    settings.FitsDisplay = !options.IsSizeFixed;
    settings.IsOffscreen = options.IsOffscreen;
    // There is no display that could be waited for.
    settings.HasVerticalSync = !options.IsOffscreen;
    return settings;
}

// What stands for the game in title bars and task bars.
void showIcon(Window& window) {
    Guarded([&] {
        if (const auto emblem = Textures::ReadPicture("backgrounds/emblem")) window.SetIcon(*emblem);
    });
}

// Files are read in the background, one after the other: what was asked for before this call has arrived when
// it returns.
void waitForFiles() {
    bool hasArrived = false;
    RunInBackground([] {}, [&hasArrived] { hasArrived = true; });
    while (!hasArrived) {
        Pump();
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
}

} // namespace

Program::Program(const CommandLine& options)
    : options_(options), window_(settingsFor(options)), renderer_(window_), pacer_(window_),
      interface_(loop_, window_) {
    if (!options_.Screenshot.empty()) steadyClock_.emplace();
    if (!options_.IsSizeFixed) DisplayOptions::RestoreWindow(window_);
    if (!options_.IsOffscreen) {
        DisplayOptions::RestoreQuality();
        showIcon(window_);
    }
    ConnectInterface();
    loop_.Join(Stage::Input, [this] { TakeInput(); });
    loop_.Join(Stage::Drawing, [this] { Draw(); });
}

void Program::ConnectInterface() {
    interface_.FindInWorld = FindUnderPointer;
    interface_.PlaySound = [this](const std::string& name) { PlaySound(name); };
}

void Program::PlaySound(const std::string& name) {
    std::erase_if(sounds_, [](const auto& voice) { return voice->IsOver(); });
    if (const SoundClipPtr clip = SoundClip::Load("sounds/" + name))
        sounds_.push_back(SoundMixer::Current().Play(*clip, {.Group = MixerGroup::UI}));
}

bool Program::Run() {
    const bool hasScene = LoadFirstScene();
    for (int frame = 1; !loop_.IsQuitting() && (options_.Frames == 0 || frame < options_.Frames); ++frame)
        RunFrame();
    const bool hasSaved = options_.Screenshot.empty() || SaveScreenshot();
    loop_.SendQuit();
    return hasScene && hasSaved;
}

bool Program::LoadFirstScene() {
    SharedAsset::Load<ScreenSleepController>("ScreenSleep");
    const std::shared_ptr<SceneChange> change = loop_.Scenes().Load(options_.Scene);
    loop_.RunFrame();
    // A broken scene has left a placeholder of its own.
    if (change->HasFailed() && !Find<Placeholder>())
        Placeholder::Make("There is no scene \"" + options_.Scene + "\"", nullptr);
    return !change->HasFailed();
}

void Program::RunFrame() {
    FollowPace();
    if (steadyClock_) {
        waitForFiles();
    } else {
        pacer_.Wait(wasDrawn_);
    }
    wasDrawn_ = false;
    loop_.RunFrame();
}

void Program::FollowPace() {
    const zub::FramePace& pace = zub::FramePace::Current();
    pacer_.SetRate(pace.TargetFrameRate);
    if (pace.HasVerticalSync != hasVerticalSync_) window_.SetVerticalSync(pace.HasVerticalSync);
    hasVerticalSync_ = pace.HasVerticalSync;
}

void Program::TakeInput() {
    using Kind = InputEvent::Kind;
    const std::vector<InputEvent> events = window_.TakeEvents();
    for (const InputEvent& event : events) {
        if (event.What == Kind::QuitRequested && IQuitGuard::AllAllowQuit()) loop_.Quit();
        if (event.What == Kind::Restored) loop_.SendResumed();
        if (event.What == Kind::KeyPressed && event.Key == Key::F11 && !event.IsRepeated)
            DisplayOptions::ChooseFullScreen(window_, !window_.IsFullScreen());
    }
    if (!events.empty()) QuietTime::Stir();
    interface_.TakeInput(events);
}

void Program::Draw() {
    // Nobody would see it, and no display would hold the frames back.
    if (window_.IsMinimised()) return;
    list_.Begin(window_.Size());
    DrawWorld(list_);
    if (Camera::Main()) interface_.DrawWorld(list_, list_.View());
    interface_.DrawScreen(list_);
    wasDrawn_ = renderer_.Show(list_);
    // Nobody else slows these frames down, and those that wait to be painted pile up in memory.
    if (steadyClock_) renderer_.Finish();
}

bool Program::SaveScreenshot() {
    try {
        renderer_.ReadScreen()->SavePng(options_.Screenshot);
        return true;
    } catch (const zub::Error& error) {
        zub::ZubLogger::LogError("No picture was written: " + error.Message());
        return false;
    }
}

} // namespace quelt
