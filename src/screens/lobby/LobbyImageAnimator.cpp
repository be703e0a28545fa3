#include "screens/lobby/LobbyImageAnimator.h"

#include "platform/core/scene/Object.h"
#include "platform/core/scene/Random.h"
#include "platform/core/scene/RectTransform.h"
#include "platform/core/scene/Tween.h"
#include "platform/ui/Image.h"
#include "platform/ui/Sprite.h"
#include "platform/world/ParticleSystem.h"
#include "shell/scenery/QuietTime.h"

#include <algorithm>
#include <cmath>
#include <utility>

using namespace platform;
using zub::Field;

namespace quelt {

namespace {

constexpr float FadeTime = 2.5f, Growth = 1.3f, ParticlesDelay = 1;
// Its light would hang in the air after the picture has gone.
constexpr const char* EndsAtOnce = "Particle(Blue Dragon 16_9)";

const zub::Member members[] = {
    Required(Field<&LobbyImageAnimator::sprites>("sprites")),
    Field<&LobbyImageAnimator::particles>("particles"),
    Required(Field<&LobbyImageAnimator::image1>("image1")),
    Required(Field<&LobbyImageAnimator::image2>("image2")),
    Field<&LobbyImageAnimator::zoomTime>("zoomTime"),
};

} // namespace

const zub::MemberTable LobbyImageAnimator::Members{"LobbyImageAnimator", &Component::Members, members};

void LobbyImageAnimator::OnStart() {
    if (sprites.empty()) return;
    for (const auto& system : particles) system->StepsByItself = false;
    _baseSize = image1->Box().SizeDelta();
    _currentIdx = Random::Range(0, static_cast<int>(sprites.size()));
    image2->SetSprite(Sprite::Need(Current()));
    Step();
}

void LobbyImageAnimator::Step() {
    if (_currentParticles) _currentParticles->StopEmission();
    if (_currentParticles && _currentParticles->Owner().Name() == EndsAtOnce) HideParticles();
    image1->SetSprite(image2->Sprite());
    image1->Box().SetSizeDelta(image2->Box().SizeDelta());

    _currentIdx = (_currentIdx + 1) % static_cast<int>(sprites.size());
    image2->SetSprite(Sprite::Need(Current()));
    stepStart_ = QuietTime::OfSky();
    Zoom(0);
    Schedule<&LobbyImageAnimator::ShowParticles>(ParticlesDelay);
}

void LobbyImageAnimator::OnFrame() {
    if (sprites.empty()) return;
    const auto seconds = static_cast<float>(QuietTime::OfSky() - stepStart_);
    Zoom(seconds);
    if (seconds >= zoomTime) Step();
    MoveParticles();
}

void LobbyImageAnimator::MoveParticles() {
    const double now = QuietTime::Now();
    const auto seconds = static_cast<float>(now - std::exchange(particlesTime_, now));
    if (_currentParticles && seconds > 0) _currentParticles->Step(seconds);
}

void LobbyImageAnimator::Zoom(float seconds) {
    image2->SetAlpha(Eased(Ease::OutQuad, std::min(seconds / FadeTime, 1.f)));
    image2->Box().SetSizeDelta(_baseSize * std::lerp(1.f, Growth, std::min(seconds / zoomTime, 1.f)));
}

void LobbyImageAnimator::ShowParticles() {
    HideParticles();
    // While the sky rests, the picture does not come.
    if (image2->Alpha() == 0) return;
    const std::string wanted = "Particle(" + Current().substr(Current().rfind('/') + 1) + ")";
    const auto found = std::find_if(particles.begin(), particles.end(),
                                    [&](const auto& system) { return system->Owner().Name() == wanted; });
    if (found == particles.end()) return;
    _currentParticles = *found;
    _currentParticles->Owner().SetActive(true);
    _currentParticles->StartEmission();
}

void LobbyImageAnimator::HideParticles() {
    if (_currentParticles) _currentParticles->Owner().SetActive(false);
    _currentParticles = {};
}

} // namespace quelt
