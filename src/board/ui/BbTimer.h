#pragma once

#include "board/ui/TimersController.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/core/scene/Tween.h"

namespace platform {
class Graphic;
class Label;
} // namespace platform

namespace quelt {

// A clock beside a player: minutes and seconds, which flash when time is running out.
class BbTimer : public platform::Component, public ITimerView {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Label> timerText;
    platform::Handle<platform::Graphic> timerImage;
    float inColorTime = 0.25f;
    float outColorTime = 0.2f;
    platform::Color inColor{1, 0.3f, 0.2f, 1}, outColor{1, 1, 1, 1};

    // Only games with clocks show it.
    void Init();
    void SetTimer(float seconds, TimerState state) override;
    void StartWarningAnimation();
    void StopWarningAnimation();

    static std::string TimeText(float seconds);

private:
    void ShowColor(platform::Color color);

    platform::Tween warningAnim_;
};

} // namespace quelt
