#pragma once

#include "Paint.h"
#include "RulesText.h"

#include <optional>
#include <string>

namespace art_build {

class ArtStyle;

// Everything that a card's face shows. Alignment, rarity and expansion are lower case.
struct FaceRecord {
    std::string Id;
    std::string Name;
    std::string Alignment;
    std::string Subtype;
    std::string Type;
    int Cost = 0;
    // Both are absent for events.
    std::optional<int> Offense, Defense;
    CardWords Words;
    std::string Rarity;
    std::string Expansion;
    // The icon in its picture; empty to choose one by the card's words.
    std::string Figure;
    // The card's number within its set, as written on it.
    std::string Number;
    bool Fast = false;
    bool Token = false;
    bool Foil = false;
};

// Which way a small card lies on the table.
enum class Turn { Upright, Expended, Flipped };

constexpr double FaceWidth = 360, FaceHeight = 504;
constexpr double SmallWidth = 120, SmallHeight = 168;

// All of these paint at (0, 0) in their own units; scale the context for other sizes.

// The whole card, 360 by 504. Returns the size of its rules text: 0 when even the smallest letters were too
// large.
double PaintFace(cairo_t* cr, const ArtStyle& style, const FaceRecord& card);
// The card without name, texts and numbers: other words can be written over it.
void PaintBlankFace(cairo_t* cr, const ArtStyle& style, const FaceRecord& card);
void PaintCardBack(cairo_t* cr, const ArtStyle& style);
// Parts to put a face together from: the frame, through which a picture behind it is seen; the sign of its
// alignment, 44 by 44; the sign of cards that can be played at any time, 30 by 30.
void PaintEmptyFrame(cairo_t* cr, const ArtStyle& style, const std::string& alignment);
void PaintMedal(cairo_t* cr, const ArtStyle& style, const std::string& alignment);
void PaintFastMark(cairo_t* cr, const ArtStyle& style);
// The picture alone, with the figure where the full face has it.
void PaintCardArt(cairo_t* cr, const ArtStyle& style, const FaceRecord& card, double width, double height);

// The card as it lies on the table and in the hand: picture, name, cost, alignment and the two numbers, 120
// by 168.
void PaintSmallFace(cairo_t* cr, const ArtStyle& style, const FaceRecord& card);
// Its two layers, for cards that are turned: the body turns, what is written on it stays upright. The body is
// always 120 by 168, painted as it looks before the turn; the writing covers the card's place on the table.
void PaintSmallBody(cairo_t* cr, const ArtStyle& style, const FaceRecord& card, Turn turn);
void PaintSmallWriting(cairo_t* cr, const ArtStyle& style, const FaceRecord& card, double width = SmallWidth,
                       double height = SmallHeight);

} // namespace art_build
