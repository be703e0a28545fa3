/*
 * Runs animations one at a time. Add starts one at once when nothing is running or queued, else it
 * queues it; OnFrame ticks the running one, starts successors until one stays unfinished or the
 * queue is empty, and then calls those who wait. An animation that throws from Start, Tick or End
 * is dropped and logged, so the queue goes on.
 */
#include "uikit/anim/ZubAnimController.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/core/scene/SceneManager.h"
#include "uikit/anim/ActionAnims.h"

using platform::Handle;
using platform::Object;
using zub::Field;
using zub::ZubLogger;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubAnimController::IsPrimary>("IsPrimary"),
    Field<&ZubAnimController::debugAnim>("debugAnim"),
};

} // namespace

const zub::MemberTable ZubAnimController::Members{"ZubAnimController", &Component::Members, members};

ZubAnimController& ZubAnimController::Primary() {
    for (const Handle<ZubAnimController>& controller : platform::FindAll<ZubAnimController>())
        if (controller->IsPrimary) return *controller;
    throw zub::InvalidOperationError("Sequence contains no matching element");
}

void ZubAnimController::Add(AnimPtr anim) {
    // Comes before ShowDebug, which uses the animation without a null check.
    anim = OrNothing(std::move(anim));
    if (debugAnim) ShowDebug(anim);
    // Looks at the queue as well: an animation that ends inside Add may leave others queued until
    // the next OnFrame, and a newcomer must not overtake them.
    if (IsAnimating()) {
        mAnimQueue.push_back(std::move(anim));
        return;
    }
    mExecutingAnim = std::move(anim);
    StartExecutingAnim();
}

void ZubAnimController::AddSteps(std::function<void()> makeSteps) {
    Add(std::make_shared<DelegateAnim>([this, makeSteps = std::move(makeSteps)] {
        struct Waiting {
            std::deque<AnimPtr>& Queue;
            // Empties the queue so that new steps go in first; the destructor puts the old ones
            // back behind them, even if makeSteps throws. With A and B waiting, adding X and Y
            // gives X, Y, A, B.
            std::deque<AnimPtr> Others = std::exchange(Queue, {});
            ~Waiting() { Queue.insert(Queue.end(), Others.begin(), Others.end()); }
        } waiting{mAnimQueue};
        makeSteps();
    }));
}

void ZubAnimController::OnFrame() {
    if (Executing()) TickAnim();
    // A loop, so that several animations that end in their first tick all pass in one frame.
    while (!Executing() && !mAnimQueue.empty()) {
        mExecutingAnim = std::move(mAnimQueue.front());
        mAnimQueue.pop_front();
        StartExecutingAnim();
    }
    CallThoseWhoWait();
}

void ZubAnimController::OnDisabled() {
    // Drops the callbacks without calling them; queued animations stay.
    waiting_.clear();
}

void ZubAnimController::OnDestroyed() {
    mAnimQueue.clear();
    mExecutingAnim.reset();
}

void ZubAnimController::StartExecutingAnim() {
    AnimPtr anim = mExecutingAnim;
    if (debugAnim) ZubLogger::Log("StartExecutingAnim" + anim->Text());
    try {
        anim->Start();
    } catch (...) {
        Drop("animation failed to start");
        return;
    }
    if (Executing()) TickAnim();
}

void ZubAnimController::TickAnim() {
    // Held here, since the animation may destroy the controller.
    AnimPtr anim = mExecutingAnim;
    try {
        anim->Tick();
        // Tick may have led to OnDestroyed, which resets mExecutingAnim; End is then left out.
        if (!Executing() || !anim->IsEnded()) return;
        if (debugAnim) HideDebug(anim);
        anim->End();
        // Comes after End, so that what End adds is queued instead of started in the middle of
        // this call.
        mExecutingAnim.reset();
    } catch (...) {
        Drop("TickAnim() failed");
    }
}

void ZubAnimController::Drop(const char* message) {
    mExecutingAnim.reset();
    ZubLogger::LogWarning(message);
    // Has an exception to log only because Drop is called from inside the catch blocks.
    ZubLogger::LogException(std::current_exception());
}

void ZubAnimController::ShowDebug(const AnimPtr& anim) {
    ZubLogger::Log("Adding Animation: " + anim->Text());
    Handle<Object> mirror = Object::Make("");
    anim->CreateDebug(*mirror);
    mirror->SetParent(Owner());
    mDebugObjects[anim.get()] = mirror;
}

void ZubAnimController::HideDebug(const AnimPtr& anim) {
    ZubLogger::Log("AnimEnded " + anim->Text());
    auto found = mDebugObjects.find(anim.get());
    // Nothing is found when debugAnim was switched on after this animation had been added.
    if (found == mDebugObjects.end()) return;
    if (found->second) found->second->Destroy();
    mDebugObjects.erase(found);
}

void ZubAnimController::WaitForAnimations(std::function<void()> callback) {
    if (IsAnimating())
        waiting_.push_back(std::move(callback));
    else
        callback();
}

// Each may add animations, for which the others wait, too.
void ZubAnimController::CallThoseWhoWait() {
    while (!IsAnimating() && !waiting_.empty()) {
        std::function<void()> callback = std::move(waiting_.front());
        // Taken out before the call, since the callback may itself change waiting_, for instance
        // by disabling the controller.
        waiting_.pop_front();
        platform::Guarded(callback);
    }
}

} // namespace quelt
