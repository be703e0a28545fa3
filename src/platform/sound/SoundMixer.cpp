#include "platform/sound/SoundMixer.h"

#include "foundation/Clock.h"
#include "foundation/Logging.h"
#include "platform/core/Pump.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <mutex>
#include <SDL2/SDL.h>

namespace platform {

struct SoundVoice::Data {
    std::shared_ptr<const SoundSamples> Samples;
    SoundSettings Settings;
    // In samples of the clip, with what lies between two of them.
    double Position = 0;
    bool IsPaused = false;
    bool IsOver = false;
    // Nobody has it any more. What is cut off in the middle fades, or it would click.
    bool IsLeaving = false;
    // As loud as it was last; from there it goes smoothly to where it shall be.
    float Gain = -1;

    double Step(double rate) const { return Samples->Rate / rate * std::clamp(Settings.Pitch, 0.01f, 100.f); }
    // Keeps the position within the clip; false at the end.
    bool Settle() {
        const auto count = static_cast<double>(Samples->Count());
        if (Position < count) return true;
        if (Settings.IsLooping && count > 0)
            Position = std::fmod(Position, count);
        else
            IsOver = true;
        return !IsOver;
    }
};

namespace {

constexpr int Rate = 44100;
// 23 ms: short enough for a click to sound at once.
constexpr int SamplesAtOnce = 1024;
constexpr float Silent = -80;
constexpr float Loudest = 32767;
// How fast everything gets softer before a moment that is too loud, and is itself again after it.
constexpr float Ducking = 1 / (0.0015f * Rate), Recovery = 1 / (0.25f * Rate);

struct GroupVolume {
    std::string_view Name;
    float Decibels = 0;
    float Gain = 1;
};

// All that the thread of the sound device shares with the main thread. Never destroyed, since that thread
// goes on until the end of the program.
struct Studio {
    std::mutex Guard;
    std::vector<std::shared_ptr<SoundVoice::Data>> Voices;
    // In the order of MixerGroup.
    std::array<GroupVolume, 6> Volumes{
        {{""}, {"MusicVolume"}, {"AmbientVolume"}, {"SfxVolume"}, {"UIVolume"}, {"NarratorVolume"}}};
    std::vector<float> Sum;
    // What keeps each sample of the sum within what a device takes, and the last of them.
    std::vector<float> Limits;
    float Limit = 1;

    // Main thread only.
    SDL_AudioDeviceID Device = 0;
    bool IsWatching = false;
    double SilentSince = 0;
};

Studio& studio() {
    static auto* studio = new Studio;
    return *studio;
}

void add(SoundVoice::Data& voice, float groupGain, std::vector<float>& sum) {
    const std::int16_t* data = voice.Samples->Data.data();
    const std::int64_t ready = voice.Samples->Ready;
    const float target = voice.IsLeaving ? 0 : voice.Settings.Volume * groupGain;
    float gain = voice.Gain < 0 ? target : voice.Gain;
    const float slope = (target - gain) / (sum.size() / 2);
    const double step = voice.Step(Rate);
    for (std::size_t i = 0; i < sum.size() && voice.Settle(); i += 2) {
        const auto at = static_cast<std::int64_t>(voice.Position);
        // What is still being played in the background is waited for.
        if (at >= ready) break;
        const std::int64_t next = std::min(at + 1, ready - 1);
        const auto share = static_cast<float>(voice.Position - at);
        for (int side = 0; side < 2; ++side)
            sum[i + side] +=
                gain * std::lerp(float(data[at * 2 + side]), float(data[next * 2 + side]), share);
        gain += slope;
        voice.Position += step;
    }
    voice.Gain = target;
    if (voice.IsLeaving) voice.IsOver = true;
}

// Where sounds are too loud together, all of them get softer for a moment: cut off, they would be distorted.
// What comes is known to the end of the buffer, so this begins before the loudest sample.
void limit(Studio& all) {
    std::vector<float>& sum = all.Sum;
    all.Limits.resize(sum.size() / 2);
    float limit = 1;
    for (std::size_t i = all.Limits.size(); i-- > 0;) {
        const float peak = std::max(std::abs(sum[i * 2]), std::abs(sum[i * 2 + 1]));
        limit = std::min(limit + Ducking, Loudest / std::max(peak, Loudest));
        all.Limits[i] = limit;
    }
    for (std::size_t i = 0; i < all.Limits.size(); ++i) {
        all.Limit = std::min(all.Limit + Recovery, all.Limits[i]);
        sum[i * 2] *= all.Limit;
        sum[i * 2 + 1] *= all.Limit;
    }
}

void mix(void*, Uint8* stream, int bytes) {
    Studio& all = studio();
    auto* out = reinterpret_cast<std::int16_t*>(stream);
    const std::lock_guard lock(all.Guard);
    all.Sum.assign(static_cast<std::size_t>(bytes) / sizeof *out, 0);
    for (const auto& voice : all.Voices)
        if (!voice->IsPaused && !voice->IsOver)
            add(*voice, all.Volumes[static_cast<std::size_t>(voice->Settings.Group)].Gain, all.Sum);
    limit(all);
    for (const float value : all.Sum) *out++ = static_cast<std::int16_t>(std::lround(value));
}

// Without a device nobody else moves the clips on.
void catchUp(Studio& all) {
    const double now = zub::Clock::Current().RealTime();
    const double passed = std::max(0., now - std::exchange(all.SilentSince, now));
    if (all.Device || passed == 0) return;
    for (const auto& voice : all.Voices) {
        if (voice->IsPaused || voice->IsOver) continue;
        voice->Position += passed * Rate * voice->Step(Rate);
        voice->Settle();
    }
}

// The studio for a call of the main thread.
struct Visit {
    Studio& All = studio();
    std::lock_guard<std::mutex> Lock{All.Guard};

