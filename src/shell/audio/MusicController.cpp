/*
 * Plays tracks set in the scene one after another on a single source, and passes the stored
 * volumes to the mixer. Begin is the one way to a new track: it stops the running routine and
 * starts PlayMusic, which calls PlayNext when the track is over.
 */
#include "shell/audio/MusicController.h"

#include "platform/core/scene/SceneManager.h"
#include "shell/audio/MusicMan.h"

#include <algorithm>

using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&MusicController::introMusic>("introMusic"),
    Field<&MusicController::musicClips>("musicClips"),
    platform::Required(Field<&MusicController::source>("source")),
    Field<&MusicController::musicMixerParameter>("musicMixerParameter"),
    Field<&MusicController::sfxMixerParameter>("sfxMixerParameter"),
    Field<&MusicController::ambientMixerParameter>("ambientMixerParameter"),
    platform::Operation<&MusicController::SetMusicVolume>("SetMusicVolume"),
    platform::Operation<&MusicController::SetSfxVolume>("SetSfxVolume"),
    platform::Operation<&MusicController::PlayNext>("PlayNext"),
    platform::Operation<&MusicController::Pause>("Pause"),
    platform::Operation<&MusicController::UnPause>("UnPause"),
};

} // namespace

const zub::MemberTable MusicController::Members{"MusicController", &Component::Members, members};

platform::Handle<MusicController> MusicController::Instance() {
    static platform::Handle<MusicController> instance;
    // Searches again as long as the handle is empty, so a controller that appears later is still
    // found.
    if (!instance) instance = platform::Find<MusicController>();
    return instance;
}

void MusicController::OnStart() {
    // Writing the stored values back is what brings them to the mixer after a start.
    SetMusicVolume(MusicVolume());
    SetSfxVolume(SfxVolume());
    if (introMusic.clip)
        Begin(introMusic);
    else
        PlayNext();
}

void MusicController::SetMusicVolume(float value) {
    isMusicOn_.SetValue(std::clamp(value, 0.f, 1.f));
    MusicMan::SetMixer(musicMixerParameter, MusicVolume());
    // Reads the clamped value: 1.5 is stored as 1 and gives the surroundings 0.8.
    MusicMan::SetMixer(ambientMixerParameter, MusicMan::AmbientShare * MusicVolume());
}

void MusicController::SetSfxVolume(float value) {
    isSfxOn_.SetValue(std::clamp(value, 0.f, 1.f));
    MusicMan::SetMixer(sfxMixerParameter, SfxVolume());
}

void MusicController::PlayNext() {
    // With no track to choose, nothing is called and the current routine stays as it is.
    MusicMan::SelectRandom(musicClips, source->Clip()).MatchAction([this](const MusicInfo& music) {
        Begin(music);
    });
}

void MusicController::Begin(MusicInfo music) {
    StopRoutine(playing_);
    playing_ = StartRoutine(PlayMusic(std::move(music)));
}

zub::Routine MusicController::PlayMusic(MusicInfo music) {
    if (mPaused_.Value()) co_return;
    source->Stop();
    if (!music.clip) co_return;
    source->SetClip(music.clip);
    source->SetVolume(music.volume);
    source->Play();
    // A pause makes the track outlast this wait, so the loop below holds on until the source is
    // silent and the music is not paused.
    co_await zub::Seconds(music.clip->Length());
    while (source->IsPlaying() || mPaused_.Value()) co_await zub::NextFrame();
    // Must stay last, as Begin stops the routine in playing_, which is this one.
    PlayNext();
}

void MusicController::PlayOverride(platform::SoundClipPtr inclip, float invol) {
    Begin({"override", std::move(inclip), invol});
}

void MusicController::Pause() {
    source->Pause();
    mPaused_.SetValue(true);
}

void MusicController::UnPause() {
    mPaused_.SetValue(false);
    source->Resume();
}

} // namespace quelt
