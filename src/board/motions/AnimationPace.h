#pragma once

#include "platform/core/scene/Component.h"

#include <vector>

namespace quelt {

// Lets all animations below its object run at the speed that the player has set. In scenes they have the
// lengths of the usual speed.
class AnimationPace : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // What lengths of the usual speed are multiplied by.
    static float Pace();
    // For those that are made from now on.
    void Follow();

protected:
    void OnWake() override;

private:
    struct Length {
        float* Now;
        float Usual;
    };
    std::vector<Length> lengths_;
    float pace_ = 1;
};

} // namespace quelt
