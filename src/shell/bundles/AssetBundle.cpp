#include "shell/bundles/AssetBundle.h"

#include "platform/core/Bundle.h"
#include "platform/core/Pump.h"
#include "platform/core/scene/ErrorGuard.h"
#include "platform/drawing/Picture.h"
#include "platform/drawing/Texture.h"

namespace quelt {

using platform::AssetType;
using platform::Bundle;

namespace {

// Assets are stored without their extension, but often asked for with it.
std::optional<std::string> findBytes(const Bundle& bundle, const std::string& name, AssetType type) {
    if (auto bytes = bundle.Load(name, type)) return bytes;
    const std::string stem = std::filesystem::path(name).replace_extension().string();
    return stem == name ? std::nullopt : bundle.Load(stem, type);
}

} // namespace

std::shared_ptr<platform::Texture> ReadAsset(platform::Texture*, const Bundle& bundle,
                                             const std::string& name) {
    const auto bytes = findBytes(bundle, name, AssetType::Picture);
    if (!bytes) return nullptr;
    const auto* data = reinterpret_cast<const std::uint8_t*>(bytes->data());
    auto texture =
        platform::Texture::Of(platform::Picture::Decode({data, bytes->size()}), platform::TextureUse::Scaled);
    texture->Name = name;
    return texture;
}

std::shared_ptr<std::string> ReadAsset(std::string*, const Bundle& bundle, const std::string& name) {
    auto text = findBytes(bundle, name, AssetType::Text);
    return text ? std::make_shared<std::string>(std::move(*text)) : nullptr;
}

AssetBundle::AssetBundle(std::string name, std::shared_ptr<const Bundle> content)
    : name_(std::move(name)), content_(std::move(content)) {}

std::shared_ptr<AssetRequest<AssetBundle>> AssetBundle::OpenAsync(std::string name, std::string path) {
    auto request = std::make_shared<AssetRequest<AssetBundle>>();
    platform::RunInBackground(
        [=] { request->result_ = std::make_shared<AssetBundle>(name, std::make_shared<Bundle>(path)); },
        [=] { request->isDone_ = true; });
    return request;
}

const std::vector<std::string>& AssetBundle::GetAllAssetNames() const {
    return content_->AssetNames();
}

std::shared_ptr<void> AssetBundle::Load(Reader read, const std::string& name) {
    std::weak_ptr<void>& known = loaded_[{read, name}];
    std::shared_ptr<void> asset = known.lock();
    // A damaged asset is told in the log and counts as missing.
    if (!asset) platform::Guarded([&] { known = asset = read(*content_, name); });
    return asset;
}

void AssetBundle::LoadAsync(Reader read, const std::string& name,
                            std::function<void(std::shared_ptr<void>)> then) {
    if (auto asset = loaded_[{read, name}].lock()) return then(std::move(asset));
    auto result = std::make_shared<std::shared_ptr<void>>();
    platform::RunInBackground([=, content = content_] { *result = read(*content, name); },
                              [=, self = shared_from_this()] {
                                  // Somebody may have asked for it in the same frame.
                                  std::weak_ptr<void>& known = self->loaded_[{read, name}];
                                  if (known.expired()) known = *result;
                                  then(known.lock());
                              });
}

} // namespace quelt
