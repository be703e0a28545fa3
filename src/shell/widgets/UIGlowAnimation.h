#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Graphic;
}

namespace quelt {

// Lets two pictures glow and dim, over and over.
class UIGlowAnimation : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Seconds that a fade takes, and from the start of one to the start of the next.
    float animationTime = 1;
    float delayTime = 1;
    platform::Handle<platform::Graphic> image1;
    platform::Handle<platform::Graphic> image2;
    // Between which opacities each of them goes.
    float minFade1 = 0;
    float maxFade1 = 1;
    float minFade2 = 0;
    float maxFade2 = 1;

protected:
    void OnEnabled() override;
    void OnDisabled() override { StopRoutine(glow_); }

private:
    zub::Routine Glow();
    void Fade(float alpha1, float alpha2, float seconds) const;

    zub::RoutineHandle glow_;
};

} // namespace quelt
