#pragma once

#include "platform/core/scene/Component.h"

namespace platform {
class CanvasGroup;
class Image;
} // namespace platform

namespace quelt {

// A light that passes over the name of the game from time to time, and the glowing copy of the name, which
// goes out after a while.
class LogoGlowManager : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::Image> image;
    platform::Handle<platform::CanvasGroup> logoCanvas;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void RemoveLogo();

    double lastTime_ = 0;
    float _emulationPauseTime = 0;
    // -1 while it glows.
    float _emulationStartTime = 1;
    float _colorDirection = -1;
};

} // namespace quelt
