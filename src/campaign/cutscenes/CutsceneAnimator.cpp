#include "campaign/cutscenes/CutsceneAnimator.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/CanvasGroup.h"

namespace quelt {

using platform::CanvasGroup;
using platform::Required;
using platform::Tweens;
using zub::Field;

namespace {

constexpr double fadeSeconds = 1;

const zub::Member members[] = {
    Field<&CutsceneAnimator::animationTime>("animationTime"),   Field<&CutsceneAnimator::actors>("actors"),
    Field<&CutsceneAnimator::animationType>("animationType"),   Field<&CutsceneAnimator::seqId>("seqId"),
    Field<&CutsceneAnimator::onAnimationEnd>("onAnimationEnd"),
};

} // namespace

zub::EnumNames NamesOf(AnimationType) {
    static constexpr zub::EnumName names[] = {{"Looped", 0}, {"Reversable", 1}, {"Endable", 2}};
    return names;
}

const zub::MemberTable& CutsceneActor::GetMembers() const {
    static const zub::Member members[] = {
        Required(Field<&CutsceneActor::actorT>("actorT")),
        Field<&CutsceneActor::destinationPt>("destinationPt"),
        Field<&CutsceneActor::speed>("speed"),
        Field<&CutsceneActor::includeScale>("includeScale"),
        Field<&CutsceneActor::destinationScaling>("destinationScaling"),
        Field<&CutsceneActor::scaleSpeed>("scaleSpeed"),
    };
    static const zub::MemberTable table{"CutsceneActor", nullptr, members};
    return table;
}

void CutsceneActor::Setup() {
    defaultPos = actorT->Box().AnchoredPosition();
    defaultScaling = actorT->Place().LocalScale();
    finalPos = destinationPt;
    finalScaling = destinationScaling;
}

void CutsceneActor::Animate(platform::Sequence& sequence) const {
    sequence.Join(platform::MoveAnchored(*actorT, finalPos), speed);
    if (includeScale) sequence.Join(platform::ScaleTo(*actorT, finalScaling), scaleSpeed);
}

void CutsceneActor::Reverse() {
    finalPos = finalPos == destinationPt ? defaultPos : destinationPt;
    finalScaling = finalScaling == destinationScaling ? defaultScaling : destinationScaling;
}

void CutsceneActor::Restart() const {
    actorT->Box().SetAnchoredPosition(defaultPos);
    actorT->Place().SetLocalScale(defaultScaling);
}

const zub::MemberTable CutsceneAnimator::Members{"CutsceneAnimator", &Component::Members, members};

void CutsceneAnimator::OnEnabled() {
    cg = Owner().GetOrAdd<CanvasGroup>();
    Fade(1);
    for (CutsceneActor& actor : actors) actor.Setup();
    Animate();
}

void CutsceneAnimator::OnDisabled() {
    Cancel<&CutsceneAnimator::FinishAnimation>();
    Restart();
    // It comes in softly the next time, unless that is at once.
    Fade(0);
    cg->SetAlpha(1);
}

void CutsceneAnimator::Animate() {
    platform::Sequence together;
    for (const CutsceneActor& actor : actors) actor.Animate(together);
    together.Start({.Id = seqId});
    Schedule<&CutsceneAnimator::FinishAnimation>(animationTime);
}

void CutsceneAnimator::FinishAnimation() {
    if (animationType == AnimationType::Reversable) {
        for (CutsceneActor& actor : actors) actor.Reverse();
        return Animate();
    }
    Fade(0, [this] {
        Restart();
        if (animationType == AnimationType::Endable) return onAnimationEnd.Raise();
        Animate();
        Fade(1);
    });
}

void CutsceneAnimator::Restart() {
    Tweens::Kill(seqId);
    for (const CutsceneActor& actor : actors) actor.Restart();
}

void CutsceneAnimator::Fade(float alpha, std::function<void()> then) {
    Tweens::Kill(cg);
    platform::Animate(platform::Change(*cg, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha), fadeSeconds,
                      {.OnEnd = std::move(then)});
}

} // namespace quelt
