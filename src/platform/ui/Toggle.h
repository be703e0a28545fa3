#pragma once

#include "platform/core/scene/Event.h"
#include "platform/ui/Selectable.h"

namespace platform {

class Panel;
class ToggleGroup;

// Something that is on or off: a switch, a check box, a tab.
class Toggle : public Selectable, public PointerClickHandler, public KeyHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Event<bool> OnValueChanged;

    bool IsOn() const { return isOn_; }
    // Raises the event when the value changes.
    void SetOn(bool isOn);
    void SetOnQuietly(bool isOn);

    // Seen only while it is on.
    Handle<Graphic> Mark;
    // A panel whose look changes: "tab" and "tab.selected".
    Handle<Panel> Ground;
    std::string OffLook;
    std::string OnLook;
    // A thing that slides from the left end of its parent to the right one, in its "On" child the picture for
    // on.
    Handle<Object> Knob;
    // Toggles of one group: exactly one is on.
    Handle<ToggleGroup> Group;

    void OnPointerClick(PointerRecord& record) override;
    bool OnKey(const InputEvent& key) override;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    friend class ToggleGroup;

    void Switch();
    void Change(bool isOn, bool isQuiet);
    void ShowValue(float seconds);
    std::string Text() const;
    void SetText(std::string text);
    static const zub::Member members_[];

    bool isOn_ = false;
    Fading<float> slide_{0};
};

// Keeps exactly one of its toggles on.
class ToggleGroup : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // The one that is on; missing when there is none yet.
    Handle<Toggle> Current() const;

private:
    friend class Toggle;
    void TurnOthersOff(const Toggle& chosen, bool isQuiet);
};

} // namespace platform
