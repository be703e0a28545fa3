#pragma once

#include "platform/core/scene/Component.h"

namespace platform {

// Fades and locks its object and everything below it. The three work apart: what is faded out still takes
// clicks.
class CanvasGroup : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha) { alpha_ = alpha; }
    // Whether controls can be used.
    bool IsInteractable = true;
    // Else the pointer goes through to what lies behind.
    bool BlocksPointer = true;

    // Whether all groups around an object let controls be used.
    static bool Allows(const Object& object);

private:
    float alpha_ = 1;
};

// Cuts off what reaches out of its object's rectangle, also for the pointer.
class Mask : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

protected:
    bool NeedsBox() const override { return true; }
};

} // namespace platform
