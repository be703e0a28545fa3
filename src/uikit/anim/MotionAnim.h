#pragma once

#include "platform/core/scene/Object.h"
#include "uikit/anim/AnimClock.h"
#include "uikit/anim/IZubAnim.h"

namespace quelt {

// What all animations share that change something of one object over time. An object that goes away meanwhile
// ends its animation quietly, so that others beside it go on.
class MotionAnim : public IZubAnim {
public:
    void Tick() override;
    bool IsEnded() override { return !target || Progress() >= 1; }

protected:
    // Throws when the time is below 0, and, unless it may be 0, when it is 0.
    enum class Length { AnyOrNone, Any };
    MotionAnim(platform::Handle<platform::Object> target, float seconds, Length length);

    // Progress runs from 0 to exactly 1.
    virtual void Apply(float progress) = 0;
    float Progress() const { return AnimClock::Progress(mStartTime, duration); }

    platform::Handle<platform::Object> target;
    float duration;
    double mStartTime = 0;
};

} // namespace quelt
