#pragma once

#include "platform/drawing/DrawList.h"
#include "platform/drawing/TextLayout.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace platform {

// A text on the screen. It is set into lines and drawn only when something about it has changed, and always
// as sharp as the screen can show it; in all other frames it is one textured rectangle. A long text is one
// for each line that can be seen, and typing in it only draws the lines that change.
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
    struct Piece {
        TextLayout::LineRange Lines;
        // Null when there is nothing to see, or when it is not painted.
        TexturePtr Texture;
        // Where the texture lies in the box, y pointing down.
        Rect Place;
        bool IsPainted = false;
    };

    void Forget();
    bool IsInSight(const DrawList& list, Vector2 corner) const;
    // Makes the pieces of the present layout, and keeps what is already painted of them.
    void Cut();
    void TakeOver(Piece& piece, std::span<const Piece> former) const;
    void DrawPiece(Piece& piece, DrawList& list, Vector2 corner, const Tint& tint);

    std::string text_;
    TextStyle style_;
    Vector2 box_;
    const TextAssets* assets_ = nullptr;
    mutable std::shared_ptr<const TextLayout> layout_;
    std::vector<Piece> pieces_;
    // From which the pieces were made.
    std::shared_ptr<const TextLayout> cutLayout_;
    // Pixels for each unit: as painted, and as asked for in the last frame.
    float scale_ = 0;
    float askedScale_ = 0;
};

} // namespace platform
