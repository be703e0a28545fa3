/*
 * Runs a growing set of animations side by side, together with timers whose callbacks may add more
 * of both. A tick fires the due timers first and then ticks the items, so an animation added by a
 * timer starts in the same frame. Items start on their first tick.
 */
#include "uikit/anim/ComplexAnim.h"

#include "uikit/anim/ActionAnims.h"
#include "uikit/anim/AnimClock.h"

#include <algorithm>

namespace quelt {

void ComplexAnimItem::Replace(AnimPtr anim) {
    UnderlyingAnim = OrNothing(std::move(anim));
    mIsEnded = false;
    mIsStarted = false;
}

void ComplexAnimItem::Tick() {
    if (mIsEnded) return;
    AnimPtr anim = UnderlyingAnim;
    if (!mIsStarted) {
        anim->Start();
        mIsStarted = true;
    }
    anim->Tick();
    if (!anim->IsEnded()) return;
    // Set before End and OnEnded, so that a Replace from either can clear it again and have the
    // new animation run.
    mIsEnded = true;
    anim->End();
    OnEnded();
}

std::shared_ptr<ComplexAnimItem> ComplexAnim::AddAnim(AnimPtr anim) {
    return mAnims.emplace_back(std::make_shared<ComplexAnimItem>(OrNothing(std::move(anim))));
}

void ComplexAnim::AddTimer(int count, float everySecs, std::function<void()> callback) {
    mTimers.push_back(std::make_shared<ComplexAnimTimer>(
        ComplexAnimTimer{count, everySecs, AnimClock::Now(), std::move(callback)}));
}

void ComplexAnim::Tick() {
    for (std::size_t i = 0; i < mTimers.size(); ++i) {
        std::shared_ptr<ComplexAnimTimer> timer = mTimers[i];
        if (timer->Count <= 0 || !AnimClock::IsReached(timer->LastTick + timer->EverySecs)) continue;
        --timer->Count;
        // Counted from now, so a late frame delays the later firings and does not make them catch
        // up.
        timer->LastTick = AnimClock::Now();
        timer->Callback();
    }
    for (std::size_t i = 0; i < mAnims.size(); ++i) std::shared_ptr(mAnims[i])->Tick();
}

bool ComplexAnim::IsEnded() {
    return std::all_of(mTimers.begin(), mTimers.end(), [](const auto& timer) { return timer->Count <= 0; }) &&
           std::all_of(mAnims.begin(), mAnims.end(), [](const auto& item) { return item->IsEnded(); });
}

} // namespace quelt
