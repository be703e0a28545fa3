#pragma once

#include "platform/drawing/DrawList.h"
#include "platform/drawing/TextLayout.h"

#include <optional>
#include <string>

namespace platform {

// A text on the screen. It is set into lines and drawn only when something about it has changed, and always
// as sharp as the screen can show it; in all other frames it is one textured rectangle.
class TextPicture {
public:
    // Each of these does nothing when all stays as it was.
    void SetText(const std::string& text);
    void SetStyle(const TextStyle& style);
    // The box that the text stands in; a width or height of 0 sets no limit.
    void SetBox(Vector2 size);
    // They must live as long as this text. Call it again when their pictures have changed.
    void SetAssets(const TextAssets* assets);

    const std::string& Text() const { return text_; }
    const TextStyle& Style() const { return style_; }
    // All measures, for boxes, links and typing.
    const TextLayout& Layout() const;

    // `corner` is the upper left corner of the box in the current space of the list, whose y points up.
    void Draw(DrawList& list, Vector2 corner, const Tint& tint = {});

private:
    void Forget();
    bool IsInSight(const DrawList& list, Vector2 corner) const;
    void Paint(float scale, bool isFlat);

    std::string text_;
    TextStyle style_;
    Vector2 box_;
    const TextAssets* assets_ = nullptr;
    mutable std::optional<TextLayout> layout_;
    TexturePtr texture_;
    // Where the texture lies in the box, y pointing down.
    Rect place_;
    // Pixels for each unit: as painted, and as asked for in the last frame.
    float scale_ = 0;
    float askedScale_ = 0;
};

} // namespace platform
