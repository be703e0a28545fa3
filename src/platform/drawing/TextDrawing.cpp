#include "platform/drawing/Blur.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/TextLayoutData.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace platform {

namespace {

void setSource(cairo_t* cairo, Color color) {
    cairo_set_source_rgba(cairo, color.r, color.g, color.b, color.a);
}

// Cairo puts letters on whole pixels, and small texts would look uneven. Painted this much larger and shrunk
// afterwards, each letter stands where it belongs.
constexpr int Finer = 3;
constexpr float LargestFinePixels = 60;

// The average of Finer x Finer pixels, of which this is the first.
std::array<std::uint32_t, 4> average(const std::uint32_t* first, int width) {
    constexpr std::uint32_t count = Finer * Finer;
    std::array<std::uint32_t, 4> parts{};
    for (int y = 0; y < Finer; ++y)
        for (int x = 0; x < Finer; ++x)
            for (std::size_t i = 0; i < 4; ++i) parts[i] += first[y * width + x] >> (8 * i) & 0xFF;
    for (std::uint32_t& part : parts) part = (part + count / 2) / count;
    return parts;
}

// Lays the picture, shrunk, over the other one.
void drawShrunk(const Picture& large, Picture& target) {
    std::uint32_t* pixel = target.Pixels().data();
    for (int y = 0; y < target.Height(); ++y) {
        const std::uint32_t* from = large.Pixels().data() + std::ptrdiff_t(y) * Finer * large.Width();
        for (int x = 0; x < target.Width(); ++x, ++pixel, from += Finer) {
            std::array<std::uint32_t, 4> parts = average(from, large.Width());
            if (parts[3] == 0) continue;
            std::uint32_t below = *pixel, rest = 255 - parts[3];
            *pixel = 0;
            for (std::size_t i = 0; i < 4; ++i) {
                std::uint32_t value = parts[i] + ((below >> (8 * i) & 0xFF) * rest + 127) / 255;
                *pixel |= std::min(value, 255u) << (8 * i);
            }
        }
    }
}

} // namespace

TextLayout::Data::LineSpan TextLayout::Data::LinesOf(LineRange range) const {
    auto first = std::min(Lines.size(), std::size_t(range.First));
    return LineSpan(Lines).subspan(first, std::min(Lines.size() - first, std::size_t(range.Count)));
}

Rect TextLayout::Data::Ink(LineSpan lines) const {
    float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
    for (const Line& line : lines) {
        if (line.Ink.width <= 0) continue;
        left = std::min(left, line.X + line.Ink.x);
        right = std::max(right, line.X + line.Ink.Right());
        top = std::min(top, line.Baseline + line.Ink.y);
        bottom = std::max(bottom, line.Baseline + line.Ink.Top());
    }
    if (right <= left) return {};
    float reach = Style.OutlineWidth;
    Rect ink{left - reach, top - reach, right - left + 2 * reach, bottom - top + 2 * reach};
    if (!Style.Shadow) return ink;
    const TextShadow& shadow = *Style.Shadow;
    float soft = shadow.Spread + 3 * shadow.Blur;
    float shadowLeft = ink.x + shadow.Offset.x - soft, shadowTop = ink.y - shadow.Offset.y - soft;
    left = std::min(ink.x, shadowLeft);
    top = std::min(ink.y, shadowTop);
    right = std::max(ink.Right(), shadowLeft + ink.width + 2 * soft);
    bottom = std::max(ink.Top(), shadowTop + ink.height + 2 * soft);
    return {left, top, right - left, bottom - top};
}

// Strokes around all visible letters, or fills them too when they are to be one dark shape.
void TextLayout::Data::DrawOutline(cairo_t* cairo, LineSpan lines, float width,
                                   std::optional<Color> color) const {
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_width(cairo, 2 * width);
    for (const Line& line : lines) {
        float x = line.X;
        for (GSList* at = line.Glyphs->runs; at; at = at->next) {
            auto* run = static_cast<PangoLayoutRun*>(at->data);
            float alpha = AlphaOf(MarksAt(line.Base + std::size_t(run->item->offset)));
            if (alpha > 0) {
                cairo_move_to(cairo, x + units(run->start_x_offset), line.Baseline - units(run->y_offset));
                pango_cairo_glyph_string_path(cairo, run->item->analysis.font, run->glyphs);
                setSource(cairo, color->WithAlpha(color->a * alpha));
                if (width > 0) cairo_stroke_preserve(cairo);
                cairo_fill(cairo);
            }
            x += units(pango_glyph_string_get_width(run->glyphs));
        }
    }
}

void TextLayout::Data::DrawShadow(cairo_t* cairo, LineSpan lines) const {
    const TextShadow& shadow = *Style.Shadow;
    double scale = 1, zero = 0;
    cairo_user_to_device_distance(cairo, &scale, &zero);
    scale = std::hypot(scale, zero);
    Rect ink = Ink(lines);
    Picture picture(std::max(1, int(std::ceil(ink.width * scale))),
                    std::max(1, int(std::ceil(ink.height * scale))));
    cairo_t* soft = cairo_create(picture.Surface());
    cairo_scale(soft, scale, scale);
    cairo_translate(soft, -ink.x, -ink.y);
    cairo_translate(soft, shadow.Offset.x, -shadow.Offset.y);
    DrawOutline(soft, lines, shadow.Spread + Style.OutlineWidth, shadow.Color);
    cairo_destroy(soft);
    Blur(picture, shadow.Blur * float(scale));

    cairo_save(cairo);
    cairo_translate(cairo, ink.x, ink.y);
    cairo_scale(cairo, 1 / scale, 1 / scale);
    cairo_set_source_surface(cairo, picture.Surface(), 0, 0);
    cairo_paint(cairo);
    cairo_restore(cairo);
}

