#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace zub {
struct ValueType;
}

namespace platform {

class SoundClip;
using SoundClipPtr = std::shared_ptr<const SoundClip>;

// Memory as it comes. Clearing what whole pieces of music need takes longer than a frame has.
template <class T>
struct UnclearedMemory : std::allocator<T> {
    void construct(T* place) { ::new (place) T; }
};

// What the loudspeakers get: 16 bits for left and right in turn. One pair of them counts as one sample.
struct SoundSamples {
    int Rate = 44100;
    std::vector<std::int16_t, UnclearedMemory<std::int16_t>> Data;
    // How many samples are there by now: a piece of music begins while the rest of it is still being played
    // in the background. Until then there is anything in their place.
    std::atomic<std::int64_t> Ready = 0;

    std::int64_t Count() const { return static_cast<std::int64_t>(Data.size() / 2); }
};

// A sound or a piece of music. Pieces are MIDI files; their samples exist only while somebody plays them.
class SoundClip {
public:
    // Reads the bytes of a WAV, Ogg, FLAC, MP3 or MIDI file. Throws a FormatError when they are none of
    // these, or broken.
    static SoundClipPtr Decode(std::string name, std::string bytes);
    // A sound of the game's own bundles: "sounds/button". Null, with a line in the log, when it is missing or
    // broken.
    static SoundClipPtr Load(std::string_view path);

    // The name of the asset it came from.
    const std::string& Name() const { return name_; }
    // In seconds.
    double Length() const { return static_cast<double>(count_) / rate_; }
    // Never waits.
    std::shared_ptr<const SoundSamples> Samples() const;

private:
    std::string name_;
    int rate_ = 44100;
    std::int64_t count_ = 0;
    // Sounds have samples, pieces have notes.
    std::shared_ptr<const SoundSamples> samples_;
    std::shared_ptr<const std::string> notes_;
    mutable std::weak_ptr<const SoundSamples> played_;
};

// Scene files write clips as SoundClip::Load takes them.
const zub::ValueType& ValueTypeOf(SoundClipPtr*);

} // namespace platform
