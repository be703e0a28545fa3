#include "platform/ui/TextGraphic.h"

#include "platform/core/scene/Object.h"
#include "platform/ui/TextSigns.h"
#include "platform/ui/UserInterface.h"

#include <cmath>

namespace platform {

namespace {

const zub::Member members[] = {Property<&Graphic::Color, &Graphic::SetColor>("color"),
                               Property<&TextGraphic::Text, &TextGraphic::SetText>("text"),
                               Property<&TextGraphic::Style, &TextGraphic::SetStyle>("style"),
                               Property<&TextGraphic::FontSize, &TextGraphic::SetFontSize>("fontsize")};

// Takes over what the new style says, where the text has nothing of its own.
template <auto... Fields>
void mergeFields(TextStyle& own, const TextStyle& before, const TextStyle& after) {
    ((own.*Fields == before.*Fields ? void(own.*Fields = after.*Fields) : void()), ...);
}

void merge(TextStyle& own, const TextStyle& before, const TextStyle& after) {
    mergeFields<&TextStyle::Family, &TextStyle::BoldFamily, &TextStyle::Size, &TextStyle::Styles,
                &TextStyle::Color, &TextStyle::SmallestSize, &TextStyle::IsBalanced, &TextStyle::LineHeight,
                &TextStyle::Spacing, &TextStyle::OutlineWidth, &TextStyle::OutlineColor, &TextStyle::Shadow,
                &TextStyle::Gradient>(own, before, after);
}

} // namespace

const zub::MemberTable TextGraphic::Members{"TextGraphic", &Graphic::Members, members};

TextGraphic::TextGraphic(bool isRich) {
    writing_.IsRich = isRich;
    writing_.Alignment = {AcrossAlignment::Left, UpAlignment::Middle};
    text_.SetAssets(TextSigns::Of({}));
    SetStyle("body");
}

zub::Member TextGraphic::CopyOfAll() {
    zub::Member member = Operation<&TextGraphic::Refresh>("text settings");
    member.Copy = [](zub::Bindable& to, const zub::Bindable& from) {
        auto& copy = static_cast<TextGraphic&>(to);
        const auto& original = static_cast<const TextGraphic&>(from);
        copy.styleName_ = original.styleName_;
        copy.themeStyle_ = original.themeStyle_;
        copy.SetWriting(original.Writing());
        copy.SetText(original.Text());
        copy.SetSpriteSheet(original.spriteSheet_);
    };
    return member;
}

void TextGraphic::Refresh() {
    TextStyle painted = writing_;
    if (stateColor_) painted.Color = *stateColor_;
    // The opacity is given when the picture is drawn, so that fading costs nothing.
    painted.Color.a = 1;
    if (painted == text_.Style()) return;
    text_.SetStyle(painted);
    measured_.clear();
}

void TextGraphic::SetText(std::string text) {
    if (text == text_.Text()) return;
    text_.SetText(text);
    measured_.clear();
}

void TextGraphic::SetStyle(std::string name) {
    if (name == styleName_) return;
    const TextStyle& themed = UserInterface::Look().Text(name);
    TextStyle style = Writing();
    merge(style, themeStyle_, themed);
    styleName_ = std::move(name);
    themeStyle_ = themed;
    SetWriting(style);
}

void TextGraphic::SetWriting(const TextStyle& style) {
    Graphic::SetColor(style.Color);
    writing_ = style;
    Refresh();
}

void TextGraphic::SetColor(platform::Color color) {
    ChangeWriting([&](TextStyle& style) { style.Color = color; });
}

void TextGraphic::SetFontSize(float size) {
    ChangeWriting([&](TextStyle& style) { style.Size = size; });
}

void TextGraphic::SetAlignment(TextAlignment alignment) {
    ChangeWriting([&](TextStyle& style) { style.Alignment = alignment; });
}

void TextGraphic::SetSpriteSheet(std::string sheet) {
    if (sheet == spriteSheet_) return;
    spriteSheet_ = std::move(sheet);
    text_.SetAssets(TextSigns::Of(spriteSheet_));
    measured_.clear();
}

Vector2 TextGraphic::Corner() const {
    Rect place = Box().LocalRect();
    return {place.x, place.Top()};
}

const TextLayout& TextGraphic::Layout() const {
    text_.SetBox(Box().Size());
    return text_.Layout();
}

Vector2 TextGraphic::SizeAt(float width) const {
    for (const Measured& known : measured_)
        if (known.Width == width) return known.Size;
    // Texts are asked for few widths at a time.
    if (measured_.size() >= 4) measured_.clear();
    TextLayout layout(Text(), text_.Style(), {width, 0}, TextSigns::Of(spriteSheet_));
    measured_.push_back({width, layout.Size()});
    return measured_.back().Size;
}

float TextGraphic::PreferredHeight() const {
    return SizeAt(Writing().IsWrapped ? Box().Size().x : 0).y;
}

std::vector<TextLayout::Character> TextGraphic::Characters() const {
    Vector2 corner = Corner();
    std::vector<TextLayout::Character> characters = Layout().Characters();
    for (TextLayout::Character& character : characters) {
        Rect& box = character.Box;
        box = {corner.x + box.x, corner.y - box.y - box.height, box.width, box.height};
    }
    return characters;
}

std::optional<std::string> TextGraphic::LinkAt(Vector2 screenPoint) const {
    std::optional<Vector2> point = UserInterface::Current().ToLocal(Owner(), screenPoint);
    if (!point) return std::nullopt;
    Vector2 corner = Corner();
    return Layout().LinkAt({point->x - corner.x, corner.y - point->y});
}

LayoutSize TextGraphic::Measure(LayoutAxis axis) const {
    if (Text().empty()) return {};
    // Whole units: a text that gets a hair less than it needs would break its last word off.
    if (axis == LayoutAxis::Width) return {.Preferred = std::ceil(SizeAt(0).x + 0.01f)};
    return {.Preferred = std::ceil(PreferredHeight())};
}

void TextGraphic::ShowState(ControlState state, float seconds) {
    Graphic::ShowState(state, seconds);
    std::string disabled = styleName_ + ".disabled";
    stateColor_.reset();
    if (state == ControlState::Disabled) {
        const Theme& look = UserInterface::Look();
        auto own = look.Texts.find(disabled);
        stateColor_ = own != look.Texts.end() ? own->second.Color : look.Color("text.disabled");
    }
    Refresh();
}

void TextGraphic::Draw(const DrawContext& context) {
    text_.SetBox(Box().Size());
    text_.Draw(context.List, Corner() + Sink(), context.Tint);
}

} // namespace platform
