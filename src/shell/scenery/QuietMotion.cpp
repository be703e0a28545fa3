#include "shell/scenery/QuietMotion.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Input.h"
#include "platform/ui/UserInterface.h"
#include "shell/scenery/QuietTime.h"

#include <cmath>
#include <numbers>

namespace quelt {

using namespace platform;

namespace {

const zub::Member members[] = {
    zub::Field<&QuietMotion::Sway>("sway"),   zub::Field<&QuietMotion::Period>("period"),
    zub::Field<&QuietMotion::Turn>("turn"),   zub::Field<&QuietMotion::Lean>("lean"),
    zub::Field<&QuietMotion::Depth>("depth"), zub::Field<&QuietMotion::Glow>("glow")};

// How much of the way to the pointer is made in a frame.
constexpr float Following = 0.06f;

} // namespace

const zub::MemberTable QuietMotion::Members{"QuietMotion", &Component::Members, members};

void QuietMotion::OnWake() {
    home_ = Box().AnchoredPosition();
    homeAngle_ = Place().LocalEuler().z;
    if (Handle<Graphic> graphic = Owner().Get<Graphic>()) opacity_ = graphic->Alpha();
}

void QuietMotion::FollowPointer() {
    const Vector2 pointer = Input::Current().PointerPosition(), screen = UserInterface::Current().Screen();
    // It lies there until the mouse is first moved.
    if (Depth == 0 || pointer == Vector2{}) return;
    const Vector2 wanted{pointer.x / screen.x * 2 - 1, pointer.y / screen.y - 0.5f};
    pointer_ = Blend(pointer_, wanted, Following);
}

void QuietMotion::OnFrame() {
    const auto turns = static_cast<float>(QuietTime::Now() / Period);
    const float wave = std::sin(turns * 2 * std::numbers::pi_v<float>);
    FollowPointer();
    Box().SetAnchoredPosition(home_ + Sway * wave - pointer_ * Depth);
    const auto turned = static_cast<float>(std::fmod(QuietTime::OfSky() * Turn, 360));
    if (Turn != 0 || Lean != 0) Place().SetLocalEuler({0, 0, homeAngle_ + turned + Lean * wave});
    if (Handle<Graphic> graphic = Glow != 0 ? Owner().Get<Graphic>() : nullptr)
        graphic->SetAlpha(opacity_ * (1 - Glow * (0.5f + 0.5f * wave)));
}

} // namespace quelt
