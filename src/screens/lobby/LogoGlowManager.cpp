#include "screens/lobby/LogoGlowManager.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "shell/scenery/QuietTime.h"

using namespace platform;

namespace quelt {

namespace {

constexpr float WidthPerAlpha = 1500;

const zub::Member members[] = {
    Required(zub::Field<&LogoGlowManager::image>("image")),
    Required(zub::Field<&LogoGlowManager::logoCanvas>("logoCanvas")),
};

} // namespace

const zub::MemberTable LogoGlowManager::Members{"LogoGlowManager", &Component::Members, members};

void LogoGlowManager::OnStart() {
    lastTime_ = QuietTime::OfSky();
    Schedule<&LogoGlowManager::RemoveLogo>(10);
}

void LogoGlowManager::RemoveLogo() {
    const Handle<Object> logo = logoCanvas->Owner();
    Animate(Change(*logoCanvas, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 0.f), 2,
            {.OnEnd = [logo] { logo->Destroy(); }});
}

void LogoGlowManager::OnFrame() {
    const double now = QuietTime::OfSky();
    const auto seconds = static_cast<float>(now - std::exchange(lastTime_, now));
    if (seconds <= 0) return;
    if (_emulationStartTime != -1) {
        _emulationPauseTime += seconds;
        if (_emulationStartTime <= _emulationPauseTime) _emulationStartTime = -1;
        return;
    }
    float alpha = image->Alpha() + seconds * _colorDirection * 0.3f;
    if (alpha <= 0) {
        alpha = 0.01f;
        _colorDirection = -_colorDirection;
        _emulationPauseTime = 0;
        _emulationStartTime = Random::Range(5.4f, 8.5f);
    } else if (alpha >= 0.55f) {
        alpha = 0.549f;
        _colorDirection = -_colorDirection;
    }
    image->Box().SetSizeDelta({alpha * WidthPerAlpha, image->Box().SizeDelta().y});
    image->SetAlpha(alpha);
}

} // namespace quelt
