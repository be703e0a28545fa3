#pragma once

#include "platform/drawing/TextPicture.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/LayoutSource.h"
#include "platform/ui/WidgetValues.h"

#include <optional>
#include <string>
#include <vector>

namespace platform {

// What plain and rich labels share: a text in the rectangle of its object. The way it is written comes from
// the theme; what is set here goes before that.
class TextGraphic : public Graphic, public LayoutSource {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    const std::string& Text() const { return text_.Text(); }
    void SetText(std::string text);

    // The name of a text of the theme, such as "heading".
    const std::string& Style() const { return styleName_; }
    void SetStyle(std::string name);
    // The result of both, and the way to change anything about it.
    const TextStyle& Writing() const { return writing_; }
    void SetWriting(const TextStyle& style);

    void SetColor(platform::Color color) override;
    float FontSize() const { return Writing().Size; }
    void SetFontSize(float size);
    TextAlignment Alignment() const { return Writing().Alignment; }
    void SetAlignment(TextAlignment alignment);

    // Everything about the text as it now stands in its box. Points are measured as TextLayout tells.
    const TextLayout& Layout() const;
    int LineCount() const { return Layout().LineCount(); }
    bool IsTruncated() const { return Layout().IsTruncated(); }
    // What it takes at this width, margins included; 0 sets no limit.
    Vector2 SizeAt(float width) const;
    float PreferredHeight() const;
    // The laid-out letters, each with its place in the object's own space.
    std::vector<TextLayout::Character> Characters() const;
    // The id of the link under a point of the screen.
    std::optional<std::string> LinkAt(Vector2 screenPoint) const;

    LayoutSize Measure(LayoutAxis axis) const override;
    void ShowState(ControlState state, float seconds) override;
    void Draw(const DrawContext& context) override;

protected:
    explicit TextGraphic(bool isRich);
    // A row for the member tables: copies everything about the text at once.
    static zub::Member CopyOfAll();
    template <class Change>
    void ChangeWriting(Change change) {
        TextStyle style = Writing();
        change(style);
        SetWriting(style);
    }

    // Of the sheet in which sprites without a sheet are found.
    std::string SpriteSheet() const { return spriteSheet_; }
    void SetSpriteSheet(std::string sheet);

private:
    struct Measured {
        float Width;
        Vector2 Size;
    };

    platform::Color BaseTint() const override { return White.WithAlpha(writing_.Color.a); }
    // Hands the way of writing on to the picture.
    void Refresh();
    // The upper left corner of the box.
    Vector2 Corner() const;

    mutable TextPicture text_;
    TextStyle writing_;
    std::string styleName_;
    // As the theme has it: what differs from it was set here.
    TextStyle themeStyle_;
    std::string spriteSheet_;
    std::optional<platform::Color> stateColor_;
    mutable std::vector<Measured> measured_;
};

} // namespace platform
