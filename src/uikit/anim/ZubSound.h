#pragma once

#include "foundation/Routine.h"
#include "platform/core/scene/Component.h"
#include "platform/sound/SoundMixer.h"

namespace platform {
class SoundSource;
}

namespace quelt {

// A sound for the events of a scene. It plays to its end also when the scene changes.
class ZubSound : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::SoundClipPtr clip;
    float volume = 1;
    platform::MixerGroup outputGroup = platform::MixerGroup::Sfx;

    // Again and again: at least `delay` seconds lie between two starts, and after `seconds` none begins.
    virtual void Loop(float seconds, float delay);
    virtual void Play();

private:
    // For events: "#Bell.Loop(10,3)".
    void LoopAs(platform::Vector2 secondsAndDelay) { Loop(secondsAndDelay.x, secondsAndDelay.y); }
    platform::Handle<ZubSound> MakePlayer() const;
    zub::Routine PlayOnce();
    zub::Routine PlayFor(float seconds, float delay);

    static const zub::Member rows[];
};

} // namespace quelt
