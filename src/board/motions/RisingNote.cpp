/*
 * Starts tweens for size, place and opacity side by side on its own object, and books the object's
 * destruction for the moment the last of them ends.
 */
#include "board/motions/RisingNote.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// Of its time: until it has its size, and until it begins to fade.
constexpr double PopShare = 0.2, FullShare = 0.55;

const zub::Member members[] = {Field<&RisingNote::rise>("rise"), Field<&RisingNote::seconds>("seconds")};

} // namespace

const zub::MemberTable RisingNote::Members{"RisingNote", &Component::Members, members};

void RisingNote::OnStart() {
    const Vector3 scale = Place().LocalScale();
    // The full size is read before this shrink, since the first tween has to grow back to it.
    Place().SetLocalScale(scale * 0.4f);
    Animate(ScaleTo(Owner(), scale), seconds * PopShare, {.Ease = Ease::OutBack});
    Animate(Move(Owner(), Place().Position() + Vector3{0, rise, 0}), seconds, {.Ease = Ease::OutCubic});
    // With 0.65 seconds the fade waits 0.3575 and takes 0.2925, so it ends together with the rise.
    Animate(Change(Owner().Need<CanvasGroup>(), &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f),
            seconds * (1 - FullShare), {.Delay = seconds * FullShare});
    Owner().Destroy(seconds);
}

} // namespace quelt
