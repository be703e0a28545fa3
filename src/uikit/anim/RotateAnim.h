#pragma once

#include "uikit/anim/MotionAnim.h"

namespace quelt {

// Turns an object to a rotation relative to its parent.
class RotateAnim : public MotionAnim {
public:
    RotateAnim(platform::Handle<platform::Object> target, platform::Quaternion destination, float seconds);

    void Start() override;
    void CreateDebug(platform::Object& debugObject) override;

protected:
    void Apply(float progress) override;

private:
    platform::Quaternion destination;
    platform::Quaternion mStartPos;
};

} // namespace quelt
