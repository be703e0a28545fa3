#pragma once

#include "platform/core/scene/Event.h"
#include "platform/ui/Selectable.h"

namespace platform {

class Label;

// A value to be chosen by a knob on a line.
class Slider : public Selectable, public PointerDragHandler, public KeyHandler {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    Event<float> OnValueChanged;

    float Value() const { return value_; }
    // Raises the event when the value changes. Values outside of the range are cut.
    void SetValue(float value);
    void SetValueQuietly(float value);

    float MinValue = 0;
    float MaxValue = 1;
    bool WholeNumbers = false;
    // The part of the line up to the knob, and the knob: both lie in the object that the knob moves along.
    Handle<Object> Fill;
    Handle<Object> Knob;
    // Shows the value as a whole number; may be missing.
    Handle<Label> ValueLabel;

    void OnPointerDown(PointerRecord& record) override;
    void OnDrag(PointerRecord& record) override;
    bool DragsAtOnce() const override { return true; }
    bool OnKey(const InputEvent& key) override;

protected:
    void OnEnabled() override;

private:
    void Change(float value, bool isQuiet);
    void TakeFrom(const PointerRecord& record);
    void ShowValue();
    static const zub::Member members_[];

    float value_ = 0;
};

} // namespace platform
