#include "platform/ui/Sprite.h"

#include "platform/drawing/Textures.h"

#include <nlohmann/json.hpp>

namespace platform {

namespace {

SpritePtr make(std::string_view name, TexturePtr texture) {
    return texture ? Sprite::Of(std::string(name), std::move(texture), {0, 0, 1, 1}) : nullptr;
}

} // namespace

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
    return make(name, Textures::Find(name));
}

SpritePtr Sprite::Need(std::string_view name) {
    return make(name, Textures::Load(name));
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
