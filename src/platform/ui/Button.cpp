/*
 * Makes a button of an object with a panel and texts inside. Text and colour are not stored here
 * but read from and written to a label among the children, while the kind picks the look of panel
 * and texts. A left click and the space key both end in Press, which raises OnClick.
 */
#include "platform/ui/Button.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/Label.h"
#include "platform/ui/Panel.h"
#include "platform/ui/UserInterface.h"

namespace platform {

namespace {

template <class Change>
void changeLabel(Object& owner, Change change) {
    // Without a label the change is dropped silently.
    if (Handle<Label> label = owner.InChildren<Label>(Search::All)) change(*label);
}

} // namespace

// What belongs to the objects inside is copied with them.
const zub::Member Button::members_[] = {
    zub::Field<&Button::OnClick>("onclick"), Uncopied(Property<&Button::Kind, &Button::SetKind>("kind")),
    Uncopied(Property<&Button::Text, &Button::SetText>("text")),
    Uncopied(Property<&Button::TextColor, &Button::SetTextColor>("text.color"))};
const zub::MemberTable Button::Members{"Button", &Selectable::Members, members_};

std::string Button::Text() const {
    Handle<Label> label = Owner().InChildren<Label>(Search::All);
    return label ? label->Text() : std::string();
}

void Button::SetText(std::string text) {
    changeLabel(Owner(), [&](Label& label) { label.SetText(text); });
}

Color Button::TextColor() const {
    Handle<Label> label = Owner().InChildren<Label>(Search::All);
    // White stands in when there is no label.
    return label ? label->Color() : White;
}

void Button::SetTextColor(Color color) {
    changeLabel(Owner(), [&](Label& label) { label.SetColor(color); });
}

void Button::SetKind(std::string kind) {
    kind_ = std::move(kind);
    std::string look = "button." + kind_;
    if (Handle<Panel> panel = Owner().InChildren<Panel>(Search::All)) panel->SetLook(look);
    bool hasOwnText = UserInterface::Look().Texts.contains(look);
    // Kind "small" gives "button.small", or plain "button" where no such text style exists. Both
    // begin with "button", so the next change finds these texts again; texts of other styles are
    // left alone.
    for (const Handle<TextGraphic>& text : Owner().AllInChildren<TextGraphic>(Search::All))
        if (text->Style().starts_with("button")) text->SetStyle(hasOwnText ? look : "button");
}

// Does not ask whether the button is interactable; both callers here do so first.
void Button::Press() {
    PlaySound(ClickSound);
    OnClick.Raise();
}

void Button::OnPointerClick(PointerRecord& record) {
    if (record.Button == PointerButton::Left && IsInteractable()) Press();
}

bool Button::OnKey(const InputEvent& key) {
    if (key.Key != Key::Space) return false;
    // Holding the key presses only once. Space returns true even when nothing is pressed.
    if (IsInteractable() && !key.IsRepeated) Press();
    return true;
}

} // namespace platform
