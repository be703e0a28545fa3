#pragma once

#include "Paint.h"

#include <string>
#include <string_view>

namespace art_build {

class ArtStyle;
struct AlignmentStyle;

// What a card says: its rules, and what it can still do from the discard pile. Takes icons in braces such as
// {expend} and {offense}, the coins {0} and {1}, and the tags <b>, <i>, <br>, <p>, <or> and <li>.
struct CardWords {
    std::string Rules;
    std::string Recall;
};

// Writes the words in the middle of the area, as large as they fit. Returns the size of the letters.
double PaintRules(cairo_t* cr, const ArtStyle& style, const AlignmentStyle& look, const CardWords& words,
                  const Area& area);

} // namespace art_build
