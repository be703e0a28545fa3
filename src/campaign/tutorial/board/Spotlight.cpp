/*
 * Draws two guides over the screen: a darkness with soft holes around chosen things, and a dotted
 * way from one thing to another. Light and Lead only keep handles; the places are asked from
 * ScreenPlace at every Draw, so both guides follow things that move. Pixels are first brought into
 * the space of the graphic itself, where all the drawing is done.
 */
#include "campaign/tutorial/board/Spotlight.h"

#include "campaign/tutorial/board/ScreenPlace.h"
#include "foundation/Clock.h"
#include "platform/core/scene/Bindings.h"
#include "platform/drawing/Textures.h"
#include "platform/ui/Pointer.h"

#include <algorithm>
#include <cmath>

namespace quelt {

using namespace platform;
using zub::Field;

namespace {

constexpr float FadeSeconds = 0.25f;
// Of the dots on a way, in pixels at 1280 x 720.
constexpr float DotSize = 11, HeadSize = 30, DotSpacing = 22;
constexpr float DashLength = 9, DashSpacing = 16, DashWidth = 2.5f;

const zub::Member lightMembers[] = {Field<&Spotlight::margin>("margin"),
                                    Field<&Spotlight::softness>("softness"),
                                    Property<&Graphic::Color, &Graphic::SetColor>("color")};
const zub::Member wayMembers[] = {
    Required(Field<&GuidedWay::dot>("dot")), Required(Field<&GuidedWay::head>("head")),
    Field<&GuidedWay::seconds>("seconds"), Property<&Graphic::Color, &Graphic::SetColor>("color")};

// The rectangle in the space of an object on the screen.
Rect localPlace(const Transform& space, Rect pixels) {
    // Two opposite corners are enough as long as the space is not turned against the screen.
    const Vector2 low = space.ToLocal({pixels.x, pixels.y}).Flat();
    const Vector2 high = space.ToLocal({pixels.Right(), pixels.Top()}).Flat();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// 0 within the rectangle, 1 from `softness` on.
float distanceFrom(const Rect& place, Vector2 point, float softness) {
    // On each axis this is how far the point lies outside, or 0 between the edges. A point 3 to
    // the right and 4 above a corner is 5 away, which at a softness of 22 gives about 0.23.
    // `softness` must be above 0.
    const float x = std::max({place.x - point.x, point.x - place.Right(), 0.f});
    const float y = std::max({place.y - point.y, point.y - place.Top(), 0.f});
    return std::min(1.f, Vector2{x, y}.Length() / softness);
}

// Where the grid of the darkness needs lines: at the lights, and where they end.
std::vector<float> linesAlong(float from, float to, const std::vector<Rect>& lights, float softness,
                              float Rect::*start, float Rect::*length) {
    // Colours are blended in a straight line between grid points, so a fade needs lines of its
    // own. A light from 100 to 150 with softness 20 adds 100, 93, 86 and 80 on one side, and 150,
    // 157, 164 and 170 on the other.
    std::vector<float> lines{from, to};
    for (const Rect& light : lights)
        for (const float part : {0.f, 0.35f, 0.7f, 1.f})
            for (const float line :
                 {light.*start - softness * part, light.*start + light.*length + softness * part})
                lines.push_back(std::clamp(line, from, to));
    // Sorting must come first, as unique drops only equal neighbours. Clamped lines often coincide
    // at the border.
    std::ranges::sort(lines);
    lines.erase(std::unique(lines.begin(), lines.end()), lines.end());
    return lines;
}

} // namespace

const zub::MemberTable Spotlight::Members{"Spotlight", &Graphic::Members, lightMembers};
const zub::MemberTable GuidedWay::Members{"GuidedWay", &Graphic::Members, wayMembers};

// After a call with no things, Lit still returns the last ones.
void Spotlight::Light(Things things) {
    // What was lit stays so while the rest gets bright again.
    darkness_.GoTo(things.empty() ? 0.f : 1.f, FadeSeconds);
    if (!things.empty()) lit_ = std::move(things);
}

void Spotlight::Draw(const DrawContext& context) {
    const float darkness = darkness_.Now();
    if (darkness <= 0) return;
    std::vector<Rect> lights;
    // Things that are gone or inactive get no hole, while the rest of the screen stays dim.
    for (const Handle<Object>& thing : lit_)
        if (thing && thing->IsActive())
            lights.push_back(ScreenPlace::Wider(localPlace(Place(), ScreenPlace::Of(*thing)), margin));
    const Rect all = Box().LocalRect();
    const auto columns = linesAlong(all.x, all.Right(), lights, softness, &Rect::x, &Rect::width);
    const auto rows = linesAlong(all.y, all.Top(), lights, softness, &Rect::y, &Rect::height);
    Mesh mesh;
    for (const float y : rows) {
        for (const float x : columns) {
            float dark = darkness;
            // The light that leaves the point brightest wins, so overlapping lights do not darken
            // each other.
            for (const Rect& light : lights)
                dark = std::min(dark, darkness * distanceFrom(light, {x, y}, softness));
            mesh.Add({.Position = {x, y}, .Uv = {}, .Color = White.WithAlpha(dark)});
        }
    }
    const int width = static_cast<int>(columns.size());
    for (int row = 0; row + 1 < static_cast<int>(rows.size()); ++row) {
        for (int column = 0; column + 1 < width; ++column) {
            // Points were added row by row, so the one above is `width` further on. With 4
            // columns, row 1 and column 2 give corner 6 and the triangles 6, 7, 10 and 7, 11, 10.
            const int corner = row * width + column;
            mesh.AddTriangle(corner, corner + 1, corner + width);
            mesh.AddTriangle(corner + 1, corner + width + 1, corner + width);
        }
    }
    context.List.Draw(nullptr, mesh, context.Tint);
}

void GuidedWay::Lead(Handle<Object> from, Handle<Object> to, bool hasBorder) {
    from_ = from;
    to_ = to;
    hasBorder_ = hasBorder;
}

void GuidedWay::DrawBorder(const DrawContext& context, const Rect& place) const {
    const auto dashes = [](float from, float length, const auto& draw) {
        // The spacing is stretched to fit a whole number of dashes, with equal gaps at both ends.
        // A side of 100 gets 6 dashes, 16.7 apart, the first at 3.8. A side shorter than 8 gets
        // none.
        const float count = std::round(length / DashSpacing), step = length / count;
        for (float i = 0; i < count; ++i) draw(from + (i + 0.5f) * step - DashLength / 2);
    };
    const platform::Color ink = context.Tint.Color;
    // The far sides are moved in by the width of a dash, so the border stays within the rectangle.
    for (const float y : {place.y, place.Top() - DashWidth})
        dashes(place.x, place.width, [&](float x) {
            context.List.DrawRectangle({x, y, DashLength, DashWidth}, ink);
        });
    for (const float x : {place.x, place.Right() - DashWidth})
        dashes(place.y, place.height, [&](float y) {
            context.List.DrawRectangle({x, y, DashWidth, DashLength}, ink);
        });
}

void GuidedWay::Draw(const DrawContext& context) {
    if (!from_ || !to_ || Pointer::Carries(*from_)) return;
    const Rect from = localPlace(Place(), ScreenPlace::Of(*from_)),
               to = localPlace(Place(), ScreenPlace::Of(*to_));
    if (hasBorder_) DrawBorder(context, to);
    const Vector2 start{from.Center().x, from.Top() + DotSize}, end = to.Center();
    const float length = (end - start).Length();
    // Dots and head need some room. This also keeps a length of 0 out of the divisions below.
    if (length < 2 * HeadSize) return;
    // Between the rows to the place below the goal, and then up: so it crosses no other cards.
    const Vector2 bend{end.x, start.y};
    // A cubic curve whose two inner control points both lie at the bend, which is why the middle
    // weight is just 3 * t * back. The three weights add up to 1: at t = 0.5 they are 0.125, 0.75
    // and 0.125.
    const auto at = [&](float t) {
        const float back = 1 - t;
        return start * (back * back * back) + bend * (3 * t * back) + end * (t * t * t);
    };
    // Measured on the straight line, so the gaps along the curve are only roughly DotSpacing.
    const float step = DotSpacing / length;
    // Dots advance four steps in `seconds`, so at 1.2 each takes the place of the next after 0.3
    // s. The factor must stay a whole number, or the dots would jump when fmod starts again.
    const float phase = static_cast<float>(std::fmod(zub::Clock::Current().Time() / seconds, 1.0)) * 4;
    // The dots end one head's length before the goal in t: for a length of 300 that is at 0.9.
    for (float t = step * (phase - std::floor(phase)); t < 1 - HeadSize / length; t += step) {
        const Vector2 place = at(t);
        context.List.DrawPicture(dot, {place.x - DotSize / 2, place.y - DotSize / 2, DotSize, DotSize},
                                 context.Tint);
    }
    // The picture of the head points down.
    const Vector2 way = at(1) - at(0.95f), down = way / way.Length() * (HeadSize / 2), side{-down.y, down.x};
    Mesh tip;
    tip.Add({.Position = end - down - side, .Uv = {0, 1}});
    tip.Add({.Position = end - down + side, .Uv = {1, 1}});
    tip.Add({.Position = end + down + side, .Uv = {1, 0}});
    tip.Add({.Position = end + down - side, .Uv = {0, 0}});
    tip.AddTriangle(0, 1, 2);
    tip.AddTriangle(0, 2, 3);
    context.List.Draw(head, tip, context.Tint);
}

} // namespace quelt
