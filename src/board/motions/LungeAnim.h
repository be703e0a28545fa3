#pragma once

#include "uikit/anim/MotionAnim.h"

namespace quelt {

// What is seen of a card strikes out and steps back; its object stays in its place.
class LungeAnim : public MotionAnim {
public:
    // The share of its time after which it strikes.
    static constexpr float Impact = 0.4f;

    LungeAnim(platform::Object& card, platform::Vector3 way, float seconds);

    void Start() override;

protected:
    void Apply(float progress) override;

private:
    platform::Vector3 way_;
};

} // namespace quelt
