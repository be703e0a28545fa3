#pragma once

#include "platform/drawing/RichText.h"
#include "platform/drawing/TextStyle.h"

#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

typedef struct _cairo cairo_t;

namespace platform {

class Picture;

// A small picture that stands in a line of text. Lengths are multiples of the size of the text.
struct TextSprite {
    float Width = 1;
    float Height = 1;
    // How far it reaches below the line on which the letters stand.
    float Drop = 0.16f;
    // Painted in the colour of the text instead of its own.
    bool TakesColor = false;
    // Gives the picture, best at this height in pixels. May give null.
    std::function<std::shared_ptr<const Picture>(int pixelHeight)> Paint;
};

// A look that tags can call by name.
struct TextMaterial {
    // Empty and null keep what the text has.
    std::string Family;
    std::optional<platform::Color> Color;
};

// Where texts find what their tags name.
class TextAssets {
public:
    virtual ~TextAssets() = default;
    // Null when there is none: then a hollow box shows where it would be.
    virtual std::optional<TextSprite> FindSprite(const SpriteMark& mark) const = 0;
    virtual std::optional<TextMaterial> FindMaterial(const std::string& name) const = 0;
};

// A text set into lines: what one can measure, ask and draw. Points are units from the upper left corner of
// the text's box, y pointing DOWN. Nothing here depends on the size of the screen.
class TextLayout {
public:
    struct Character {
        char32_t Letter;
        // Its first byte in Text().
        std::size_t At;
        // From its upper left corner; a line break has no width.
        Rect Box;
    };
    // A picture of the text and where it lies, measured like all points here.
    struct Image {
        std::shared_ptr<Picture> Pixels;
        Rect Place;
    };
    struct LineRange {
        int First;
        int Count;
    };
    static constexpr LineRange AllLines{0, std::numeric_limits<int>::max()};

    // A width or height of 0 sets no limit.
    TextLayout(RichText text, const TextStyle& style, Vector2 box, const TextAssets* assets = nullptr);
    TextLayout(std::string_view text, const TextStyle& style, Vector2 box,
               const TextAssets* assets = nullptr);
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    // Letters without tags; sprites count as one letter.
    const std::string& Text() const;
    // What the text takes with its margins: its preferred size.
    Vector2 Size() const;
    int LineCount() const;
    // Whether something is left out because the box is too small.
    bool IsTruncated() const;
    // The size of the letters, after making them fit.
    float FontSize() const;

    std::vector<Character> Characters() const;
    // The id of the link under a point.
    std::optional<std::string> LinkAt(Vector2 point) const;
    // For typing: the byte before which a click at this point puts the caret, and where the caret stands.
    std::size_t ByteAt(Vector2 point) const;
    Rect CaretAt(std::size_t byte) const;

    // Draws into Cairo's current space, the box's upper left corner at 0,0.
    void Draw(cairo_t* cairo) const;
    // No pixels when there is nothing to see. Long texts are best painted in pieces: a picture has at most
    // 4096 pixels on a side and gets blurred beyond that.
    Image Render(float pixelsPerUnit, LineRange lines = AllLines) const;
    // What Render would paint.
    Rect InkOf(LineRange lines) const;
    // Whether a line looks just like one of another layout, apart from its height.
    bool HasSameLine(int line, const TextLayout& other, int otherLine) const;
    // The height on which the letters of a line stand.
    float BaselineOf(int line) const;

private:
    struct Data;
    std::unique_ptr<Data> data_;
};

} // namespace platform
