/*
 * Animates a material and the size of its owner. The start fetches the material, and until that
 * has worked the frames do nothing. Drift and colour are worked out anew from the clock in each
 * frame, while the pulse builds on the scale that the last one left.
 */
#include "shell/widgets/TextureAnimator.h"

#include "foundation/Clock.h"
#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/world/WorldRenderer.h"

#include <cmath>

using zub::Clock;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&TextureAnimator::scrollX>("scrollX"),
    Field<&TextureAnimator::scrollY>("scrollY"),
    Field<&TextureAnimator::color1>("color1"),
    Field<&TextureAnimator::color2>("color2"),
    Field<&TextureAnimator::scrollColorTime>("scrollColorTime"),
    Field<&TextureAnimator::colorProperty>("colorProperty"),
    Field<&TextureAnimator::textureName>("textureName"),
    Field<&TextureAnimator::materialIndex>("materialIndex"),
    Field<&TextureAnimator::scaleAnimationDelta>("scaleAnimationDelta"),
    platform::Operation<&TextureAnimator::SetNewColor>("SetNewColor"),
};

// Rounding down keeps a backward drift in the same range: -0.25 gives 0.75.
float fraction(double value) {
    return static_cast<float>(value - std::floor(value));
}

// Up from 0 to 1 and down again.
float pingPong(double value) {
    return static_cast<float>(1 - std::abs(std::fmod(value, 2) - 1));
}

} // namespace

const zub::MemberTable TextureAnimator::Members{"TextureAnimator", &Component::Members, members};

platform::Material& TextureAnimator::Material() {
    // Looked up once and then kept, so a later change of materialIndex has no effect.
    if (!mMat) {
        const auto renderer = Owner().Get<platform::WorldRenderer>();
        if (!renderer) throw zub::InvalidOperationError("Unable to find Renderer for " + Owner().Name());
        mMat = renderer->Material(materialIndex);
    }
    return *mMat;
}

// Works before the start, too, as it fetches the material itself. While scrollColorTime is above
// 0, the next frame writes over this colour.
void TextureAnimator::SetNewColor(platform::Color color) {
    platform::Material& material = Material();
    zub::ZubLogger::LogWarning("SEt new color " + color.ToHex());
    material.SetColor(colorProperty, color);
}

void TextureAnimator::OnFrame() {
    if (!mMat) return;
    const double now = Clock::Current().Time();
    if (scrollX != 0 || scrollY != 0)
        mMat->SetTextureOffset({fraction(now * scrollX), fraction(now * scrollY)}, textureName);
    // With a scrollColorTime of 2, second 1 is halfway, second 2 is color2 and second 4 is color1
    // again.
    if (scrollColorTime > 0)
        mMat->SetColor(colorProperty, platform::Lerp(color1, color2, pingPong(now / scrollColorTime)));
    if (scaleAnimationDelta != 0) Pulse();
}

void TextureAnimator::Pulse() {
    // Not in every frame, so that it looks like a flame.
    if (platform::Random::Range(1, 10) < 6) return;
    // Scaled by the frame time: a delta of 0.2 and a frame of 0.02 s give a growth of 0.02, so the
    // scale is multiplied by 1.02.
    const float growth = scaleAnimationDelta * static_cast<float>(Clock::Current().FrameTime()) * 5;
    const platform::Vector3 scale = Place().LocalScale() * (1 + growth);
    const float end = 1 + scaleAnimationDelta;
    // A negative delta shrinks, so its end is passed from above: -0.2 ends below 0.8. Only x is
    // compared, and the pulse begins again at scale 1.
    const bool isOver = scaleAnimationDelta > 0 ? scale.x > end : scale.x < end;
    Place().SetLocalScale(isOver ? platform::Vector3{1, 1, 1} : scale);
}

} // namespace quelt
