/*
 * Plays a clip on an object made for that one call, so the sound does not depend on the component
 * that was asked. Play and Loop both go through MakePlayer, which puts a SoundSource and a second
 * ZubSound on the new object. The routine runs on that second one and destroys the object at its
 * end.
 */
#include "uikit/anim/ZubSound.h"

#include "platform/core/scene/Object.h"
#include "platform/sound/SoundSource.h"
#include "uikit/anim/AnimClock.h"

using platform::Handle;
using platform::Object;
using platform::Operation;
using platform::SoundSource;
using zub::Field;

namespace quelt {

// As a class member this array may name the private LoopAs, which scenes reach as "Loop".
const zub::Member ZubSound::rows[] = {
    Field<&ZubSound::clip>("clip"),
    Field<&ZubSound::volume>("volume"),
    Field<&ZubSound::outputGroup>("outputGroup"),
    Operation<&ZubSound::LoopAs>("Loop"),
    Operation<&ZubSound::Play>("Play"),
};
const zub::MemberTable ZubSound::Members{"ZubSound", &Component::Members, rows};

Handle<ZubSound> ZubSound::MakePlayer() const {
    if (!clip) return {};
    Handle<Object> object = Object::Make(clip->Name());
    object->SurviveLoads();
    Handle<SoundSource> source = object->Add<SoundSource>();
    source->SetClip(clip);
    source->SetGroup(outputGroup);
    source->SetVolume(volume);
    // The new ZubSound keeps its default fields, without a clip, so its routines must read the
    // clip from the SoundSource.
    return object->Add<ZubSound>();
}

void ZubSound::Play() {
    if (Handle<ZubSound> player = MakePlayer()) player->StartRoutine(player->PlayOnce());
}

void ZubSound::Loop(float seconds, float delay) {
    if (Handle<ZubSound> player = MakePlayer()) player->StartRoutine(player->PlayFor(seconds, delay));
}

zub::Routine ZubSound::PlayOnce() {
    Handle<SoundSource> source = Owner().Get<SoundSource>();
    source->Play();
    co_await zub::Seconds(source->Clip()->Length());
    while (source->IsPlaying()) co_await zub::NextFrame();
    Owner().Destroy();
}

zub::Routine ZubSound::PlayFor(float seconds, float delay) {
    Handle<SoundSource> source = Owner().Get<SoundSource>();
    // Loop(10, 3) with a clip of 2 seconds starts it at about 0, 3, 6 and 9; with one of 5 seconds
    // at about 0 and 5, since each start also waits for the sound before it to end.
    double end = AnimClock::Now() + seconds;
    while (!AnimClock::IsReached(end)) {
        double next = AnimClock::Now() + delay;
        source->Play();
        co_await zub::Seconds(source->Clip()->Length());
        while (source->IsPlaying() || !AnimClock::IsReached(next)) co_await zub::NextFrame();
    }
    Owner().Destroy();
}

} // namespace quelt
