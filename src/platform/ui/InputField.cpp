/*
 * Keeps a text in editor_ and shows it through two labels, a blinking caret and a highlight behind
 * the selection. Typed letters, clipboard and editing keys change editor_, and Changed then renews
 * the labels and raises OnValueChanged; keys and pointer that only move the caret leave the text
 * alone. Caret, selection and scrolling are worked out anew in each frame by OnFrame. Positions
 * are byte offsets into the text, and a secret field, whose label holds bullets, translates them
 * with ToShown and FromShown.
 */
#include "platform/ui/InputField.h"

#include "foundation/Unicode.h"
#include "platform/core/scene/Object.h"
#include "platform/drawing/Window.h"
#include "platform/ui/ContentRules.h"
#include "platform/ui/Highlight.h"
#include "platform/ui/Input.h"
#include "platform/ui/Label.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/Panel.h"
#include "platform/ui/RawImage.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// Three bytes long, so in a secret field a position in the shown text is three times the number of
// letters before it.
constexpr std::string_view Bullet = "\xE2\x80\xA2";
constexpr std::string_view CaretSuffix = " Input Caret";
// Half of a blink: the caret is lit for this long and then dark for as long.
constexpr double BlinkSeconds = 0.53;
constexpr float CaretWidth = 2;
constexpr float FocusSeconds = 0.09f;

// Counts the bytes that begin a code point and skips the UTF-8 continuation bytes, whose upper two
// bits are 10. "né" has three bytes and counts as 2.
std::size_t lettersIn(std::string_view text) {
    return std::size_t(
        std::count_if(text.begin(), text.end(), [](char byte) { return (byte & 0xC0) != 0x80; }));
}

} // namespace

// "text" is written by SetTextQuietly, so setting it through this table raises no OnValueChanged.
const zub::Member InputField::members_[] = {
    zub::Field<&InputField::TextLabel>("textlabel"),
    zub::Field<&InputField::Placeholder>("placeholderlabel"),
    zub::Field<&InputField::ContentType>("contenttype"),
    zub::Field<&InputField::IsMultiLine>("multiline"),
    zub::Field<&InputField::IsReadOnly>("readonly"),
    zub::Field<&InputField::CharacterLimit>("characterlimit"),
    zub::Field<&InputField::HasError>("haserror"),
    Property<&InputField::Text, &InputField::SetTextQuietly>("text"),
    Uncopied(Property<&InputField::PlaceholderText, &InputField::SetPlaceholderText>("placeholder")),
    zub::Field<&InputField::OnValueChanged>("onvaluechanged"),
    zub::Field<&InputField::OnSubmit>("onsubmit"),
    zub::Field<&InputField::OnEndEdit>("onendedit")};
const zub::MemberTable InputField::Members{"InputField", &Selectable::Members, members_};

std::string InputField::PlaceholderText() const {
    return Placeholder ? Placeholder->Text() : std::string();
}

void InputField::SetPlaceholderText(std::string text) {
    if (Placeholder) Placeholder->SetText(std::move(text));
}

// Content type, character limit and validators are not asked here; they rule only what comes in
// through Paste. The event carries Text(), as the argument has been moved away by then.
void InputField::SetText(std::string text) {
    if (text == Text()) return;
    SetTextQuietly(std::move(text));
    OnValueChanged.Raise(Text());
}

void InputField::SetTextQuietly(std::string text) {
    editor_.SetText(std::move(text));
    ShowText();
}

void InputField::Activate() {
    Select();
    editor_.SelectAll();
}

// ---- What is seen

bool InputField::IsSecret() const {
    return ContentType == platform::ContentType::Password || ContentType == platform::ContentType::Pin;
}

std::string InputField::ShownText() const {
    if (!IsSecret()) return Text();
    std::string bullets;
    for (std::size_t i = lettersIn(Text()); i > 0; --i) bullets += Bullet;
    return bullets;
}

// In "né1" the position 3, after the é, has two letters before it and becomes 6 among the bullets.
// The position must not lie beyond the end of the text.
std::size_t InputField::ToShown(std::size_t position) const {
    return IsSecret() ? lettersIn(std::string_view(Text()).substr(0, position)) * Bullet.size() : position;
}

