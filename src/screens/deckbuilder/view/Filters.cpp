/*
 * Sets up two kinds of on/off filter controls and keeps their colours in step with their state.
 * Init gives a control its sign and its handler; a click then updates the look before the caller's
 * action runs. FilterButton stores the state itself, while FilterToggle asks its toggle each time.
 */
#include "screens/deckbuilder/view/Filters.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Button.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Panel.h"
#include "platform/ui/Toggle.h"
#include "platform/ui/Tooltip.h"

using platform::Required;
using zub::Field;

namespace quelt {

namespace {

const zub::Member signMembers[] = {
    Field<&FilterSign::name>("name"),
    Field<&FilterSign::icon>("icon"),
    Field<&FilterSign::hint>("hint"),
};
const zub::Member buttonMembers[] = {
    Field<&FilterButton::activeColor>("activeColor"), Field<&FilterButton::inactiveColor>("inactiveColor"),
    Required(Field<&FilterButton::txt>("txt")),       Required(Field<&FilterButton::icon>("icon")),
    Required(Field<&FilterButton::btn>("btn")),       Required(Field<&FilterButton::ground>("ground")),
};
const zub::Member toggleMembers[] = {
    Field<&FilterToggle::activeColor>("activeColor"), Field<&FilterToggle::inactiveColor>("inactiveColor"),
    Required(Field<&FilterToggle::tgl>("tgl")),       Required(Field<&FilterToggle::label>("label")),
    Required(Field<&FilterToggle::icon>("icon")),
};

void show(platform::Object& filter, platform::Image& icon, const FilterSign& sign) {
    filter.SetName(sign.name);
    icon.Owner().SetActive(sign.icon != nullptr);
    icon.SetSprite(sign.icon);
    // An empty hint adds no tooltip, but leaves one that is already there unchanged.
    if (!sign.hint.empty()) filter.GetOrAdd<platform::Tooltip>()->Text = sign.hint;
}

} // namespace

const zub::MemberTable FilterSign::Members{"FilterSign", nullptr, signMembers};
const zub::MemberTable FilterButton::Members{"FilterButton", &Component::Members, buttonMembers};
const zub::MemberTable FilterToggle::Members{"FilterToggle", &Component::Members, toggleMembers};

void FilterButton::Init(const FilterSign& sign, std::function<void()> onClick) {
    show(Owner(), *icon, sign);
    txt->SetText(sign.name);
    // The reverse of what show does with the icon, so one of the two is visible.
    txt->Owner().SetActive(!sign.icon);
    SetOn(false);
    // Replacing the handlers matters when Init runs again: with two of them a click would flip the
    // state twice and end where it began.
    btn->OnClick.ReplaceAll([this, onClick = std::move(onClick)] {
        SetOn(!isOn);
        if (onClick) onClick();
    });
}

void FilterButton::SetOn(bool on) {
    isOn = on;
    txt->SetColor(isOn ? activeColor : inactiveColor);
    // Takes over the colour just given to the text, so it has to come second.
    icon->SetColor(txt->Color());
    ground->SetLook(isOn ? "row.selected" : "row");
}

void FilterToggle::Init(const FilterSign& sign, std::function<void()> onClick) {
    show(Owner(), *icon, sign);
    label->SetText(sign.name);
    ShowColors();
    tgl->OnValueChanged.ReplaceAll([this, onClick = std::move(onClick)](bool) {
        ShowColors();
        if (onClick) onClick();
    });
}

void FilterToggle::ShowColors() {
    label->SetColor(GetIsOn() ? activeColor : inactiveColor);
    icon->SetColor(label->Color());
}

bool FilterToggle::GetIsOn() const {
    return tgl->IsOn();
}

void FilterToggle::Reset() {
    // Set quietly, so onClick does not run for a reset; the colours must then be refreshed by
    // hand.
    tgl->SetOnQuietly(false);
    ShowColors();
}

} // namespace quelt
