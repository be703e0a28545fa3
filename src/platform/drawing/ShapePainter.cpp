/*
 * Paints the layers of a look, or an SVG drawing, into a new picture with cairo. PaintShape sets
 * the scale on the context, so layers are traced in units of the look while the paint lands on
 * pixels. Layers go over one another in their order; one with blur takes a detour through a
 * picture of its own. The helpers share the context and its current path, which paintLayer leaves
 * empty for the next layer.
 */
#include "platform/drawing/ShapePainter.h"

#include "foundation/Errors.h"
#include "platform/drawing/Blur.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Theme.h"

#include <algorithm>
#include <cairo.h>
#include <librsvg/rsvg.h>
#include <numbers>

namespace platform {

namespace {

constexpr double Quarter = std::numbers::pi / 2;

// With y pointing down, this runs clockwise from the upper right corner. cairo_arc adds the
// straight sides itself, as lines from the end of one arc to the start of the next.
void roundPath(cairo_t* cairo, Rect box, double radius) {
    cairo_new_sub_path(cairo);
    cairo_arc(cairo, box.Right() - radius, box.y + radius, radius, -Quarter, 0);
    cairo_arc(cairo, box.Right() - radius, box.Top() - radius, radius, 0, Quarter);
    cairo_arc(cairo, box.x + radius, box.Top() - radius, radius, Quarter, 2 * Quarter);
    cairo_arc(cairo, box.x + radius, box.y + radius, radius, 2 * Quarter, 3 * Quarter);
    cairo_close_path(cairo);
}

// The arcs are centred on the corners of the box and run backwards, which bites quarter circles
// out of it. The first goes from (x, y + radius) to (x + radius, y).
void hollowPath(cairo_t* cairo, Rect box, double radius, bool isHollowBelow) {
    cairo_new_sub_path(cairo);
    cairo_arc_negative(cairo, box.x, box.y, radius, Quarter, 0);
    cairo_arc_negative(cairo, box.Right(), box.y, radius, 2 * Quarter, Quarter);
    if (isHollowBelow) {
        cairo_arc_negative(cairo, box.Right(), box.Top(), radius, 3 * Quarter, 2 * Quarter);
        cairo_arc_negative(cairo, box.x, box.Top(), radius, 4 * Quarter, 3 * Quarter);
    } else {
        cairo_line_to(cairo, box.Right(), box.Top());
        cairo_line_to(cairo, box.x, box.Top());
    }
    cairo_close_path(cairo);
}

void tracePath(cairo_t* cairo, const ShapeLayer& layer, Rect box) {
    // LargestRadius is a share of the height: with a Radius of 20, a share of 0.5 and a box of 100
    // by 30, the radius is 15. Half the width keeps left and right arcs from overlapping.
    double radius = std::min({layer.Radius, box.height * layer.LargestRadius, box.width / 2});
    if (radius <= 0) return cairo_rectangle(cairo, box.x, box.y, box.width, box.height);
    if (layer.Corners == CornerShape::Round) return roundPath(cairo, box, radius);
    hollowPath(cairo, box, radius, layer.Corners == CornerShape::Hollow);
}

void setFill(cairo_t* cairo, const ShapeLayer& layer, Rect box) {
    cairo_pattern_t* gradient = layer.IsFilledAcross ? cairo_pattern_create_linear(box.x, 0, box.Right(), 0)
                                                     : cairo_pattern_create_linear(0, box.y, 0, box.Top());
    for (std::size_t i = 0; i < layer.Fill.size(); i++) {
        Color color = layer.Fill[i];
        // Colours are spread evenly, three of them at 0, 0.5 and 1. A single one sits at 0, and
        // cairo extends it over the whole box.
        double at = layer.Fill.size() > 1 ? double(i) / double(layer.Fill.size() - 1) : 0;
        cairo_pattern_add_color_stop_rgba(gradient, at, color.r, color.g, color.b, color.a);
    }
    cairo_set_source(cairo, gradient);
    // The context holds its own reference to the gradient, so this one can go at once.
    cairo_pattern_destroy(gradient);
}

void paintLayer(cairo_t* cairo, const ShapeLayer& layer, Rect place) {
    // A positive Inset shrinks the box on every side, a negative one widens it: a width of 100
    // with an Inset of 2 becomes 96.
    Rect box{place.x + layer.Inset + layer.Offset.x, place.y + layer.Inset + layer.Offset.y,
             place.width - 2 * layer.Inset, place.height - 2 * layer.Inset};
    if (box.width <= 0 || box.height <= 0) return;
    tracePath(cairo, layer, box);
    if (!layer.Fill.empty()) {
        setFill(cairo, layer, box);
        cairo_fill_preserve(cairo);
    }
    if (layer.LineWidth > 0) {
        cairo_set_source_rgba(cairo, layer.Line.r, layer.Line.g, layer.Line.b, layer.Line.a);
        cairo_set_line_width(cairo, layer.LineWidth);
        // The line is centred on the path, so half its width lies outside the box; Shapes::Measure
        // counts on that.
        cairo_stroke_preserve(cairo);
    }
    cairo_new_path(cairo);
}

// The layer is blurred alone, so that those already painted stay sharp.
void paintSoftLayer(cairo_t* cairo, const ShapeLayer& layer, int width, int height, Rect place, float scale) {
    Picture soft(width, height);
    cairo_t* inner = cairo_create(soft.Surface());
    cairo_scale(inner, scale, scale);
    paintLayer(inner, layer, place);
    cairo_destroy(inner);
    Blur(soft, layer.Blur * scale);
    cairo_save(cairo);
    // The soft picture is in pixels already; the scale of the context would enlarge it a second
    // time.
    cairo_identity_matrix(cairo);
    cairo_set_source_surface(cairo, soft.Surface(), 0, 0);
    cairo_paint(cairo);
    cairo_restore(cairo);
}

} // namespace

std::shared_ptr<Picture> PaintShape(const ShapeLook& look, int width, int height, Rect place, float scale) {
    auto picture = std::make_shared<Picture>(width, height);
    cairo_t* cairo = cairo_create(picture->Surface());
    cairo_scale(cairo, scale, scale);
    // cairo_scale multiplies this again: at scale 2, pixel 10 is unit 5 here. The scale must not
    // be 0.
    Rect inUnits{place.x / scale, place.y / scale, place.width / scale, place.height / scale};
    for (const ShapeLayer& layer : look.Layers) {
        if (layer.Blur > 0)
            paintSoftLayer(cairo, layer, width, height, inUnits, scale);
        else
            paintLayer(cairo, layer, inUnits);
    }
    cairo_destroy(cairo);
    return picture;
}

std::shared_ptr<Picture> PaintSvg(const std::string& svg, int width, int height) {
    GError* error = nullptr;
    RsvgHandle* handle =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    auto picture = std::make_shared<Picture>(width, height);
    if (handle) {
        cairo_t* cairo = cairo_create(picture->Surface());
        RsvgRectangle viewport{0, 0, double(width), double(height)};
        rsvg_handle_render_document(handle, cairo, &viewport, &error);
        cairo_destroy(cairo);
        g_object_unref(handle);
    }
    // Loading, which then gives no handle, or drawing may have set the error. Its message is
    // copied before the error that owns it is freed.
    if (!error) return picture;
    std::string message = std::string("The drawing is broken: ") + error->message;
    g_error_free(error);
    throw zub::FormatError(message);
}

} // namespace platform
