#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Animator;
}

namespace quelt {

// Stands at the root of a cutscene. The animation begins when its mission is looked at, and goes back to its
// beginning before another one comes.
class CutsceneController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    void StartAnim();
    void ResetState();

protected:
    void OnWake() override;

private:
    // Its own. May be missing: most cutscenes only stir a little, all the time.
    platform::Handle<platform::Animator> animator;
};

} // namespace quelt
