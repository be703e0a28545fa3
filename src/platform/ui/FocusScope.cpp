/*
 * Gives Tab, Enter and Escape their meaning within one part of the screen and runs the opening of
 * a box. OnEnabled registers the scope with the Focus, and for a box locks its CanvasGroup and
 * starts a wait, which OnFrame ends by unlocking and choosing a first control. Take receives what
 * the selected object has left over and answers whether the key is used up. The choice of a
 * control rests on Controls, asked anew for each key, so hidden or disabled ones drop out at once.
 */
#include "platform/ui/FocusScope.h"

#include "foundation/Clock.h"
#include "platform/core/scene/SceneManager.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Handlers.h"
#include "platform/ui/Input.h"
#include "platform/ui/InputField.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>

namespace platform {

namespace {

constexpr double OpeningSeconds = 0.25;

const zub::Member members[] = {zub::Field<&FocusScope::HoldsKeys>("holdskeys")};

Focus& focus() {
    return UserInterface::Current().Focus();
}

// As the blank bar does.
void press(const Handle<Object>& control, InputEvent key) {
    // The rest of the event stays as it was; only the key is replaced, so a control needs to know
    // just one key for being pressed.
    key.Key = Key::Space;
    CallHandlers<KeyHandler>(control, [&](KeyHandler& handler) { handler.OnKey(key); });
}

bool isLeftToForm() {
    const std::vector<Handle<FormKeys>> forms = FindAll<FormKeys>();
    return std::any_of(forms.begin(), forms.end(), [](const Handle<FormKeys>& form) {
        // FormKeys is not a Component itself, hence the cast across. A form behind an open box
        // does not count, so the box keeps its Tab and Enter.
        return form->TakesKeys() && focus().Reaches(dynamic_cast<Component&>(*form).Owner());
    });
}

} // namespace

const zub::MemberTable FocusScope::Members{"FocusScope", &Component::Members, members};

void FocusScope::OnEnabled() {
    isOpening_ = HoldsKeys;
    openedAt_ = zub::Clock::Current().RealTime();
    if (const Handle<CanvasGroup> group = HoldsKeys ? Owner().Get<CanvasGroup>() : nullptr)
        lock_ = group->Lock();
    if (UserInterface::Exists()) focus().Enter(*this);
}

void FocusScope::OnDisabled() {
    if (UserInterface::Exists()) focus().Leave(*this);
}

bool FocusScope::IsNew() const {
    return zub::Clock::Current().RealTime() - openedAt_ < OpeningSeconds;
}

void FocusScope::OnFrame() {
    if (!isOpening_ || IsNew()) return;
    isOpening_ = false;
    lock_ = {};
    // Something may have been selected during the wait, and that choice stands.
    if (focus().Selected()) return;
    if (const Handle<Selectable> control = Marked(&Selectable::TakesFocus)) control->Select();
}

Handle<Selectable> FocusScope::Marked(bool Selectable::*mark) const {
    for (const Handle<Selectable>& control : Controls())
        if ((*control).*mark) return control;
    return {};
}

std::vector<Handle<Selectable>> FocusScope::Controls() const {
    std::vector<Handle<Selectable>> controls = Owner().AllInChildren<Selectable>();
    // Keeps the order in which AllInChildren lists them; Tab, Marked and Escape all depend on it.
    std::erase_if(controls, [](const Handle<Selectable>& control) { return !Focus::CanHave(*control); });
    return controls;
}

void FocusScope::SelectNext(int direction) const {
    const std::vector<Handle<Selectable>> controls = Controls();
    if (controls.empty()) return;
    const auto selected =
        std::find_if(controls.begin(), controls.end(),
                     [](const Handle<Selectable>& control) { return control->IsSelected(); });
    const Handle<Selectable> main = Marked(&Selectable::TakesFocus);
    // With nothing selected here, the marked control comes first, for Shift and Tab as well.
    if (selected == controls.end() && main) return main->Select();
    const auto count = std::ssize(controls);
    const auto next = selected != controls.end() ? selected - controls.begin() + direction
                      : direction > 0            ? 0
                                                 : count - 1;
    // Adding count keeps the index from going negative. With three controls, going back from 0
    // gives (-1 + 3) % 3 = 2, and going on from 2 gives (3 + 3) % 3 = 0. This holds for steps of 1
    // and -1.
    controls[static_cast<std::size_t>((next + count) % count)]->Select();
}

Handle<Object> FocusScope::ForEnter() const {
    const Handle<Object> selected = focus().Selected();
    // A focused button is pressed itself, even when another control is marked for Enter.
    if (selected && selected->Get<Button>()) return selected;
    const bool isInForm = !selected || selected->Get<InputField>();
    if (const Handle<Selectable> main = isInForm ? Marked(&Selectable::TakesEnter) : nullptr)
        return main->Owner();
    // What had the focus may have gone, or a click has taken it away from everything; in a box also to a
    // check box.
    if (const Handle<Selectable> main = HoldsKeys || !selected ? Marked(&Selectable::TakesFocus) : nullptr)
        return main->Owner();
    // Outside a box, a selected control that is neither button nor text field gets the press
    // itself. The result can also be missing, which CallHandlers accepts.
    return selected;
}

void FocusScope::Scroll(Key key) const {
    for (const Handle<ScrollView>& view : Owner().AllInChildren<ScrollView>())
        if (view->ScrollByKey(key)) return;
}

bool FocusScope::Take(const InputEvent& key) {
    // Meant for what was there before it opened.
    if (isOpening_) return true;
    const bool isTab = key.Key == Key::Tab, isEnter = key.Key == Key::Return || key.Key == Key::KeypadEnter;
    if (isTab || isEnter) {
        // False leaves the key unused here, so that the form can answer it.
        if (isLeftToForm()) return false;
        // Applies to whole screens too, which have no opening wait; Tab works there at once.
        if (isEnter && IsNew()) return true; // it was pressed for the screen before
        if (isTab)
            SelectNext(Input::Current().IsShiftHeld() ? -1 : 1);
        else
            press(ForEnter(), key);
        // Used up even when there was nothing to select or press.
        return true;
    }
    if (key.Key != Key::Escape) return false;
    std::vector<Handle<Selectable>> ways = Controls();
    std::erase_if(ways, [](const Handle<Selectable>& control) { return !control->TakesEscape; });
    // The last in the list wins when several controls are marked.
    if (!ways.empty()) press(ways.back()->Owner(), key);
    return !ways.empty();
}

} // namespace platform
