#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class Slider;
class Toggle;
} // namespace platform

namespace quelt {

// The settings of games. Every change is stored at once.
class GameOptionsPage : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Toggle> battlePassToggle;
    platform::Handle<platform::Toggle> attackSeparatelyToggle;
    platform::Handle<platform::Toggle> stackCardsToggle;
    platform::Handle<platform::Toggle> batteryLevelToggle;
    // The stored value multiplies the length of animations, so the fast end is the low one.
    platform::Handle<platform::Slider> animationsSpeedSlider;

    void UpdateUi();
    void OnStackCardsUpdate();
    void OnBattlePassUpdated();
    void OnAttackSeparatelyUpdated();
    void OnBatteryLevelUpdate();
    void OnAnimationsSpeedSliderUpdate(float value);

protected:
    void OnWake() override { UpdateUi(); }
};

} // namespace quelt
