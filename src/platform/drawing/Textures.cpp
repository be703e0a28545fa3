#include "platform/drawing/Textures.h"

#include "foundation/Logging.h"
#include "foundation/ValueTypes.h"
#include "platform/core/Bundle.h"
#include "platform/core/Folders.h"
#include "platform/core/scene/SceneValues.h"
#include "platform/drawing/Picture.h"

#include <filesystem>
#include <map>

namespace platform {

namespace {

constexpr std::string_view RepeatedMark = " repeated";

std::map<std::string, std::unique_ptr<Bundle>, std::less<>>& bundles() {
    static std::map<std::string, std::unique_ptr<Bundle>, std::less<>> bundles;
    return bundles;
}

// Null when there is no such file: names of bundles may have slashes themselves, so several are tried.
const Bundle* findBundle(std::string_view name) {
    if (auto known = bundles().find(name); known != bundles().end()) return known->second.get();
    auto file = Folders::Below(Folders::Bundles(), std::string(name) + ".assetbundle");
    std::unique_ptr<Bundle> opened;
    if (file && std::filesystem::exists(*file)) opened = std::make_unique<Bundle>(*file);
    return bundles().emplace(name, std::move(opened)).first->second.get();
}

// What somebody still shows.
std::map<std::pair<std::string, TextureUse>, std::weak_ptr<Texture>>& loaded() {
    static std::map<std::pair<std::string, TextureUse>, std::weak_ptr<Texture>> loaded;
    return loaded;
}

TexturePtr placeholder() {
    static const TexturePtr texture = [] {
        auto picture = std::make_shared<Picture>(1, 1);
        picture->Pixels()[0] = 0xFFFF40C0;
        return Texture::Of(picture);
    }();
    return texture;
}

} // namespace

std::shared_ptr<Picture> Textures::ReadPicture(std::string_view name) {
    for (std::size_t slash = name.find('/'); slash != name.npos; slash = name.find('/', slash + 1)) {
        const Bundle* bundle = findBundle(name.substr(0, slash));
        auto bytes = bundle ? bundle->Load(name.substr(slash + 1), AssetType::Picture) : std::nullopt;
        if (bytes)
            return Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
    }
    return nullptr;
}

TexturePtr Textures::Find(std::string_view name, TextureUse use) {
    std::weak_ptr<Texture>& known = loaded()[{std::string(name), use}];
    if (TexturePtr texture = known.lock()) return texture;
    std::shared_ptr<Picture> picture = ReadPicture(name);
    if (!picture) return nullptr;
    TexturePtr texture = Texture::Of(std::move(picture), use);
    texture->Name = name;
    known = texture;
    return texture;
}

TexturePtr Textures::Load(std::string_view name, TextureUse use) {
    try {
        if (TexturePtr texture = Find(name, use)) return texture;
        zub::ZubLogger::LogError("There is no picture '" + std::string(name) + "'");
    } catch (const std::exception&) {
        zub::ZubLogger::LogException(std::current_exception());
    }
    // The placeholder is never let go, so the name is found from now on and nothing is logged again.
    loaded()[{std::string(name), use}] = placeholder();
    return placeholder();
}

const zub::ValueType& ValueTypeOf(TexturePtr*) {
    static const zub::ValueType type = detail::ReferenceType([](void* value, std::string_view text) {
        bool isRepeated = text.ends_with(RepeatedMark);
        if (isRepeated) text.remove_suffix(RepeatedMark.size());
        *static_cast<TexturePtr*>(value) =
            text.empty() ? nullptr
                         : Textures::Load(text, isRepeated ? TextureUse::Repeated : TextureUse::Scaled);
    });
    return type;
}

} // namespace platform
