/*
 * Parses the JSON list of a collection into a map from bundle name to address, hash and checksum,
 * which is then only queried. Errors have two levels: a text without a usable list throws, while a
 * bad line costs just that line.
 */
#include "shell/bundles/BundleCatalog.h"

#include "foundation/Errors.h"
#include "foundation/Logging.h"
#include "foundation/ObjectExtensions.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace quelt {

namespace {

using json = nlohmann::ordered_json;

constexpr std::size_t hashDigits = 32;

void checkHash(const std::string& hash) {
    // Takes an unsigned char because isxdigit is undefined for negative values, which a plain char
    // may have.
    const auto isDigit = [](unsigned char c) { return std::isxdigit(c) != 0; };
    if (hash.size() != hashDigits || !std::all_of(hash.begin(), hash.end(), isDigit))
        throw zub::FormatError("\"" + hash + "\" is no hash of 32 hexadecimal digits");
}

LoadBundleInfo readLine(const json& line, const std::string& baseUrl) {
    // A line without "filename" or "hash" throws, and the caller leaves it out. Without "crc" it
    // gets 0.
    LoadBundleInfo info{baseUrl + line.at("filename").get<std::string>(), line.at("hash"),
                        line.value("crc", std::uint32_t{0})};
    checkHash(info.Hash);
    return info;
}

} // namespace

BundleCatalog BundleCatalog::LoadFromJson(std::string_view jsonContent, const std::string& baseUrl) {
    BundleCatalog catalog;
    json lines;
    try {
        // A missing "manifest", or one that is no array, throws here and becomes a FormatError.
        lines = zub::ObjectExtensions::ParseJson(jsonContent).at("manifest").get<json::array_t>();
    } catch (const json::exception& error) {
        throw zub::FormatError(std::string("The text is no catalog of bundles: ") + error.what());
    }
    for (const json& line : lines) {
        try {
            // The right side of an assignment is evaluated first, so a bad line makes no empty
            // entry and leaves an earlier good one of the same name in place.
            catalog.info_[line.at("name").get<std::string>()] = readLine(line, baseUrl);
        } catch (const std::exception& error) {
            zub::ZubLogger::LogWarning("A line of a bundle catalog is left out: " +
                                       std::string(error.what()));
        }
    }
    return catalog;
}

std::optional<LoadBundleInfo> BundleCatalog::GetLoadInfo(std::string_view bundleName) const {
    const auto found = info_.find(bundleName);
    return found == info_.end() ? std::nullopt : std::optional(found->second);
}

std::vector<std::string> BundleCatalog::GetAllBundleNames() const {
    std::vector<std::string> names;
    // The map is sorted, so the names come in alphabetical order and not in that of the catalog.
    for (const auto& [name, info] : info_) names.push_back(name);
    return names;
}

} // namespace quelt
