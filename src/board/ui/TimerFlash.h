#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

namespace platform {
class Graphic;
class Label;
} // namespace platform

namespace quelt {

// What a clock on the board consists of: a time, and a sign or frame that flashes when time is running out.
class TimerFlash : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> timerText;
    platform::Handle<platform::Graphic> timerImage;
    float inColorTime = 0.25f;
    float outColorTime = 0.2f;
    platform::Color inColor{1, 0.3f, 0.2f, 1}, outColor{1, 1, 1, 1};

    // Flashes until it is stopped.
    void StartWarningAnimation();
    void StopWarningAnimation() { warningAnim_.Kill(); }

    // Minutes and seconds; no time is less than none.
    static std::string TimeText(float seconds);

protected:
    void ShowColor(platform::Color color);

private:
    platform::Tween warningAnim_;
};

} // namespace quelt
