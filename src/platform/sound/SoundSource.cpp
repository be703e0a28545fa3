/*
 * Steers one voice of the mixer and keeps a list of others that play once. Settings and the
 * starting position are held here, so they can be set before anything plays. Letting go of a voice
 * ends it, which is how stopping, changing the clip and disabling work.
 */
#include "platform/sound/SoundSource.h"

#include "platform/core/scene/ComponentFactory.h"
#include "platform/core/scene/Object.h"

#include <algorithm>

namespace platform {

namespace {

const zub::Member members[] = {Property<&SoundSource::Clip, &SoundSource::SetClip>("clip"),
                               Property<&SoundSource::Volume, &SoundSource::SetVolume>("volume"),
                               Property<&SoundSource::Pitch, &SoundSource::SetPitch>("pitch"),
                               Property<&SoundSource::Group, &SoundSource::SetGroup>("group"),
                               Property<&SoundSource::IsLooping, &SoundSource::SetLooping>("looping"),
                               Operation<&SoundSource::Play>("Play"),
                               Operation<&SoundSource::Stop>("Stop"),
                               Operation<&SoundSource::PlaySound>("PlaySound")};

} // namespace

const zub::MemberTable SoundSource::Members{"SoundSource", &Component::Members, members};

void RegisterSound() {
    ComponentFactory::Add({ClassOf<SoundSource>()});
}

void SoundSource::SetClip(SoundClipPtr clip) {
    // Also forgets a starting position that was set for the old clip.
    Stop();
    clip_ = std::move(clip);
}

void SoundSource::SetVolume(float volume) {
    settings_.Volume = std::clamp(volume, 0.f, 1.f);
    Apply();
}

void SoundSource::SetPitch(float pitch) {
    settings_.Pitch = pitch;
    Apply();
}

void SoundSource::SetGroup(MixerGroup group) {
    settings_.Group = group;
    Apply();
}

void SoundSource::SetLooping(bool isLooping) {
    settings_.IsLooping = isLooping;
    Apply();
}

void SoundSource::Apply() {
    // Reaches only the steered voice; those of PlayOnce keep the settings they began with.
    if (voice_) voice_->Apply(settings_);
}

bool SoundSource::CanPlay() const {
    return IsEnabled() && Owner().IsActive();
}

void SoundSource::Play() {
    voice_ = nullptr;
    // Used up even when nothing can play. After SetPosition(44100), a clip of 44100 Hz begins one
    // second in, and the next Play begins at 0.
    const std::int64_t start = std::exchange(start_, 0);
    if (!clip_ || !CanPlay()) return;
    voice_ = SoundMixer::Current().Play(*clip_, settings_);
    if (start != 0) voice_->SetPosition(start);
}

void SoundSource::Stop() {
    voice_ = nullptr;
    start_ = 0;
}

void SoundSource::Pause() {
    // The voice stays, so Resume goes on from the same place, while Play would make a new one.
    if (voice_) voice_->SetPaused(true);
}

void SoundSource::Resume() {
    if (voice_) voice_->SetPaused(false);
}

bool SoundSource::IsPlaying() const {
    return voice_ && !voice_->IsPaused() && !voice_->IsOver();
}

std::int64_t SoundSource::Position() const {
    return voice_ ? voice_->Position() : start_;
}

void SoundSource::SetPosition(std::int64_t sample) {
    // A voice that is over stays over wherever it is moved, so the position is kept for the next
    // Play.
    if (voice_ && !voice_->IsOver()) {
        voice_->SetPosition(sample);
    } else {
        start_ = sample;
    }
}

void SoundSource::PlayOnce(const SoundClipPtr& clip, float volume) {
    // Finished voices are cleared out here, whenever another one is asked for.
    std::erase_if(once_, [](const auto& voice) { return voice->IsOver(); });
    if (!clip || !CanPlay()) return;
    SoundSettings settings = settings_;
    // Multiplied on a copy: 0.5 of a source at 0.5 is heard at 0.25, and the source itself stays
    // as it is.
    settings.Volume *= volume;
    settings.IsLooping = false;
    once_.push_back(SoundMixer::Current().Play(*clip, settings));
}

void SoundSource::PlaySound(std::string path) {
    // A sound that cannot be loaded comes as null, which PlayOnce passes over.
    PlayOnce(SoundClip::Load(path));
}

void SoundSource::OnDisabled() {
    Stop();
    once_.clear();
}

} // namespace platform
