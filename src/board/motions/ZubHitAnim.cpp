/*
 * Builds an animation that, once started, puts copies of up to two templates at the middle of the
 * target and throws the target's picture to and fro. CreateAnim only packs what is needed into a
 * callback; Start runs it, and Apply works out the picture's place afresh from the progress, so no
 * step builds on the one before.
 */
#include "board/motions/ZubHitAnim.h"

#include "board/motions/SeenPart.h"
#include "platform/core/scene/Template.h"
#include "shell/widgets/TextMeshValueManager.h"
#include "uikit/anim/MotionAnim.h"

#include <cmath>
#include <numbers>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

constexpr float Throws = 3;

const zub::Member members[] = {Field<&ZubHitAnim::effect>("effect"), Field<&ZubHitAnim::number>("number"),
                               Field<&ZubHitAnim::shudder>("shudder")};

class HitAnim : public MotionAnim {
public:
    HitAnim(const Handle<Object>& target, float seconds, float shudder, std::function<void()> begin)
        : MotionAnim(SeenPart(*target), seconds, Length::Any), shudder_(shudder), begin_(std::move(begin)) {
        // Cards may be on their way when they are hit; their picture belongs to their middle.
        if (!target->Get<ICoverable>()) rest_ = target->Place().LocalPosition();
    }

    void Start() override {
        mStartTime = AnimClock::Now();
        if (target) begin_();
    }
    void Apply(float progress) override {
        // Three full swings that die away evenly: at progress 1/12 the first peak reaches 11/12 of
        // the shudder, and at 1 the picture is back at rest.
        const float swing = std::sin(progress * Throws * 2 * std::numbers::pi_v<float>) * (1 - progress);
        // The offset is local, so it is divided by the parent's scale to look equally wide
        // everywhere: a parent scaled by 2 halves it. The floor keeps a scale of 0 from dividing
        // by zero.
        const float unit = target->Parent() ? 1 / std::max(target->Parent()->Place().Scale().x, 0.001f) : 1;
        target->Place().SetLocalPosition(rest_ + Vector3{swing * shudder_ * unit, 0, 0});
    }

private:
    float shudder_;
    std::function<void()> begin_;
    Vector3 rest_;
};

Vector3 middleOf(Object& thing) {
    return thing.HasBox() ? thing.Place().ToWorld(thing.Box().LocalRect().Center())
                          : thing.Place().Position();
}

void putAt(const Handle<Object>& model, Object& target, const std::string& text) {
    if (!model) return;
    const Handle<Object> shown = Copy(model);
    // The template's own local position serves as an offset from the target's middle.
    shown->Place().SetPosition(middleOf(target) + model->Place().LocalPosition());
    if (const Handle<TextMeshValueManager> label = shown->Get<TextMeshValueManager>()) label->Show(text);
}

} // namespace

const zub::MemberTable ZubHitAnim::Members{"ZubHitAnim", &ZubTargetAnim::Members, members};

AnimPtr ZubHitAnim::CreateAnim() {
    const Handle<Object> hurt = FindTarget();
    // The text is read when the animation is created, not when it starts.
    const auto begin = [hurt, effect = effect, number = number,
                        text = GetStringValueParameter().value_or("")] {
        if (!hurt) return;
        putAt(effect, *hurt, text);
        if (!text.empty()) putAt(number, *hurt, text);
    };
    return std::make_shared<HitAnim>(hurt, duration, shudder, begin);
}

} // namespace quelt
