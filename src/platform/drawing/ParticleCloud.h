#pragma once

#include "foundation/Members.h"
#include "platform/core/scene/Color.h"
#include "platform/core/scene/Curve.h"
#include "platform/core/scene/Geometry.h"
#include "platform/drawing/DrawList.h"

#include <vector>

namespace platform {

// A number that is drawn anew for each particle. In scene files "2", or "1,3" for anything between.
struct Spread {
    float Least = 0;
    float Most = 0;

    Spread(float both = 0) : Least(both), Most(both) {}
    Spread(float least, float most) : Least(least), Most(most) {}
    float Any() const;
};
inline Spread operator*(Spread spread, float factor) {
    return {spread.Least * factor, spread.Most * factor};
}
const zub::ValueType& ValueTypeOf(Spread*);

// How particles are born, move and fade. Lengths are units of the space that the cloud is in.
struct ParticleStyle {
    // Seconds that one lives.
    Spread Lifetime = 2;
    Spread StartSpeed = 1;
    Spread StartSize = 0.1f;
    platform::Color StartColor = White;
    // Multiply the start values as life goes from 0 to 1; empty ones leave them alone.
    Gradient ColorOverLife;
    Curve SizeOverLife;
    // Degrees a second.
    Spread Spin;
    int Maximum = 1000;
    // They are born within a box, plus a ball around it.
    Vector3 ShapeSize;
    float ShapeRadius = 0;
    // Which way they start, and how many degrees they may stray from it; 180 for all directions.
    Vector3 Direction{0, 1, 0};
    float Angle = 180;
    // What drives all of them besides: a steady drift, each part times its factor, and what pulls ever
    // faster.
    Vector3 Velocity;
    Vector3 VelocityFactors{1, 1, 1};
    Vector3 Gravity;
    // The share of its speed that one loses in each second.
    float Drag = 0;
    // How far they sway to and fro.
    float Flutter = 0;
};

// Many small pictures that fly about: sparks, dust, snow. It only moves and draws them; see ParticleSystem
// for clouds in the 3D world.
class ParticleCloud {
public:
    // New ones where the space lies now; never more than the style's maximum.
    void Add(int count, const ParticleStyle& style, const Affine& place = {});
    void Step(float seconds, const ParticleStyle& style);
    void Clear() { particles_.clear(); }
    int Count() const { return static_cast<int>(particles_.size()); }

    // `place` is the space in which they move: the one of Add for particles that go with their object.
    void Draw(DrawList& list, const TexturePtr& texture, const ParticleStyle& style, const Tint& tint = {},
              const Affine& place = {}) const;

private:
    struct Particle {
        Vector3 Place;
        Vector3 Speed;
        float Size;
        platform::Color Color;
        float Turn;
        float Spin;
        float Age;
        float Lifetime;
        // Tells its swaying from that of the others.
        float Phase;
    };

    std::vector<Particle> particles_;
};

} // namespace platform
