#pragma once

#include "platform/ui/TextGraphic.h"

namespace platform {

// A rich text: tags for colours, sizes, links and small pictures are obeyed. Put foreign names and messages
// through RichText::Escape first.
class TextMesh : public TextGraphic {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    TextMesh() : TextGraphic(true) {}

    // The letters without tags and small pictures.
    std::string PlainText() const;

private:
    TextStyleSet Styles() const { return {Writing().Styles}; }
    void SetStyles(TextStyleSet set);
    platform::Color OutlineColor() const { return Writing().OutlineColor; }
    void SetOutlineColor(platform::Color color);
    float OutlineWidth() const { return Writing().OutlineWidth; }
    void SetOutlineWidth(float width);
    // Offset x and y, how much fatter, how soft.
    Vector4 Underlay() const;
    void SetUnderlay(Vector4 underlay);
    platform::Color UnderlayColor() const;
    void SetUnderlayColor(platform::Color color);
    // The corners: upper left, upper right, lower left, lower right, joined by "+"; empty for none.
    std::string CornerColors() const;
    void SetCornerColors(std::string corners);
    Vector4 Margins() const { return Writing().Margins; }
    void SetMargins(Vector4 margins);
    bool IsWrapped() const { return Writing().IsWrapped; }
    void SetWrapped(bool isWrapped);
    TextOverflow Overflow() const { return Writing().Overflow; }
    void SetOverflow(TextOverflow overflow);
    float Smallest() const { return Writing().SmallestSize; }
    void SetSmallest(float size);
    float LineHeight() const { return Writing().LineHeight; }
    void SetLineHeight(float height);
    bool IsBalanced() const { return Writing().IsBalanced; }
    void SetBalanced(bool isBalanced);
    static const zub::Member members_[];
};

std::span<const zub::EnumName> NamesOf(TextOverflow);

} // namespace platform
