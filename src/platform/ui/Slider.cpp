/*
 * Keeps a number within a range and shows it as a fill, a knob and a label. Pointer and arrow keys
 * go through SetValue, and scene files through SetValueQuietly; both end in Change, which limits,
 * rounds and stores the value, then has ShowValue lay it out. Only the loud way raises
 * OnValueChanged.
 */
#include "platform/ui/Slider.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Label.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>
#include <cmath>

namespace platform {

const zub::Member Slider::members_[] = {zub::Field<&Slider::MinValue>("minvalue"),
                                        zub::Field<&Slider::MaxValue>("maxvalue"),
                                        zub::Field<&Slider::WholeNumbers>("wholenumbers"),
                                        Property<&Slider::Value, &Slider::SetValueQuietly>("value"),
                                        zub::Field<&Slider::Fill>("fill"),
                                        zub::Field<&Slider::Knob>("knob"),
                                        zub::Field<&Slider::ValueLabel>("valuelabel"),
                                        zub::Field<&Slider::ValueScale>("valuescale"),
                                        zub::Field<&Slider::OnValueChanged>("onvaluechanged")};
const zub::MemberTable Slider::Members{"Slider", &Selectable::Members, members_};

void Slider::SetValue(float value) {
    Change(value, false);
}

void Slider::SetValueQuietly(float value) {
    Change(value, true);
}

void Slider::Change(float value, bool isQuiet) {
    // Scene files may give the value before its range.
    if (IsRunning()) value = std::clamp(value, std::min(MinValue, MaxValue), std::max(MinValue, MaxValue));
    // Halves go to the even neighbour in the usual rounding mode: 2.5 becomes 2 and 3.5 becomes 4.
    if (WholeNumbers) value = std::nearbyint(value);
    // An unchanged value raises no event and lays out nothing.
    if (value == value_) return;
    value_ = value;
    ShowValue();
    if (!isQuiet) OnValueChanged.Raise(value);
}

void Slider::OnEnabled() {
    Selectable::OnEnabled();
    // Checks the stored value again, as it may have been given before its range. ShowValue must
    // follow, because Change returns early when the value stays the same.
    SetValueQuietly(value_);
    ShowValue();
}

void Slider::ShowValue() {
    if (ValueLabel) ValueLabel->SetText(std::to_string(std::lround(value_ * ValueScale)));
    // 30 in a range from 20 to 60 gives 0.25. A range that runs backwards works too: 75 from 100
    // to 0 is also 0.25. An empty range gives 0 instead of dividing by zero.
    float share =
        MaxValue != MinValue ? std::clamp((value_ - MinValue) / (MaxValue - MinValue), 0.f, 1.f) : 0;
    if (Fill) Fill->Box().SetAnchorMax({share, Fill->Box().AnchorMax().y});
    if (!Knob) return;
    // Both anchors get the same x, so the knob sits at a point and is not stretched.
    Knob->Box().SetAnchorMin({share, Knob->Box().AnchorMin().y});
    Knob->Box().SetAnchorMax({share, Knob->Box().AnchorMax().y});
}

void Slider::TakeFrom(const PointerRecord& record) {
    // ShowValue places the knob by anchors within its parent, so the pointer is measured along
    // that parent too, and the knob lands under it.
    Handle<Object> line = Knob ? Knob->Parent() : Handle<Object>(Owner());
    std::optional<Vector2> point = UserInterface::Current().ToLocal(*line, record.Position);
    Rect place = line->Box().LocalRect();
    if (!point || place.width <= 0) return;
    SetValue(Blend(MinValue, MaxValue, std::clamp((point->x - place.x) / place.width, 0.f, 1.f)));
}

void Slider::OnPointerDown(PointerRecord& record) {
    // Comes first, so that the control is pressed and has the focus before the value changes.
    Selectable::OnPointerDown(record);
    if (record.Button == PointerButton::Left && IsInteractable()) TakeFrom(record);
}

void Slider::OnDrag(PointerRecord& record) {
    if (record.Button == PointerButton::Left && IsInteractable()) TakeFrom(record);
}

bool Slider::OnKey(const InputEvent& key) {
    if (key.Key != Key::Left && key.Key != Key::Right) return false;
    // A twentieth of the range: 0.05 from 0 to 1. Change stops it at the ends.
    float step = WholeNumbers ? 1 : (MaxValue - MinValue) / 20;
    if (IsInteractable()) SetValue(value_ + (key.Key == Key::Left ? -step : step));
    // Left and right count as used even when the slider cannot be changed or is at its end.
    return true;
}

} // namespace platform
