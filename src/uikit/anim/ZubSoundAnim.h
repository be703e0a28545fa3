#pragma once

#include "foundation/Routine.h"
#include "platform/sound/SoundMixer.h"
#include "uikit/anim/ZubAnim.h"

#include <optional>

namespace quelt {

// Plays a sound when its turn comes. The queue does not wait for its end.
class ZubSoundAnim : public ZubAnim {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::SoundClipPtr clip;
    float volume = 1;
    platform::MixerGroup mixer = platform::MixerGroup::Sfx;

    AnimPtr CreateAnim() override;

    // At once, as a sound of the current scene, which ends with it.
    static void PlaySound(const platform::SoundClipPtr& clip, float volume, platform::MixerGroup mixer,
                          std::optional<float> pitch = {});

private:
    zub::Routine GoWhenOver();
};

} // namespace quelt