// The way back from ToShown: 6 among the bullets means two letters, so After is called twice from
// the start. A position inside a bullet is rounded down to where that bullet begins.
std::size_t InputField::FromShown(std::size_t position) const {
    if (!IsSecret()) return position;
    std::size_t at = 0;
    for (std::size_t i = position / Bullet.size(); i > 0; --i) at = editor_.After(at);
    return at;
}

// The field decides wrapping and vertical alignment and overwrites what the label had. A new value
// of IsMultiLine is seen only when ShowText runs next.
void InputField::SetUp(Label& label) const {
    TextStyle style = label.Writing();
    style.IsWrapped = IsMultiLine;
    style.Alignment.Up = IsMultiLine ? UpAlignment::Top : UpAlignment::Middle;
    label.SetWriting(style);
}

void InputField::ShowText() {
    if (TextLabel) {
        SetUp(*TextLabel);
        TextLabel->SetText(ShownText());
    }
    if (Placeholder) {
        SetUp(*Placeholder);
        // Only an empty text brings the placeholder back; the focus plays no part.
        Placeholder->SetEnabled(Text().empty());
    }
}

// In the label's own space, without the scrolling. The layout counts y downward from the top of
// the box, but a Rect has y at its lower edge and grows upward: with the box's top at 20, a caret
// at 4 with height 16 gets y 0. TextLabel must be set.
Rect InputField::CaretPlace(std::size_t position) const {
    Rect place = TextLabel->Layout().CaretAt(ToShown(position));
    Rect box = TextLabel->Box().LocalRect();
    return {box.x + place.x, box.Top() - place.y - place.height, CaretWidth, place.height};
}

// Gives 0, the start of the text, without a label or when the screen point has no counterpart in
// the label's space.
std::size_t InputField::PositionAt(Vector2 screenPoint) const {
    if (!TextLabel) return 0;
    std::optional<Vector2> point = UserInterface::Current().ToLocal(TextLabel->Owner(), screenPoint);
    if (!point) return 0;
    Rect box = TextLabel->Box().LocalRect();
    return FromShown(TextLabel->Layout().ByteAt({point->x - box.x, box.Top() - point->y}));
}

void InputField::OnWake() {
    // Copies of a living field have these already.
    for (const Handle<Object>& child : Owner().Children())
        if (child->Name().ends_with(CaretSuffix)) caret_ = child->Get<RawImage>();
    if (!caret_) {
        caret_ = Object::Make(Owner().Name() + std::string(CaretSuffix), Owner())->Add<RawImage>();
        caret_->SetColor(UserInterface::Look().Color("focus"));
        caret_->BlocksPointer = false;
        // Layout::IsIgnored is true for the caret from here on, so a layout that asks it gives the
        // caret no room among the field's children.
        caret_->Owner().Add<LayoutElement>()->IsIgnored = true;
    }
    if (!TextLabel) return;
    // The label needs a parent: the highlight becomes the label's sibling, not its child, and so
    // does not move when the label is scrolled.
    Handle<Object> viewport = TextLabel->Owner().Parent();
    selection_ = viewport->InChildren<Highlight>(Search::All);
    if (selection_) return;
    Handle<Object> below = Object::Make("Selection", viewport);
    below->Box().FillParent();
    // First among the siblings, so that it is drawn behind the text.
    below->SetSiblingIndex(0);
    selection_ = below->Add<Highlight>();
    selection_->SetColor(UserInterface::Look().Color("night.mist"));
    selection_->BlocksPointer = false;
}

// ContentType and IsMultiLine are plain fields, and setting them does not touch the labels; this
// brings the labels in line with them.
void InputField::OnEnabled() {
    Selectable::OnEnabled();
    ShowText();
}

