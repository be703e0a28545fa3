#pragma once

#include "platform/core/scene/Component.h"
#include "platform/core/scene/Event.h"
#include "platform/core/scene/Tween.h"

#include <string>
#include <vector>

namespace platform {
class CanvasGroup;
}

namespace quelt {

// One layer of a cutscene and where it goes.
struct CutsceneActor : zub::Bindable {
    platform::Handle<platform::Object> actorT;
    platform::Vector2 destinationPt;
    float speed = 1; // seconds
    bool includeScale = false;
    platform::Vector3 destinationScaling{1, 1, 1};
    float scaleSpeed = 1; // seconds

    const zub::MemberTable& GetMembers() const override;

    // From where the layer stands now.
    void Setup();
    void Animate(platform::Sequence& sequence) const;
    // The next time it goes the other way.
    void Reverse();
    void Restart() const;

private:
    platform::Vector2 defaultPos, finalPos;
    platform::Vector3 defaultScaling, finalScaling;
};

// What a cutscene does when its time is up: begins anew, plays back, or ends.
enum class AnimationType : int { Looped, Reversable, Endable };
zub::EnumNames NamesOf(AnimationType);

// Moves the layers of a cutscene while it is shown.
class CutsceneAnimator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float animationTime = 30;
    std::vector<CutsceneActor> actors;
    AnimationType animationType = AnimationType::Looped;
    // Cutscenes that share it stop together.
    std::string seqId = "campaigncutscene";
    platform::Event<> onAnimationEnd;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Animate();
    void FinishAnimation();
    void Restart();
    void Fade(float alpha, std::function<void()> then = {});

    platform::Handle<platform::CanvasGroup> cg;
};

} // namespace quelt
