#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/ControlLock.h"

namespace platform {

// Fades and locks its object and everything below it. The three work apart: what is faded out still takes
// clicks.
class CanvasGroup : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    float Alpha() const { return alpha_; }
    void SetAlpha(float alpha) { alpha_ = alpha; }
    // Else its controls are disabled.
    bool IsInteractable = true;
    // Locks everything in it for a moment.
    ControlLock Lock() const { return lockable_.Lock(); }
    // Else the pointer goes through to what lies behind.
    bool BlocksPointer = true;

    // Whether all groups around an object let controls be used.
    static bool Allows(const Object& object);
    // Whether one of them disables it; else it may still be locked.
    static bool Disables(const Object& object);

private:
    float alpha_ = 1;
    Lockable lockable_;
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