void InputField::OnFrame() {
    Selectable::OnFrame();
    if (!TextLabel) return;
    // A field that was renamed takes its caret along.
    std::string_view caretName = caret_->Owner().Name();
    // Compares only what stands before the suffix, so the full name is put together just when the
    // field's name has changed.
    if (caretName.substr(0, caretName.size() - CaretSuffix.size()) != Owner().Name())
        caret_->Owner().SetName(Owner().Name() + std::string(CaretSuffix));
    if (Handle<Panel> panel = Owner().Get<Panel>()) {
        // An error outranks the focus: a selected field with HasError looks like "field.error".
        const char* look = HasError ? "field.error" : IsSelected() ? "field.focused" : "field";
        if (panel->Look() != look) panel->ChangeLook(look, FocusSeconds);
    }
    // Has to come first, as it moves the label and sets scroll_, from which the selection and the
    // caret get their places.
    KeepCaretInSight();
    ShowSelection();
    ShowCaret();
}

// Scrolls by the least that brings the caret into the label's box. Without the focus the text goes
// back to its start.
void InputField::KeepCaretInSight() {
    RectTransform& box = TextLabel->Box();
    Vector2 seen = box.Size();
    if (!IsSelected()) {
        scroll_ = {};
    } else {
        Rect caret = CaretPlace(editor_.Caret());
        Rect whole = box.LocalRect();
        // Both are distances from the upper left corner of the box, top counted downward, as
        // scroll_ is.
        float x = caret.x - whole.x, top = whole.Top() - caret.Top();
        Vector2 size = TextLabel->Layout().Size();
        // With a room of 100 and a caret from 150 to 152, a scroll of 0 becomes 52; when the caret
        // then goes back to 20, the scroll becomes 20. The second step takes scroll back after
        // text was erased, so that no empty room stays behind its end.
        auto follow = [](float& scroll, float from, float to, float room, float length) {
            scroll = std::clamp(scroll, std::max(0.f, to - room), std::max(0.f, from));
            scroll = std::min(scroll, std::max(0.f, length - room));
        };
        if (IsMultiLine)
            follow(scroll_.y, top, top + caret.height, seen.y, size.y);
        else
            follow(scroll_.x, x, x + CaretWidth, seen.x, size.x + CaretWidth);
    }
    // Scrolling to the right moves the label left, and scrolling down moves it up, hence the
    // different signs.
    Vector2 place{-scroll_.x, scroll_.y};
    if (box.AnchoredPosition() != place) box.SetAnchoredPosition(place);
}

// Builds at most three rectangles: one from the beginning of the selection to the right edge, one
// over the full lines between, and one from the left edge to its end. A selection within one line
// needs a single one.
void InputField::ShowSelection() {
    if (!selection_) return;
    selection_->Places.clear();
    if (!IsSelected() || !editor_.HasSelection()) return;
    Rect from = CaretPlace(editor_.SelectionBegin()), to = CaretPlace(editor_.SelectionEnd());
    Rect box = TextLabel->Box().LocalRect();
    // The label moves against the object that shows the selection.
    Vector2 offset{-scroll_.x, scroll_.y};
    auto add = [&](float left, float right, float bottom, float top) {
        selection_->Places.push_back({left + offset.x, bottom + offset.y, right - left, top - bottom});
    };
    if (std::abs(from.y - to.y) < 1) return add(from.x, to.x, from.y, from.Top());
    add(from.x, box.Right(), from.y, from.Top());
    if (from.y - to.Top() > 1) add(box.x, box.Right(), to.Top(), from.y);
    add(box.x, to.x, to.y, to.Top());
}

// Typing, clicks and keys that move the caret reset blinkStart_, so the caret is lit right after
// them. At 0.3 seconds it is lit, at 0.8 dark, and at 1.2, which is 0.14 into the next blink, lit
// again.
void InputField::ShowCaret() {
    double time = zub::Clock::Current().RealTime() - blinkStart_;
    bool isLit = std::fmod(time, 2 * BlinkSeconds) < BlinkSeconds;
    bool isSeen = IsSelected() && isLit && !IsReadOnly && IsInteractable();
    if (caret_->IsEnabled() != isSeen) caret_->SetEnabled(isSeen);
    if (!isSeen) return;
    Rect place = CaretPlace(editor_.Caret());
    // The caret is a child of the field, so its place goes from the label's space through the
    // world into the field's. The label's place already contains the scrolling, and no offset is
    // added as in ShowSelection.
    Vector3 middle = Place().ToLocal(TextLabel->Place().ToWorld(place.Center()));
    RectTransform& box = caret_->Box();
    if (box.SizeDelta() != place.Size()) box.SetSizeDelta(place.Size());
    if (!IsNear(caret_->Place().LocalPosition(), middle, 0.01f)) caret_->Place().SetLocalPosition(middle);
}

