#pragma once

#include "Paint.h"

#include <string>

namespace art_build {

class ArtStyle;

// What a picture shows. Everything else about it follows from the id, so it looks the same every time.
struct PictureSubject {
    std::string Id;
    std::string Alignment;
    std::string Figure;
    // A rainbow with sparks behind the figure.
    bool Foil = false;
};

// Where the figure stands in its picture, as parts of the height and the width.
struct Framing {
    double Top = 0.06;
    double Foot = 0.925;
    double Fit = 0.8;
};

constexpr Framing FullCardFraming{0.06, 0.925, 0.80};
constexpr Framing AvatarFraming{0.10, 0.98, 0.86};

// Paints a paper figure in front of a lamp into the rectangle from (0, 0) to (width, height).
void PaintPicture(cairo_t* cr, const ArtStyle& style, const PictureSubject& subject, double width,
                  double height, const Framing& framing = FullCardFraming);

// The outline of a row of hills (or of crags) from one side to the other, closed along the bottom. It goes on
// for `beyond` on both sides.
void RidgePath(cairo_t* cr, ArtRandom& random, double width, double height, double y, double amplitude,
               bool crags, double beyond = 2);
// A star with four thin points.
void SparkPath(cairo_t* cr, double x, double y, double size);

} // namespace art_build
