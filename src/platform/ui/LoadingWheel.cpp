/*
 * Draws a ring of rays, each fainter than the one before it in the turn, and then the middle on
 * top. The brightest ray follows from the clock alone, so nothing is kept between drawings and all
 * wheels turn in step.
 */
#include "platform/ui/LoadingWheel.h"

#include "platform/core/scene/Object.h"
#include "platform/drawing/Shapes.h"

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

constexpr int Rays = 16;
constexpr double TurnSeconds = 1.6;
constexpr float FaintestRay = 0.12f;

} // namespace

const zub::MemberTable LoadingWheel::Members{"LoadingWheel", &Graphic::Members, {}};

void LoadingWheel::Draw(const DrawContext& context) {
    Rect box = Box().LocalRect();
    float side = std::min(box.width, box.height);
    Rect square{-side / 2, -side / 2, side, side};
    double time = zub::Clock::Current().RealTime();
    // Half way through a turn, at 0.8 seconds, this is 0.5 * 16 = ray 8.
    int brightest = int(std::fmod(time, TurnSeconds) / TurnSeconds * Rays);

    Affine place = Place().LocalToWorld() * Affine::Of(box.Center(), {}, {1, 1, 1});
    for (int ray = 0; ray < Rays; ++ray) {
        // Rays is added so that the remainder is not negative: brightest 2 and ray 5 give 13
        // behind.
        int behind = (brightest - ray + Rays) % Rays;
        Tint tint = context.Tint;
        tint.Color.a *= 1 - (1 - FaintestRay) * float(behind) / float(Rays - 1);
        Quaternion turn = Quaternion::AboutAxis({0, 0, 1}, -float(ray) * 360 / Rays);
        context.List.SetPlace(place * Affine::Of({}, turn, {1, 1, 1}));
        context.Shapes.Draw(context.List, ray % 2 ? "wheel.ray.short" : "wheel.ray.long", square, tint);
    }
    // The last ray has left its rotation in the list.
    context.List.SetPlace(place);
    context.Shapes.Draw(context.List, "wheel.middle", square, context.Tint);
}

} // namespace platform
