/*
 * Turns an object about its z axis a little each frame, in proportion to the time the frame took,
 * so the speed does not depend on the frame rate. At 50 degrees a second, a frame of 0.02 seconds
 * turns it by 1 degree.
 */
#include "shell/widgets/GuiImageRotator.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Object.h"

using platform::Quaternion;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&GuiImageRotator::rotatePerSecond>("rotatePerSecond"),
    Field<&GuiImageRotator::direction>("direction"),
    Field<&GuiImageRotator::rectTransform>("rectTransform"),
};

} // namespace

const zub::MemberTable GuiImageRotator::Members{"GuiImageRotator", &Component::Members, members};

void GuiImageRotator::OnWake() {
    if (!rectTransform) rectTransform = Owner();
}

void GuiImageRotator::OnFrame() {
    const float degrees = static_cast<float>(zub::Clock::Current().FrameTime()) * rotatePerSecond * direction;
    platform::Transform& place = rectTransform->Place();
    // Normalized keeps rounding errors from piling up over many frames.
    place.SetLocalRotation((place.LocalRotation() * Quaternion::AboutAxis({0, 0, 1}, degrees)).Normalized());
}

} // namespace quelt
