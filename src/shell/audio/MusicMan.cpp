/*
 * Plays background music from bundles on two sources and keeps the volumes in the preferences and
 * the mixer. SetPlayList starts a load, whose tracks go through the queue to Play, and CrossFade
 * then brings in one of them while the old track fades out. Between such changes CheckMusic looks
 * once a second whether the music has ended and has PlayNext start another track without a fade.
 * FollowTrack notes the position of the current track, from which RestoreVolume goes on after a
 * change of device.
 */
#include "shell/audio/MusicMan.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/scene/Random.h"
#include "shell/bundles/AssetBundle.h"
#include "shell/bundles/BundleHelper.h"
#include "shell/bundles/BundlesFactory.h"

#include <algorithm>
#include <cmath>

using platform::SoundSource;
using zub::Field;

namespace quelt {

namespace {

// The decibels for volume 0; full volume is 0 decibels.
constexpr float silence = -80;

// Stores a volume and makes it heard.
void apply(zub::PrefFloat& setting, const char* parameter, float value) {
    setting.SetValue(std::clamp(value, 0.f, 1.f));
    MusicMan::SetMixer(parameter, setting.Value());
}

const zub::Member members[] = {
    platform::Required(Field<&MusicMan::source1>("source1")),
    platform::Required(Field<&MusicMan::source2>("source2")),
    Field<&MusicMan::CrossFadeTime>("CrossFadeTime"),
    platform::Operation<&MusicMan::SetMusicVolume>("SetMusicVolume"),
    platform::Operation<&MusicMan::SetSfxVolume>("SetSfxVolume"),
    platform::Operation<&MusicMan::SetUIVolume>("SetUIVolume"),
    platform::Operation<&MusicMan::SetNarratorVolume>("SetNarratorVolume"),
    platform::Operation<&MusicMan::SetPlayList>("SetPlayList"),
    platform::Operation<&MusicMan::PlayNext>("PlayNext"),
};

} // namespace

const zub::MemberTable MusicMan::Members{"MusicMan", &Component::Members, members};

void MusicMan::OnWake() {
    // CrossFade swaps these two handles, so source1 is not always the one that plays. Other
    // methods go by mainSource_.
    mainSource_ = source1;
    crossSource_ = source2;
    musicCache_ = BundlesFactory::CreateMusicCache();
    Disposer::DisposeOnDestroy(*this, {musicCache_});
    // Needs musicCache_, so it comes after the cache is created.
    SetPlayList(BundleHelper::MUSIC_BUNDLE);
}

void MusicMan::OnStart() {
    SetMusicVolume(MusicVolume());
    SetSfxVolume(SfxVolume());
    SetUIVolume(UIVolume());
    SetNarratorVolume(NarratorVolume());
    platform::SoundMixer::Current().DeviceChanged.Add(
        *this, [this](bool wasDeviceChanged) { RestoreVolume(wasDeviceChanged); });
    ScheduleEvery<&MusicMan::CheckMusic>(1, 1);
}

void MusicMan::SetMusicVolume(float value) {
    apply(isMusicOn_, "MusicVolume", value);
    // Uses the value just clamped and stored: music at 0.5 gives the surroundings 0.4.
    SetMixer("AmbientVolume", AmbientShare * MusicVolume());
}

void MusicMan::SetSfxVolume(float value) {
    apply(isSfxOn_, "SfxVolume", value);
}

void MusicMan::SetUIVolume(float value) {
    apply(isUIOn_, "UIVolume", value);
}

void MusicMan::SetNarratorVolume(float value) {
    apply(isNarratorOn_, "NarratorVolume", value);
}

void MusicMan::SetMixer(std::string_view parameter, float v) {
    platform::SoundMixer::Current().SetVolume(parameter, LogScale(v, silence, 0));
}

// The logarithm runs from log10(1) = 0 to log10(10) = 1, so the ends meet min and max exactly.
// From -80 to 0, a volume of 0.5 gives log10(5.5), about 0.74, and so about -20.8.
float MusicMan::LogScale(float v, float min, float max) {
    return min + (max - min) * std::log10(1 + 9 * std::clamp(v, 0.f, 1.f));
}

void MusicMan::SetPlayList(std::string playList) {
    playList_.clear();
    // LoadPlayList compares its own name with this one when it is done, so it must be set before
    // the routine starts. The old track plays on meanwhile.
    playListName_ = playList;
    StartRoutine(LoadPlayList(std::move(playList)));
}

zub::Routine MusicMan::LoadPlayList(std::string playList) {
    const auto bundle = std::make_shared<BundlePtr>();
    zub::Routine load = musicCache_->LoadBundleAsync(
        *this, playList, [bundle](BundlePtr loaded) { *bundle = std::move(loaded); },
        [] { zub::ZubLogger::LogError("Cant load startup music"); });
    co_await load;
    // After a failed load the list stays empty, and PlayNext finds nothing to start.
    if (!*bundle) co_return;

    std::vector<MusicInfo> tracks;
    for (const std::string& name : (*bundle)->GetAllAssetNames()) {
        const auto request = (*bundle)->LoadAssetAsync<platform::SoundClip>(name);
        co_await request;
        // Assets that yield no sound clip are left out; the others get volume 1.
        if (request->Result()) tracks.emplace_back(name, request->Result());
    }
    // Another list may have been asked for meanwhile, and been loaded faster.
    if (playList == playListName_) queue_.Add([this, tracks] { return Play(tracks); });
}

zub::Routine MusicMan::Play(std::vector<MusicInfo> playList) {
    playList_ = std::move(playList);
    const auto isOn = [this](const MusicInfo& music) { return music.clip == mainSource_->Clip(); };
    // The list has been replaced already, so the track that goes on is followed by one from the
    // new list.
    if (mainSource_->IsPlaying() && std::any_of(playList_.begin(), playList_.end(), isOn)) co_return;
    const zub::Option<MusicInfo> next = SelectRandom(playList_, mainSource_->Clip());
    if (next.IsNone()) co_return;
    zub::Routine fade = CrossFade(next.Value());
    // Waiting here keeps the queue busy until the fade ends, which holds back both the next change
    // and CheckMusic.
    co_await fade;
}

zub::Routine MusicMan::CrossFade(MusicInfo music) {
    // Otherwise FollowTrack would go on writing the old track's position over the zero set below.
    StopRoutine(playMusicRoutine_);
    currentClip_ = music;
    currentClipSamples_ = 0;
    const float volume = mainSource_->Volume();
    const double start = zub::Clock::Current().Time();
    crossSource_->SetClip(music.clip);
    crossSource_->SetVolume(0);
    crossSource_->Play();
    while (true) {
        const auto t = static_cast<float>((zub::Clock::Current().Time() - start) / CrossFadeTime);
        // Written as a negation so that a CrossFadeTime of 0 ends the loop, too: 0 / 0 is not a
        // number, and no comparison with it is true. With 2 seconds, t is 0.25 after half a
        // second, and the old track has three quarters of its volume left.
        if (!(t < 1)) break;
        mainSource_->SetVolume(std::lerp(volume, 0.f, t));
        crossSource_->SetVolume(std::lerp(0.f, music.volume, t));
        co_await zub::NextFrame();
    }
    mainSource_->SetVolume(0);
    mainSource_->Stop();
    crossSource_->SetVolume(music.volume);
    // From here on the new track is on mainSource_, as FollowTrack below expects, and the silent
    // source is free for the next fade.
    std::swap(mainSource_, crossSource_);
    playMusicRoutine_ = StartRoutine(FollowTrack(mainSource_));
}

void MusicMan::CheckMusic() {
    if (IsRunning() && !mainSource_->IsPlaying() && !queue_.IsRunning()) PlayNext();
}

void MusicMan::PlayNext() {
    SelectRandom(playList_, mainSource_->Clip()).MatchAction([this](const MusicInfo& music) {
        PlayFrom(music, 0);
    });
}

zub::Option<MusicInfo> MusicMan::SelectRandom(const std::vector<MusicInfo>& list,
                                              const platform::SoundClipPtr& exclude) {
    // Comes before the exclusion, which would leave a list of one track with nothing to repeat.
    if (list.size() == 1) return zub::Some(list.front());
    std::vector<MusicInfo> others;
    std::copy_if(list.begin(), list.end(), std::back_inserter(others),
                 [&](const MusicInfo& music) { return music.clip != exclude; });
    if (others.empty()) return {};
    return zub::Some(others[platform::Random::Range(0, static_cast<int>(others.size()))]);
}

// The old follower is stopped first and a new one started last, once the source plays; a follower
// ends as soon as it finds its source silent.
void MusicMan::PlayFrom(const MusicInfo& music, std::int64_t sample) {
    StopRoutine(playMusicRoutine_);
    mainSource_->Stop();
    currentClip_ = music;
    mainSource_->SetVolume(music.volume);
    mainSource_->SetClip(music.clip);
    mainSource_->SetPosition(sample);
    mainSource_->Play();
    playMusicRoutine_ = StartRoutine(FollowTrack(mainSource_));
}

// Keeps in mind how far the track is.
zub::Routine MusicMan::FollowTrack(platform::Handle<SoundSource> source) {
    currentClipSamples_ = 0;
    while (source->IsPlaying()) {
        currentClipSamples_ = source->Position();
        co_await zub::NextFrame();
    }
}

void MusicMan::RestoreVolume(bool wasDeviceChanged) {
    zub::ZubLogger::Log("The sound settings of the machine have changed; another device: {0}",
                        wasDeviceChanged);
    SetMusicVolume(MusicVolume());
    SetSfxVolume(SfxVolume());
    SetUIVolume(UIVolume());
    SetNarratorVolume(NarratorVolume());
    // Passes a copy, since PlayFrom assigns to currentClip_ while it still reads its argument.
    // Before the first track there is no clip, and only the volumes are renewed.
    if (currentClip_.clip) PlayFrom(MusicInfo(currentClip_), currentClipSamples_);
}

} // namespace quelt
