#include "board/cards/CardMotion.h"

#include "foundation/Clock.h"
#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/DrawGroup.h"
#include "platform/world/Camera.h"
#include "uikit/input/FlexEventTrigger.h"

#include <cmath>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

// A card this near to its object, in units, is there.
constexpr float Near = 0.002f;
// How fast it rises and sinks, as `grip`.
constexpr float Lift = 16, HoverLift = 30, Straighten = 22;
// So far behind its object it flies at its full height.
constexpr float FullFlight = 0.35f;

const zub::Member members[] = {
    Required(Field<&CardMotion::body>("body")),
    Field<&CardMotion::angle>("angle"),
    Field<&CardMotion::CardRotationMove>("CardRotationMove"),
    Field<&CardMotion::flightHeight>("flightHeight"),
    Field<&CardMotion::rise>("rise"),
    Field<&CardMotion::shift>("shift"),
    Field<&CardMotion::grip>("grip"),
};

float shareOf(float speed, float seconds) {
    return 1 - std::exp(-speed * seconds);
}

float signOf(float number) {
    return number > 0 ? 1.f : -1.f;
}

} // namespace

const zub::MemberTable CardMotion::Members{"CardMotion", &Component::Members, members};

void CardMotion::OnWake() {
    if (CardRotationMove.IsEmpty()) CardRotationMove = Curve::Linear(0, 0, 0.25f, 1);
}

void CardMotion::Land() {
    seen_ = Place().Position();
    lean_ = {};
    height_ = pointed_ = 0;
    placeVersion_ = Place().Version();
    isDown_ = true;
    if (!body) return;
    body->Need<DrawGroup>().Order = 0;
    body->Place().SetLocalPosition({});
    body->Place().SetLocalRotation({});
}

void CardMotion::Vanish(double seconds) {
    isGone_ = true;
    body->SetActive(false);
    Schedule(seconds, [this] {
        isGone_ = false;
        Land();
        body->SetActive(true);
    });
}

void CardMotion::OnFrame() {
    if (isGone_) return body->SetActive(false);
    if (isDown_ && !isPointedAt_ && placeVersion_ == Place().Version()) return;
    placeVersion_ = Place().Version();
    const auto seconds = static_cast<float>(zub::Clock::Current().SmoothFrameTime());
    const Vector3 place = Place().Position(), before = seen_;
    seen_ = Lerp(seen_, place, shareOf(grip, seconds));
    const float behind = Distance(seen_, place);
    Lean(seen_ - before, seconds);
    height_ = Lerp(height_, std::min(1.f, behind / FullFlight), shareOf(Lift, seconds));
    pointed_ = Lerp(pointed_, isPointedAt_ ? 1.f : 0.f, shareOf(HoverLift, seconds));
    body->Need<DrawGroup>().Order = isPointedAt_ ? 1 : 0;
    if (behind < Near && height_ < Near && pointed_ < Near && lean_.Length() < 0.05f) return Land();

    isDown_ = false;
    Vector3 risen = seen_ + Vector3{0, 0, -flightHeight * height_};
    if (pointed_ > 0) {
        // Straight towards the camera, so that it only seems to grow.
        const Handle<Camera> camera = Camera::Main();
        const Vector3 way = camera ? (camera->Place().Position() - place).Normalized() : Vector3{0, 0, -1};
        risen += (way * rise + Vector3{0, shift, 0}) * pointed_;
    }
    body->Place().SetPosition(risen);
    body->Place().SetLocalEuler(lean_);
}

void CardMotion::Lean(Vector3 way, float seconds) {
    const Vector3 step = way * (seconds > 0 ? 1 / (60 * seconds) : 0);
    const auto part = [this](float distance) {
        return angle * std::clamp(CardRotationMove.At(std::abs(distance)), 0.f, 1.f) * signOf(distance);
    };
    const Vector3 wanted{part(step.y) + part(step.z) * 0.5f, -part(step.x), 0};
    lean_ = Lerp(lean_, wanted, shareOf(Straighten, seconds));
}

// Cards that let the pointer through, or lie beneath a dragged one, stay where they are.
void CardMotion::OnPointerEnter(PointerRecord& record) {
    const Handle<FlexEventTrigger> trigger = Owner().Get<FlexEventTrigger>();
    if (record.Dragged || !trigger || !trigger->eventsEnabled) return;
    isPointedAt_ = !trigger->triggers.empty() || !trigger->triggersV2.empty();
}

void CardMotion::OnPointerExit(PointerRecord&) {
    isPointedAt_ = false;
}

} // namespace quelt
