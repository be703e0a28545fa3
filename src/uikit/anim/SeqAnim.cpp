/*
 * Moves animations from a waiting queue to a running list and has ended when both are empty. Start
 * sets off the first member, or the whole queue in parallel mode without delay. A tick starts at
 * most one more, ticks those running, then calls End on the ended ones and drops them.
 */
#include "uikit/anim/SeqAnim.h"

#include "foundation/Format.h"
#include "platform/core/scene/Object.h"
#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/AnimClock.h"
#include "uikit/anim/ZubSeqAnim.h"

using platform::Handle;
using platform::Object;

namespace quelt {

void SeqAnim::Add(AnimPtr anim) {
    mAnimQueue.push_back(OrNothing(std::move(anim)));
}

void SeqAnim::Start() {
    mStartTime = AnimClock::Now();
    if (mAnimQueue.empty()) return;
    if (mMode == Mode::Sequential || delay > 0) {
        StartNext();
        return;
    }
    // Members may add others while they start.
    for (std::size_t i = 0; i < mAnimQueue.size(); ++i) AnimPtr(mAnimQueue[i])->Start();
    // Filled after the loop, so members added during it are included.
    mExecQueue.assign(mAnimQueue.begin(), mAnimQueue.end());
    mAnimQueue.clear();
}

void SeqAnim::StartNext() {
    AnimPtr next = std::move(mAnimQueue.front());
    mAnimQueue.pop_front();
    mExecQueue.push_back(next);
    next->Start();
}

void SeqAnim::Tick() {
    if (!mAnimQueue.empty()) {
        if (mMode == Mode::Sequential) {
            // The last member leaves the list at the close of a tick, so its follower starts one
            // frame later.
            if (mExecQueue.empty()) StartNext();
        } else if (AnimClock::IsPast(mStartTime + delay)) {
            StartNext();
            // The delay runs from the actual start: with 0.5, a start at 0.6 makes the next one
            // due after 1.1.
            mStartTime = AnimClock::Now();
        }
    }
    for (const AnimPtr& anim : mExecQueue) anim->Tick();
    std::erase_if(mExecQueue, [](const AnimPtr& anim) {
        if (!anim->IsEnded()) return false;
        anim->End();
        return true;
    });
}

void SeqAnim::CreateDebug(Object& debugObject) {
    Handle<ZubSeqAnim> mirror = debugObject.Add<ZubSeqAnim>();
    mirror->animMode = mMode;
    mirror->delay = delay;
    debugObject.SetName(zub::Format("{0} {1}", mMode, delay));
    for (const AnimPtr& anim : mAnimQueue) anim->CreateDebug(*Object::Make("", debugObject));
}

zub::EnumNames NamesOf(SeqAnim::Mode) {
    static constexpr zub::EnumName names[] = {
        {"Sequential", static_cast<int>(SeqAnim::Mode::Sequential)},
        {"Parallel", static_cast<int>(SeqAnim::Mode::Parallel)},
    };
    return names;
}

} // namespace quelt
