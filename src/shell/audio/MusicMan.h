#pragma once

#include "foundation/ActionQueue.h"
#include "foundation/Option.h"
#include "foundation/Prefs.h"
#include "platform/sound/SoundSource.h"
#include "shell/audio/MusicInfo.h"
#include "shell/bundles/AssetBundleCache.h"

namespace quelt {

// Plays the background music, one play list at a time and each track for a while, and keeps the player's four
// volumes. Others find it in the scene: `Find<MusicMan>()->SetPlayList("myturn")`.
class MusicMan : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::SoundSource> source1;
    platform::Handle<platform::SoundSource> source2;
    // Seconds in which one track gives way to another.
    float CrossFadeTime = 2;

    // 0 to 1; kept over restarts and heard at once. Effects and user interface share one stored value.
    float MusicVolume() const { return isMusicOn_.Value(); }
    void SetMusicVolume(float value);
    float SfxVolume() const { return isSfxOn_.Value(); }
    void SetSfxVolume(float value);
    float UIVolume() const { return isUIOn_.Value(); }
    void SetUIVolume(float value);
    float NarratorVolume() const { return isNarratorOn_.Value(); }
    void SetNarratorVolume(float value);

    // "background" in the menus, "myturn" and "oppturn" in games. A track that belongs to the new list, too,
    // just goes on.
    void SetPlayList(std::string playList);
    // Another track of the play list.
    void PlayNext();
    // Any track but the one with this clip. The only track of a list is taken in any case.
    static zub::Option<MusicInfo> SelectRandom(const std::vector<MusicInfo>& list,
                                               const platform::SoundClipPtr& exclude);
    // The decibels of a volume from 0 to 1: what the ear hears as even steps.
    static float LogScale(float v, float min, float max);
    // Gives one of the mixer's volumes a value from 0 to 1.
    static void SetMixer(std::string_view parameter, float v);
    // The sounds of the surroundings are a little softer than the music.
    static constexpr float AmbientShare = 0.8f;
    // Takes up volumes and music again on another sound device.
    void RestoreVolume(bool wasDeviceChanged);

protected:
    void OnWake() override;
    void OnStart() override;

private:
    zub::Routine LoadPlayList(std::string playList);
    zub::Routine Play(std::vector<MusicInfo> playList);
    zub::Routine CrossFade(MusicInfo music);
    void PlayFrom(const MusicInfo& music, std::int64_t sample);
    zub::Routine FollowTrack(platform::Handle<platform::SoundSource> source);
    void CheckMusic();

    zub::PrefFloat isMusicOn_{"sound.musicVolume", 1};
    zub::PrefFloat isSfxOn_{"sound.sfxVolume", 1};
    zub::PrefFloat isUIOn_{"sound.sfxVolume", 1};
    zub::PrefFloat isNarratorOn_{"sound.narratorVolume", 1};

    // The one that plays, and the one that takes over in a cross-fade.
    platform::Handle<platform::SoundSource> mainSource_;
    platform::Handle<platform::SoundSource> crossSource_;
    // Changes of the play list, one after another.
    zub::ActionQueue queue_{*this};
    std::string playListName_;
    std::vector<MusicInfo> playList_;
    zub::RoutineHandle playMusicRoutine_;
    MusicInfo currentClip_;
    std::int64_t currentClipSamples_ = 0;
    BundleCachePtr musicCache_;
};

} // namespace quelt
