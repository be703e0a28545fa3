/*
 * Turns the bytes of an asset into a clip, and a clip into samples. Recorded sounds are decoded at
 * once and stay with the clip, while a MIDI piece keeps its notes and gets a buffer only when
 * samples are asked for, which a background thread then fills. Clips loaded by path are remembered
 * until the program ends.
 */
#include "platform/sound/SoundClip.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ValueTypes.h"
#include "platform/core/Bundle.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/sound/Melody.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <sndfile.h>

namespace platform {

namespace {

// Lets libsndfile read from memory.
struct MemoryFile {
    // Only borrowed, so the string has to outlive the reading.
    const std::string& Bytes;
    sf_count_t At = 0;

    static MemoryFile& Of(void* self) { return *static_cast<MemoryFile*>(self); }
    static sf_count_t Size(void* self) { return static_cast<sf_count_t>(Of(self).Bytes.size()); }
    static sf_count_t Tell(void* self) { return Of(self).At; }
    static sf_count_t Seek(sf_count_t offset, int whence, void* self) {
        const sf_count_t from = whence == SEEK_CUR ? Tell(self) : whence == SEEK_END ? Size(self) : 0;
        // Kept between 0 and the size, so what Read finds left is never negative. In 100 bytes,
        // -10 from the end gives 90, and -200 gives 0.
        return Of(self).At = std::clamp<sf_count_t>(from + offset, 0, Size(self));
    }
    static sf_count_t Read(void* target, sf_count_t count, void* self) {
        // At the end this becomes 0, which tells the library that nothing is left.
        count = std::min(count, Size(self) - Tell(self));
        std::memcpy(target, Of(self).Bytes.data() + Tell(self), static_cast<std::size_t>(count));
        Of(self).At += count;
        return count;
    }
};

std::shared_ptr<SoundSamples> readSamples(const std::string& bytes) {
    MemoryFile memory{bytes};
    SF_VIRTUAL_IO access{MemoryFile::Size, MemoryFile::Seek, MemoryFile::Read, nullptr, MemoryFile::Tell};
    SF_INFO info{};
    // Declared after the memory and the access, so it is closed before they go.
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open_virtual(&access, SFM_READ, &info, &memory),
                                                           &sf_close);
    if (!file) throw zub::FormatError(std::string("A sound cannot be read: ") + sf_strerror(nullptr));

    // What the file says of its length may be wrong, so it is read until it ends.
    auto samples = std::make_shared<SoundSamples>();
    samples->Rate = info.samplerate;
    const int channels = info.channels;
    std::vector<std::int16_t> part(static_cast<std::size_t>(channels) * 4096);
    // Counts in frames, with one value for each channel; 0 ends the loop.
    while (const sf_count_t count = sf_readf_short(file.get(), part.data(), 4096)) {
        for (sf_count_t i = 0; i < count; ++i) {
            samples->Data.push_back(part[i * channels]);
            // A mono value goes to both sides, and channels after the second are dropped. With six
            // channels, frame 2 gives part[12] and part[13].
            samples->Data.push_back(part[i * channels + (channels > 1 ? 1 : 0)]);
        }
    }
    samples->Ready = samples->Count();
    return samples;
}

} // namespace

SoundClipPtr SoundClip::Decode(std::string name, std::string bytes) {
    auto clip = std::make_shared<SoundClip>();
    clip->name_ = std::move(name);
    if (Melody::IsMidi(bytes)) {
        clip->rate_ = Melody::Rate;
        // Has to come before the bytes are moved away. It throws for a broken piece, so no clip is
        // made of one.
        clip->count_ = Melody::CountSamples(bytes);
        clip->notes_ = std::make_shared<const std::string>(std::move(bytes));
    } else {
        clip->samples_ = readSamples(bytes);
        clip->rate_ = clip->samples_->Rate;
        clip->count_ = clip->samples_->Count();
    }
    return clip;
}

SoundClipPtr SoundClip::Load(std::string_view path) {
    static std::map<std::string, SoundClipPtr, std::less<>> loaded;
    if (auto known = loaded.find(path); known != loaded.end()) return known->second;
    SoundClipPtr clip;
    try {
        auto bytes = Bundle::LoadAsset(path, AssetType::Sound);
        // The name is what follows the last slash. Without a slash, npos + 1 wraps to 0 and the
        // whole path is taken.
        if (bytes)
            clip = Decode(std::string(path.substr(path.rfind('/') + 1)), std::move(*bytes));
        else
            zub::ZubLogger::LogError("There is no sound '" + std::string(path) + "'");
    } catch (const zub::Error& error) {
        zub::ZubLogger::LogError(std::string(path) + ": " + error.Message());
    }
    // Null is kept too, so a missing or broken sound is logged once and not read again.
    return loaded[std::string(path)] = clip;
}

std::shared_ptr<const SoundSamples> SoundClip::Samples() const {
    if (samples_) return samples_;
    if (auto playing = played_.lock()) return playing;
    auto samples = std::make_shared<SoundSamples>();
    samples->Rate = rate_;
    samples->Data.resize(static_cast<std::size_t>(count_) * 2);
    // The thread holds the buffer only weakly, as played_ does. Voices playing at the same time
    // share it, and when the last one lets go, the memory is freed and the thread stops.
    Melody::Play(notes_, samples);
    played_ = samples;
    return samples;
}

const zub::ValueType& ValueTypeOf(SoundClipPtr*) {
    static const zub::ValueType type = detail::ReferenceType([](void* value, std::string_view text) {
        *static_cast<SoundClipPtr*>(value) = text.empty() ? nullptr : SoundClip::Load(text);
    });
    return type;
}

} // namespace platform
