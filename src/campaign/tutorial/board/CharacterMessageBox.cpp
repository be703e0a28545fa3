/*
 * Writes a speech letter by letter into a box that is fitted to the whole text beforehand. Say
 * stores the text and the answer, fits the box and starts the typing routine. The routine ends in
 * Finish, as does a click that cuts it short, so both ways leave the same state. After that the
 * screen-wide button stays active only if there is an answer to call.
 */
#include "campaign/tutorial/board/CharacterMessageBox.h"

#include "foundation/Clock.h"
#include "foundation/Unicode.h"
#include "platform/ui/Button.h"
#include "platform/ui/Focus.h"
#include "platform/ui/Input.h"
#include "platform/ui/TextMesh.h"
#include "platform/ui/UserInterface.h"

#include <algorithm>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

using This = CharacterMessageBox;

constexpr const char* Hidden = "<alpha=#00>";

// Short speeches are written large.
constexpr float LargeLetters = 30, SmallLetters = 24, LargeWidth = 452, SmallWidth = 540;
// Around the text; and the sheet is at least so high.
constexpr float Padding = 28, LeastHeight = 97;
constexpr int MostLargeLines = 2;
constexpr float BesideSheet = 150, TeacherHeight = 132;

const zub::Member members[] = {
    Required(Field<&This::label>("label")), Required(Field<&This::boxTransform>("boxTransform")),
    Required(Field<&This::sheet>("sheet")), Required(Field<&This::button>("button")),
    Required(Field<&This::more>("more")),   Field<&This::symbolAnimationTime>("symbolAnimationTime"),
};

// The bytes behind each letter that is seen: tags are no letters.
std::vector<std::size_t> endsOfLetters(const std::string& text) {
    // Each entry is a place where the text can be cut without splitting a tag or a character of
    // several bytes. For "a<b>é" the ends are 1 and 6: the tag is skipped, and the last letter
    // takes two bytes.
    std::vector<std::size_t> ends;
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t tagEnd = text[at] == '<' ? text.find('>', at) : text.npos;
        // A '<' with no '>' after it is no tag and counts as a letter.
        if (tagEnd != text.npos) {
            at = tagEnd + 1;
            continue;
        }
        zub::NextCodePoint(text, at);
        ends.push_back(at);
    }
    return ends;
}

// A control that takes the same keys.
bool hasOtherFocus() {
    const Handle<Object> selected = UserInterface::Current().Focus().Selected();
    return selected && selected->IsActive();
}

} // namespace

const zub::MemberTable This::Members{"CharacterMessageBox", &Component::Members, members};

void This::OnWake() {
    button->OnClick.Add(*this, [this] { Click(); });
}

// Enter and the blank bar do what a click does, unless a control has the focus.
void This::OnFrame() {
    // Keys are heeded only while the button is active, so a finished speech without an answer
    // leaves them alone.
    const Input& keys = Input::KeysFor(Owner());
    const bool isPressed =
        std::ranges::any_of(std::initializer_list<Key>{Key::Return, Key::KeypadEnter, Key::Space},
                            [&keys](Key key) { return keys.WentDown(key); });
    if (isPressed && button->Owner().IsActive() && !hasOtherFocus()) Click();
}

void This::Say(const std::string& text, std::function<void()> onClick) {
    // An older speech must stop first, or its routine would go on writing its own text into the
    // label.
    StopRoutine(typing_);
    text_ = text;
    onClick_ = std::move(onClick);
    boxTransform->SetActive(true);
    more->SetActive(false);
    // Measured with the full text before typing starts, so the box keeps its size while letters
    // appear.
    FitBox(text);
    button->Owner().SetActive(true);
    typing_ = StartRoutine(Type(text));
}

void This::FitBox(const std::string& text) {
    label->SetText(text);
    label->SetFontSize(LargeLetters);
    float width = LargeWidth;
    // The half line is slack for measuring: two lines stay large, a third one switches to small
    // letters and the wider sheet. The limit is 2.5 * 30 = 75 times the line height, at a text
    // width of 452 - 56 = 396.
    if (label->SizeAt(width - 2 * Padding).y >
        (MostLargeLines + 0.5f) * LargeLetters * label->Writing().LineHeight) {
        label->SetFontSize(SmallLetters);
        width = SmallWidth;
    }
    const float height = std::max(LeastHeight, label->SizeAt(width - 2 * Padding).y + Padding * 1.4f);
    sheet->Box().SetSize({width, height});
    boxTransform->Box().SetSize({BesideSheet + width, std::max(height, TeacherHeight)});
}

zub::Routine This::Type(std::string text) {
    const std::vector<std::size_t> ends = endsOfLetters(text);
    const double begin = zub::Clock::Current().Time();
    for (;;) {
        const double seconds = zub::Clock::Current().Time() - begin;
        // Counted from the clock and not from frames, so slow frames show several letters at once:
        // after 0.1 s at 0.014 s each, 7 are seen.
        const auto shown = static_cast<std::size_t>(seconds / symbolAnimationTime);
        if (shown >= ends.size()) break;
        // The rest is there, but not seen: so lines stay as they are.
        const std::size_t end = shown == 0 ? 0 : ends[shown - 1];
        label->SetText(text.substr(0, end) + Hidden + text.substr(end));
        co_await zub::NextFrame();
    }
    Finish();
}

void This::Finish() {
    label->SetText(text_);
    more->SetActive(onClick_ != nullptr);
    button->Owner().SetActive(onClick_ != nullptr);
}

void This::Click() {
    // The click that ends the typing never answers, even if an answer is waiting.
    if (IsSpeaking()) {
        StopRoutine(typing_);
        return Finish();
    }
    // It may say something else then.
    if (const auto answer = onClick_) answer();
}

void This::RemoveClickAction() {
    onClick_ = nullptr;
    // During typing nothing more is needed, as Finish will find no answer at the end. A speech
    // already written out must have its button and its sign taken away here.
    if (boxTransform->IsActiveSelf() && !IsSpeaking()) Finish();
}

void This::Hide() {
    StopRoutine(typing_);
    onClick_ = nullptr;
    boxTransform->SetActive(false);
    button->Owner().SetActive(false);
}

} // namespace quelt
