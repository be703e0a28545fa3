#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace quelt {

// Where to get one bundle, and in which version.
struct LoadBundleInfo {
    std::string Url;
    // 32 hexadecimal digits. As long as it stays the same, the copy on this machine is used.
    std::string Hash;
    // The CRC-32 that the data must have; 0 takes any.
    std::uint32_t Crc = 0;
};

// What one collection on an asset host offers. Its file "catalog.json" looks like this:
//
//     {"manifest": [{"name": "gorm", "filename": "gorm.assetbundle", "hash": "0f...", "crc": 123}]}
class BundleCatalog {
public:
    // File names are appended to the base address. Lines that are not usable are left out and told in the
    // log; of two with one name the later counts. Throws a FormatError when the text is no catalogue.
    static BundleCatalog LoadFromJson(std::string_view jsonContent, const std::string& baseUrl);

    std::optional<LoadBundleInfo> GetLoadInfo(std::string_view bundleName) const;
    std::vector<std::string> GetAllBundleNames() const;

private:
    std::map<std::string, LoadBundleInfo, std::less<>> info_;
};

} // namespace quelt
