/*
 * Decodes the raw bytes in a bundle into textures, materials, sound clips and text, and shares
 * each finished asset among those who ask for it. The ReadAsset overloads work from the bundle
 * alone, so they can run on a background thread. Load, LoadAsync and LoadLargeTexture look in
 * loaded_ first, by reader and name; its weak pointers let an asset go with its last user. loaded_
 * has no lock: background steps leave it alone, and the steps that follow them fill it in.
 */
#include "shell/bundles/AssetBundle.h"

#include "foundation/Clock.h"
#include "foundation/ObjectExtensions.h"
#include "platform/core/Bundle.h"
#include "platform/core/Pump.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/drawing/Material.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Texture.h"
#include "platform/sound/SoundClip.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace quelt {

using platform::AssetType;
using platform::Bundle;

namespace {

// Assets are stored without their extension, but often asked for with it.
std::optional<std::string> findBytes(const Bundle& bundle, const std::string& name, AssetType type) {
    if (auto bytes = bundle.Load(name, type)) return bytes;
    const std::string stem = std::filesystem::path(name).replace_extension().string();
    // For "gorm.png" the second try is "gorm". A name without an extension equals its stem, and
    // asking again would bring nothing new.
    return stem == name ? std::nullopt : bundle.Load(stem, type);
}

// Used for ordinary and for large textures, so that both get the same picture, made smaller. Null
// when the bundle has none.
std::shared_ptr<platform::Picture> readPicture(const Bundle& bundle, const std::string& name) {
    const auto bytes = findBytes(bundle, name, AssetType::Picture);
    if (!bytes) return nullptr;
    const auto picture =
        platform::Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes->data()), bytes->size()});
    picture->MakeSmaller();
    return picture;
}

} // namespace

std::shared_ptr<platform::Texture> ReadAsset(platform::Texture*, const Bundle& bundle,
                                             const std::string& name) {
    const auto picture = readPicture(bundle, name);
    if (!picture) return nullptr;
    auto texture = platform::Texture::Of(picture, platform::TextureUse::Scaled);
    texture->Name = name;
    return texture;
}

std::shared_ptr<platform::Material> ReadAsset(platform::Material*, const Bundle& bundle,
                                              const std::string& name) {
    // {"shader": "Foil", "overlay": "foil"}
    const auto text = findBytes(bundle, name, AssetType::Other);
    if (!text) return nullptr;
    const auto json = zub::ObjectExtensions::ParseJson(*text);
    auto material = std::make_shared<platform::Material>(json.at("shader").get<std::string>());
    // The shader is required, and json.at throws without it; the overlay may be missing. It is
    // read straight from the bundle and not through loaded_, so each material gets a texture of
    // its own.
    if (json.contains("overlay"))
        material->SetTexture(ReadAsset(static_cast<platform::Texture*>(nullptr), bundle, json["overlay"]),
                             platform::Material::Overlay);
    return material;
}

std::shared_ptr<platform::SoundClip> ReadAsset(platform::SoundClip*, const Bundle& bundle,
                                               const std::string& name) {
    auto bytes = findBytes(bundle, name, AssetType::Sound);
    if (!bytes) return nullptr;
    return std::const_pointer_cast<platform::SoundClip>(platform::SoundClip::Decode(name, std::move(*bytes)));
}

std::shared_ptr<std::string> ReadAsset(std::string*, const Bundle& bundle, const std::string& name) {
    auto text = findBytes(bundle, name, AssetType::Text);
    // An empty text gives an empty string; null means that there is no such asset.
    return text ? std::make_shared<std::string>(std::move(*text)) : nullptr;
}

AssetBundle::AssetBundle(std::string name, std::shared_ptr<const Bundle> content)
    : name_(std::move(name)), content_(std::move(content)) {}

