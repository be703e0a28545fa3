#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"

#include <memory>
#include <string>

namespace platform {
class Material;
}

namespace quelt {

// Brings life into the picture of a thing in the 3D world: it drifts, changes its colour to and fro, and
// pulses. For drifting the texture must be a repeated one.
class TextureAnimator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Pictures a second.
    float scrollX = 0;
    float scrollY = 0;
    platform::Color color1;
    platform::Color color2;
    // Seconds from one colour to the other; 0 leaves the colour alone.
    float scrollColorTime = 0;
    std::string colorProperty = "_Color";
    std::string textureName = "_MainTex";
    int materialIndex = 0;
    // How much larger or smaller it gets; 0 for no pulse.
    float scaleAnimationDelta = 0;

    void SetNewColor(platform::Color color);

protected:
    void OnStart() override { Material(); }
    void OnFrame() override;

private:
    platform::Material& Material();
    void Pulse();

    std::shared_ptr<platform::Material> mMat;
};

} // namespace quelt
