#pragma once

#include <filesystem>
#include <optional>
#include <string_view>
#include <vector>

namespace platform {

// Where the program and its things lie on this machine.
class Folders {
public:
    static const std::filesystem::path& Program();
    // What the game keeps for this user: QUELT_DATA if set, else the desktop's folder for user data.
    static const std::filesystem::path& Data();
    // Two programs that write there would ruin each other's games: false when another one has it. The lock
    // ends with the program, however that ends.
    static bool LockData();
    static std::filesystem::path Bundles();
    // The folders of text resources; the first that has a text wins.
    static std::vector<std::filesystem::path> Resources();

    // The place of a relative name below a folder, or nothing when the name would lead out of it.
    static std::optional<std::filesystem::path> Below(const std::filesystem::path& folder,
                                                      std::string_view name);
};

} // namespace platform
