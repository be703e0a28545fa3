/*
 * Moves, turns and dims a user interface element gently, driven by QuietTime and the pointer.
 * OnWake keeps the resting position and opacity, and each frame is computed from these, so that
 * offsets don't add up. Sway and Glow share one sine wave, so they keep in step. Period must not
 * be zero.
 */
#include "app/title/QuietMotion.h"

#include "app/title/QuietTime.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Input.h"

#include <cmath>
#include <numbers>

namespace quelt {

using namespace platform;

namespace {

const zub::Member members[] = {
    zub::Field<&QuietMotion::Sway>("sway"), zub::Field<&QuietMotion::Period>("period"),
    zub::Field<&QuietMotion::Turn>("turn"), zub::Field<&QuietMotion::Depth>("depth"),
    zub::Field<&QuietMotion::Glow>("glow")};

// How much of the way to the pointer is made in a frame.
constexpr float Following = 0.06f;

} // namespace

const zub::MemberTable QuietMotion::Members{"QuietMotion", &Component::Members, members};

void QuietMotion::OnWake() {
    home_ = Box().AnchoredPosition();
    if (Handle<Graphic> graphic = Owner().Get<Graphic>()) opacity_ = graphic->Alpha();
}

void QuietMotion::OnFrame() {
    const auto turns = static_cast<float>(QuietTime::Now() / Period);
    const float wave = std::sin(turns * 2 * std::numbers::pi_v<float>);
    Vector2 offset = Sway * wave;
    if (Depth != 0) {
        const Rect screen = Canvas::Of(Owner())->Box().LocalRect();
        const float scale = Canvas::Of(Owner())->ScaleFactor();
        const Vector2 pointer = Input::Current().PointerPosition() / scale;
        // Maps the screen to -1 to 1 on each axis: 480 of a width of 1920 becomes -0.5. The offset
        // is subtracted, so the element shifts away from the pointer.
        const Vector2 wanted{pointer.x / screen.width * 2 - 1, pointer.y / screen.height * 2 - 1};
        pointer_ = Blend(pointer_, wanted, Following);
        offset -= pointer_ * Depth;
    }
    Box().SetAnchoredPosition(home_ + offset);
    if (Turn != 0) Place().SetLocalEuler({0, 0, static_cast<float>(std::fmod(QuietTime::Now() * Turn, 360))});
    // Glow is the share of opacity lost at the crest of the wave: with 0.4, the factor runs from 1
    // at the trough through 0.8 to 0.6.
    if (Handle<Graphic> graphic = Glow != 0 ? Owner().Get<Graphic>() : nullptr)
        graphic->SetAlpha(opacity_ * (1 - Glow * (0.5f + 0.5f * wave)));
}

} // namespace quelt
