#pragma once

#include "Paint.h"

#include <string>
#include <string_view>

namespace art_build {

class ArtStyle;
struct AlignmentStyle;

// The small painted parts that cards, the board and the menus share. Numbers are texts, so that a caller may
// leave them out (an empty text) and write its own over the part.

// Gold or silver, with its middle at (x, y).
void PaintCoin(cairo_t* cr, double x, double y, double radius, bool gold, std::string_view number = {});

enum class Badge { Offense, Defense, Health };
// `height` is that of the badge; `numberSize` is in parts of 106 of it.
void PaintBadge(cairo_t* cr, Badge badge, double x, double y, double height, std::string_view number,
                double numberSize = 62);

void PaintGem(cairo_t* cr, const ArtStyle& style, std::string_view rarity, double x, double y, double size);
// The coin of an alignment's own gold.
void PaintAlignmentCoin(cairo_t* cr, const ArtStyle& style, std::string_view alignment, double x, double y,
                        double radius);
// The ground of a name in the lower part of a picture. Its upper edge rises above the area, in each alignment
// in its own form: an arch, steps, a wave, thorns.
void PaintNamePlate(cairo_t* cr, const AlignmentStyle& look, const Area& area, Ink edge);
Stops PlateStops(const AlignmentStyle& look);
// A picture in a gilt ring, `size` wide with its corner at (0, 0).
void PaintPortrait(cairo_t* cr, const ArtStyle& style, const std::string& id, const std::string& alignment,
                   const std::string& figure, double size);

// The sun of the card backs, bold enough for title bars and task bars, in a square of 64.
void PaintEmblem(cairo_t* cr);

// The gilt of rings and frames.
Stops GiltStops();

} // namespace art_build
