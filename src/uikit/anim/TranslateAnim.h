#pragma once

#include "platform/core/scene/Curve.h"
#include "uikit/anim/MotionAnim.h"

namespace quelt {

// Moves an object by an offset, relative to its parent. The curve tells how far it has come at which share of
// the time; it never goes beyond the end.
class TranslateAnim : public MotionAnim {
public:
    // Even motion when the curve is empty.
    TranslateAnim(platform::Handle<platform::Object> target, platform::Vector3 translate, float seconds,
                  platform::Curve curve = {});

    void Start() override;
    void CreateDebug(platform::Object& debugObject) override;

protected:
    void Apply(float progress) override;

private:
    platform::Vector3 translate;
    platform::Curve curve;
    platform::Vector3 mStartPos;
    platform::Vector3 mEndPos;
};

} // namespace quelt
