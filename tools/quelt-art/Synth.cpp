/*
 * Turns a sound recipe in JSON into the bytes of a WAV file. ReadSound checks the layers and fills
 * in what they leave out. WavOf lets each layer add its samples to one shared buffer, mixes in the
 * echoes of that dry buffer, cuts and fades the end, and scales the whole to the wanted peak.
 * Loudness is relative until that last step, so layers may add up to more than 1. Random numbers
 * are seeded from constants or the pitch, not from the time.
 */
#include "Synth.h"

#include "foundation/Errors.h"
#include "Paint.h"

#include <array>
#include <cmath>
#include <nlohmann/json.hpp>
#include <numbers>
#include <numeric>

namespace art_build {

namespace {

constexpr int Rate = 44100;
constexpr double Pi = std::numbers::pi;
using Samples = std::vector<float>;

std::pair<double, double> slideOf(const nlohmann::json& value) {
    if (!value.is_array()) return {PitchOf(value), PitchOf(value)};
    return {PitchOf(value.at(0)), PitchOf(value.at(1))};
}

// A string that was plucked: noise that runs round a loop and loses its edge on the way.
void addPluck(const SoundLayer& layer, Samples& out, std::size_t start, std::size_t length) {
    ArtRandom random(static_cast<std::uint32_t>(layer.PitchFrom * 8));
    // The length of the loop is the pitch: at 441 Hertz it holds 100 samples and comes round 441
    // times a second. Two at least, because the modulo below needs a loop that isn't empty.
    std::vector<double> loop(std::max<std::size_t>(2, static_cast<std::size_t>(Rate / layer.PitchFrom)));
    double soft = 0;
    for (double& value : loop) value = soft = 0.5 * soft + 0.5 * (random.Next() * 2 - 1);
    // What is left of the middle would never die away.
    const double middle = std::accumulate(loop.begin(), loop.end(), 0.0) / static_cast<double>(loop.size());
    for (double& value : loop) value -= middle;
    // Loss of one trip round the loop, 100 / 44100 s in that example. This loss alone brings the
    // string to 1/e after three times Decay. The lower bound keeps a Decay of 0 from dividing by
    // zero.
    const double loss = std::exp(-static_cast<double>(loop.size()) / Rate / std::max(0.05, layer.Decay * 3));
    for (std::size_t i = 0; i < length; ++i) {
        double& value = loop[i % loop.size()];
        const double next = loop[(i + 1) % loop.size()];
        const double fade = std::min(1.0, static_cast<double>(length - i) / (0.03 * Rate));
        out[start + i] += static_cast<float>(layer.Volume * 1.6 * value * fade);
        // Stored only after it was heard. The mean of two neighbours dulls high overtones sooner
        // than low ones, so the tone grows softer as well as quieter.
        value = loss * 0.5 * (value + next);
    }
}

// Overtones of struck metal: pitch, loudness and how much faster they die than the lowest.
constexpr std::array<std::array<double, 3>, 5> BellTones = {
    {{1, 1, 1}, {2.0, 0.45, 1.4}, {2.76, 0.35, 2.2}, {4.07, 0.18, 3.4}, {5.4, 0.12, 5}}};

double waveAt(const SoundLayer& layer, double phase, double time, ArtRandom& random) {
    const double turn = phase - std::floor(phase);
    if (layer.Wave == "noise") return random.Next() * 2 - 1;
    if (layer.Wave == "triangle") return 4 * std::abs(turn - 0.5) - 1;
    if (layer.Wave == "saw") return 2 * turn - 1;
    if (layer.Wave != "bell") return std::sin(2 * Pi * phase);
    double sum = 0;
    // addLayer already fades the sum by Decay, so only the extra speed counts here: the second
    // tone dies 1.4 times as fast as the lowest, 1 from there and 0.4 from here.
    for (const auto& [pitch, loudness, speed] : BellTones)
        sum += loudness * std::sin(2 * Pi * phase * pitch) *
               std::exp(-time * (speed - 1) / std::max(0.01, layer.Decay));
    return sum * 0.6;
}

void addLayer(const SoundLayer& layer, Samples& out) {
    const auto start = static_cast<std::size_t>(layer.At * Rate),
               length = static_cast<std::size_t>(layer.Length * Rate);
    // A string has its own decay and end, so Attack, the cut and the far end of a slide don't
    // touch it.
    if (layer.Wave == "pluck") return addPluck(layer, out, start, length);
    ArtRandom random(977);
    // The phase is summed step by step because the pitch may change on the way: time multiplied by
    // the current pitch would bend a slide wrongly. low and lower carry the filter's state from
    // sample to sample.
    double phase = 0, low = 0, lower = 0;
    for (std::size_t i = 0; i < length; ++i) {
        const double time = static_cast<double>(i) / Rate,
                     place = static_cast<double>(i) / static_cast<double>(length);
        // Equal steps of a slide sound like equal intervals.
        phase += layer.PitchFrom * std::pow(layer.PitchTo / layer.PitchFrom, place) / Rate;
        double value = waveAt(layer, phase, time, random);
        if (layer.CutFrom > 0) {
            const double cut = layer.CutFrom * std::pow(layer.CutTo / layer.CutFrom, place);
            // Share of the difference that the filter follows in one sample: about 0.13 for a cut
            // at 1000 Hertz. Two such steps in a row cut more steeply than one.
            const double pass = 1 - std::exp(-2 * Pi * cut / Rate);
            low += pass * (value - low);
            lower += pass * (low - lower);
            value = lower;
        }
        const double fadeOut = std::min(1.0, static_cast<double>(length - i) / (0.012 * Rate));
        // Rises evenly over Attack, which ReadSound keeps above zero, and falls to 1/e after Decay
        // seconds. The last 12 ms go to silence so that the layer doesn't end in a click.
        const double loudness = std::min(1.0, time / layer.Attack) * fadeOut *
                                (layer.Decay > 0 ? std::exp(-time / layer.Decay) : 1);
        out[start + i] += static_cast<float>(layer.Volume * loudness * value);
    }
}

// Echoes of a small room: loops of different length, then two that blur them.
Samples echoesOf(const Samples& dry, double room) {
    Samples wet(dry.size());
    for (const std::size_t delay : {1557u, 1617u, 1491u, 1422u}) {
        std::vector<float> loop(delay);
        // Share that survives a trip round the loop: 0.653 for a room of 0.15, 0.84 for 1. It has
        // to stay below 1, or the echoes would grow instead of dying away.
        const auto keep = static_cast<float>(0.62 + 0.22 * room);
        float soft = 0;
        for (std::size_t i = 0; i < dry.size(); ++i) {
            float& echo = loop[i % delay];
            wet[i] += 0.25f * echo;
            soft = 0.65f * echo + 0.35f * soft;
            echo = dry[i] + keep * soft;
        }
    }
    for (const std::size_t delay : {225u, 556u}) {
        std::vector<float> loop(delay);
        for (std::size_t i = 0; i < wet.size(); ++i) {
            float& echo = loop[i % delay];
            const float out = echo - 0.5f * wet[i];
            echo = wet[i] + 0.5f * echo;
            wet[i] = out;
        }
    }
    return wet;
}

void put(Bytes& out, std::uint32_t value, int bytes) {
    // Lowest byte first, as WAV wants it: 44100 becomes 68, 172, 0, 0.
    for (int i = 0; i < bytes; ++i) out.push_back(static_cast<std::uint8_t>(value >> (8 * i)));
}
void put(Bytes& out, std::string_view text) {
    for (char c : text) out.push_back(static_cast<std::uint8_t>(c));
}

} // namespace

double PitchOf(const nlohmann::json& value) {
    if (value.is_number() && value.get<double>() > 0) return value.get<double>();
    const std::string name = value.is_string() ? value.get<std::string>() : std::string();
    // The place in this text is the number of semitones above c, with blanks for the black keys: d
    // is 2, a is 9.
    constexpr std::string_view names = "c d ef g a b";
    const std::size_t step =
        name.size() == 2 || name.size() == 3 ? names.find(name[0]) : std::string_view::npos;
    const int shift = name.size() == 3 ? (name[1] == '#' ? 1 : -1) : 0;
    if (step == std::string_view::npos) throw zub::FormatError("Not a pitch: " + value.dump());
    // Counted from a4, in octaves that begin at c: c4 lies 9 semitones below, 440 * 2^(-0.75) =
    // 261.6 Hertz.
    return 440 * std::exp2((static_cast<int>(step) + shift - 9) / 12.0 + (name.back() - '4'));
}

Sound ReadSound(const nlohmann::json& recipe) {
    try {
        Sound sound;
        sound.Room = recipe.value("room", sound.Room);
        sound.Peak = recipe.value("peak", sound.Peak);
        for (const nlohmann::json& data : recipe.at("layers")) {
            SoundLayer layer;
            layer.Wave = data.value("wave", layer.Wave);
            layer.At = data.value("at", layer.At);
            layer.Length = data.value("length", layer.Length);
            layer.Volume = data.value("volume", layer.Volume);
            layer.Attack = std::max(0.0005, data.value("attack", layer.Attack));
            layer.Decay = data.value("decay", layer.Decay);
            if (data.contains("pitch")) std::tie(layer.PitchFrom, layer.PitchTo) = slideOf(data["pitch"]);
            if (data.contains("cut")) std::tie(layer.CutFrom, layer.CutTo) = slideOf(data["cut"]);
            if (layer.At < 0 || layer.Length <= 0 || layer.At + layer.Length > 10)
                throw zub::FormatError("A sound lasts up to ten seconds: " + data.dump());
            sound.Layers.push_back(layer);
        }
        return sound;
    } catch (const nlohmann::json::exception& error) {
        throw zub::FormatError(std::string("Not a sound: ") + error.what());
    }
}

Bytes WavOf(const Sound& sound) {
    double end = 0;
    for (const SoundLayer& layer : sound.Layers) end = std::max(end, layer.At + layer.Length);
    // Leaves time for the echoes: a sound of 0.2 s in a room of 0.15 gets 0.48 s, 21168 samples.
    Samples samples(static_cast<std::size_t>((end + 0.1 + sound.Room * 1.2) * Rate));
    for (const SoundLayer& layer : sound.Layers) addLayer(layer, samples);
    if (sound.Room > 0) {
        const Samples wet = echoesOf(samples, sound.Room);
        for (std::size_t i = 0; i < samples.size(); ++i)
            samples[i] += static_cast<float>(sound.Room * 1.5) * wet[i];
    }
    // Not zero, so that silence can be divided by it. The cut and the fade below only take
    // loudness away, so no sample passes the wanted peak afterwards.
    float peak = 1e-6f;
    for (float value : samples) peak = std::max(peak, std::abs(value));
    // The end of the echoes fades, and what nobody hears is cut off.
    while (samples.size() > 1000 && std::abs(samples.back()) < peak * 0.002f) samples.pop_back();
    const std::size_t fade = std::min<std::size_t>(samples.size(), Rate / 50);
    for (std::size_t i = 0; i < fade; ++i)
        samples[samples.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);

    const auto size = static_cast<std::uint32_t>(samples.size() * 2);
    Bytes out;
    put(out, "RIFF");
    // Counts what follows this field: 36 bytes of header and the samples.
    put(out, size + 36, 4);
    put(out, "WAVEfmt ");
    put(out, 16, 4);
    put(out, 1, 2); // plain samples
    put(out, 1, 2); // one channel
    put(out, Rate, 4);
    put(out, Rate * 2, 4);
    put(out, 2, 2);
    put(out, 16, 2);
    put(out, "data");
    put(out, size, 4);
    const double scale = 32767 * sound.Peak / static_cast<double>(peak);
    // A negative value keeps its two's complement bits on the way through the unsigned type: -2 is
    // written as 254, 255.
    for (float value : samples) put(out, static_cast<std::uint16_t>(std::lround(value * scale)), 2);
    return out;
}

} // namespace art_build
