#pragma once

#include "platform/sound/SoundSource.h"
#include "shell/bundles/AssetBundleCache.h"

#include <deque>

namespace quelt {

class MusicMan;

// Speaks to the player: voice clips one after another, each after a pause. Campaign and tutorials derive
// their narrators from it, which take their clips from elsewhere.
class Narrator : public platform::Component {
public:
    static const zub::MemberTable Members;
    const zub::MemberTable& GetMembers() const override { return Members; }

    platform::Handle<platform::SoundSource> audioSource;

    // Missing when the scenes have none.
    platform::Handle<MusicMan> musicController();

    // Comes before the first clip.
    virtual void Initialize();
    // Only this clip, whatever else was to be said.
    void Play(std::string clipId, float delay = 0);
    // After all that are waiting. The time it takes to load a clip counts as part of its pause, unless
    // another one is still being spoken.
    void PlayInQueue(std::string clipId, float delay = 0);
    void ClearQueue();

protected:
    using OnClip = std::function<void(platform::SoundClipPtr)>;

    void OnWake() override;
    virtual void LoadNarratorAudioClip(std::string clipId, OnClip onLoaded);

    BundleCachePtr narratorCahce;
    // What ClearQueue is to stop.
    std::vector<zub::RoutineHandle> loadingQueue;

private:
    struct AudioQueueItem {
        platform::SoundClipPtr Clip;
        float Delay = 0;
    };

    zub::Routine PlayLoop();

    platform::Handle<MusicMan> musicController_;
    zub::RoutineHandle playLoop_;
    bool isPlaying_ = false;
    std::deque<AudioQueueItem> audioQueue_;
};

} // namespace quelt
