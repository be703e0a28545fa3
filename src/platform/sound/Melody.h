#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace platform {

struct SoundSamples;

// Plays MIDI files with the instruments that are installed on the machine.
class Melody {
public:
    static constexpr int Rate = 44100;

    static bool IsMidi(const std::string& bytes) { return bytes.starts_with("MThd"); }
    // How many samples the piece takes until its last notes have faded away.
    static std::int64_t CountSamples(const std::string& midi);
    // Fills the samples in the background, much faster than they are heard, as long as somebody has them.
    static void Play(std::shared_ptr<const std::string> midi, std::weak_ptr<SoundSamples> samples);
};

} // namespace platform
