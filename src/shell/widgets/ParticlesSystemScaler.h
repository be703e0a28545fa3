#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"

namespace platform {
class ParticleSystem;
}

namespace quelt {

// Fits particles to a part of the screen, by its height. None come before that part is known.
class ParticlesSystemScaler : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::ParticleSystem> particleSystemForScale;
    // May be given later.
    platform::Handle<platform::Object> baseTransform;

protected:
    void OnStart() override;

private:
    zub::Routine Scale();
};

} // namespace quelt
