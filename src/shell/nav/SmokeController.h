#pragma once

#include "shell/nav/BackdropScreen.h"

#include <vector>

namespace platform {
class Animator;
class Light;
class WorldRenderer;
} // namespace platform

namespace quelt {

// A backdrop of moving smoke with a lamp in it.
class SmokeController : public BackdropScreen {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Takes the colour of the screen.
    platform::Handle<platform::WorldRenderer> backdrop;
    // Fades the smoke when its trigger "FadeOut" is set.
    platform::Handle<platform::Animator> animator;
    platform::Handle<platform::Light> pointLight;
    platform::Color lightColor;
    // Left out at the lowest quality.
    std::vector<platform::Handle<platform::Object>> effects;

    zub::Routine FadeOut(float fadeTime) override;
    zub::Routine FadeIn(float fadeTime) override;
    void ApplySettings(platform::Color color) override;

protected:
    void OnStart() override;
};

} // namespace quelt
