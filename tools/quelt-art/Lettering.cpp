/*
 * Sets single pieces of text with Pango and hands them to Cairo as measured widths, paths or
 * painted lines. The other functions go through LayOut, so a text measured by TextWidth is set in
 * the same way when it is drawn. LinePath adds to the current path and leaves the painting to the
 * caller; LineInside paints at once with the current source. PaintNumber builds on LinePath to
 * give figures an edge.
 */
#include "Lettering.h"

#include <pango/pangocairo.h>

namespace art_build {

const char* FamilyOf(Face face) {
    switch (face) {
    case Face::Display:
        return "Goudy Bookletter 1911";
    case Face::Label:
        return "EB Garamond 12";
    case Face::Body:
        return "EB Garamond 08";
    case Face::Tiny:
        break;
    }
    // Tiny leaves the switch to arrive here, as would a value outside the enum.
    return "DejaVu Sans Condensed";
}

std::shared_ptr<PangoLayout> LayOut(cairo_t* cr, std::string_view text, const Lettering& lettering) {
    std::shared_ptr<PangoLayout> layout(pango_cairo_create_layout(cr), g_object_unref);
    // Letters keep their widths at every scale, so a text that fits once fits always.
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_SLIGHT);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    PangoContext* context = pango_layout_get_context(layout.get());
    pango_cairo_context_set_font_options(context, options);
    pango_cairo_context_set_resolution(context, 96);
    pango_context_set_round_glyph_positions(context, FALSE);
    // Else the language of whoever builds would choose the faces of the fonts, and with them the figures.
    pango_context_set_language(context, pango_language_from_string("en"));
    // The context has taken its own copy of the options.
    cairo_font_options_destroy(options);

    PangoFontDescription* font = pango_font_description_new();
    pango_font_description_set_family(font, FamilyOf(lettering.Type));
    pango_font_description_set_weight(font, lettering.Bold ? PANGO_WEIGHT_BOLD : PANGO_WEIGHT_NORMAL);
    // An absolute size counts in pixels rather than points. Pango wants it in 1024ths, so 20 is
    // passed as 20480.
    pango_font_description_set_absolute_size(font, lettering.Size * PANGO_SCALE);
    pango_layout_set_font_description(layout.get(), font);
    pango_font_description_free(font);

    PangoAttrList* attributes = pango_attr_list_new();
    // Asks for lining figures, which stand at one height like capitals. The list takes ownership
    // of the attribute, which covers the whole text as no range is set.
    pango_attr_list_insert(attributes, pango_attr_font_features_new("lnum=1"));
    if (lettering.Spacing != 0)
        pango_attr_list_insert(
            attributes, pango_attr_letter_spacing_new(static_cast<int>(lettering.Spacing * PANGO_SCALE)));
    pango_layout_set_attributes(layout.get(), attributes);
    pango_attr_list_unref(attributes);
    // The length is passed because a string_view need not end in a zero.
    pango_layout_set_text(layout.get(), text.data(), static_cast<int>(text.size()));
    return layout;
}

double TextWidth(cairo_t* cr, std::string_view text, const Lettering& lettering) {
    PangoRectangle logical;
    pango_layout_get_extents(LayOut(cr, text, lettering).get(), nullptr, &logical);
    return static_cast<double>(logical.width) / PANGO_SCALE;
}

void LinePath(cairo_t* cr, std::string_view text, const Lettering& lettering, double x, double baseline) {
    const auto layout = LayOut(cr, text, lettering);
    PangoRectangle logical;
    pango_layout_get_extents(layout.get(), nullptr, &logical);
    const double up = static_cast<double>(pango_layout_get_baseline(layout.get())) / PANGO_SCALE;
    // Pango places a layout by its top left corner, so the middle and the baseline are converted.
    // A text 30 wide with x = 100 starts at 85.
    cairo_move_to(cr, x - static_cast<double>(logical.width) / PANGO_SCALE / 2, baseline - up);
    pango_cairo_layout_path(cr, layout.get());
}

void LineInside(cairo_t* cr, std::string_view text, const Lettering& lettering, const Area& area) {
    const auto layout = LayOut(cr, text, lettering);
    PangoRectangle logical;
    pango_layout_get_extents(layout.get(), nullptr, &logical);
    // The logical height belongs to the font's line, not to the letters in use, so words with and
    // without descenders sit at the same level.
    cairo_move_to(cr, area.X + (area.Width - static_cast<double>(logical.width) / PANGO_SCALE) / 2,
                  area.Y + (area.Height - static_cast<double>(logical.height) / PANGO_SCALE) / 2);
    pango_cairo_show_layout(cr, layout.get());
}

void PaintNumber(cairo_t* cr, std::string_view text, double size, double x, double baseline, Ink edge) {
    LinePath(cr, text, NumberLettering(size), x, baseline);
    SetInk(cr, edge);
    // The white fill comes last and covers the inner half of this line. At size 40 it is 5.8 wide,
    // and 2.9 of it stays visible around the figures.
    cairo_set_line_width(cr, size * 0.145);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    cairo_stroke_preserve(cr);
    SetInk(cr, WhiteInk);
    cairo_fill(cr);
}

} // namespace art_build
