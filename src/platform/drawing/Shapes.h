#pragma once

#include "platform/drawing/DrawList.h"
#include "platform/drawing/Theme.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <tuple>

namespace platform {

// Draws the shapes of a theme: panels, buttons in all their states, glows, shadows, badges, knobs. Each is
// painted once for each height at which it is shown and then stretched from a texture; its corners and lines
// stay sharp.
class Shapes {
public:
    explicit Shapes(Theme theme);

    const Theme& Look() const { return theme_; }

    // Glows and shadows reach beyond the rectangle. An unknown name is logged once and shows as a pink frame.
    void Draw(DrawList& list, const std::string& name, Rect place, const Tint& tint = {});
    // For shadows and glows around something solid, like a card: draws only what that does not hide, which is
    // much less work. `radius` is that of its corners.
    void DrawBehind(DrawList& list, const std::string& name, Rect place, float radius, const Tint& tint = {});

private:
    void Draw(DrawList& list, const std::string& name, Rect place, Rect hole, const Tint& tint);
    // Name, width and height in pixels, pixels for 100 units.
    using Key = std::tuple<std::string, int, int, int, TextureUse>;
    struct Painted {
        TexturePtr Texture;
        // In pixels: how far the shape reaches beyond its rectangle on each side, and which part of each side
        // must not be stretched. 0 stretches everything.
        float Margin = 0;
        Vector2 Border;
        unsigned LastUsed = 0;
    };

    // What a shape needs at least in pixels; sides that may be stretched are cut down to it.
    struct Extent {
        float Margin;
        float Corner;
        bool StretchesAcross;
        bool StretchesUp;
    };
    static Extent Measure(const ShapeLook& look, float scale);
    Painted& Find(const std::string& name, const ShapeLook& look, Vector2 pixels, float scale,
                  TextureUse use);
    void ForgetOldest();

    Theme theme_;
    std::map<Key, Painted> painted_;
    std::set<std::string> reported_;
    unsigned uses_ = 0;
};

} // namespace platform
