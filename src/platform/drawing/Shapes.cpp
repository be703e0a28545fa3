/*
 * Draws shapes of the theme by name, as textured meshes from a store of painted pictures. Draw
 * finds the look and the size in pixels, Find paints a picture or takes one painted before, and
 * the mesh stretches its middle to the full size. Measure tells how far paint reaches beyond the
 * rectangle and how much of the corners must stay unstretched. The counter uses_ stamps each
 * picture when it is asked for, which lets ForgetOldest drop those long unused.
 */
#include "platform/drawing/Shapes.h"

#include "foundation/Logging.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/ShapePainter.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

// Enough for several screens; what was not shown for longest goes first.
constexpr std::size_t MostPainted = 600;
constexpr int LargestSide = 4096;

// A broken SVG gives an empty picture, which Find keeps like any other, so the error is not logged
// again on every draw.
std::shared_ptr<Picture> paint(const ShapeLook& look, int width, int height, Rect place, float scale) {
    if (look.Svg.empty()) return PaintShape(look, width, height, place, scale);
    try {
        return PaintSvg(look.Svg, width, height);
    } catch (const std::exception&) {
        zub::ZubLogger::LogException(std::current_exception());
        return std::make_shared<Picture>(width, height);
    }
}

// Static, because Draw keeps a pointer to it.
const ShapeLook& placeholder() {
    static const ShapeLook look = [] {
        ShapeLayer frame;
        frame.LineWidth = 2;
        frame.Line = {1, 0, 1, 1};
        return ShapeLook{{frame}, {}};
    }();
    return look;
}

} // namespace

Shapes::Shapes(Theme theme) : theme_(std::move(theme)) {}

// Margin is the reach outside the rectangle, Corner the part inside that must not be stretched.
// With Blur 4, LineWidth 2, Radius 8 and no Inset or Offset they are 11 and 19 units; at scale 2
// that makes 23 and 39 pixels, with one to spare.
Shapes::Extent Shapes::Measure(const ShapeLook& look, float scale) {
    if (!look.Svg.empty()) return {0, 0, false, false};
    Extent extent{0, 0, true, true};
    for (const ShapeLayer& layer : look.Layers) {
        float soft = 2.5f * layer.Blur + layer.LineWidth / 2;
        float offset = std::max(std::abs(layer.Offset.x), std::abs(layer.Offset.y));
        extent.Margin = std::max(extent.Margin, soft + offset - layer.Inset);
        extent.Corner = std::max(extent.Corner, soft + offset + std::max(0.f, layer.Inset) + layer.Radius);
        // A gradient would be distorted by stretching along its own direction; the other one stays
        // free.
        if (layer.Fill.size() > 1)
            (layer.IsFilledAcross ? extent.StretchesAcross : extent.StretchesUp) = false;
    }
    extent.Margin = std::ceil(extent.Margin * scale) + 1;
    extent.Corner = std::ceil(extent.Corner * scale) + 1;
    return extent;
}

Shapes::Painted& Shapes::Find(const std::string& name, const ShapeLook& look, Vector2 pixels, float scale,
                              TextureUse use) {
    Extent extent = Measure(look, scale);
    // Two corners and two pixels between them to stretch. With a Corner of 39 this is 80, so a
    // shape 200 pixels wide is painted 80 wide.
    float shortest = 2 * extent.Corner + 2;
    // In the 3D world few sizes occur, since the scale comes in steps. There a whole picture is better: fewer
    // triangles are less work.
    bool isStretched = use == TextureUse::Plain;
    bool isShortAcross = isStretched && extent.StretchesAcross && pixels.x > shortest;
    bool isShortUp = isStretched && extent.StretchesUp && pixels.y > shortest;
    int width = int(isShortAcross ? shortest : pixels.x);
    int height = int(isShortUp ? shortest : pixels.y);

    // The key holds the shortened size, so long shapes of different lengths share one picture. A
    // new key makes an entry without a texture, which is then painted below.
    Painted& painted = painted_[{name, width, height, int(std::lround(scale * 100)), use}];
    painted.LastUsed = ++uses_;
    if (painted.Texture) return painted;
    int margin = int(extent.Margin);
    Rect place{extent.Margin, extent.Margin, float(width), float(height)};
    painted.Texture = Texture::Of(paint(look, width + 2 * margin, height + 2 * margin, place, scale), use);
    painted.Margin = extent.Margin;
    // A border of 0 means that this direction was painted in full and needs no slicing.
    painted.Border = {isShortAcross ? extent.Margin + extent.Corner : 0,
                      isShortUp ? extent.Margin + extent.Corner : 0};
    return painted;
}