    Visit() {
        catchUp(All);
        std::erase_if(All.Voices, [this](const auto& voice) {
            return voice->IsLeaving && (voice->IsOver || voice->IsPaused || !All.Device);
        });
    }
    Studio* operator->() const { return &All; }
};

bool open(Studio& all) {
    SDL_AudioSpec wanted{};
    wanted.freq = Rate;
    wanted.format = AUDIO_S16SYS;
    wanted.channels = 2;
    wanted.samples = SamplesAtOnce;
    wanted.callback = &mix;
    const SDL_AudioDeviceID device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    const std::lock_guard lock(all.Guard);
    catchUp(all);
    all.Device = device;
    return device != 0;
}

void close(Studio& all) {
    // Not under the lock: this waits for the device's thread.
    SDL_CloseAudioDevice(all.Device);
    const Visit visit;
    all.Device = 0;
}

void onDevicesChanged(bool isLost) {
    Studio& all = studio();
    if (isLost == (all.Device == 0)) return;
    if (isLost) close(all);
    if (open(all)) SDL_PauseAudioDevice(all.Device, 0);
    if (isLost || all.Device) SoundMixer::Current().DeviceChanged.Raise(true);
}

// Called on any thread.
int watch(void*, SDL_Event* event) {
    const bool isAdded = event->type == SDL_AUDIODEVICEADDED;
    if ((!isAdded && event->type != SDL_AUDIODEVICEREMOVED) || event->adevice.iscapture) return 0;
    PostToMainThread([isAdded, which = event->adevice.which] {
        // Removed devices are told by the number under which they were opened.
        if (isAdded || which == studio().Device) onDevicesChanged(!isAdded);
    });
    return 0;
}

} // namespace

zub::EnumNames NamesOf(MixerGroup) {
    using enum MixerGroup;
    static constexpr zub::EnumName names[] = {{"None", int(None)},       {"Music", int(Music)},
                                              {"Ambient", int(Ambient)}, {"Sfx", int(Sfx)},
                                              {"UI", int(UI)},           {"Narrator", int(Narrator)}};
    return names;
}

SoundVoice::~SoundVoice() {
    const Visit all;
    data_->IsLeaving = true;
}

void SoundVoice::Apply(const SoundSettings& settings) {
    const Visit all;
    data_->Settings = settings;
}

void SoundVoice::SetPaused(bool isPaused) {
    const Visit all;
    data_->IsPaused = isPaused;
}

bool SoundVoice::IsPaused() const {
    const Visit all;
    return data_->IsPaused;
}

bool SoundVoice::IsOver() const {
    const Visit all;
    return data_->IsOver;
}

std::int64_t SoundVoice::Position() const {
    const Visit all;
    return std::llround(data_->Position);
}

void SoundVoice::SetPosition(std::int64_t sample) {
    const Visit all;
    data_->Position = static_cast<double>(std::max<std::int64_t>(0, sample));
}

SoundMixer& SoundMixer::Current() {
    static auto* mixer = new SoundMixer;
    return *mixer;
}

void SoundMixer::OpenDevice() {
    Studio& all = studio();
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || !open(all)) {
        zub::ZubLogger::LogWarning(std::string("There is no sound: ") + SDL_GetError());
    } else {
        SDL_PauseAudioDevice(all.Device, 0);
    }
    if (!std::exchange(all.IsWatching, true)) SDL_AddEventWatch(&watch, nullptr);
}

void SoundMixer::CloseDevice() {
    Studio& all = studio();
    if (std::exchange(all.IsWatching, false)) SDL_DelEventWatch(&watch, nullptr);
    if (all.Device) close(all);
}

std::unique_ptr<SoundVoice> SoundMixer::Play(const SoundClip& clip, const SoundSettings& settings) {
    auto data = std::make_shared<SoundVoice::Data>(SoundVoice::Data{clip.Samples(), settings});
    const Visit all;
    all->Voices.push_back(data);
    return std::unique_ptr<SoundVoice>(new SoundVoice(std::move(data)));
}

void SoundMixer::SetVolume(std::string_view name, float decibels) {
    const Visit all;
    for (GroupVolume& volume : all->Volumes) {
        if (volume.Name != name || name.empty()) continue;
        volume.Decibels = std::clamp(decibels, Silent, 0.f);
        volume.Gain = volume.Decibels <= Silent ? 0 : std::pow(10.f, volume.Decibels / 20);
        return;
    }
    zub::ZubLogger::LogError("The mixer has no volume \"" + std::string(name) + "\"");
}

float SoundMixer::Volume(std::string_view name) const {
    const Visit all;
    for (const GroupVolume& volume : all->Volumes)
        if (volume.Name == name) return volume.Decibels;
    return Silent;
}

} // namespace platform
