/*
 * Holds the tools that the other painters draw with: colours, gradients, basic shapes, soft
 * shadows, repeatable random numbers and the canvas with its PNG output. Sources and shapes are
 * set separately on a Cairo context, so a caller picks a colour, adds a shape and then fills or
 * strokes. PaintSoft draws a shape into a mask of its own, has blurMask soften it and lays the
 * colour through it. Canvas owns surface and context, and EncodePng turns its premultiplied pixels
 * into plain ones row by row.
 */
#include "Paint.h"

#include "foundation/Errors.h"

#include <cairo.h>
#include <charconv>
#include <cmath>
#include <numbers>
#include <png.h>

namespace art_build {

namespace {

constexpr double Pi = std::numbers::pi;

double part(Ink colour, int shift) {
    return ((colour.Rgb >> shift) & 0xFF) / 255.0;
}

void setGradient(cairo_t* cr, cairo_pattern_t* pattern, const Stops& stops) {
    for (const Stop& stop : stops) {
        cairo_pattern_add_color_stop_rgba(pattern, stop.At, part(stop.Colour, 16), part(stop.Colour, 8),
                                          part(stop.Colour, 0), stop.Alpha);
    }
    // The context takes its own reference to the pattern, so the caller's one, which this function
    // takes over, can be dropped.
    cairo_set_source(cr, pattern);
    cairo_pattern_destroy(pattern);
}

// One running mean over a line of pixels that lie `stride` apart.
void blurLine(std::uint8_t* line, int length, int stride, int radius, std::vector<std::uint8_t>& copy) {
    // The results overwrite the line while the window still needs the old values, hence the copy.
    for (int i = 0; i < length; ++i) copy[static_cast<std::size_t>(i)] = line[i * stride];
    const int window = 2 * radius + 1;
    int sum = 0;
    // The sum starts with the first `radius` pixels, and the loop adds the next one before it
    // writes. Pixels beyond the ends count as zero: 0, 90, 0 with radius 1 becomes 30, 30, 30.
    for (int i = 0; i < std::min(radius, length); ++i) sum += copy[static_cast<std::size_t>(i)];
    for (int i = 0; i < length; ++i) {
        if (i + radius < length) sum += copy[static_cast<std::size_t>(i + radius)];
        if (i - radius - 1 >= 0) sum -= copy[static_cast<std::size_t>(i - radius - 1)];
        line[i * stride] = static_cast<std::uint8_t>((sum + window / 2) / window);
    }
}

// Three running means each way come close to a Gaussian curve.
void blurMask(cairo_surface_t* mask, double deviation) {
    // Three means over n pixels have a variance of (n * n - 1) / 4 together. Solved for n = 2 *
    // radius + 1, a deviation of 4 gives 3.53, rounded to 4. Deviations below about 0.87 round to
    // 0 and leave the mask sharp.
    const int radius = static_cast<int>(std::lround((std::sqrt(4 * deviation * deviation + 1) - 1) / 2));
    if (radius < 1) return;
    cairo_surface_flush(mask);
    const int width = cairo_image_surface_get_width(mask), height = cairo_image_surface_get_height(mask);
    const int stride = cairo_image_surface_get_stride(mask);
    std::uint8_t* data = cairo_image_surface_get_data(mask);
    // Long enough for rows and columns alike, so one buffer serves all passes.
    std::vector<std::uint8_t> copy(static_cast<std::size_t>(std::max(width, height)));
    for (int pass = 0; pass < 3; ++pass) {
        for (int y = 0; y < height; ++y) blurLine(data + y * stride, width, 1, radius, copy);
        for (int x = 0; x < width; ++x) blurLine(data + x, height, stride, radius, copy);
    }
    // Tells Cairo that the pixels were changed behind its back.
    cairo_surface_mark_dirty(mask);
}

// PNG files hold colours that are not multiplied with their opacity.
void unpremultiply(const std::uint32_t* pixels, std::vector<std::uint8_t>& row) {
    for (std::size_t i = 0; i < row.size(); i += 4) {
        // Cairo keeps a pixel as one 32-bit number with alpha on top. Shifting works in either
        // byte order, while PNG wants the bytes as red, green, blue, alpha.
        const std::uint32_t pixel = *pixels++, alpha = pixel >> 24;
        for (std::size_t part = 0; part < 3; ++part) {
            const std::uint32_t value = (pixel >> (16 - 8 * part)) & 0xFF;
            // Rounds to the nearest value: 64 at alpha 128 becomes (16320 + 64) / 128 = 128. Alpha
            // 0 is handled apart because it would divide by zero.
            row[i + part] =
                static_cast<std::uint8_t>(alpha == 255 ? value
                                          : alpha == 0 ? 0
                                                       : std::min(255u, (value * 255 + alpha / 2) / alpha));
        }
        row[i + 3] = static_cast<std::uint8_t>(alpha);
    }
}

} // namespace

Ink Ink::Parse(std::string_view text) {
    Ink ink;
    const char* end = text.data() + text.size();
    // The number must end exactly at the end of the text, so "#12345g" is refused although its
    // first digits can be read.
    if (text.size() != 7 || text[0] != '#' || std::from_chars(text.data() + 1, end, ink.Rgb, 16).ptr != end)
        throw zub::FormatError("Not a colour: " + std::string(text));
    return ink;
}

Ink Mix(Ink a, Ink b, double t) {
    std::uint32_t mixed = 0;
    for (int shift : {16, 8, 0}) {
        const int from = (a.Rgb >> shift) & 0xFF, to = (b.Rgb >> shift) & 0xFF;
        // Each channel is mixed by itself: 100 and 200 at 0.25 give 125. t has to lie between 0
        // and 1, as a channel outside 0 to 255 would spill into its neighbours.
        mixed |= static_cast<std::uint32_t>(std::lround(from + (to - from) * t)) << shift;
    }
    return {mixed};
}

void SetInk(cairo_t* cr, Ink colour, double alpha) {
    cairo_set_source_rgba(cr, part(colour, 16), part(colour, 8), part(colour, 0), alpha);
}
void SetLinear(cairo_t* cr, double x0, double y0, double x1, double y1, const Stops& stops) {
    setGradient(cr, cairo_pattern_create_linear(x0, y0, x1, y1), stops);
}
void SetRadial(cairo_t* cr, double x, double y, double radius, const Stops& stops) {
    // Both circles share the middle and the inner one has no radius, so stop 0 is the middle and
    // stop 1 the rim.
    setGradient(cr, cairo_pattern_create_radial(x, y, 0, x, y, radius), stops);
}

void Rounded(cairo_t* cr, const Area& a, double r) {
    // Without a new sub-path Cairo would draw a line from the current point to the first arc. The
    // arcs run clockwise from the upper right, and Cairo joins them with the straight sides. r may
    // be at most half the shorter side.
    cairo_new_sub_path(cr);
    cairo_arc(cr, a.X + a.Width - r, a.Y + r, r, -Pi / 2, 0);
    cairo_arc(cr, a.X + a.Width - r, a.Y + a.Height - r, r, 0, Pi / 2);
    cairo_arc(cr, a.X + r, a.Y + a.Height - r, r, Pi / 2, Pi);
    cairo_arc(cr, a.X + r, a.Y + r, r, Pi, 3 * Pi / 2);
    cairo_close_path(cr);
}
void Hollow(cairo_t* cr, const Area& a, double r) {
    cairo_new_sub_path(cr);
    // The arcs have their centres on the corners and run the other way round, so they bite quarter
    // circles out of the area.
    cairo_arc_negative(cr, a.X + a.Width, a.Y, r, Pi, Pi / 2);
    cairo_arc_negative(cr, a.X + a.Width, a.Y + a.Height, r, -Pi / 2, -Pi);
    cairo_arc_negative(cr, a.X, a.Y + a.Height, r, 0, -Pi / 2);
    cairo_arc_negative(cr, a.X, a.Y, r, Pi / 2, 0);
    cairo_close_path(cr);
}
void Circle(cairo_t* cr, double x, double y, double radius) {
    cairo_new_sub_path(cr);
    cairo_arc(cr, x, y, radius, 0, 2 * Pi);
    cairo_close_path(cr);
}

Saved::Saved(cairo_t* cr) : cr_(cr) {
    cairo_save(cr);
}
Saved::~Saved() {
    // Brings back matrix, source, line settings and clip, also when an exception leaves the block.
    // The current path is not part of the saved state.
    cairo_restore(cr_);
}

void PaintSoft(cairo_t* cr, const Area& area, double radius, Ink colour, double alpha, const Drawing& draw) {
    // The mask has the resolution of the target, so it covers the box that the area takes there.
    cairo_matrix_t matrix;
    cairo_get_matrix(cr, &matrix);
    double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;
    // Three deviations out, a Gaussian curve has all but vanished, so the blur is not visibly cut
    // off. All four corners are transformed because under a turned matrix any of them can be the
    // outermost.
    const double reach = radius * 3;
    for (double x : {area.X - reach, area.X + area.Width + reach}) {
        for (double y : {area.Y - reach, area.Y + area.Height + reach}) {
            double px = x, py = y;
            cairo_matrix_transform_point(&matrix, &px, &py);
            left = std::min(left, px), right = std::max(right, px);
            top = std::min(top, py), bottom = std::max(bottom, py);
        }
    }
    left = std::floor(left), top = std::floor(top);
    // A wide blur leaves nothing fine, so a coarser mask does.
    const double scale = std::sqrt(std::abs(matrix.xx * matrix.yy - matrix.xy * matrix.yx));
    // With radius 10 at scale 2 the blur is 20 target pixels wide. The grain becomes 5, and
    // blurMask then works with a deviation of 4. Below 8 target pixels the grain stays 1.
    const double grain = std::max(1.0, std::floor(radius * scale / 4));
    const int width = static_cast<int>(std::ceil((right - left) / grain)) + 1;
    const int height = static_cast<int>(std::ceil((bottom - top) / grain)) + 1;
    if (width <= 1 || height <= 1) return;

    const std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> mask(
        cairo_image_surface_create(CAIRO_FORMAT_A8, width, height), cairo_surface_destroy);
    {
        const std::unique_ptr<cairo_t, void (*)(cairo_t*)> inner(cairo_create(mask.get()), cairo_destroy);
        // The steps act on a point in reverse order: first the caller's matrix, then the shift to
        // the mask's corner, then the reduction by the grain. `draw` can thus use the same
        // coordinates as on the target. The mask keeps opacity alone, so colours set there have no
        // effect.
        cairo_scale(inner.get(), 1 / grain, 1 / grain);
        cairo_translate(inner.get(), -left, -top);
        cairo_transform(inner.get(), &matrix);
        draw(inner.get());
    }
    blurMask(mask.get(), radius * scale / grain);

    const Saved saved(cr);
    // The mask already lies in target pixels, so the caller's matrix must not act a second time.
    // Its clip still holds.
    cairo_identity_matrix(cr);
    cairo_translate(cr, left, top);
    cairo_scale(cr, grain, grain);
    SetInk(cr, colour, alpha);
    cairo_mask_surface(cr, mask.get(), 0, 0);
}

double ArtRandom::Next() {
    // Each number follows from the state alone, so equal seeds repeat the same picture. A state of
    // zero would stay zero for good.
    state_ ^= state_ << 13;
    state_ ^= state_ >> 17;
    state_ ^= state_ << 5;
    return state_ / 4294967296.0;
}

std::uint32_t HashOf(std::string_view text) {
    std::uint32_t hash = 0x811C9DC5;
    // This is the FNV-1a hash. The cast gives the same result whether char is signed or not, and
    // the multiplication wraps at 32 bits. An empty text yields the start value.
    for (char c : text) hash = (hash ^ static_cast<std::uint8_t>(c)) * 0x01000193;
    return hash;
}

Canvas::Canvas(double width, double height, double scale)
    : surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(std::lround(width * scale)),
                                          static_cast<int>(std::lround(height * scale))),
               cairo_surface_destroy),
      context_(cairo_create(surface_.get()), cairo_destroy) {
    // Callers draw in units of width and height whatever the resolution: 100 units at scale 1.5
    // fill 150 pixels.
    cairo_scale(context_.get(), scale, scale);
}
int Canvas::Width() const {
    return cairo_image_surface_get_width(surface_.get());
}
int Canvas::Height() const {
    return cairo_image_surface_get_height(surface_.get());
}

