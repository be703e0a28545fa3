#include "platform/ui/Sprite.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "platform/core/Bundle.h"
#include "platform/core/Folders.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/drawing/Picture.h"

#include <map>
#include <nlohmann/json.hpp>

namespace platform {

namespace {

// Names from scene files must not lead out of the bundle folder.
bool isBundleName(std::string_view name) {
    return !name.empty() && name.find_first_of("/\\.") == name.npos;
}

std::shared_ptr<Bundle> openBundle(const std::string& name) {
    static std::map<std::string, std::shared_ptr<Bundle>> opened;
    auto [entry, isNew] = opened.try_emplace(name);
    std::filesystem::path file = Folders::Bundles() / (name + ".assetbundle");
    if (isNew && std::filesystem::exists(file))
        Guarded([&] { entry->second = std::make_shared<Bundle>(file); });
    return entry->second;
}

SpritePtr makePlaceholder() {
    constexpr int side = 16;
    auto picture = std::make_shared<Picture>(side, side);
    for (int i = 0; i < side * side; ++i) {
        int x = i % side, y = i / side;
        bool isEdge = x < 2 || y < 2 || x >= side - 2 || y >= side - 2;
        picture->Pixels()[std::size_t(i)] = isEdge ? 0xFFFF00FF : 0x40400040;
    }
    return Sprite::Of(Texture::Of(picture), {2, 2, 2, 2});
}

} // namespace

std::shared_ptr<Picture> Sprite::LoadPicture(const std::string& name) {
    std::size_t slash = name.find('/');
    if (slash == name.npos || !isBundleName(name.substr(0, slash))) return nullptr;
    std::shared_ptr<Bundle> bundle = openBundle(name.substr(0, slash));
    std::optional<std::string> bytes =
        bundle ? bundle->Load(name.substr(slash + 1), AssetType::Picture) : std::nullopt;
    std::shared_ptr<Picture> picture;
    if (bytes)
        Guarded([&] {
            picture = Picture::Decode(
                std::span(reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()));
        });
    return picture;
}

SpritePtr Sprite::Of(TexturePtr texture, Vector4 border) {
    std::string name = texture->Name;
    return Of(std::move(name), std::move(texture), {0, 0, 1, 1}, border);
}

SpritePtr Sprite::Of(std::string name, TexturePtr texture, Rect uv, Vector4 border) {
    auto sprite = std::make_shared<Sprite>();
    sprite->Name = std::move(name);
    sprite->Texture = std::move(texture);
    sprite->Uv = uv;
    sprite->Border = border;
    return sprite;
}

SpritePtr Sprite::Find(std::string_view name) {
    // Those that nobody shows any more are read again when they are needed.
    static std::map<std::string, std::weak_ptr<const Sprite>, std::less<>> loaded;
    auto found = loaded.find(name);
    if (found != loaded.end())
        if (SpritePtr known = found->second.lock()) return known;
    std::shared_ptr<Picture> picture = LoadPicture(std::string(name));
    if (!picture) return nullptr;
    TexturePtr texture = Texture::Of(picture, TextureUse::Scaled);
    texture->Name = name.substr(name.rfind('/') + 1);
    SpritePtr sprite = Of(std::string(name), texture, {0, 0, 1, 1});
    loaded[std::string(name)] = sprite;
    return sprite;
}

SpritePtr Sprite::Need(std::string_view name) {
    if (SpritePtr sprite = Find(name)) return sprite;
    static std::map<std::string, SpritePtr, std::less<>> missing;
    auto found = missing.find(name);
    if (found != missing.end()) return found->second;
    zub::ZubLogger::LogError("There is no picture '" + std::string(name) + "'");
    return missing[std::string(name)] = makePlaceholder();
}

Vector2 Sprite::Size() const {
    if (!Texture) return {};
    return Uv.Size() * Vector2{float(Texture->Width()), float(Texture->Height())};
}

const zub::ValueType& ValueTypeOf(SpritePtr*) {
    static const zub::ValueType type{"sprite",
                                     [](void* value, std::string_view text) {
                                         *static_cast<SpritePtr*>(value) =
                                             text.empty() ? nullptr : Sprite::Need(text);
                                     },
                                     [](const void* value) {
                                         const SpritePtr& sprite = *static_cast<const SpritePtr*>(value);
                                         return sprite ? sprite->Name : std::string();
                                     },
                                     [](void* value, const nlohmann::ordered_json& json) {
                                         *static_cast<SpritePtr*>(value) =
                                             Sprite::Need(json.get<std::string>());
                                     },
                                     [](const void* value, nlohmann::ordered_json& json) {
                                         const SpritePtr& sprite = *static_cast<const SpritePtr*>(value);
                                         json = sprite ? sprite->Name : std::string();
                                     }};
    return type;
}

} // namespace platform
