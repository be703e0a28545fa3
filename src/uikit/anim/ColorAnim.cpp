/*
 * Blends one colour of a material towards a given one. Start has to run before the first Tick,
 * because it fetches the material and the colour that Apply works with.
 */
#include "uikit/anim/ColorAnim.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"
#include "platform/world/MeshRenderer.h"
#include "uikit/anim/ZubColorAnim.h"

#include <algorithm>

using platform::Color;
using platform::Handle;
using platform::MeshRenderer;
using platform::Object;

namespace quelt {

ColorAnim::ColorAnim(Handle<Object> target, Color destColor, float seconds)
    : MotionAnim(target, seconds, Length::Any), destColor(destColor) {}

void ColorAnim::Start() {
    mStartTime = AnimClock::Now();
    MeshRenderer& renderer = target->Need<MeshRenderer>();
    // The first one is there even when nobody has set it.
    if (materialIndex >= std::max(1, renderer.Materials().Count()))
        throw zub::OutOfRangeError(zub::Format("{0} has no material {1}", target->Name(), materialIndex));
    // Read here and not in the constructor, so that the blend begins with the colour that earlier
    // animations have left.
    material_ = renderer.Material(materialIndex);
    mStartColor = material_->GetColor(colorProperty);
}

void ColorAnim::Apply(float progress) {
    // Blends from the stored start colour, not from the last frame's, so the result depends on
    // progress alone.
    material_->SetColor(colorProperty, Lerp(mStartColor, destColor, progress));
}

void ColorAnim::CreateDebug(Object& debugObject) {
    Handle<ZubColorAnim> mirror = debugObject.Add<ZubColorAnim>();
    mirror->finalColor = destColor;
    mirror->duration = duration;
    mirror->target = target;
}

} // namespace quelt
