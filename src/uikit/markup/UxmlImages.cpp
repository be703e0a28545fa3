#include "uikit/markup/UxmlImages.h"

#include "client/Slug.h"
#include "platform/core/DataFiles.h"

#include <fmt/format.h>
#include <pugixml.hpp>

namespace quelt {

using platform::DataFiles;

namespace {

constexpr std::string_view Folder = "uxml_images";
// File systems take 255 letters; a file that is being written has some more than in the end.
constexpr std::size_t LongestName = 200;

std::string nameOf(std::string_view address) {
    return fmt::format("{}/{}", Folder, UxmlImages::Slugify(address));
}

// The same on every machine and in every version, unlike std::hash.
std::uint64_t checksum(std::string_view text) {
    std::uint64_t sum = 0xcbf29ce484222325;
    for (const char c : text) sum = (sum ^ static_cast<unsigned char>(c)) * 0x100000001b3;
    return sum;
}

} // namespace

std::string UxmlImages::Slugify(std::string_view address) {
    const std::string slug = SlugOfAllLetters(address, ".");
    if (slug.size() <= LongestName) return slug;
    const std::string end = fmt::format("_{:016x}", checksum(slug));
    return slug.substr(0, LongestName - end.size()) + end;
}

std::filesystem::path UxmlImages::GetImagePath(std::string_view address) {
    DataFiles::Shared().MakeFolder(Folder);
    return DataFiles::Shared().PathOf(nameOf(address));
}

bool UxmlImages::IsImageCached(std::string_view address) {
    return DataFiles::Shared().Exists(nameOf(address));
}

void UxmlImages::CacheImage(std::string_view address, std::string_view bytes) {
    DataFiles::Shared().Write(nameOf(address), bytes);
}

std::optional<std::string> UxmlImages::LoadCachedImage(std::string_view address) {
    if (!IsImageCached(address)) return {};
    return DataFiles::Shared().ReadBytes(nameOf(address));
}

void UxmlImages::Forget(std::string_view address) {
    DataFiles::Shared().Delete(nameOf(address));
}

bool UxmlImages::IsWebAddress(std::string_view reference) {
    return reference.starts_with("http://") || reference.starts_with("https://");
}

std::vector<std::string> UxmlImages::ParseImageLinks(const pugi::xml_node& element) {
    std::vector<std::string> links;
    const std::string_view image = element.attribute("image").value();
    if (IsWebAddress(image)) links.emplace_back(image);
    for (const pugi::xml_node& child : element.children()) {
        const std::vector<std::string> inner = ParseImageLinks(child);
        links.insert(links.end(), inner.begin(), inner.end());
    }
    return links;
}

} // namespace quelt
