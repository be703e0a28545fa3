#pragma once

#include "platform/core/scene/Tween.h"
#include "platform/world/Camera.h"
#include "platform/world/ParticleSystem.h"

// Tweens for what only the 3D world has: `Animate(Zoom(*camera, 40), 0.3)`.

namespace platform {

inline Motion Zoom(Camera& camera, float fieldOfView) {
    return Change(camera, &Camera::FieldOfView, &Camera::SetFieldOfView, fieldOfView);
}

inline Motion ChangeRate(ParticleSystem& particles, float rate) {
    return Change(particles, &ParticleSystem::Rate, &ParticleSystem::SetRate, rate);
}

} // namespace platform
