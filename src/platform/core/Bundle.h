#pragma once

#include "platform/core/Pump.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// What an asset is, told by the extension that it is stored with.
enum class AssetType { Picture, Sound, Text, Other };

// A file with the assets that belong together: pictures, sounds, texts. Assets are named by their path in the
// bundle without extension. Safe to use from any thread.
class Bundle {
public:
    // Throws a FileError when the file is missing or no bundle.
    explicit Bundle(const std::filesystem::path& file);
    ~Bundle();

    // The bundle of this name in the program's own bundle folder, handed over on the main thread; null, with
    // a line in the log, when it cannot be opened.
    static void LoadAsync(std::string_view name, StillThere owner,
                          std::function<void(std::shared_ptr<Bundle>)> then);

    // An asset of the program's own bundles by the names of bundle and asset, "icons/sun"; nothing when there
    // is none. Bundles stay open once they were asked for.
    static std::optional<std::string> LoadAsset(std::string_view path, AssetType type);

    // In the order in which they are stored.
    const std::vector<std::string>& AssetNames() const { return names_; }
    // The bytes of an asset; nothing when there is none of that name and type.
    std::optional<std::string> Load(std::string_view name, AssetType type) const;

private:
    struct Archive;
    std::unique_ptr<Archive> archive_;
    std::vector<std::string> names_;
    std::vector<AssetType> types_;
};

} // namespace platform