void TextLayout::Data::DrawGradient(cairo_t* cairo, const Line& line) const {
    cairo_push_group_with_content(cairo, CAIRO_CONTENT_ALPHA);
    cairo_move_to(cairo, line.X, line.Baseline);
    pango_cairo_show_layout_line(cairo, line.Glyphs);
    cairo_pattern_t* letters = cairo_pop_group(cairo);

    float left = line.X + std::min(0.f, line.Ink.x), right = line.X + std::max(line.Width, line.Ink.Right());
    float top = line.Baseline + line.Ink.y, bottom = line.Baseline + line.Ink.Top();
    cairo_pattern_t* colors = cairo_pattern_create_mesh();
    cairo_mesh_pattern_begin_patch(colors);
    cairo_mesh_pattern_move_to(colors, left, top);
    cairo_mesh_pattern_line_to(colors, right, top);
    cairo_mesh_pattern_line_to(colors, right, bottom);
    cairo_mesh_pattern_line_to(colors, left, bottom);
    // Around the patch, while the style names them row by row.
    constexpr std::size_t order[] = {0, 1, 3, 2};
    for (unsigned corner = 0; corner < 4; corner++) {
        Color color = (*Style.Gradient)[order[corner]] * Style.Color.WithAlpha(1);
        cairo_mesh_pattern_set_corner_color_rgba(colors, corner, color.r, color.g, color.b, color.a);
    }
    cairo_mesh_pattern_end_patch(colors);
    cairo_set_source(cairo, colors);
    cairo_mask(cairo, letters);
    cairo_pattern_destroy(colors);
    cairo_pattern_destroy(letters);
}

void TextLayout::Data::DrawLetters(cairo_t* cairo, LineSpan lines, int step) const {
    for (const Line& line : lines) {
        if (Style.Gradient) {
            DrawGradient(cairo, line);
            continue;
        }
        setSource(cairo, Style.Color);
        double x = line.X, y = line.Baseline;
        cairo_user_to_device(cairo, &x, &y);
        y = std::round(y / step) * step;
        cairo_device_to_user(cairo, &x, &y);
        cairo_move_to(cairo, x, y);
        pango_cairo_show_layout_line(cairo, line.Glyphs);
    }
}

void TextLayout::Data::DrawGround(cairo_t* cairo, LineSpan lines) const {
    if (Style.Shadow) DrawShadow(cairo, lines);
    if (Style.OutlineWidth > 0) DrawOutline(cairo, lines, Style.OutlineWidth, Style.OutlineColor);
}

void TextLayout::Draw(cairo_t* cairo) const {
    Data::LineSpan lines = data_->Lines;
    if (data_->Ink(lines).width <= 0) return;
    cairo_save(cairo);
    data_->DrawGround(cairo, lines);
    data_->DrawLetters(cairo, lines);
    cairo_restore(cairo);
}

Rect TextLayout::InkOf(LineRange lines) const {
    return data_->Ink(data_->LinesOf(lines));
}

bool TextLayout::HasSameLine(int line, const TextLayout& other, int otherLine) const {
    const Data::Line &own = data_->Lines[std::size_t(line)],
                     &theirs = other.data_->Lines[std::size_t(otherLine)];
    return own.X == theirs.X && own.Width == theirs.Width && own.Ink == theirs.Ink &&
           data_->Style == other.data_->Style &&
           data_->Text.Part(own.Begin, own.End) == other.data_->Text.Part(theirs.Begin, theirs.End);
}

float TextLayout::BaselineOf(int line) const {
    return data_->Lines[std::size_t(line)].Baseline;
}

TextLayout::Image TextLayout::Render(float pixelsPerUnit, LineRange range) const {
    Data::LineSpan lines = data_->LinesOf(range);
    Rect ink = data_->Ink(lines);
    if (ink.width <= 0 || !(pixelsPerUnit > 0)) return {};
    constexpr float LargestSide = 4096;
    float scale = std::min(pixelsPerUnit, LargestSide / std::max(ink.width, ink.height));
    // Whole pixels from the corner of the box, and one more around: rounding must cut nothing off.
    float left = std::floor(ink.x * scale) - 1, top = std::floor(ink.y * scale) - 1;
    int width = int(std::ceil(ink.Right() * scale) + 1 - left),
        height = int(std::ceil(ink.Top() * scale) + 1 - top);
    Image image{std::make_shared<Picture>(width, height),
                {left / scale, top / scale, float(width) / scale, float(height) / scale}};
    auto paint = [&](Picture& picture, int size, auto draw) {
        cairo_t* cairo = cairo_create(picture.Surface());
        cairo_scale(cairo, size, size);
        cairo_translate(cairo, -left, -top);
        cairo_scale(cairo, scale, scale);
        draw(cairo);
        cairo_destroy(cairo);
    };
    if (FontSize() * scale > LargestFinePixels) {
        paint(*image.Pixels, 1, [&](cairo_t* cairo) {
            data_->DrawGround(cairo, lines);
            data_->DrawLetters(cairo, lines);
        });
        return image;
    }
    paint(*image.Pixels, 1, [&](cairo_t* cairo) { data_->DrawGround(cairo, lines); });
    Picture letters(width * Finer, height * Finer);
    paint(letters, Finer, [&](cairo_t* cairo) { data_->DrawLetters(cairo, lines, Finer); });
    drawShrunk(letters, *image.Pixels);
    return image;
}

} // namespace platform
