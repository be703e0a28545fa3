#pragma once

#include "Paint.h"

#include <string>
#include <string_view>

typedef struct _PangoLayout PangoLayout;

namespace art_build {

// The four typefaces of the game: titles, names and numbers, running text, tiny captions.
enum class Face { Display, Label, Body, Tiny };

struct Lettering {
    Face Type = Face::Label;
    double Size = 20;
    bool Bold = false;
    // Between letters, in pixels.
    double Spacing = 0;
};

constexpr Lettering NumberLettering(double size) {
    return {Face::Label, size, true};
}

// Text laid out for Cairo, without markup.
std::shared_ptr<PangoLayout> LayOut(cairo_t* cr, std::string_view text, const Lettering& lettering);
double TextWidth(cairo_t* cr, std::string_view text, const Lettering& lettering);
// Sets the current font of a layout piece: also used where pieces of one text differ.
const char* FamilyOf(Face face);

// One line with its middle at x and its baseline at y.
void LinePath(cairo_t* cr, std::string_view text, const Lettering& lettering, double x, double baseline);
// One line in the middle of an area.
void LineInside(cairo_t* cr, std::string_view text, const Lettering& lettering, const Area& area);
// White figures with a dark edge, readable on everything.
void PaintNumber(cairo_t* cr, std::string_view text, double size, double x, double baseline, Ink edge);

} // namespace art_build
