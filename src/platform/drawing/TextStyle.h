#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Geometry.h"

#include <array>
#include <optional>
#include <string>

namespace platform {

// Ways to write that combine freely; the values are those of scene files.
enum TextStyles : unsigned {
    PlainText = 0,
    BoldText = 1,
    ItalicText = 2,
    UnderlinedText = 4,
    LowerCaseText = 8,
    UpperCaseText = 16,
    SmallCapsText = 32,
    StruckText = 64,
    SuperscriptText = 128,
    SubscriptText = 256,
    HighlightedText = 512,
};

// Where a text stands in its box: one of the six ways across plus one of the six ways up, in one number as
// scene files have it (Top and centre: 258).
enum class AcrossAlignment : unsigned {
    Left = 1,
    Center = 2,
    Right = 4,
    // All lines but the last of a paragraph fill the width.
    Justified = 8,
    // The last ones too.
    Flush = 16,
    // Centred by what is drawn, not by what the letters take.
    Drawn = 32,
};
enum class UpAlignment : unsigned {
    Top = 256,
    Middle = 512,
    Bottom = 1024,
    // The first line stands on the middle of the box.
    Baseline = 2048,
    // The middle of what is drawn, or of the capitals, lies on the middle of the box.
    Midline = 4096,
    Capline = 8192,
};

struct TextAlignment {
    AcrossAlignment Across = AcrossAlignment::Left;
    UpAlignment Up = UpAlignment::Top;

    static constexpr TextAlignment FromNumber(unsigned value) {
        return {AcrossAlignment(value & 0xFF), UpAlignment(value & 0xFF00)};
    }
    bool operator==(const TextAlignment&) const = default;
};

// What happens to lines that do not fit into the height of the box.
enum class TextOverflow { Shown, CutOff, Ellipsis };

// A soft copy of the letters below them.
struct TextShadow {
    // Right and up.
    Vector2 Offset{0, -1};
    // How much fatter than the letters it is, and how far it fades.
    float Spread = 0;
    float Blur = 0;
    platform::Color Color{0, 0, 0, 0.5f};

    bool operator==(const TextShadow&) const = default;
};

// How a text looks. All lengths are in the units of the label. Letters far below 5 units come out uneven: for
// texts in the 3D world make the space small and keep the size large.
struct TextStyle {
    std::string Family = "EB Garamond 08";
    // For bold letters, where the family has none of its own; empty for the same family.
    std::string BoldFamily = "EB Garamond 12";
    float Size = 16;
    unsigned Styles = PlainText;
    platform::Color Color = White;
    TextAlignment Alignment;
    // Whether tags are obeyed or shown.
    bool IsRich = true;
    bool IsWrapped = true;
    TextOverflow Overflow = TextOverflow::Shown;
    // The largest size from `SmallestSize` to Size is taken at which the text fits; 0 keeps Size.
    float SmallestSize = 0;
    // Makes the lines about equally long.
    bool IsBalanced = false;
    // From line to line, as a multiple of the size; 0 leaves it to the font.
    float LineHeight = 0;
    // More room between letters.
    float Spacing = 0;
    // Kept free inside the box: left, top, right, bottom.
    Vector4 Margins;
    float OutlineWidth = 0;
    platform::Color OutlineColor = Black;
    std::optional<TextShadow> Shadow;
    // Upper left, upper right, lower left, lower right of each line; multiplies the colour.
    std::optional<std::array<platform::Color, 4>> Gradient;

    bool operator==(const TextStyle&) const = default;
};

} // namespace platform