// ---- Pointer

void InputField::OnPointerDown(PointerRecord& record) {
    // Comes before MoveTo: if it brings the focus, OnSelect selects the whole text, and the click
    // must still set the caret afterwards.
    Selectable::OnPointerDown(record);
    if (record.Button != PointerButton::Left || !IsInteractable()) return;
    editor_.MoveTo(PositionAt(record.Position), Input::Current().IsShiftHeld());
    blinkStart_ = zub::Clock::Current().RealTime();
}

void InputField::OnPointerClick(PointerRecord& record) {
    if (record.ClickCount == 2) editor_.SelectWordAt(PositionAt(record.Position));
    if (record.ClickCount == 3) editor_.SelectAll();
}

// Stretches the selection from where OnPointerDown put the caret.
void InputField::OnDrag(PointerRecord& record) {
    if (IsSelected() && record.Button == PointerButton::Left)
        editor_.MoveTo(PositionAt(record.Position), true);
}

void InputField::OnSelect() {
    Selectable::OnSelect();
    editor_.SelectAll();
    blinkStart_ = zub::Clock::Current().RealTime();
}

void InputField::OnDeselect() {
    Selectable::OnDeselect();
    // Moving the caret to where it stands drops the selection.
    editor_.MoveTo(editor_.Caret());
    // Raised whenever the focus goes, also when the text is what it was before.
    OnEndEdit.Raise(Text());
}

// ---- Keys

void InputField::OnTyped(const std::string& letters) {
    if (!IsReadOnly && IsInteractable()) Paste(letters);
}

// Takes the letters one by one, each checked against the text as the ones before have left it.
// With a limit of 5 and "hello" selected, pasting "abcdefg" gives "abcde".
void InputField::Paste(const std::string& letters) {
    TextEditor before = editor_;
    // The selected text goes first, so that neither the limit nor the validators count it.
    if (editor_.HasSelection()) editor_.Insert({});
    bool isAccepted = false;
    for (char32_t letter : zub::ToLetters(letters)) {
        bool isBreak = letter == '\n' || letter == '\r';
        // Skips just the break: "a\nb" becomes "ab" in a field of one line.
        if (isBreak && !IsMultiLine) continue;
        if (CharacterLimit > 0 && int(lettersIn(Text())) >= CharacterLimit) break;
        // Counted anew for each letter, as every Insert changes the text before the caret; in
        // letters, while Caret() is in bytes.
        int index = int(lettersIn(std::string_view(Text()).substr(0, editor_.Caret())));
        char32_t taken = AcceptedLetter(ContentType, Text(), index, letter);
        if (!taken) continue;
        // Each validator is given this letter, not the answer of the one before it.
        char32_t typed = taken;
        for (const Validator& validator : Validators) taken = validator(Text(), index, typed);
        if (!taken) continue;
        std::string bytes;
        zub::AppendUtf8(bytes, taken);
        editor_.Insert(bytes);
        isAccepted = true;
    }
    // A letter that does not fit must not cost the player the selected text.
    if (!isAccepted)
        editor_ = before;
    else
        Changed();
}

void InputField::Changed() {
    // Before the event, so that listeners find the label already showing the new text.
    ShowText();
    blinkStart_ = zub::Clock::Current().RealTime();
    OnValueChanged.Raise(Text());
}

