#pragma once

#include "platform/core/scene/Color.h"
#include "uikit/anim/MotionAnim.h"

#include <string>

namespace platform {
class Material;
}

namespace quelt {

// Changes a colour of the material that an object of the 3D world has.
class ColorAnim : public MotionAnim {
public:
    ColorAnim(platform::Handle<platform::Object> target, platform::Color destColor, float seconds);

    int materialIndex = 0;
    std::string colorProperty = "_Color";

    void Start() override;
    // Also in the player's hand.
    void Tick() override {
        if (target) Apply(Progress());
    }
    void CreateDebug(platform::Object& debugObject) override;

protected:
    void Apply(float progress) override;

private:
    platform::Color destColor;
    platform::Color mStartColor;
    std::shared_ptr<platform::Material> material_;
};

} // namespace quelt
