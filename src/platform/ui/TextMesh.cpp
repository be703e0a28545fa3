#include "platform/ui/TextMesh.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/drawing/RichText.h"

namespace platform {

namespace {

constexpr zub::EnumName overflowNames[] = {{"Overflow", 0}, {"Truncate", 1}, {"Ellipsis", 2}};

} // namespace

std::span<const zub::EnumName> NamesOf(TextOverflow) {
    return overflowNames;
}

const zub::Member TextMesh::members_[] = {
    Property<&TextGraphic::Alignment, &TextGraphic::SetAlignment>("alignment"),
    Property<&TextMesh::Styles, &TextMesh::SetStyles>("fontstyle"),
    Property<&TextMesh::OutlineColor, &TextMesh::SetOutlineColor>("outlinecolor"),
    Property<&TextMesh::OutlineWidth, &TextMesh::SetOutlineWidth>("outlinewidth"),
    Property<&TextMesh::Underlay, &TextMesh::SetUnderlay>("shadow"),
    Property<&TextMesh::UnderlayColor, &TextMesh::SetUnderlayColor>("shadowcolor"),
    Property<&TextMesh::CornerColors, &TextMesh::SetCornerColors>("gradient"),
    Property<&TextMesh::Margins, &TextMesh::SetMargins>("margins"),
    Property<&TextMesh::IsWrapped, &TextMesh::SetWrapped>("wrap"),
    Property<&TextMesh::Overflow, &TextMesh::SetOverflow>("overflow"),
    Property<&TextMesh::Smallest, &TextMesh::SetSmallest>("smallestsize"),
    Property<&TextMesh::LineHeight, &TextMesh::SetLineHeight>("lineheight"),
    Property<&TextMesh::IsBalanced, &TextMesh::SetBalanced>("balanced"),
    Property<&TextMesh::SpriteSheet, &TextMesh::SetSpriteSheet>("spritesheet"),
    CopyOfAll()};
const zub::MemberTable TextMesh::Members{"TextMesh", &TextGraphic::Members, members_};

std::string TextMesh::PlainText() const {
    return RichText::WithoutTags(Text());
}

void TextMesh::SetStyles(TextStyleSet set) {
    ChangeWriting([&](TextStyle& style) { style.Styles = set.Styles; });
}

void TextMesh::SetOutlineColor(platform::Color color) {
    ChangeWriting([&](TextStyle& style) { style.OutlineColor = color; });
}

void TextMesh::SetOutlineWidth(float width) {
    ChangeWriting([&](TextStyle& style) { style.OutlineWidth = width; });
}

Vector4 TextMesh::Underlay() const {
    const std::optional<TextShadow>& shadow = Writing().Shadow;
    return shadow ? Vector4{shadow->Offset.x, shadow->Offset.y, shadow->Spread, shadow->Blur} : Vector4{};
}

void TextMesh::SetUnderlay(Vector4 underlay) {
    ChangeWriting([&](TextStyle& style) {
        if (underlay == Vector4{}) return style.Shadow.reset();
        if (!style.Shadow) style.Shadow.emplace();
        style.Shadow->Offset = {underlay.x, underlay.y};
        style.Shadow->Spread = underlay.z;
        style.Shadow->Blur = underlay.w;
    });
}

platform::Color TextMesh::UnderlayColor() const {
    return Writing().Shadow ? Writing().Shadow->Color : TextShadow().Color;
}

void TextMesh::SetUnderlayColor(platform::Color color) {
    ChangeWriting([&](TextStyle& style) {
        if (style.Shadow) style.Shadow->Color = color;
    });
}

std::string TextMesh::CornerColors() const {
    std::string corners;
    if (Writing().Gradient)
        for (platform::Color color : *Writing().Gradient)
            corners += (corners.empty() ? "" : "+") + color.ToHex();
    return corners;
}

void TextMesh::SetCornerColors(std::string corners) {
    ChangeWriting([&](TextStyle& style) {
        if (corners.empty()) return style.Gradient.reset();
        std::vector<std::string_view> parts = zub::Split(corners, '+');
        if (parts.size() < 4) throw zub::FormatError("A gradient takes four colours");
        style.Gradient.emplace();
        for (std::size_t i = 0; i < 4; ++i) (*style.Gradient)[i] = platform::Color::Parse(parts[i]);
    });
}

void TextMesh::SetMargins(Vector4 margins) {
    ChangeWriting([&](TextStyle& style) { style.Margins = margins; });
}

void TextMesh::SetWrapped(bool isWrapped) {
    ChangeWriting([&](TextStyle& style) { style.IsWrapped = isWrapped; });
}

void TextMesh::SetOverflow(TextOverflow overflow) {
    ChangeWriting([&](TextStyle& style) { style.Overflow = overflow; });
}

void TextMesh::SetSmallest(float size) {
    ChangeWriting([&](TextStyle& style) { style.SmallestSize = size; });
}

void TextMesh::SetLineHeight(float height) {
    ChangeWriting([&](TextStyle& style) { style.LineHeight = height; });
}

void TextMesh::SetBalanced(bool isBalanced) {
    ChangeWriting([&](TextStyle& style) { style.IsBalanced = isBalanced; });
}

} // namespace platform
