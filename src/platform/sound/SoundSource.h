#pragma once

#include "platform/core/scene/Component.h"
#include "platform/sound/SoundMixer.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {

// Plays clips for its object: one that can be steered, and any number of short ones over it. All of them end
// when the object goes, is switched off, or the source is disabled. In scene files:
//
//     <SoundSource clip="sounds/popup" group="Sfx"/>
//     <button text="Play" onclick="#Sounds.PlaySound(sounds/button)"/>
class SoundSource : public Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    const SoundClipPtr& Clip() const { return clip_; }
    // Ends what plays.
    void SetClip(SoundClipPtr clip);
    // 0 to 1.
    float Volume() const { return settings_.Volume; }
    void SetVolume(float volume);
    float Pitch() const { return settings_.Pitch; }
    void SetPitch(float pitch);
    MixerGroup Group() const { return settings_.Group; }
    void SetGroup(MixerGroup group);
    bool IsLooping() const { return settings_.IsLooping; }
    void SetLooping(bool isLooping);

    // From the beginning.
    void Play();
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;
    // In samples of the clip.
    std::int64_t Position() const;
    // Also before Play, which then begins there.
    void SetPosition(std::int64_t sample);

    // Plays a clip once over all that plays, in the source's volume, pitch and group.
    void PlayOnce(const SoundClipPtr& clip, float volume = 1);
    // The same by name, for events in scene files: "sounds/button".
    void PlaySound(std::string path);

protected:
    void OnDisabled() override;

private:
    bool CanPlay() const;
    void Apply();

    SoundClipPtr clip_;
    SoundSettings settings_;
    std::int64_t start_ = 0;
    std::unique_ptr<SoundVoice> voice_;
    std::vector<std::unique_ptr<SoundVoice>> once_;
};

// Makes sound sources known to scene files.
void RegisterSound();

} // namespace platform
