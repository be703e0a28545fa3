#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Component.h"
#include "platform/ui/Sprite.h"
#include "screens/deckbuilder/IDeckBuilderView.h"

#include <functional>
#include <string>

namespace platform {
class Button;
class Image;
class Label;
class Panel;
class Toggle;
} // namespace platform

namespace quelt {

// A sign for the filter of this name, and what is told of it when the pointer rests there.
struct FilterSign : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    std::string name;
    platform::SpritePtr icon;
    std::string hint;
};

// One of the buttons that narrow the pool. With an icon it needs no words.
class FilterButton : public platform::Component, public IFilterCheckbox {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color activeColor, inactiveColor;
    platform::Handle<platform::Label> txt;
    platform::Handle<platform::Image> icon;
    platform::Handle<platform::Button> btn;
    platform::Handle<platform::Panel> ground;

    void Init(const FilterSign& sign, std::function<void()> onClick);
    bool GetIsOn() const override { return isOn; }
    void Reset() override { SetOn(false); }

private:
    void SetOn(bool on);

    bool isOn = false;
};

// The same for card sets.
class FilterToggle : public platform::Component, public IFilterCheckbox {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Color activeColor, inactiveColor;
    platform::Handle<platform::Toggle> tgl;
    platform::Handle<platform::Label> label;
    platform::Handle<platform::Image> icon;

    void Init(const FilterSign& sign, std::function<void()> onClick);
    bool GetIsOn() const override;
    void Reset() override;

private:
    void ShowColors();
};

} // namespace quelt
