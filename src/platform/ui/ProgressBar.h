#pragma once

#include "platform/core/scene/Component.h"
#include "platform/ui/Fading.h"

namespace platform {

// How far something has come.
class ProgressBar : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // 0 to 1; the bar glides there.
    float Value() const { return value_.Goal(); }
    void SetValue(float value);

    // The part that grows, in the object that it fills at 1.
    Handle<Object> Fill;

protected:
    void OnFrame() override;

private:
    Fading<float> value_{0};
};

} // namespace platform
