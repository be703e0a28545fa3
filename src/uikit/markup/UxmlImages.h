#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_node;
}

namespace quelt {

// The pictures that pages took from the web, kept on this machine for good.
class UxmlImages {
public:
    // The name of the file for an address. Addresses that differ only in signs or letter case share one.
    static std::string Slugify(std::string_view address);
    // Makes the folder, too.
    static std::filesystem::path GetImagePath(std::string_view address);

    static bool IsImageCached(std::string_view address);
    static void CacheImage(std::string_view address, std::string_view bytes);
    static std::optional<std::string> LoadCachedImage(std::string_view address);
    // For a file that turned out to be no picture.
    static void Forget(std::string_view address);

    static bool IsWebAddress(std::string_view reference);
    // The addresses of all pictures of a page, in its order and as often as they occur.
    static std::vector<std::string> ParseImageLinks(const pugi::xml_node& element);
};

} // namespace quelt
