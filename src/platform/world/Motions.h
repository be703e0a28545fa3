#pragma once

#include "platform/core/scene/Tween.h"
#include "platform/world/Camera.h"
#include "platform/world/Light.h"
#include "platform/world/ParticleSystem.h"

// Tweens for what only the 3D world has: `Animate(ChangeColor(*renderer, "_Color", Transparent), 0.3)`.

namespace platform {

inline Motion Zoom(Camera& camera, float fieldOfView) {
    return Change(camera, &Camera::FieldOfView, &Camera::SetFieldOfView, fieldOfView);
}

inline Motion ChangeRate(ParticleSystem& particles, float rate) {
    return Change(particles, &ParticleSystem::Rate, &ParticleSystem::SetRate, rate);
}

inline Motion ChangeIntensity(Light& light, float intensity) {
    return Change(
        light, &Light::Intensity, [](Light& one, float value) { one.Intensity = value; }, intensity);
}

inline Motion ChangeColor(Light& light, Color color) {
    return Change(
        light, &Light::Color, [](Light& one, Color value) { one.Color = value; }, color);
}

// Any colour of the renderer's own first material.
inline Motion ChangeColor(WorldRenderer& renderer, std::string name, Color color) {
    return Change(
        renderer, [name](WorldRenderer& one) { return one.Materials().At(0).GetColor(name); },
        [name](WorldRenderer& one, Color value) { one.Material()->SetColor(name, value); }, color);
}

} // namespace platform