// Tells whether the field has used the key. Clipboard commands are tried first, then moves,
// Return, and last the keys that erase. Space counts as used although its letter comes through
// OnTyped.
bool InputField::OnKey(const InputEvent& key) {
    if (!IsInteractable()) return false;
    const Input& keys = Input::Current();
    if (keys.IsCommandHeld() && UseClipboard(key.Key)) return true;
    if (MoveByKey(key)) {
        blinkStart_ = zub::Clock::Current().RealTime();
        return true;
    }
    if (key.Key == Key::Return || key.Key == Key::KeypadEnter) {
        // Where the scene has no use of its own for it, it is for the main button of the form.
        const bool isHeard = IsMultiLine || OnSubmit.WiredCount() > 0;
        if (!IsMultiLine)
            OnSubmit.Raise(Text());
        else if (!IsReadOnly)
            Paste("\n");
        return isHeard;
    }
    if (!IsReadOnly && EditByKey(key)) return true;
    // Letters arrive as text; arrows up and down leave a field of one line.
    return key.Key == Key::Space;
}

// Aims at the middle of the wanted line. From a caret at 40 with height 20, one line down is 70,
// the middle of 60 to 80, and one line up is 30. Above the first line y is negative and the text's
// start is taken.
std::size_t InputField::LineAway(int lines) const {
    Rect caret = TextLabel->Layout().CaretAt(ToShown(editor_.Caret()));
    float y = caret.y + caret.height * (float(lines) + 0.5f);
    if (y < 0) return 0;
    return FromShown(TextLabel->Layout().ByteAt({caret.x, y}));
}

bool InputField::MoveByKey(const InputEvent& key) {
    const Input& keys = Input::Current();
    // Secret text is passed letter by letter even with Ctrl, as jumps by word would betray where
    // its words end.
    bool isByWord = keys.IsControlHeld() && !IsSecret(), grows = keys.IsShiftHeld();
    std::size_t at = editor_.Caret();
    // Without Shift an arrow first leaves the selection, at the side to which it points.
    bool leaves = editor_.HasSelection() && !grows;
    switch (key.Key) {
    case Key::Left:
        // Leaving the selection comes before jumping by word: Ctrl+Left with "cde" selected in
        // "abcdef" goes to 2, not to the word's start.
        editor_.MoveTo(leaves     ? editor_.SelectionBegin()
                       : isByWord ? editor_.WordBefore(at)
                                  : editor_.Before(at),
                       grows);
        return true;
    case Key::Right:
        editor_.MoveTo(leaves     ? editor_.SelectionEnd()
                       : isByWord ? editor_.WordAfter(at)
                                  : editor_.After(at),
                       grows);
        return true;
    case Key::Home:
        // The start of the whole text, also in a field of several lines; End likewise goes to the
        // very end.
        editor_.MoveTo(0, grows);
        return true;
    case Key::End:
        editor_.MoveTo(Text().size(), grows);
        return true;
    case Key::Up:
    case Key::Down:
        if (!IsMultiLine || !TextLabel) return false;
        editor_.MoveTo(LineAway(key.Key == Key::Up ? -1 : 1), grows);
        return true;
    default:
        return false;
    }
}

bool InputField::EditByKey(const InputEvent& key) {
    bool isByWord = Input::Current().IsControlHeld() && !IsSecret();
    std::size_t at = editor_.Caret();
    if (key.Key == Key::Backspace)
        editor_.EraseTo(isByWord ? editor_.WordBefore(at) : editor_.Before(at));
    else if (key.Key == Key::Delete)
        editor_.EraseTo(isByWord ? editor_.WordAfter(at) : editor_.After(at));
    else
        return false;
    Changed();
    return true;
}

// The four commands count as used even when they are refused, such as copying without a selection,
// so OnKey does not try them as anything else.
bool InputField::UseClipboard(Key key) {
    platform::Window& window = UserInterface::Current().Window();
    // What is shown as bullets can be neither copied nor cut, though text can be pasted over it.
    bool canCopy = editor_.HasSelection() && !IsSecret();
    // A letter key has the code of its small letter as its value.
    switch (int(key)) {
    case 'a':
        editor_.SelectAll();
        return true;
    case 'c':
        if (canCopy) window.WriteClipboard(editor_.Selection());
        return true;
    case 'x':
        // A field for reading only lets its text be copied, but not cut.
        if (!canCopy || IsReadOnly) return true;
        window.WriteClipboard(editor_.Selection());
        editor_.Insert({});
        Changed();
        return true;
    case 'v':
        if (!IsReadOnly) Paste(window.ReadClipboard());
        return true;
    default:
        return false;
    }
}

} // namespace platform
