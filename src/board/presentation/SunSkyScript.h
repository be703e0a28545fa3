#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"

namespace platform {
class Light;
}

namespace quelt {

// Two lamps that glide between a lower and an upper place, and back, with every step. Four reference lamps
// show where, and are switched off then.
class SunSkyScript : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    using Lamp = platform::Handle<platform::Light>;
    struct SaveLight {
        platform::Vector3 position;
        platform::Color color;
        float range = 0;
        float intensity = 0;

        SaveLight() = default;
        explicit SaveLight(const platform::Light& light);
        void Apply(platform::Light& light) const;
    };

    Lamp TopL1, TopL2, BottomL1, BottomL2;
    Lamp light1, light2;
    // Seconds of one glide.
    float animTime = 1;

    void Step();

protected:
    void OnWake() override;

private:
    zub::Routine Glide(Lamp light, SaveLight to);

    SaveLight saveTop1, saveTop2, saveBottom1, saveBottom2;
    bool isBottom = true;
};

} // namespace quelt
