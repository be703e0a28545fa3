#pragma once

#include "platform/core/scene/Color.h"
#include "platform/core/scene/Geometry.h"
#include "platform/drawing/TextStyle.h"

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class TextResources;

enum class CornerShape {
    Round,
    // A quarter circle is cut out of each corner.
    Hollow,
    // Only the upper corners are hollow, the lower ones are sharp.
    HollowAbove,
};

// One coat of paint of a shape. Lengths are units, y pointing down.
struct ShapeLayer {
    CornerShape Corners = CornerShape::Hollow;
    float Radius = 0;
    // The radius is never more than this share of the height.
    float LargestRadius = 0.5f;
    // How far it lies within the shape's rectangle; negative for outside.
    float Inset = 0;
    Vector2 Offset;
    // From top to bottom (or left to right) at even distances; none leaves the inside open.
    std::vector<Color> Fill;
    bool IsFilledAcross = false;
    float LineWidth = 0;
    Color Line = Transparent;
    // Standard deviation, as in a style sheet's `blur()`.
    float Blur = 0;
};

// What a name of the theme stands for: layers, first one at the bottom, or a drawing.
struct ShapeLook {
    std::vector<ShapeLayer> Layers;
    // The text of an SVG file that fills the rectangle.
    std::string Svg;
};

// The look of all screens as data: colours, ways to write, sizes and shapes by name.
//
//   { "colors": { "gilt": "#E3B968" },
//     "sizes":  { "button": 42 },
//     "texts":  { "heading": { "font": "EB Garamond 12", "size": 19, "styles": ["Bold"], "color": "gilt" } },
//     "shapes": { "row":  [ { "corners": "hollow", "radius": 7, "fill": ["#121B40"], "line": "gilt 0.5" } ],
//                 "row.hover": { "like": "row", "colors": { "gilt": "#FFFFFF" } },
//                 "coin": { "svg": "look/coin" } } }
//
// A colour is "#RRGGBB", "#RRGGBBAA" or a name, and may be followed by its opacity. "like" takes the layers
// of another shape and replaces colours by name. A text may be "like" another one too.
class Theme {
public:
    // Gives the text of the file that "svg" names.
    using FileReader = std::function<std::string(const std::string& path)>;

    Theme() = default;
    // Throws a FormatError that names the entry in question.
    static Theme Parse(std::string_view json, const FileReader& readFile = nullptr);
    // The theme of that name and its drawings from the game's text resources.
    static Theme Load(const TextResources& resources, const std::string& path = "look/theme");

    // Each of these gives a plain default and logs an error, once for each name, when there is no such entry.
    platform::Color Color(const std::string& name) const;
    float Size(const std::string& name) const;
    const TextStyle& Text(const std::string& name) const;
    // Null instead of a default, for callers that can do without.
    const ShapeLook* FindShape(const std::string& name) const;

    std::map<std::string, platform::Color> Colors;
    std::map<std::string, float> Sizes;
    std::map<std::string, TextStyle> Texts;
    std::map<std::string, ShapeLook> Shapes;
};

} // namespace platform
