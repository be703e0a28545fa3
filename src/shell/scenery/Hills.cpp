#include "shell/scenery/Hills.h"

#include "platform/core/scene/Bindings.h"
#include "platform/core/scene/Curve.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Transform.h"

#include <algorithm>
#include <cmath>

namespace quelt {

using namespace platform;

namespace {

constexpr float ColumnWidth = 12;
constexpr int Rows = 4;
constexpr Color Night{0.02f, 0.025f, 0.08f};

const zub::Member members[] = {zub::Field<&Hills::Seed>("seed"), zub::Field<&Hills::Amplitude>("amplitude"),
                               zub::Field<&Hills::Band>("band"), zub::Field<&Hills::Top>("top"),
                               zub::Field<&Hills::Foot>("foot")};

// How much of the night lies over a point this far from the middle of the screen, in units. The light
// falls in a circle around the foot of a screen of 1280 x 720.
float shadeAt(float x, float y) {
    const float side = std::clamp((std::hypot(x, y + 380) - 440) / 360, 0.f, 1.f) * 0.8f;
    const float low = std::clamp((-440 - y) / 300, 0.f, 1.f) * 0.85f;
    return 1 - (1 - side) * (1 - low);
}

} // namespace

const zub::MemberTable Hills::Members{"Hills", &Graphic::Members, members};

float Hills::CrestAt(float x) const {
    // Slow waves with smaller ones on them.
    const float row = static_cast<float>(Seed) * 7.3f;
    return Amplitude * ((Noise(x / 420 + 50, row) - 0.5f) * 2 + (Noise(x / 130 + 90, row + 3) - 0.5f) * 0.5f);
}

void Hills::Build(Rect place, float pixel) {
    place_ = place;
    pixel_ = pixel;
    mesh_ = {};
    const int columns = std::max(1, static_cast<int>(std::ceil(place.width / ColumnWidth)));
    const float middle = -Place().LocalPosition().y;
    const float bottom = Band > 0 ? std::max(place.y, place.Top() - Band) : place.y;
    for (int column = 0; column <= columns; ++column) {
        const float x = place.x + place.width * column / columns, fromMiddle = x - place.Center().x;
        const float crest = place.Top() + CrestAt(fromMiddle);
        // One pixel of edge keeps the line smooth.
        mesh_.Add(
            {{x, crest + pixel / 2}, {}, Lerp(Top, Night, shadeAt(fromMiddle, crest - middle)).WithAlpha(0)});
        for (int row = 0; row <= Rows; ++row) {
            const float y = std::lerp(crest - pixel / 2, bottom, static_cast<float>(row) / Rows);
            const float depth = (place.Top() - y) / place.height;
            mesh_.Add({{x, y}, {}, Lerp(Lerp(Top, Foot, depth), Night, shadeAt(fromMiddle, y - middle))});
        }
    }
    constexpr int inColumn = Rows + 2;
    for (int column = 0; column < columns; ++column) {
        for (int row = 0; row <= Rows; ++row) {
            const int left = column * inColumn + row, right = left + inColumn;
            mesh_.AddTriangle(left, left + 1, right);
            mesh_.AddTriangle(right, left + 1, right + 1);
        }
    }
}

void Hills::Draw(const DrawContext& context) {
    const Rect place = Box().LocalRect();
    const float pixel = 1 / std::max(0.01f, context.List.PixelsPerUnit());
    if (!(place == place_) || pixel != pixel_) Build(place, pixel);
    context.List.Draw(nullptr, mesh_, context.Tint);
}

} // namespace quelt
