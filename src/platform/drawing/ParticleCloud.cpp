#include "platform/drawing/ParticleCloud.h"

#include "foundation/Errors.h"
#include "foundation/Text.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/SceneValues.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace platform {

namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;
// A mesh numbers its corners with 16 bits.
constexpr int MostDrawn = 16000;

Vector3 anyDirection() {
    Vector3 direction = Random::InUnitSphere().Normalized();
    return direction == Vector3() ? Vector3(0, 1, 0) : direction;
}

Vector3 strayed(Vector3 direction, float angle) {
    if (angle >= 180) return anyDirection();
    Vector3 main = direction.Normalized();
    Vector3 side = Cross(main, anyDirection()).Normalized();
    float turn = Random::Range(0.f, angle) * Degree;
    return main * std::cos(turn) + side * std::sin(turn);
}

Vector3 placeIn(const ParticleStyle& style) {
    auto along = [](float size) { return Random::Range(-size / 2, size / 2); };
    Vector3 size = style.ShapeSize;
    return Vector3(along(size.x), along(size.y), along(size.z)) + Random::InUnitSphere() * style.ShapeRadius;
}

} // namespace

float Spread::Any() const {
    return Random::Range(Least, Most);
}

const zub::ValueType& ValueTypeOf(Spread*) {
    static const zub::ValueType type = detail::ReferenceType([](void* value, std::string_view text) {
        auto parts = zub::Split(text, ',');
        if (parts.size() > 2)
            throw zub::FormatError("'" + std::string(text) +
                                   "' should be a number, or two with a comma between");
        *static_cast<Spread*>(value) = {zub::ParseFloat(parts.front()), zub::ParseFloat(parts.back())};
    });
    return type;
}

void ParticleCloud::Add(int count, const ParticleStyle& style, const Affine& place) {
    count = std::min(count, style.Maximum - Count());
    for (int i = 0; i < count; i++) {
        Vector3 speed = strayed(style.Direction, style.Angle) * style.StartSpeed.Any();
        particles_.push_back(
            {place.Point(placeIn(style)), place.Direction(speed), style.StartSize.Any() * place.X.Length(),
             style.StartColor, style.Spin.Most != 0 || style.Spin.Least != 0 ? Random::Range(0.f, 360.f) : 0,
             style.Spin.Any(), 0, std::max(style.Lifetime.Any(), 0.001f), Random::Range(0.f, 100.f)});
    }
}

void ParticleCloud::Step(float seconds, const ParticleStyle& style) {
    Vector3 drift = Scaled(style.Velocity, style.VelocityFactors);
    float kept = std::pow(std::max(0.f, 1 - style.Drag), seconds);
    for (Particle& particle : particles_) {
        particle.Age += seconds;
        particle.Turn += particle.Spin * seconds;
        particle.Speed = particle.Speed * kept + style.Gravity * seconds;
        Vector3 sway;
        if (style.Flutter > 0) {
            float t = particle.Age + particle.Phase;
            sway = Vector3(std::sin(t * 1.7f), std::sin(t * 1.1f + 2), std::cos(t * 1.3f)) * style.Flutter;
        }
        particle.Place += (particle.Speed + drift + sway) * seconds;
    }
    std::erase_if(particles_, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
}

void ParticleCloud::Draw(DrawList& list, const TexturePtr& texture, const ParticleStyle& style,
                         const Tint& tint, const Affine& place) const {
    const CameraView& view = list.View();
    float scale = place.X.Length();
    Mesh mesh;
    int drawn = std::min(Count(), MostDrawn);
    mesh.Vertices.reserve(std::size_t(drawn) * 4);
    mesh.Indices.reserve(std::size_t(drawn) * 6);
    for (int i = 0; i < drawn; i++) {
        const Particle& particle = particles_[std::size_t(i)];
        float life = particle.Age / particle.Lifetime;
        Color color = particle.Color;
        if (!style.ColorOverLife.Keys.empty()) color = color * style.ColorOverLife.At(life);
        float size = particle.Size * scale;
        if (!style.SizeOverLife.IsEmpty()) size *= style.SizeOverLife.At(life);
        Vector3 world = place.Point(particle.Place);
        Vector3 center = view.ToScreen(world);
        if (size <= 0 || color.a <= 0 || (!view.IsFlat() && center.z <= 0)) continue;

        // They always face the viewer, so they are squares on the screen.
        float half = size * view.PixelsPerUnit(world) / 2;
        float sine = std::sin(particle.Turn * Degree) * half,
              cosine = std::cos(particle.Turn * Degree) * half;
        Vector2 right{cosine, sine}, up{-sine, cosine}, middle = center.Flat();
        int first = mesh.Add({middle - right - up, {0, 0}, color});
        mesh.Add({middle + right - up, {1, 0}, color});
        mesh.Add({middle + right + up, {1, 1}, color});
        mesh.Add({middle - right + up, {0, 1}, color});
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }
    list.DrawInPixels(texture, mesh, tint);
}

} // namespace platform