std::shared_ptr<AssetRequest<AssetBundle>> AssetBundle::OpenAsync(std::string name, std::string path) {
    auto request = std::make_shared<AssetRequest<AssetBundle>>();
    // The result is written in the background and isDone_ set in the step after it, so whoever
    // waits for IsDone() does not read the result while it is being written. Both steps hold the
    // request, which may therefore be dropped by the caller.
    platform::RunInBackground(
        [=] { request->result_ = std::make_shared<AssetBundle>(name, std::make_shared<Bundle>(path)); },
        [=] { request->isDone_ = true; });
    return request;
}

const std::vector<std::string>& AssetBundle::GetAllAssetNames() const {
    return content_->AssetNames();
}

std::shared_ptr<void> AssetBundle::Load(Reader read, const std::string& name) {
    // Map entries do not move, so the reference stays good while the asset is read. After a
    // failure the entry stays empty, and the next call reads the bundle again.
    std::weak_ptr<void>& known = loaded_[{read, name}];
    std::shared_ptr<void> asset = known.lock();
    // A damaged asset is told in the log and counts as missing.
    if (!asset) platform::Guarded([&] { known = asset = read(*content_, name); });
    return asset;
}

void AssetBundle::LoadAsync(Reader read, const std::string& name,
                            std::function<void(std::shared_ptr<void>)> then) {
    // Here the callback runs before LoadAsync returns, otherwise in a later step. Callers must
    // cope with both.
    if (auto asset = loaded_[{read, name}].lock()) return then(std::move(asset));
    auto result = std::make_shared<std::shared_ptr<void>>();
    // The reading step holds the content and not this object. The step after it needs loaded_, so
    // it keeps the whole bundle object alive, which must be owned by a shared_ptr for that.
    platform::RunInBackground([=, content = content_] { *result = read(*content, name); },
                              [=, self = shared_from_this()] {
                                  // Taken out of the result, which the other thread may still hold for a
                                  // while.
                                  std::shared_ptr<void> asset = std::move(*result);
                                  // Somebody may have asked for it without waiting.
                                  std::weak_ptr<void>& known = self->loaded_[{read, name}];
                                  // Two overlapping requests for "gorm" both read it. The one that
                                  // ends second drops its own copy and hands out the first, as
                                  // long as somebody still has that.
                                  if (const auto earlier = known.lock()) asset = earlier;
                                  known = asset;
                                  then(std::move(asset));
                              });
}

std::shared_ptr<platform::Texture> AssetBundle::LoadLargeTexture(const std::string& name) {
    using platform::Picture;
    using platform::Texture;
    // Shared by all bundles: together they get one immediate picture in each frame.
    static std::int64_t lastFrame = -1;
    std::weak_ptr<void>& known = loaded_[{&Read<Texture>, name}];
    const auto& names = GetAllAssetNames();
    const bool isMissing = std::find(names.begin(), names.end(), name) == names.end();
    const std::int64_t frame = zub::Clock::Current().Frame();
    // The order matters: known and missing names return before the exchange and leave the frame's
    // turn to others. With three new pictures in frame 120, the first finds an older number in
    // lastFrame and is read at once; the next two find 120 and go on below.
    if (!known.expired() || isMissing || std::exchange(lastFrame, frame) != frame)
        return LoadAsset<Texture>(name);

    const auto texture = Texture::Of(std::make_shared<Picture>(1, 1), platform::TextureUse::Scaled);
    texture->Name = name;
    // Entered before the picture is there, so that a second request gets this same texture and
    // starts no second read.
    known = texture;
    const auto picture = std::make_shared<std::shared_ptr<Picture>>();
    // Hundreds may be waiting when their screen is left: what the next one needs must not wait for them.
    const auto read = [=, content = content_, shown = std::weak_ptr(texture)] {
        if (!shown.expired()) *picture = readPicture(*content, name);
    };
    // Only weak pointers go along, so the waiting work does not keep the texture alive.
    platform::RunInBackground(read, [=, shown = std::weak_ptr(texture)] {
        const auto texture = shown.lock();
        // The picture is put into the texture that was handed out, so its users need not ask
        // again. If none could be read, it stays clear.
        if (texture && *picture) texture->Replace(std::move(*picture));
    });
    return texture;
}

} // namespace quelt
