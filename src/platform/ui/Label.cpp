/*
 * Offers the writing style of a text as single values that can be read and set by name. It keeps
 * no state of its own: getters work their value out from Writing() or Alignment(), and setters
 * change the style in place, so a style set as a whole shows up here too. Several values share one
 * part of the style, so setting one can affect another, as with the shadow and its color.
 */
#include "platform/ui/Label.h"

namespace platform {

const zub::Member Label::members_[] = {
    Property<&Label::Placing, &Label::SetPlacing>("alignment"),
    Property<&Label::FontStyle, &Label::SetFontStyle>("fontstyle"),
    Property<&Label::AcrossOverflow, &Label::SetAcrossOverflow>("horizontaloverflow"),
    Property<&Label::UpOverflow, &Label::SetUpOverflow>("verticaloverflow"),
    Property<&Label::BestFit, &Label::SetBestFit>("bestfit"),
    Property<&Label::Shadow, &Label::SetShadow>("shadow"),
    Property<&Label::ShadowColor, &Label::SetShadowColor>("shadowcolor"),
    CopyOfAll()};
const zub::MemberTable Label::Members{"Label", &TextGraphic::Members, members_};

namespace {

// The index here is the column of an Anchor, as the index in rows is its row; Placing and
// SetPlacing both depend on the order.
constexpr AcrossAlignment columns[] = {AcrossAlignment::Left, AcrossAlignment::Center,
                                       AcrossAlignment::Right};
constexpr UpAlignment rows[] = {UpAlignment::Top, UpAlignment::Middle, UpAlignment::Bottom};

} // namespace

// Anchors count row by row from the upper left: middle row and right column give 1 * 3 + 2 = 5. An
// alignment that is neither first nor last in its list counts as the middle one.
Anchor Label::Placing() const {
    TextAlignment alignment = Alignment();
    int column = alignment.Across == columns[0] ? 0 : alignment.Across == columns[2] ? 2 : 1;
    int row = alignment.Up == rows[0] ? 0 : alignment.Up == rows[2] ? 2 : 1;
    return Anchor(row * 3 + column);
}

// The reverse of Placing: 5 % 3 is 2, the right column, and 5 / 3 is 1, the middle row.
void Label::SetPlacing(Anchor anchor) {
    SetAlignment({columns[int(anchor) % 3], rows[int(anchor) / 3]});
}

// Other bits in Styles are masked out, as FontStyle knows only bold and italic.
platform::FontStyle Label::FontStyle() const {
    return platform::FontStyle(Writing().Styles & (BoldText | ItalicText));
}

void Label::SetFontStyle(platform::FontStyle style) {
    // The numbers are the same.
    ChangeWriting([&](TextStyle& writing) { writing.Styles = unsigned(style); });
}

// x is the smallest and y the largest size. A SmallestSize of 0 means that the size is fixed.
Vector2 Label::BestFit() const {
    return Writing().SmallestSize > 0 ? Vector2{Writing().SmallestSize, Writing().Size} : Vector2{};
}

void Label::SetBestFit(Vector2 range) {
    ChangeWriting([&](TextStyle& style) {
        style.SmallestSize = range.x;
        // Turning it off with 0,0 keeps the current size: after 10,24 the text stays at 24.
        if (range.y > 0) style.Size = range.y;
    });
}

HorizontalOverflow Label::AcrossOverflow() const {
    return Writing().IsWrapped ? HorizontalOverflow::Wrap : HorizontalOverflow::Overflow;
}

void Label::SetAcrossOverflow(HorizontalOverflow overflow) {
    ChangeWriting([&](TextStyle& style) { style.IsWrapped = overflow == HorizontalOverflow::Wrap; });
}

// Whatever is not Shown reads as Truncate.
VerticalOverflow Label::UpOverflow() const {
    return Writing().Overflow == TextOverflow::Shown ? VerticalOverflow::Overflow
                                                     : VerticalOverflow::Truncate;
}

void Label::SetUpOverflow(VerticalOverflow overflow) {
    ChangeWriting([&](TextStyle& style) {
        style.Overflow = overflow == VerticalOverflow::Overflow ? TextOverflow::Shown : TextOverflow::CutOff;
    });
}

Vector2 Label::Shadow() const {
    return Writing().Shadow ? Writing().Shadow->Offset : Vector2{};
}

void Label::SetShadow(Vector2 distance) {
    ChangeWriting([&](TextStyle& style) {
        // No distance means no shadow, and its color goes with it. A shadow made later starts with
        // the default color, while moving an existing one keeps its color.
        if (distance == Vector2{}) return style.Shadow.reset();
        if (!style.Shadow) style.Shadow.emplace();
        style.Shadow->Offset = distance;
    });
}

platform::Color Label::ShadowColor() const {
    return Writing().Shadow ? Writing().Shadow->Color : TextShadow().Color;
}

// Without a shadow the color is dropped, so the distance has to be set first.
void Label::SetShadowColor(platform::Color color) {
    ChangeWriting([&](TextStyle& style) {
        if (style.Shadow) style.Shadow->Color = color;
    });
}

} // namespace platform
