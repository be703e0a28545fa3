#include "shell/widgets/ParticlesSystemScaler.h"

#include "platform/core/scene/Object.h"
#include "platform/world/ParticleSystem.h"

using zub::Field;

namespace quelt {

namespace {

// The particles are made for a part of this height, and for a space in which it is so much smaller.
constexpr float designHeight = 2048;
constexpr float worldScale = 0.0075f;

const zub::Member members[] = {
    platform::Required(Field<&ParticlesSystemScaler::particleSystemForScale>("particleSystemForScale")),
    Field<&ParticlesSystemScaler::baseTransform>("baseTransform"),
};

} // namespace

const zub::MemberTable ParticlesSystemScaler::Members{"ParticlesSystemScaler", &Component::Members, members};

void ParticlesSystemScaler::OnStart() {
    particleSystemForScale->StopEmission();
    StartRoutine(Scale());
}

zub::Routine ParticlesSystemScaler::Scale() {
    do co_await zub::EndOfFrame();
    while (!baseTransform);
    const float k = baseTransform->Box().Size().y / designHeight * worldScale;
    platform::ParticleStyle& style = particleSystemForScale->Style;
    style.StartSpeed = style.StartSpeed * k;
    style.StartSize = style.StartSize * k;
    style.ShapeRadius *= k;
    style.VelocityFactors = {k, k, k};
    particleSystemForScale->StartEmission();
}

} // namespace quelt
