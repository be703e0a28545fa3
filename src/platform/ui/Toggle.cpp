#include "platform/ui/Toggle.h"

#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Label.h"
#include "platform/ui/Panel.h"

namespace platform {

namespace {

constexpr float SlideSeconds = 0.12f;

} // namespace

const zub::Member Toggle::members_[] = {Property<&Toggle::IsOn, &Toggle::SetOnQuietly>("ison"),
                                        Uncopied(Property<&Toggle::Text, &Toggle::SetText>("text")),
                                        zub::Field<&Toggle::Mark>("mark"),
                                        zub::Field<&Toggle::Ground>("ground"),
                                        zub::Field<&Toggle::OffLook>("offlook"),
                                        zub::Field<&Toggle::OnLook>("onlook"),
                                        zub::Field<&Toggle::Knob>("knob"),
                                        zub::Field<&Toggle::Group>("group"),
                                        zub::Field<&Toggle::OnValueChanged>("onvaluechanged")};
const zub::MemberTable Toggle::Members{"Toggle", &Selectable::Members, members_};
const zub::MemberTable ToggleGroup::Members{"ToggleGroup", &Component::Members, {}};

std::string Toggle::Text() const {
    Handle<Label> label = Owner().InChildren<Label>(Search::All);
    return label ? label->Text() : std::string();
}

void Toggle::SetText(std::string text) {
    if (Handle<Label> label = Owner().InChildren<Label>(Search::All)) label->SetText(std::move(text));
}

void Toggle::SetOn(bool isOn) {
    Change(isOn, false);
}

void Toggle::SetOnQuietly(bool isOn) {
    Change(isOn, true);
}

void Toggle::Change(bool isOn, bool isQuiet) {
    if (isOn == isOn_) return;
    isOn_ = isOn;
    if (IsRunning()) ShowValue(SlideSeconds);
    if (isOn && Group) Group->TurnOthersOff(*this, isQuiet);
    if (!isQuiet) OnValueChanged.Raise(isOn);
}

void Toggle::Switch() {
    // The chosen one of a group stays on.
    if (isOn_ && Group) return;
    PlaySound(ClickSound);
    SetOn(!isOn_);
}

void Toggle::OnPointerClick(PointerRecord& record) {
    if (record.Button == PointerButton::Left && IsInteractable()) Switch();
}

bool Toggle::OnKey(const InputEvent& key) {
    if (key.Key != Key::Space) return false;
    if (IsInteractable() && !key.IsRepeated) Switch();
    return true;
}

void Toggle::OnEnabled() {
    Selectable::OnEnabled();
    ShowValue(0);
}

void Toggle::ShowValue(float seconds) {
    if (Mark) Mark->CrossFade(White.WithAlpha(isOn_ ? 1.f : 0.f), seconds);
    if (Ground && !OnLook.empty()) Ground->ChangeLook(isOn_ ? OnLook : OffLook, seconds);
    slide_.GoTo(isOn_ ? 1 : 0, seconds);
}

void Toggle::OnFrame() {
    Selectable::OnFrame();
    if (!Knob) return;
    float at = slide_.Now();
    RectTransform& box = Knob->Box();
    if (box.AnchorMin().x != at) {
        box.SetAnchorMin({at, box.AnchorMin().y});
        box.SetAnchorMax({at, box.AnchorMax().y});
        box.SetPivot({at, box.Pivot().y});
    }
    if (Handle<Object> lit = Knob->Child("On")) lit->Need<Graphic>().CrossFade(White.WithAlpha(at), 0);
}

Handle<Toggle> ToggleGroup::Current() const {
    for (const Handle<Toggle>& toggle : FindAll<Toggle>())
        if (toggle->Group == this && toggle->IsOn()) return toggle;
    return {};
}

void ToggleGroup::TurnOthersOff(const Toggle& chosen, bool isQuiet) {
    for (const Handle<Toggle>& toggle : FindAll<Toggle>())
        if (toggle->Group == this && toggle != &chosen && toggle->IsOn()) toggle->Change(false, isQuiet);
}

} // namespace platform
