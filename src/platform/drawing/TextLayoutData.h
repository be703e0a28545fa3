#pragma once

#include "platform/drawing/TextLayout.h"

#include <pango/pangocairo.h>
#include <span>

namespace platform {

// What TextLayout.cpp sets and TextDrawing.cpp paints.

template <class T, auto Free>
struct Deleter {
    void operator()(T* pointer) const { Free(pointer); }
};
using LayoutPtr = std::unique_ptr<PangoLayout, Deleter<void, g_object_unref>>;

inline float units(int pango) {
    return float(pango) / PANGO_SCALE;
}

// Sprites are drawn by Pango's call; it hands this back.
struct PlacedSprite {
    std::optional<TextSprite> Sprite;
    float Size;
    float Alpha;
};

class AttributeList;

struct TextLayout::Data {
    struct Line {
        // Keeps the line alive.
        std::shared_ptr<PangoLayout> Owner;
        PangoLayoutLine* Glyphs;
        // Bytes of the whole text; Base is where the text of Owner begins in it.
        std::size_t Base;
        std::size_t Begin;
        std::size_t End;
        // Where the line begins and on which height its letters stand.
        float X = 0;
        float Baseline = 0;
        float Width = 0;
        float Ascent = 0;
        float Descent = 0;
        // What is drawn, measured from the beginning of the line on the baseline.
        Rect Ink;

        float Top() const { return Baseline - Ascent; }
        float Bottom() const { return Baseline + Descent; }
        int Local(std::size_t byte) const { return int(byte - Base); }
    };

    RichText Text;
    TextStyle Style;
    // The box without its margins; 0 for no limit.
    Vector2 Room;
    Vector2 Box;
    const TextAssets* Assets;
    std::vector<std::unique_ptr<PlacedSprite>> Sprites;
    std::vector<Line> Lines;
    bool IsTruncated = false;
    // From the first line's top to the last one's bottom, leading included.
    float Height = 0;
    float Width = 0;

    void SetUp();
    void FitSize();
    void Balance();
    void SetLines(float width);
    void LimitLines();
    void EndWithEllipsis();
    void PlaceLines();
    void PlaceAcross(Line& line) const;
    float StartY() const;

    LayoutPtr Typeset(std::size_t begin, std::size_t end, std::string_view more, float width,
                      bool breaksWords);
    void AddMarks(AttributeList& attributes, const RichText::Run& run, std::size_t begin,
                  std::size_t end) const;
    void AddSprites(AttributeList& attributes, std::size_t begin, std::size_t end);
    Line MakeLine(const std::shared_ptr<PangoLayout>& owner, PangoLayoutLine* glyphs, std::size_t base) const;

    const TextMarks& MarksAt(std::size_t byte) const;
    float SizeOf(const TextMarks& marks) const;
    float AlphaOf(const TextMarks& marks) const;
    Color ColorOf(const TextMarks& marks) const;
    const Line* LineAt(std::size_t byte) const;
    const Line* LineAtHeight(float y) const;

    using LineSpan = std::span<const Line>;

    LineSpan LinesOf(LineRange range) const;
    // What is drawn of these lines, with outline and shadow.
    Rect Ink(LineSpan lines) const;
    void DrawShadow(cairo_t* cairo, LineSpan lines) const;
    void DrawOutline(cairo_t* cairo, LineSpan lines, float width, std::optional<Color> color) const;
    // Shadow and outline.
    void DrawGround(cairo_t* cairo, LineSpan lines) const;
    // Lines stand on every so many pixels.
    void DrawLetters(cairo_t* cairo, LineSpan lines, int step = 1) const;
    void DrawGradient(cairo_t* cairo, const Line& line) const;
};

} // namespace platform
