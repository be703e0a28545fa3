#include "platform/sound/Melody.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/sound/SoundClip.h"

#include <algorithm>
#include <filesystem>
#include <fluidsynth.h>
#include <thread>

namespace platform {

namespace {

constexpr const char* Instruments = "/usr/share/sounds/sf2/TimGM6mb.sf2";
// No piece is longer than an hour; a broken file could be.
constexpr std::int64_t Longest = std::int64_t(Melody::Rate) * 3600;
constexpr int Step = 4096;

template <class T, void (*Delete)(T*)>
struct Deleter {
    void operator()(T* thing) const { Delete(thing); }
};
template <class T, void (*Delete)(T*)>
using Owned = std::unique_ptr<T, Deleter<T, Delete>>;

// A synthesiser with a player that goes through one MIDI file.
class Band {
public:
    // Without effects the notes are dry, and much faster played.
    explicit Band(int rate, bool hasEffects) : settings_(new_fluid_settings()) {
        // It warns of missing instruments, which are told below.
        fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
        fluid_set_log_function(FLUID_ERR, nullptr, nullptr);
        fluid_settings_setnum(settings_.get(), "synth.sample-rate", rate);
        fluid_settings_setnum(settings_.get(), "synth.gain", 1.4);
        fluid_settings_setint(settings_.get(), "synth.reverb.active", hasEffects);
        fluid_settings_setint(settings_.get(), "synth.chorus.active", hasEffects);
        // Reads only the instruments that play.
        fluid_settings_setint(settings_.get(), "synth.dynamic-sample-loading", 1);
    }

    void Begin(const std::string& midi) {
        synth_.reset(new_fluid_synth(settings_.get()));
        player_.reset(new_fluid_player(synth_.get()));
        fluid_player_add_mem(player_.get(), midi.data(), midi.size());
        fluid_player_play(player_.get());
    }
    void LoadInstruments() {
        static const char* file = std::filesystem::exists(Instruments) ? Instruments : nullptr;
        if (!file || fluid_synth_sfload(synth_.get(), file, 1) == FLUID_FAILED)
            zub::ZubLogger::LogError(std::string("Music is silent: there are no instruments in ") +
                                     Instruments);
    }
    void Write(std::int16_t* samples, int count) {
        fluid_synth_write_s16(synth_.get(), count, samples, 0, 2, samples, 1, 2);
    }
    // False until something was written, and for what is no music.
    bool HasNotes() const { return fluid_player_get_total_ticks(player_.get()) > 0; }
    // Some time after the last note, so that it can fade.
    bool IsOver() const { return fluid_player_get_status(player_.get()) == FLUID_PLAYER_DONE; }

private:
    Owned<fluid_settings_t, delete_fluid_settings> settings_;
    Owned<fluid_synth_t, delete_fluid_synth> synth_;
    Owned<fluid_player_t, delete_fluid_player> player_;
};

} // namespace

std::int64_t Melody::CountSamples(const std::string& midi) {
    // Played without instruments and at a low rate, a whole piece takes a moment.
    constexpr int roughRate = 8000;
    Band band(roughRate, false);
    band.Begin(midi);
    std::int16_t unheard[2 * 64];
    std::int64_t count = 0;
    while (!band.IsOver() && count < Longest * roughRate / Rate) {
        band.Write(unheard, 64);
        count += 64;
    }
    if (!band.HasNotes()) throw zub::FormatError("A piece of music cannot be read");
    return count * Rate / roughRate;
}

void Melody::Play(std::shared_ptr<const std::string> midi, std::weak_ptr<SoundSamples> wanted) {
    std::thread([midi = std::move(midi), wanted = std::move(wanted)] {
        try {
            Band band(Rate, true);
            band.Begin(*midi);
            band.LoadInstruments();
            while (std::shared_ptr<SoundSamples> samples = wanted.lock()) {
                const std::int64_t at = samples->Ready;
                const auto count = static_cast<int>(std::min<std::int64_t>(Step, samples->Count() - at));
                if (count == 0) break;
                band.Write(samples->Data.data() + at * 2, count);
                samples->Ready = at + count;
            }
        } catch (...) {
            zub::ZubLogger::LogException(std::current_exception());
            if (const auto samples = wanted.lock()) {
                // The rest is silence.
                std::fill(samples->Data.begin() + samples->Ready * 2, samples->Data.end(), 0);
                samples->Ready = samples->Count();
            }
        }
    }).detach();
}

} // namespace platform
