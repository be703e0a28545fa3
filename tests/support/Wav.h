/*
 * Builds a 16-bit PCM sound in memory: a header of 44 bytes, then one sample value repeated to the
 * end.
 */
#pragma once

#include <cstdint>
#include <string>

// The bytes of a WAV file with one level all through.
inline std::string WavOf(double seconds, std::int16_t level = 8000, int rate = 44100, int channels = 1) {
    std::string bytes;
    const auto put = [&bytes](auto number) {
        bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    // One second of mono at 44100 gives 88200 bytes.
    const auto size = static_cast<std::uint32_t>(seconds * rate) * channels * 2;
    bytes = "RIFF";
    // The size leaves out the first 8 of the 44 header bytes.
    put(std::uint32_t(size + 36));
    bytes += "WAVEfmt ";
    put(std::int32_t(16));
    put(std::int16_t(1));
    put(std::int16_t(channels));
    put(std::int32_t(rate));
    put(std::int32_t(rate * channels * 2));
    put(std::int16_t(channels * 2));
    put(std::int16_t(16));
    bytes += "data";
    put(size);
    while (bytes.size() < size + 44) put(level);
    return bytes;
}
