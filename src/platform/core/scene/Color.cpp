/*
 * Reads colours from text, writes them as text and mixes them along a gradient. Parse chooses the
 * form by a leading '#'; the helpers answer with an empty optional when the text does not fit, and
 * Parse turns that into the error.
 */
#include "platform/core/scene/Color.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <optional>

namespace platform {

namespace {

std::optional<Color> fromHex(std::string_view digits) {
    unsigned value = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    // Six digits move up to make room for full opacity: C9A227 becomes C9A227FF.
    if (digits.size() == 6) value = value << 8 | 0xFF;
    if (digits.size() != 6 && digits.size() != 8) return {};
    auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

std::optional<float> toNumber(std::string_view text) {
    try {
        return zub::ParseFloat(text);
    } catch (const zub::FormatError&) {
        return {};
    }
}

// Four numbers, or three when there is no fourth that is one.
std::optional<Color> fromNumbers(std::string_view text) {
    std::vector<std::string_view> parts = zub::Split(text, ',');
    if (parts.size() < 3) return {};
    auto r = toNumber(parts[0]), g = toNumber(parts[1]), b = toNumber(parts[2]);
    if (!r || !g || !b) return {};
    auto a = parts.size() > 3 ? toNumber(parts[3]) : std::nullopt;
    return Color{*r, *g, *b, a.value_or(1)};
}

} // namespace

Color Color::Parse(std::string_view text) {
    auto color = text.starts_with('#') ? fromHex(text.substr(1)) : fromNumbers(text);
    if (!color) throw zub::FormatError("Unable to parse color " + std::string(text));
    return *color;
}

std::string Color::ToHex() const {
    // The clamp keeps each part at two digits; 0.5 gives 127.5, rounded to 128, written 80.
    auto part = [](float value) {
        return static_cast<int>(std::lround(std::clamp(value, 0.0f, 1.0f) * 255));
    };
    return fmt::format("#{:02X}{:02X}{:02X}{:02X}", part(r), part(g), part(b), part(a));
}

Color Lerp(Color a, Color b, float t) {
    return Blend(a, b, std::clamp(t, 0.0f, 1.0f));
}

Color Gradient::At(float time) const {
    if (Keys.empty()) return White;
    // Finds the first key later than the time, so on a key's exact time that key is `from`, and
    // the division below never has a zero span. With keys at 0.2 and 0.6, time 0.3 gives a share
    // of 0.25.
    auto next = std::upper_bound(Keys.begin(), Keys.end(), time,
                                 [](float t, const Key& key) { return t < key.Time; });
    if (next == Keys.begin()) return Keys.front().Color;
    if (next == Keys.end()) return Keys.back().Color;
    const Key& from = *(next - 1);
    return Blend(from.Color, next->Color, (time - from.Time) / (next->Time - from.Time));
}

} // namespace platform
