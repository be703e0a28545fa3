#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Red, green, blue and opacity from 0 to 1, not premultiplied. Parts above 1 are kept and cut when drawn.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    // "1,0,0" or "1,0,0,0.5", "#C9A227" or "#C9A22780". Throws a FormatError with "Unable to parse color ".
    static Color Parse(std::string_view text);
    // "#RRGGBBAA", as rich text takes it.
    std::string ToHex() const;

    Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    bool operator==(const Color&) const = default;
};

constexpr Color White{1, 1, 1, 1};
constexpr Color Black{0, 0, 0, 1};
constexpr Color Transparent{0, 0, 0, 0};

constexpr Color operator*(Color a, Color b) {
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}
constexpr Color operator*(Color a, float factor) {
    return {a.r * factor, a.g * factor, a.b * factor, a.a * factor};
}
constexpr Color operator+(Color a, Color b) {
    return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
}
// t is cut to 0..1.
Color Lerp(Color a, Color b, float t);
// Without the cut.
constexpr Color Blend(Color a, Color b, float t) {
    return a * (1 - t) + b * t;
}

// Colours along a way from 0 to 1; before the first key and after the last one they stay as they are there.
struct Gradient {
    struct Key {
        float Time = 0;
        platform::Color Color;
    };

    // In order of time.
    std::vector<Key> Keys;

    Color At(float time) const;
};

} // namespace platform
