/*
 * Each change of tab goes through SwitchTo, which restyles the buttons, moves the marker and,
 * unless animateButtonsOnly is set, fades the pages. At the start ChooseFirst wires the buttons
 * and opens the saved tab or the first; with manualTabSelection it does neither, and
 * SelectTabManually is the way in. During the fades locks_ holds a lock for each page, and the end
 * of the selected page's fade releases them and saves that page's name.
 */
#include "shell/widgets/TabSelectionAnimation.h"

#include "foundation/KeyValueStore.h"
#include "foundation/Logging.h"
#include "foundation/Settings.h"
#include "platform/core/scene/Object.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Label.h"
#include "platform/ui/Toggle.h"

using platform::CanvasGroup;
using platform::ColorBlock;
using platform::Graphic;
using platform::Handle;
using platform::Tweens;
using zub::Field;

namespace quelt {

namespace {

using This = TabSelectionAnimation;

// Not quite at once: what waits for the end of a fade is called in the same order as ever.
constexpr float immediateSeconds = 0.01f;
// The scale at the top of a swell, 5 percent above normal.
constexpr float bounce = 1.05f;

// Makes the table row for one colour inside a ColorBlock. Two member pointers lead to it, first to
// the block and then to the part, so a row can be read, set and copied without touching the
// block's other colours.
template <auto Block, auto Part>
zub::Member colorRow(std::string_view name) {
    using Value = std::remove_reference_t<decltype(std::declval<This>().*Block.*Part)>;
    zub::Member member{name, &zub::TypeOf<Value>(), [](zub::Bindable& object) -> void* {
                           return &(static_cast<This&>(object).*Block.*Part);
                       }};
    member.Copy = [](zub::Bindable& to, const zub::Bindable& from) {
        static_cast<This&>(to).*Block.*Part = static_cast<const This&>(from).*Block.*Part;
    };
    return member;
}

const zub::Member tabMembers[] = {
    Field<&TabStruct::selectButton>("selectButton"),
    Field<&TabStruct::root>("root"),
    Field<&TabStruct::headerLabel>("headerLabel"),
};
const zub::Member members[] = {
    Field<&This::tabs>("tabs"),
    Field<&This::selectionRt>("selectionRt"),
    Field<&This::selectionImage>("selectionImage"),
    Field<&This::animTime>("animTime"),
    Field<&This::animateButtonsOnly>("animateButtonsOnly"),
    Field<&This::manualTabSelection>("manualTabSelection"),
    Field<&This::prefsAdress>("prefsAdress"),
    Field<&This::normalFont>("normalFont"),
    Field<&This::selectedFont>("selectedFont"),
    Field<&This::normalButtonColor>("normalButtonColor"),
    Field<&This::selectedButtonColor>("selectedButtonColor"),
    colorRow<&This::normalColorBlock, &ColorBlock::Normal>("normalColorBlock.normal"),
    colorRow<&This::normalColorBlock, &ColorBlock::Highlighted>("normalColorBlock.highlighted"),
    colorRow<&This::normalColorBlock, &ColorBlock::Pressed>("normalColorBlock.pressed"),
    colorRow<&This::normalColorBlock, &ColorBlock::Disabled>("normalColorBlock.disabled"),
    colorRow<&This::selectedColorBlock, &ColorBlock::Normal>("selectedColorBlock.normal"),
    colorRow<&This::selectedColorBlock, &ColorBlock::Highlighted>("selectedColorBlock.highlighted"),
    colorRow<&This::selectedColorBlock, &ColorBlock::Pressed>("selectedColorBlock.pressed"),
    colorRow<&This::selectedColorBlock, &ColorBlock::Disabled>("selectedColorBlock.disabled"),
    platform::Operation<&This::SelectTabManually>("SelectTabManually"),
};

Handle<Graphic> pictureOf(const platform::Selectable& button) {
    // The result may be empty when the button has neither; ShowButton checks for that.
    return button.TargetGraphic ? button.TargetGraphic : button.Owner().Get<Graphic>();
}

// Each of the two legs takes the given time, so the whole lasts twice as long. It ends at scale 1,
// whatever the scale was before.
void swell(platform::Object& object, float seconds) {
    platform::Sequence scale;
    scale.Append(platform::ScaleTo(object, {bounce, bounce, bounce}), seconds)
        .Append(platform::ScaleTo(object, {1, 1, 1}), seconds);
    scale.Start();
}

} // namespace

const zub::MemberTable TabStruct::Members{"TabStruct", nullptr, tabMembers};
const zub::MemberTable TabSelectionAnimation::Members{"TabSelectionAnimation", &Component::Members, members};

zub::Routine TabSelectionAnimation::ChooseFirst() {
    if (manualTabSelection || tabs.empty()) co_return;
    const int count = static_cast<int>(tabs.size());
    for (int i = 0; i < count; ++i) Wire(i);
    co_await zub::NextFrame();
    // What is saved is the name of the page's object and not an index, so tabs may change their
    // order between runs. The first page with that name wins.
    const std::string name = prefsAdress.empty() ? "" : zub::Settings::Plain().GetText(prefsAdress);
    for (int i = 0; i < count && !name.empty(); ++i) {
        if (tabs[static_cast<std::size_t>(i)].root->Owner().Name() != name) continue;
        SwitchTo(i, true);
        co_return;
    }
    // Nothing was saved, or no page has that name any more.
    SwitchTo(0, false);
}

// The handlers keep the index, so the order of tabs must not change after this. The toggle's new
// value is ignored: switching off the selected toggle selects its tab again, and ShowButton turns
// it back on.
void TabSelectionAnimation::Wire(int index) {
    const platform::Object& tab = tabs[static_cast<std::size_t>(index)].selectButton->Owner();
    if (const auto button = tab.Get<platform::Button>())
        button->OnClick.Add(*this, [this, index] { SwitchTo(index, false); });
    if (const auto toggle = tab.Get<platform::Toggle>())
        toggle->OnValueChanged.Add(*this, [this, index](bool) { SwitchTo(index, false); });
}

void TabSelectionAnimation::SelectTabManually(int index) {
    if (!manualTabSelection) {
        zub::ZubLogger::LogWarning("Manual input not enabled!");
        return;
    }
    if (index == CurrentTabIndx) return;
    SwitchTo(index, false);
    // SwitchTo returns before setting this when only buttons are animated, and the comparison
    // above needs it in that case too.
    CurrentTabIndx = index;
}

void TabSelectionAnimation::SwitchTo(int index, bool isImmediate) {
    // at() throws for an index out of range, -1 included, before anything has changed.
    const TabStruct& selected = tabs.at(static_cast<std::size_t>(index));
    const float seconds = isImmediate ? immediateSeconds : animTime;
    for (const TabStruct& tab : tabs) ShowButton(tab, &tab == &selected, seconds);
    MoveMarker(selected.selectButton->Owner(), isImmediate);
    // From here on it is about pages, so in this mode the choice is not saved either.
    if (animateButtonsOnly) return;
    // The old fades must be finished before new locks are taken: the end of a selected page's fade
    // clears locks_, and coming later it would release the locks of this switch.
    for (const TabStruct& tab : tabs) Tweens::Complete(tab.root);
    locks_.clear();
    for (const TabStruct& tab : tabs) ShowPage(tab, &tab == &selected, seconds);
    CurrentTabIndx = index;
}

void TabSelectionAnimation::ShowButton(const TabStruct& tab, bool isSelected, float seconds) const {
    const std::string& font = isSelected ? selectedFont : normalFont;
    if (tab.headerLabel && !font.empty()) {
        // Takes the label's present style and changes the family alone, so size and the rest stay.
        platform::TextStyle style = tab.headerLabel->Writing();
        style.Family = font;
        tab.headerLabel->SetWriting(style);
    }
    tab.selectButton->Colors = isSelected ? selectedColorBlock : normalColorBlock;
    // Set quietly, because an ordinary change would run the handler from Wire and enter SwitchTo
    // again.
    if (const auto toggle = tab.selectButton->Owner().Get<platform::Toggle>())
        toggle->SetOnQuietly(isSelected);
    const Handle<Graphic> picture = pictureOf(*tab.selectButton);
    if (!picture) return;
    // Ends a colour change still under way, so that two do not drive the same picture.
    Tweens::Complete(picture);
    platform::Animate(platform::Change(*picture, &Graphic::Color, &Graphic::SetColor,
                                       isSelected ? selectedButtonColor : normalButtonColor),
                      seconds);
}

void TabSelectionAnimation::MoveMarker(platform::Object& button, bool isImmediate) const {
    // With an animTime of 0.5 a leg takes about 0.17 seconds and the swell 0.33, so it is over
    // before the marker has faded in.
    const float leg = isImmediate ? immediateSeconds : animTime / 3;
    swell(button, leg);
    // The button swells even in a strip without a marker.
    if (!selectionRt || !selectionImage) return;
    Tweens::Complete(selectionRt, false);
    Tweens::Complete(selectionImage, false);
    // The marker does not slide: it turns invisible, jumps to the tab and fades in there. The
    // local position is copied as it is, so the marker's parent must share the coordinates of the
    // button's parent.
    selectionImage->SetAlpha(0);
    selectionRt->Place().SetLocalPosition(button.Place().LocalPosition());
    swell(*selectionRt, leg);
    platform::Animate(platform::Change(*selectionImage, &Graphic::Alpha, &Graphic::SetAlpha, 1.f),
                      isImmediate ? immediateSeconds : animTime);
}

void TabSelectionAnimation::ShowPage(const TabStruct& tab, bool isSelected, float seconds) {
    // Not disabled: a page that comes or goes looks as always.
    locks_.push_back(tab.root->Lock());
    // The page that goes keeps its flag until its fade has ended.
    if (isSelected) tab.root->IsInteractable = true;
    // The page gets its final flags even if this component is gone by then; only the locks and the
    // saving need it. The end of a hidden page leaves the locks alone, since the selected page's
    // end clears them all.
    const auto end = [self = Handle<This>(this), page = tab.root, isSelected] {
        page->IsInteractable = page->BlocksPointer = isSelected;
        if (!isSelected || !self) return;
        self->locks_.clear();
        self->Remember(page->Owner());
    };
    platform::Animate(
        platform::Change(*tab.root, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, isSelected ? 1.f : 0.f),
        seconds, {.OnEnd = end});
}

// Runs when the selected page has faded in. ChooseFirst compares the stored name with the names of
// the pages, so renaming a page loses the choice.
void TabSelectionAnimation::Remember(const platform::Object& page) const {
    if (prefsAdress.empty()) return;
    zub::Settings::Plain().SetText(prefsAdress, page.Name());
    zub::Settings::Plain().Save();
}

} // namespace quelt
