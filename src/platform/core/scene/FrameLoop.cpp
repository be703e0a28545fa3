/*
 * Drives one frame after another and gives the rest of the program access to the current loop.
 * RunFrame moves the clock first, then settles scene changes, and only then runs handlers, motion
 * and drawing. Guests that have joined a stage run at its place in that order.
 */
#include "platform/core/scene/FrameLoop.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Routine.h"
#include "platform/core/Pump.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/core/scene/SharedAsset.h"
#include "platform/core/scene/TimedCalls.h"
#include "platform/core/scene/Tween.h"

namespace platform {

namespace {

FrameLoop* current = nullptr;

} // namespace

FrameLoop::FrameLoop()
    : calls_(std::make_unique<TimedCalls>()), tweens_(std::make_unique<platform::Tweens>()),
      scenes_(std::make_unique<SceneManager>()), previous_(current) {
    // Set after the members are made: while they are built, Current still gives the former loop or
    // throws.
    current = this;
    SharedAsset::ForgetAll();
}

FrameLoop::~FrameLoop() {
    // The last handlers may still ask for any part of it.
    scenes_->DropAll();
    // Puts the former loop back, so nested loops must end in reverse order of their making.
    current = previous_;
}

FrameLoop& FrameLoop::Current() {
    if (!current) throw zub::InvalidOperationError("There is no frame loop, and so no scenes");
    return *current;
}

void FrameLoop::RunFrame() {
    zub::Clock& clock = zub::Clock::Current();
    clock.NextFrame();
    scenes_->FreeDestroyed();
    scenes_->ApplyChanges();
    Pump();

    Run(Stage::Input);
    calls_->Step(clock.Time());
    scenes_->StartComponents();
    scenes_->StepComponents();
    zub::RoutineScheduler::Main().StepRoutines();
    tweens_->Step(clock.FrameTime());
    Run(Stage::Layout);
    Run(Stage::Drawing);
    Run(Stage::FrameEnd);
    zub::RoutineScheduler::Main().StepEndOfFrame();
}

void FrameLoop::Join(Stage stage, std::function<void()> work) {
    guests_.push_back({stage, std::move(work)});
}

void FrameLoop::SendQuit() {
    scenes_->SendQuit();
}

void FrameLoop::SendResumed() {
    scenes_->SendResumed();
}

void FrameLoop::Run(Stage stage) {
    // By index, since a guest that joins meanwhile may move the list. One that joins the running
    // stage still gets its turn in this pass.
    for (std::size_t i = 0; i < guests_.size(); ++i) {
        if (guests_[i].Stage != stage) continue;
        // A copy, since the work may let others join.
        std::function<void()> work = guests_[i].Work;
        // A guest that throws does not keep the later ones from running.
        Guarded(work);
    }
}

} // namespace platform
