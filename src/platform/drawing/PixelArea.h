#pragma once

#include <algorithm>

namespace platform {

// Whole pixels of a screen, from the lower left corner.
struct PixelArea {
    int Left, Bottom, Right, Top;

    bool IsEmpty() const { return Left >= Right || Bottom >= Top; }
    float Size() const { return IsEmpty() ? 0 : float(Right - Left) * float(Top - Bottom); }
    // What both share.
    PixelArea And(const PixelArea& other) const {
        return {std::max(Left, other.Left), std::max(Bottom, other.Bottom), std::min(Right, other.Right),
                std::min(Top, other.Top)};
    }
    // The smallest one that holds both.
    PixelArea With(const PixelArea& other) const {
        return {std::min(Left, other.Left), std::min(Bottom, other.Bottom), std::max(Right, other.Right),
                std::max(Top, other.Top)};
    }
    bool operator==(const PixelArea&) const = default;
};

} // namespace platform
