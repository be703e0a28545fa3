/*
 * Turns picture names into shared textures, reading each picture when it is first asked for and
 * keeping the texture under its name and use. Find, Load and LoadLater look on one shelf first; on
 * a miss ReadPicture decodes the asset, and keep wraps it and puts it there. Load and LoadLater
 * put a shared placeholder there for a missing picture, while Find gives null. The shelf holds
 * textures that nobody else uses up to a byte limit, which is enforced only when something is put
 * there.
 */
#include "platform/drawing/Textures.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ValueTypes.h"
#include "platform/core/Bundle.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/drawing/Picture.h"

#include <map>

namespace platform {

namespace {

constexpr std::string_view RepeatedMark = " repeated";

// All textures that somebody shows, and those kept for the next who will.
class Shelf {
public:
    // Null when it is not there.
    TexturePtr Find(const std::string& name, TextureUse use) {
        // The use is part of the key because sampling is set for each texture: one picture can lie
        // here twice, as Scaled and as Repeated.
        auto found = textures_.find({name, use});
        if (found == textures_.end()) return nullptr;
        found->second.LastAsked = ++calls_;
        // A lost one counts as absent, so the caller reads it again and Put overwrites this entry.
        return found->second.Texture->IsLost() ? nullptr : found->second.Texture;
    }

    void Put(const std::string& name, TextureUse use, TexturePtr texture) {
        // The loop finds something to erase each time, because a sum above the limit needs at
        // least one entry at rest.
        textures_[{name, use}] = {std::move(texture), ++calls_};
        while (bytesAtRest() > Textures::MostBytesKept) textures_.erase(longestAtRest());
    }

private:
    struct Loaded {
        TexturePtr Texture;
        // The number of the last call that asked for it.
        std::uint64_t LastAsked;
    };
    using Entries = std::map<std::pair<std::string, TextureUse>, Loaded>;

    // A count of 1 means that only the shelf still holds it, so erasing it frees it.
    static bool isAtRest(const Loaded& loaded) { return loaded.Texture.use_count() == 1; }

    std::size_t bytesAtRest() const {
        std::size_t sum = 0;
        for (const auto& [key, loaded] : textures_)
            if (isAtRest(loaded)) sum += loaded.Texture->Bytes();
        return sum;
    }
    Entries::iterator longestAtRest() {
        auto longest = textures_.end();
        for (auto at = textures_.begin(); at != textures_.end(); ++at) {
            if (!isAtRest(at->second)) continue;
            // With entries at rest last asked for at calls 7 and 3, the one from 3 goes first.
            if (longest == textures_.end() || at->second.LastAsked < longest->second.LastAsked) longest = at;
        }
        return longest;
    }

    Entries textures_;
    std::uint64_t calls_ = 0;
};

Shelf& shelf() {
    static Shelf shelf;
    return shelf;
}

TexturePtr placeholder() {
    // All missing names share this one texture, so a change to it would show for each of them.
    static const TexturePtr texture = [] {
        auto picture = std::make_shared<Picture>(1, 1);
        picture->Pixels()[0] = 0xFFFF40C0;
        return Texture::Of(picture);
    }();
    return texture;
}

TexturePtr keep(const std::string& name, TextureUse use, std::shared_ptr<Picture> picture) {
    TexturePtr texture = Texture::Of(std::move(picture), use);
    texture->Name = name;
    // The local pointer makes the count 2 during Put, so the new texture can't be dropped at once,
    // however large it is.
    shelf().Put(name, use, texture);
    return texture;
}

// The name is found from now on, and nothing is logged again.
TexturePtr keepGap(const std::string& name, TextureUse use) {
    // The static pointer in placeholder() keeps the count above 1, so gaps are never at rest and
    // never erased for space.
    shelf().Put(name, use, placeholder());
    return placeholder();
}

void tellMissing(std::string_view name) {
    zub::ZubLogger::LogError("There is no picture '" + std::string(name) + "'");
}

} // namespace

std::shared_ptr<Picture> Textures::ReadPicture(std::string_view name) {
    const auto bytes = Bundle::LoadAsset(name, AssetType::Picture);
    if (!bytes) return nullptr;
    try {
        return Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
    } catch (const zub::Error& error) {
        // The decoder sees only bytes, so the name is added here.
        throw zub::FormatError(std::string(name) + ": " + error.Message());
    }
}

TexturePtr Textures::Find(std::string_view name, TextureUse use) {
    const std::string key(name);
    if (TexturePtr texture = shelf().Find(key, use)) return texture;
    std::shared_ptr<Picture> picture = ReadPicture(name);
    return picture ? keep(key, use, std::move(picture)) : nullptr;
}

TexturePtr Textures::Load(std::string_view name, TextureUse use) {
    try {
        if (TexturePtr texture = Find(name, use)) return texture;
        tellMissing(name);
    } catch (const std::exception&) {
        zub::ZubLogger::LogException(std::current_exception());
    }
    return keepGap(std::string(name), use);
}

void Textures::LoadLater(std::string_view name, StillThere owner, std::function<void(TexturePtr)> then) {
    constexpr TextureUse use = TextureUse::Scaled;
    const std::string key(name);
    // When it is already there, `then` runs before LoadLater returns.
    if (TexturePtr texture = shelf().Find(key, use)) return then(std::move(texture));
    // Both functions below copy their captures; the outer pointer gives them one common slot, so
    // the second sees what the first has read.
    auto picture = std::make_shared<std::shared_ptr<Picture>>();
    RunInBackground(
        [=] {
            *picture = ReadPicture(key);
            if (*picture)
                (*picture)->MakeSmaller();
            else
                tellMissing(key);
        },
        [=, then = std::move(then)] {
            // Somebody may have asked for it without waiting.
            TexturePtr texture = shelf().Find(key, use);
            // A texture put there meanwhile wins, and the picture just read is dropped.
            if (!texture) texture = *picture ? keep(key, use, std::move(*picture)) : keepGap(key, use);
            then(std::move(texture));
        },
        std::move(owner));
}

const zub::ValueType& ValueTypeOf(TexturePtr*) {
    static const zub::ValueType type = detail::ReferenceType([](void* value, std::string_view text) {
        // "wood repeated" loads "wood" as Repeated; the mark alone leaves an empty name and gives
        // null.
        bool isRepeated = text.ends_with(RepeatedMark);
        if (isRepeated) text.remove_suffix(RepeatedMark.size());
        *static_cast<TexturePtr*>(value) =
            text.empty() ? nullptr
                         : Textures::Load(text, isRepeated ? TextureUse::Repeated : TextureUse::Scaled);
    });
    return type;
}

} // namespace platform
