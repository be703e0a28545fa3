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
    const auto bytes = Bundle::LoadAsset(name, AssetType::Picture);
    if (!bytes) return nullptr;
    try {
        return Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
    } catch (const zub::Error& error) {
        throw zub::FormatError(std::string(name) + ": " + error.Message());
    }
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
