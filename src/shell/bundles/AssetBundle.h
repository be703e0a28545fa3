#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Bundle;
class Material;
class SoundClip;
class Texture;
} // namespace platform

namespace quelt {

// How each kind of asset is made from its bundle, on any thread. Null when the bundle has none of that name.
std::shared_ptr<platform::Texture> ReadAsset(platform::Texture*, const platform::Bundle& bundle,
                                             const std::string& name);
std::shared_ptr<platform::Material> ReadAsset(platform::Material*, const platform::Bundle& bundle,
                                              const std::string& name);
std::shared_ptr<platform::SoundClip> ReadAsset(platform::SoundClip*, const platform::Bundle& bundle,
                                               const std::string& name);
std::shared_ptr<std::string> ReadAsset(std::string*, const platform::Bundle& bundle, const std::string& name);

// An asset on its way, for routines to wait for.
template <class Asset>
class AssetRequest {
public:
    bool IsDone() const { return isDone_; }
    // Null when there is no such asset.
    const std::shared_ptr<Asset>& Result() const { return result_; }

private:
    friend class AssetBundle;
    std::shared_ptr<Asset> result_;
    bool isDone_ = false;
};

// A loaded bundle: its assets by name, with or without the extension that they are stored with. Everybody who
// asks for an asset gets the same one, and it lives as long as anybody has it.
class AssetBundle : public std::enable_shared_from_this<AssetBundle> {
public:
    AssetBundle(std::string name, std::shared_ptr<const platform::Bundle> content);
    // From a file, without holding up the frame. Null, with a line in the log, when it cannot be opened.
    static std::shared_ptr<AssetRequest<AssetBundle>> OpenAsync(std::string name, std::string path);

    const std::string& Name() const { return name_; }
    const std::vector<std::string>& GetAllAssetNames() const;

    // Null when there is none of this name and kind: `bundle->LoadAsset<Texture>("gorm")`.
    template <class Asset>
    std::shared_ptr<Asset> LoadAsset(std::string_view name) {
        return std::static_pointer_cast<Asset>(Load(&Read<Asset>, std::string(name)));
    }
    // The same without holding up the frame.
    template <class Asset>
    std::shared_ptr<AssetRequest<Asset>> LoadAssetAsync(std::string_view name) {
        auto request = std::make_shared<AssetRequest<Asset>>();
        LoadAsync(&Read<Asset>, std::string(name), [request](std::shared_ptr<void> asset) {
            request->result_ = std::static_pointer_cast<Asset>(std::move(asset));
            request->isDone_ = true;
        });
        return request;
    }

    // For large pictures, of which a page may show many: one in each frame is there at once, the others
    // follow in the next frames and are clear until then. Null when there is none of this name.
    std::shared_ptr<platform::Texture> LoadLargeTexture(const std::string& name);

private:
    // Its address also stands for the kind of asset.
    using Reader = std::shared_ptr<void> (*)(const platform::Bundle&, const std::string&);

    template <class Asset>
    static std::shared_ptr<void> Read(const platform::Bundle& bundle, const std::string& name) {
        return ReadAsset(static_cast<Asset*>(nullptr), bundle, name);
    }

    std::shared_ptr<void> Load(Reader read, const std::string& name);
    void LoadAsync(Reader read, const std::string& name, std::function<void(std::shared_ptr<void>)> then);

    std::string name_;
    std::shared_ptr<const platform::Bundle> content_;
    std::map<std::pair<Reader, std::string>, std::weak_ptr<void>> loaded_;
};

} // namespace quelt
