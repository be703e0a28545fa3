#pragma once

#include "foundation/Prefs.h"
#include "platform/sound/SoundSource.h"
#include "shell/audio/MusicInfo.h"

namespace quelt {

// The older player of background music, whose tracks are set in the scene.
class MusicController : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    // Missing when the scenes have none.
    static platform::Handle<MusicController> Instance();

    // Comes first; may be without a clip.
    MusicInfo introMusic;
    std::vector<MusicInfo> musicClips;
    platform::Handle<platform::SoundSource> source;
    // What the mixer calls the volumes.
    std::string musicMixerParameter = "MusicVolume";
    std::string sfxMixerParameter = "SfxVolume";
    std::string ambientMixerParameter = "AmbientVolume";

    float MusicVolume() const { return isMusicOn_.Value(); }
    void SetMusicVolume(float value);
    float SfxVolume() const { return isSfxOn_.Value(); }
    void SetSfxVolume(float value);

    void PlayNext();
    // Plays the track and then another one; nothing while the music is paused.
    zub::Routine PlayMusic(MusicInfo music);
    void PlayOverride(platform::SoundClipPtr inclip, float invol = 1);
    // Both are remembered over restarts.
    void Pause();
    void UnPause();

protected:
    void OnStart() override;

private:
    void Begin(MusicInfo music);

    zub::PrefBool mPaused_{"sound.musicPaused"};
    zub::PrefFloat isMusicOn_{"sound.musicVolume", 1};
    zub::PrefFloat isSfxOn_{"sound.sfxVolume", 1};
    zub::RoutineHandle playing_;
};

} // namespace quelt
