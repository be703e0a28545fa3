/*
 * Shows a value from 0 to 1 as the width of Fill: SetValue only gives value_ a new goal, and
 * OnFrame carries the gliding value into Fill's right anchor.
 */
#include "platform/ui/ProgressBar.h"

#include "platform/core/scene/Object.h"

#include <algorithm>

namespace platform {

namespace {

constexpr float GlideSeconds = 0.3f;

const zub::Member members[] = {zub::Field<&ProgressBar::Fill>("fill"),
                               Property<&ProgressBar::Value, &ProgressBar::SetValue>("value")};

} // namespace

const zub::MemberTable ProgressBar::Members{"ProgressBar", &Component::Members, members};

void ProgressBar::SetValue(float value) {
    // Before the component runs the value is set in 0 seconds, so a loaded bar does not glide up
    // from 0.
    value_.GoTo(std::clamp(value, 0.f, 1.f), IsRunning() ? GlideSeconds : 0);
}

void ProgressBar::OnFrame() {
    if (!Fill) return;
    Vector2 anchor{value_.Now(), Fill->Box().AnchorMax().y};
    if (Fill->Box().AnchorMax() != anchor) Fill->Box().SetAnchorMax(anchor);
}

} // namespace platform
