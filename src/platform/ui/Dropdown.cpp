/*
 * A choice whose list exists only while it is open: Open copies the templates, adds a row for each
 * option, places the list, lays it out and marks the current value. Clicks on rows and the
 * choosing keys meet in Choose, which closes the list before it raises an event. The handle list_
 * tells open from closed, and marked_ counts only while it is set. Value changes go through
 * Change, quietly or with the event.
 */
#include "platform/ui/Dropdown.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Template.h"
#include "platform/ui/Button.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/FocusScope.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>

namespace platform {

namespace {

// More than these are scrolled.
constexpr int MostRows = 8;
constexpr float ListPadding = 6;
constexpr float Gap = 4;

} // namespace

// The attribute "value" uses the quiet setter, so loading it raises no event.
const zub::Member Dropdown::members_[] = {zub::Field<&Dropdown::Caption>("caption"),
                                          Property<&Dropdown::Options, &Dropdown::SetOptions>("options"),
                                          Property<&Dropdown::Value, &Dropdown::SetValueQuietly>("value"),
                                          zub::Field<&Dropdown::OnValueChanged>("onvaluechanged")};
const zub::MemberTable Dropdown::Members{"Dropdown", &Selectable::Members, members_};

void Dropdown::SetOptions(std::vector<std::string> options) {
    options_ = std::move(options);
    // The rows of an open list belong to the old options, so it closes rather than being updated.
    Close();
    ShowValue();
}

void Dropdown::SetValue(int value) {
    Change(value, false);
}

void Dropdown::SetValueQuietly(int value) {
    Change(value, true);
}

void Dropdown::Change(int value, bool isQuiet) {
    if (value == value_) return;
    value_ = value;
    ShowValue();
    if (!isQuiet) OnValueChanged.Raise(value);
}

void Dropdown::ShowValue() {
    if (!Caption) return;
    // The value is not clamped. With value 2 and no options yet the caption is empty; once three
    // options are set, SetOptions shows the third.
    bool isKnown = value_ >= 0 && value_ < int(options_.size());
    Caption->SetText(isKnown ? options_[std::size_t(value_)] : std::string());
}

void Dropdown::OnEnabled() {
    Selectable::OnEnabled();
    ShowValue();
}

void Dropdown::OnDisabled() {
    Selectable::OnDisabled();
    Close();
}

void Dropdown::OnPointerClick(PointerRecord& record) {
    if (record.Button != PointerButton::Left || !IsInteractable()) return;
    PlaySound(ClickSound);
    Open();
}

bool Dropdown::OnKey(const InputEvent& key) {
    if (!IsInteractable()) return false;
    // On to the next control, not into the list.
    if (key.Key == Key::Tab) Close();
    const int way = key.Key == Key::Up ? -1 : key.Key == Key::Down ? 1 : 0;
    const bool chooses = key.Key == Key::Space || key.Key == Key::Return || key.Key == Key::KeypadEnter;
    if (!IsOpen()) {
        // Tab ends here too, since the list has just been closed, and is left for others to
        // handle.
        if (way == 0 && key.Key != Key::Space) return false;
        // A held key is used up without opening the list.
        if (!key.IsRepeated) Open();
    } else if (key.Key == Key::Escape) {
        Close();
    } else if (way != 0) {
        // Stops at both ends. The upper limit is never below 0, as Open refuses empty options and
        // SetOptions closes the list.
        Mark(std::clamp(marked_ + way, 0, int(options_.size()) - 1));
    } else if (chooses && !key.IsRepeated) {
        Choose(marked_);
    } else {
        // A held choosing key is used up without effect, so that the press of the blank bar that
        // opened the list does not also choose.
        return chooses;
    }
    return true;
}

void Dropdown::Choose(int index) {
    Close();
    Select();
    // SetValue returns silently when the value stays the same, hence the other event for that
    // case.
    index == value_ ? OnChosenAgain.Raise(index) : SetValue(index);
}

void Dropdown::Mark(int index) {
    // Rows stand in the order of the options, so an index means the same in both. An index outside
    // them, such as an unknown value, leaves no row marked.
    marked_ = index;
    ScrollView& view = *list_->InChildren<ScrollView>();
    const std::vector<Handle<Object>> rows = view.ContentPlace().Children();
    for (int i = 0; i < int(rows.size()); ++i) {
        if (const Handle<Object> mark = rows[std::size_t(i)]->Child("Mark")) mark->SetActive(i == index);
        if (i == index) view.Show(*rows[std::size_t(i)]);
    }
}

void Dropdown::OnDeselect() {
    Selectable::OnDeselect();
    const Handle<Object> next = UserInterface::Current().Focus().Selected();
    const bool isInList = next == list_ || (list_ && next && next->IsInside(*list_));
    // Focus that moves to a row keeps the list open, and so does having nothing selected.
    if (list_ && next && !isInList) Close();
}

void Dropdown::Close() {
    if (list_) list_->Destroy();
    list_ = {};
}

void Dropdown::Open() {
    Handle<Canvas> canvas = Canvas::Of(Owner());
    if (IsOpen() || !canvas || options_.empty()) return;
    // A list of a box belongs to the box, which has the keys.
    const Handle<FocusScope> scope = Owner().InParents<FocusScope>();
    list_ = Copy(Template::Need("dropdownlist"), scope ? scope->Owner() : canvas->Owner());
    // The root of the list is itself a button, which catches the clicks beside the rows.
    list_->Need<Button>().OnClick.Add(*this, [this] { Close(); });
    Handle<ScrollView> view = list_->InChildren<ScrollView>();
    if (!view) return;
    for (int i = 0; i < int(options_.size()); ++i) AddRow(view->ContentPlace(), i);
    PlaceList(view->Owner());
    // The rows need their places before Mark scrolls to one of them.
    Layout::Update(*list_);
    Mark(value_);
}

void Dropdown::AddRow(Object& parent, int index) {
    Handle<Object> row = Copy(Template::Need("dropdownrow"), parent);
    Button& button = row->Need<Button>();
    button.SetText(options_[std::size_t(index)]);
    button.OnClick.Add(*this, [this, index] { Choose(index); });
}

void Dropdown::PlaceList(Object& list) {
    Handle<Object> whole = list.Parent();
    Rect own = Box().LocalRect();
    // The corners go through world space into that of the list's parent, as the two may differ in
    // place and scale.
    Vector2 low = whole->Place().ToLocal(Place().ToWorld({own.x, own.y})).Flat();
    Vector2 high = whole->Place().ToLocal(Place().ToWorld({own.Right(), own.Top()})).Flat();
    Rect screen = whole->Box().LocalRect();
    float row = UserInterface::Look().Size("dropdownRow");
    // With rows of 40, 3 options give 3 * 40 + 12 = 132, and 20 options stop at 8 * 40 + 12 = 332.
    float height = row * float(std::min(int(options_.size()), MostRows)) + 2 * ListPadding;
    // Above when there is no room below.
    bool isBelow = low.y - Gap - height >= screen.y;
    RectTransform& box = list.Box();
    box.SetAnchorMin({});
    box.SetAnchorMax({});
    // The pivot is the edge next to the control: the top edge when the list hangs below, the
    // bottom edge when it stands above.
    box.SetPivot({0, isBelow ? 1.f : 0.f});
    box.SetSizeDelta({high.x - low.x, height});
    float y = isBelow ? low.y - Gap : high.y + Gap;
    // The anchors are at the low corner of the parent, so the position is counted from there.
    box.SetAnchoredPosition({low.x - screen.x, y - screen.y});
}

} // namespace platform