// Goes down to about half at once, so that this isn't due again at the next new picture. With
// uses_ at 1000, entries last used before 700 go.
void Shapes::ForgetOldest() {
    if (painted_.size() <= MostPainted) return;
    unsigned limit = uses_ - unsigned(MostPainted) / 2;
    std::erase_if(painted_, [&](const auto& entry) { return entry.second.LastUsed < limit; });
}

void Shapes::Draw(DrawList& list, const std::string& name, Rect place, const Tint& tint) {
    Draw(list, name, place, Rect{}, tint);
}

// Leaves out the middle, which something else will cover. With a radius of 8, a place 100 wide
// gets a hole 82 wide.
void Shapes::DrawBehind(DrawList& list, const std::string& name, Rect place, float radius, const Tint& tint) {
    // One unit more, for the soft rim of what lies above.
    float inset = radius + 1;
    Rect hole{place.x + inset, place.y + inset, place.width - 2 * inset, place.height - 2 * inset};
    Draw(list, name, place, hole, tint);
}

void Shapes::Draw(DrawList& list, const std::string& name, Rect place, Rect hole, const Tint& tint) {
    const ShapeLook* look = theme_.FindShape(name);
    if (!look) {
        // insert succeeds only the first time, so a missing name is logged once and not in every
        // frame.
        if (reported_.insert(name).second)
            zub::ZubLogger::LogError("The theme has no shape \"" + name + "\"");
        look = &placeholder();
    }
    // Upright shapes are painted for just the pixels that they cover; others close to their size.
    std::optional<Rect> onPixels = list.OnPixels(place);
    float scale = list.PixelsPerUnit({place.x, place.y});
    // Rounds up to the next half power of two, 1.2 to 1.41 for instance, so a moving camera needs
    // few pictures and none has too few pixels. The lower limit keeps log2 away from 0.
    if (!onPixels) scale = std::exp2(std::ceil(std::log2(std::max(scale, 0.01f)) * 2) / 2);
    Vector2 size = onPixels ? onPixels->Size()
                            : Vector2{std::round(place.width * scale), std::round(place.height * scale)};
    // Glows may be seen where the rectangle itself is not.
    constexpr float Reach = 60;
    if (!list.CanSee({place.x - Reach, place.y - Reach, place.width + 2 * Reach, place.height + 2 * Reach}))
        return;
    if (size.x < 1 || size.y < 1 || size.x > LargestSide || size.y > LargestSide) return;

    // A copy, because ForgetOldest may erase entries of the store that Find's reference points
    // into.
    Painted painted = Find(name, *look, size, scale, onPixels ? TextureUse::Plain : TextureUse::Scaled);
    ForgetOldest();
    // Turns pixels of the picture into the measure of the target: pixels again, or units of the
    // list.
    float unit = onPixels ? 1 : 1 / scale;
    Rect target = onPixels.value_or(place);
    float margin = painted.Margin * unit;
    Rect whole{target.x - margin, target.y - margin, target.width + 2 * margin, target.height + 2 * margin};
    Vector2 border = painted.Border * unit;
    // The same borders as shares of the picture. A picture 126 wide with a border of 62 gives
    // 0.49, which leaves the two middle pixels to stretch.
    Vector2 inPicture{painted.Border.x / float(painted.Texture->Width()),
                      painted.Border.y / float(painted.Texture->Height())};
    Mesh mesh = Mesh::Sliced(whole, {border.x, border.y, border.x, border.y},
                             {inPicture.x, inPicture.y, inPicture.x, inPicture.y}, Mesh::WholePicture,
                             onPixels ? list.OnPixels(hole).value() : hole);
    if (onPixels)
        list.DrawInPixels(painted.Texture, mesh, tint);
    else
        list.Draw(painted.Texture, mesh, tint);
}

} // namespace platform
