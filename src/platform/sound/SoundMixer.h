#pragma once

#include "foundation/ValueTypes.h"
#include "platform/core/scene/Event.h"
#include "platform/sound/SoundClip.h"

#include <memory>
#include <string_view>

namespace platform {

// Sounds of one kind share a volume. Those of no group are only as loud as they are themselves.
enum class MixerGroup : int { None, Music, Ambient, Sfx, UI, Narrator };
zub::EnumNames NamesOf(MixerGroup);

// How a clip is played.
struct SoundSettings {
    // 0 to 1.
    float Volume = 1;
    // 2 is an octave higher, and twice as fast.
    float Pitch = 1;
    MixerGroup Group = MixerGroup::None;
    bool IsLooping = false;
};

// One playing of a clip. It is heard until its end, or until this object goes.
class SoundVoice {
public:
    struct Data;

    ~SoundVoice();

    void Apply(const SoundSettings& settings);
    void SetPaused(bool isPaused);
    bool IsPaused() const;
    bool IsOver() const;
    // In samples of the clip.
    std::int64_t Position() const;
    void SetPosition(std::int64_t sample);

private:
    friend class SoundMixer;
    explicit SoundVoice(std::shared_ptr<Data> data) : data_(std::move(data)) {}

    std::shared_ptr<Data> data_;
};

// Puts all that sounds together and sends it to the loudspeakers. Without a device everything goes on in
// silence, and clips end when their time is over. Main thread only.
class SoundMixer {
public:
    static SoundMixer& Current();

    // Sounds can be heard from now on, also on devices that are plugged in later.
    void OpenDevice();
    void CloseDevice();

    std::unique_ptr<SoundVoice> Play(const SoundClip& clip, const SoundSettings& settings);

    // The volume of each group in decibels, from -80 (silent) to 0, by the names "MusicVolume",
    // "AmbientVolume", "SfxVolume", "UIVolume" and "NarratorVolume". An unknown name is an error in the log.
    void SetVolume(std::string_view name, float decibels);
    float Volume(std::string_view name) const;

    // The sound comes out of another device from now on, or of none; false when only its settings have
    // changed.
    Event<bool> DeviceChanged;

private:
    SoundMixer() = default;
};

} // namespace platform
