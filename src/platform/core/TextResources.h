#pragma once

#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// The text files that belong to the game, named by their path without extension: "CardsMain/gorm". Several
// folders are looked through in turn, so that a scenario or a test can put its own files in front. Texts are
// read once and kept; line breaks are always LF. Safe to use from any thread.
class TextResources {
public:
    explicit TextResources(std::vector<std::filesystem::path> folders);
    // The game's own, from Folders::Resources().
    static TextResources& Shared();

    bool Exists(std::string_view path) const;
    // Stays valid as long as this object. Throws a KeyNotFoundError when there is no such text.
    const std::string& Load(std::string_view path) const;
    // The paths of all texts directly in a folder, sorted.
    std::vector<std::string> List(std::string_view folder) const;

private:
    using Files = std::map<std::string, std::filesystem::path, std::less<>>;
    // Path without extension to file, for the folder of that name in all folders.
    const Files& filesOf(const std::string& folder) const;
    const std::filesystem::path* find(std::string_view path) const;

    std::vector<std::filesystem::path> folders_;
    mutable std::mutex guard_;
    mutable std::map<std::string, Files, std::less<>> files_;
    mutable std::map<std::string, std::string, std::less<>> texts_;
};

} // namespace platform
