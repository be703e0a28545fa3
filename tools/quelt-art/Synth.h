#pragma once

#include "BundleBuilder.h"

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace art_build {

// One voice of a sound. Times are seconds, pitches Hertz.
struct SoundLayer {
    // "sine", "triangle", "saw", "noise", "pluck" (a string) or "bell".
    std::string Wave = "sine";
    double At = 0, Length = 0.2;
    // Slides from the first to the second.
    double PitchFrom = 440, PitchTo = 440;
    double Volume = 0.5;
    double Attack = 0.004;
    // How fast it dies away: the time until it has a third of its loudness; 0 for an even tone.
    double Decay = 0.1;
    // Everything above is taken out, sliding too; 0 for all.
    double CutFrom = 0, CutTo = 0;
};

// What is heard, and the room it is heard in: 0 is dry, 1 a hall. The loudest moment has the given peak.
struct Sound {
    std::vector<SoundLayer> Layers;
    double Room = 0.15;
    double Peak = 0.7;
};

// Throws a zub::FormatError.
Sound ReadSound(const nlohmann::json& recipe);
// "a4" or a number of Hertz.
double PitchOf(const nlohmann::json& value);
// A WAV file, 44,100 samples of 16 bits a second, one channel.
Bytes WavOf(const Sound& sound);

} // namespace art_build
