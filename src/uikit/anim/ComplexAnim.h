#pragma once

#include "uikit/anim/IZubAnim.h"

#include <functional>
#include <vector>

namespace quelt {

// One animation of a ComplexAnim, which can be exchanged for another one at any time.
class ComplexAnimItem {
public:
    explicit ComplexAnimItem(AnimPtr anim) : UnderlyingAnim(std::move(anim)) {}

    std::function<void()> OnEnded = [] {};

    // The new animation starts on the next tick, also when the old one has ended.
    void Replace(AnimPtr anim);
    void Tick();
    bool IsEnded() const { return mIsEnded; }

private:
    AnimPtr UnderlyingAnim;
    bool mIsEnded = false;
    bool mIsStarted = false;
};

struct ComplexAnimTimer {
    // Firings left.
    int Count = 0;
    float EverySecs = 0;
    // When it fired last, or was made.
    double LastTick = 0;
    std::function<void()> Callback;
};

// Animations side by side, with timers that let others join. It ends when all have ended and no timer is
// left.
class ComplexAnim : public IZubAnim {
public:
    std::shared_ptr<ComplexAnimItem> AddAnim(AnimPtr anim);
    // Calls back so many times with this pause before each call.
    void AddTimer(int count, float everySecs, std::function<void()> callback);

    void Start() override {}
    void Tick() override;
    bool IsEnded() override;

private:
    // Shared, because callbacks may add others while these are walked.
    std::vector<std::shared_ptr<ComplexAnimItem>> mAnims;
    std::vector<std::shared_ptr<ComplexAnimTimer>> mTimers;
};

} // namespace quelt
