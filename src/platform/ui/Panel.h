#pragma once

#include "platform/ui/Graphic.h"

#include <string>

namespace platform {

// A shape of the theme: the ground of boxes, buttons, rows, fields and badges.
class Panel : public Graphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The shape's name: "panel", "button.primary". For a control's state the shape "button.primary.hover",
    // ".pressed" or ".disabled" is taken, where the theme has one.
    const std::string& Look() const { return look_; }
    void SetLook(std::string look) { ChangeLook(std::move(look), 0); }
    void ChangeLook(std::string look, float seconds);

    void ShowState(ControlState state, float seconds) override;
    void Draw(const DrawContext& context) override;

private:
    void FadeTo(std::string shape, float seconds);

    std::string look_ = "panel";
    ControlState state_ = ControlState::Normal;
    // What is seen, and what it was before.
    std::string shape_ = "panel";
    std::string before_;
    Fading<float> change_{1};
};

} // namespace platform
