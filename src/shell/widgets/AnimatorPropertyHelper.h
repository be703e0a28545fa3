#pragma once

#include "platform/core/scene/Component.h"

#include <string>

namespace platform {
class Animator;
}

namespace quelt {

// Lets events of scene files set one parameter of an animator.
class AnimatorPropertyHelper : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The object's own one when the scene names none.
    platform::Handle<platform::Animator> animator;
    std::string property;

    void SetBool(bool value);
    void SetInt(int value);

protected:
    void OnWake() override;
};

} // namespace quelt
