#pragma once

#include "platform/core/scene/Component.h"

#include <string>
#include <vector>

namespace platform {
class Image;
class ParticleSystem;
} // namespace platform

namespace quelt {

// The pictures behind the lobby: one after the other, each coming slowly nearer. "Particle(X)" belongs to the
// picture X and is seen with it.
class LobbyImageAnimator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Their names: "backgrounds/sky_wild".
    std::vector<std::string> sprites;
    std::vector<platform::Handle<platform::ParticleSystem>> particles;
    // The one that is shown, and over it the one that comes.
    platform::Handle<platform::Image> image1;
    platform::Handle<platform::Image> image2;
    // Seconds that each picture stays.
    float zoomTime = 20;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    const std::string& Current() const { return sprites[static_cast<std::size_t>(_currentIdx)]; }
    void Step();
    // The picture that comes, so long after its beginning.
    void Zoom(float seconds);
    void ShowParticles();
    void MoveParticles();
    void HideParticles();

    int _currentIdx = 0;
    double stepStart_ = 0;
    double particlesTime_ = 0;
    platform::Vector2 _baseSize;
    platform::Handle<platform::ParticleSystem> _currentParticles;
};

} // namespace quelt