std::vector<std::uint8_t> Canvas::EncodePng() const {
    // Straight to libpng: Cairo's own way packs three times as long for a tenth less.
    std::vector<std::uint8_t> bytes;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    const int width = Width(), height = Height();
    std::vector<std::uint8_t> row(static_cast<std::size_t>(width) * 4);
    // libpng reports an error by jumping back to this point. The vectors are created before it, so
    // the throw still frees them.
    if (setjmp(png_jmpbuf(png))) {
        png_destroy_write_struct(&png, &info);
        throw zub::Error("A picture could not be written as PNG");
    }
    png_set_write_fn(
        png, &bytes,
        [](png_structp target, png_bytep data, png_size_t length) {
            auto& out = *static_cast<std::vector<std::uint8_t>*>(png_get_io_ptr(target));
            out.insert(out.end(), data, data + length);
        },
        [](png_structp) {});
    png_set_IHDR(png, info, static_cast<png_uint_32>(width), static_cast<png_uint_32>(height), 8,
                 PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT,
                 PNG_FILTER_TYPE_DEFAULT);
    png_set_compression_level(png, 1);
    // Stores rows as differences from the row above, which leaves even the fastest compression
    // level long runs to pack.
    png_set_filter(png, 0, PNG_FILTER_UP);
    png_write_info(png, info);
    cairo_surface_flush(surface_.get());
    const std::uint8_t* pixels = cairo_image_surface_get_data(surface_.get());
    const int stride = cairo_image_surface_get_stride(surface_.get());
    for (int y = 0; y < height; ++y) {
        // Rows are found by the stride, which may be larger than the width times four. The one row
        // buffer is filled anew each time.
        unpremultiply(reinterpret_cast<const std::uint32_t*>(pixels + y * stride), row);
        png_write_row(png, row.data());
    }
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return bytes;
}

} // namespace art_build
