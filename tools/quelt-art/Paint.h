#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

typedef struct _cairo cairo_t;
typedef struct _cairo_surface cairo_surface_t;

// Small helpers over Cairo that all painters of this folder share.
namespace art_build {

// A solid colour, 0xRRGGBB.
struct Ink {
    std::uint32_t Rgb = 0;

    // "#RRGGBB"; throws a zub::FormatError.
    static Ink Parse(std::string_view text);
    bool operator==(const Ink&) const = default;
};
constexpr Ink WhiteInk{0xFFFFFF};
constexpr Ink BlackInk{0x000000};

// t = 0 gives a, t = 1 gives b.
Ink Mix(Ink a, Ink b, double t);

struct Stop {
    double At = 0;
    Ink Colour;
    double Alpha = 1;
};
using Stops = std::vector<Stop>;

void SetInk(cairo_t* cr, Ink colour, double alpha = 1);
void SetLinear(cairo_t* cr, double x0, double y0, double x1, double y1, const Stops& stops);
void SetRadial(cairo_t* cr, double x, double y, double radius, const Stops& stops);

struct Area {
    double X = 0, Y = 0, Width = 0, Height = 0;
};

void Rounded(cairo_t* cr, const Area& area, double radius);
// A rectangle with a quarter circle cut out of each corner, the shape of all panels and buttons.
void Hollow(cairo_t* cr, const Area& area, double radius);
void Circle(cairo_t* cr, double x, double y, double radius);

// Keeps Cairo's state while it lives.
class Saved {
public:
    explicit Saved(cairo_t* cr);
    ~Saved();
    Saved(const Saved&) = delete;
    Saved& operator=(const Saved&) = delete;

private:
    cairo_t* cr_;
};

using Drawing = std::function<void(cairo_t*)>;

// Draws into a mask, softens it and paints it in one colour: glows, halos, shadows of text. `area` holds
// everything that `draw` touches; `radius` is the standard deviation of the blur, in the units of `cr`.
void PaintSoft(cairo_t* cr, const Area& area, double radius, Ink colour, double alpha, const Drawing& draw);

// The same random numbers on every machine: xorshift32.
class ArtRandom {
public:
    explicit ArtRandom(std::uint32_t seed) : state_(seed ? seed : 1) {}
    // From 0 up to 1.
    double Next();

private:
    std::uint32_t state_;
};

// FNV-1a over the bytes of the text.
std::uint32_t HashOf(std::string_view text);

// A picture to draw on: 32 bits a pixel, transparent at first. Its context already scales by `scale`, so that
// a painter always works in its own units.
class Canvas {
public:
    Canvas(double width, double height, double scale = 1);

    cairo_t* Context() const { return context_.get(); }
    cairo_surface_t* Surface() const { return surface_.get(); }
    int Width() const;
    int Height() const;
    std::vector<std::uint8_t> EncodePng() const;

private:
    std::shared_ptr<cairo_surface_t> surface_;
    std::shared_ptr<cairo_t> context_;
};

} // namespace art_build
