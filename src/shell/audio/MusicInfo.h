#pragma once

#include "foundation/Members.h"
#include "platform/sound/SoundClip.h"

namespace quelt {

// One track of a play list.
struct MusicInfo : zub::Bindable {
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    MusicInfo() = default;
    MusicInfo(std::string id, platform::SoundClipPtr clip, float volume = 1)
        : id(std::move(id)), clip(std::move(clip)), volume(volume) {}

    // The name of its asset.
    std::string id;
    platform::SoundClipPtr clip;
    float volume = 1;
};

} // namespace quelt
