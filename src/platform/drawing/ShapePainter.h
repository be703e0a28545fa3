#pragma once

#include "platform/core/scene/Geometry.h"

#include <memory>
#include <string>

namespace platform {

class Picture;
struct ShapeLook;

// Paints a shape of the theme into a picture of this size. The shape's rectangle lies in `place` (pixels, y
// pointing down); `scale` is the number of pixels for each unit of the look.
std::shared_ptr<Picture> PaintShape(const ShapeLook& look, int width, int height, Rect place, float scale);

// Draws the text of an SVG file into a picture of this size, keeping its proportions. Throws a FormatError.
std::shared_ptr<Picture> PaintSvg(const std::string& svg, int width, int height);

} // namespace platform
