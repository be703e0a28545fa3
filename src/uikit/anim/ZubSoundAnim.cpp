/*
 * Turns a clip and its settings into a queue step that starts the sound on an object of its own.
 * PlaySound sets up and starts the SoundSource, then adds a ZubSoundAnim that serves there only to
 * run GoWhenOver.
 */
#include "uikit/anim/ZubSoundAnim.h"

#include "platform/core/scene/Object.h"
#include "platform/sound/SoundSource.h"
#include "uikit/anim/ActionAnims.h"

using platform::Handle;
using platform::MixerGroup;
using platform::Object;
using platform::SoundClipPtr;
using platform::SoundSource;
using zub::Field;

namespace quelt {

namespace {

const zub::Member members[] = {
    Field<&ZubSoundAnim::clip>("clip"),
    Field<&ZubSoundAnim::volume>("volume"),
    Field<&ZubSoundAnim::mixer>("mixer"),
};

} // namespace

const zub::MemberTable ZubSoundAnim::Members{"ZubSoundAnim", &ZubAnim::Members, members};

AnimPtr ZubSoundAnim::CreateAnim() {
    // The step holds copies of the settings, so it needs nothing from this component when it runs.
    // A missing clip still gives a step, which then plays nothing.
    auto play = [clip = clip, volume = volume, mixer = mixer] { PlaySound(clip, volume, mixer); };
    return std::make_shared<DelegateAnim>(play, "Play sound " + (clip ? clip->Name() : ""));
}

void ZubSoundAnim::PlaySound(const SoundClipPtr& clip, float volume, MixerGroup mixer,
                             std::optional<float> pitch) {
    // The log tells about sounds that are missing.
    if (!clip) return;
    Handle<Object> object = Object::Make("PlaySound:" + clip->Name());
    Handle<SoundSource> source = object->Add<SoundSource>();
    source->SetClip(clip);
    source->SetVolume(volume);
    source->SetGroup(mixer);
    if (pitch) source->SetPitch(*pitch);
    source->Play();
    Handle<ZubSoundAnim> keeper = object->Add<ZubSoundAnim>();
    keeper->StartRoutine(keeper->GoWhenOver());
}

// Destroys its owner, so it may run only on an object that PlaySound made. The clip comes from the
// source, because the keeper's own field is never set.
zub::Routine ZubSoundAnim::GoWhenOver() {
    Handle<SoundSource> source = Owner().Get<SoundSource>();
    co_await zub::Seconds(source->Clip()->Length());
    while (source->IsPlaying()) co_await zub::NextFrame();
    Owner().Destroy();
}

} // namespace quelt
