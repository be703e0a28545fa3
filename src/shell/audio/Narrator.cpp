/*
 * Speaks recorded clips one at a time. PlayInQueue loads a clip and appends it once it has
 * arrived, and PlayLoop works through the queue until it is empty; Play clears everything first.
 * The flag isPlaying_ sees to it that only one loop runs.
 */
#include "shell/audio/Narrator.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/scene/SceneManager.h"
#include "shell/audio/MusicMan.h"
#include "shell/bundles/AssetBundleCacheExtensions.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundlesFactory.h"

#include <algorithm>

using platform::SoundClip;

namespace quelt {

namespace {

const zub::Member members[] = {
    platform::Required(zub::Field<&Narrator::audioSource>("audioSource")),
    platform::Operation<&Narrator::ClearQueue>("ClearQueue"),
};

} // namespace

const zub::MemberTable Narrator::Members{"Narrator", &Component::Members, members};

void Narrator::OnWake() {
    // Taken over once, on waking; without a MusicMan the source keeps its own volume.
    if (musicController()) audioSource->SetVolume(musicController()->SfxVolume());
}

platform::Handle<MusicMan> Narrator::musicController() {
    if (!musicController_) musicController_ = platform::Find<MusicMan>();
    return musicController_;
}

void Narrator::Initialize() {
    narratorCahce = BundlesFactory::CreateNarratorCache(*this);
}

void Narrator::Play(std::string clipId, float delay) {
    ClearQueue();
    PlayInQueue(std::move(clipId), delay);
}

void Narrator::PlayInQueue(std::string clipId, float delay) {
    const double start = zub::Clock::Current().Time();
    LoadNarratorAudioClip(std::move(clipId), [=, this](platform::SoundClipPtr clip) {
        // Loading counts towards the delay: of 2 seconds, 1.5 remain after a load of half a
        // second, and none after 3. If a clip is being spoken, the full delay is kept as a gap.
        const auto passed = static_cast<float>(zub::Clock::Current().Time() - start);
        audioQueue_.push_back(
            {std::move(clip), audioSource->IsPlaying() ? delay : std::max(0.f, delay - passed)});
        if (!isPlaying_) playLoop_ = StartRoutine(PlayLoop());
    });
}

zub::Routine Narrator::PlayLoop() {
    // Set before the first wait, so that a clip arriving meanwhile joins this loop.
    isPlaying_ = true;
    while (!audioQueue_.empty()) {
        const AudioQueueItem item = audioQueue_.front();
        audioQueue_.pop_front();
        // There is no recording: that takes no time.
        if (!item.Clip) continue;
        if (item.Delay > 0) co_await zub::Seconds(item.Delay);
        audioSource->SetClip(item.Clip);
        audioSource->Play();
        co_await zub::Seconds(item.Clip->Length());
    }
    isPlaying_ = false;
}

void Narrator::ClearQueue() {
    StopRoutine(playLoop_);
    // A stopped loop never reaches its last line; with the flag still set, no later clip would
    // start a new one.
    isPlaying_ = false;
    audioSource->Stop();
    audioQueue_.clear();
    // Stops pending loads as well, or their clips would enter the queue just cleared.
    for (const zub::RoutineHandle& loading : std::exchange(loadingQueue, {})) StopRoutine(loading);
}

void Narrator::LoadNarratorAudioClip(std::string clipId, OnClip onLoaded) {
    if (!narratorCahce) Initialize();
    // Drops finished loads, so the list does not grow with each clip.
    std::erase_if(loadingQueue, [](const zub::RoutineHandle& loading) { return loading.IsDone(); });
    loadingQueue.push_back(StartRoutine(AssetBundleCacheExtensions::LoadAssetAsync<SoundClip>(
        narratorCahce, *this, clipId, BundleHelper::NARRATOR_ASSETNAME, std::move(onLoaded),
        [clipId] { zub::ZubLogger::LogError("Cannot load " + clipId); })));
}

} // namespace quelt
