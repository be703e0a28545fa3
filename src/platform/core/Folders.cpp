#include "platform/core/Folders.h"

#include "platform/core/FileLock.h"

#include <cstdlib>

namespace platform {

namespace fs = std::filesystem;

namespace {

std::string_view environment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

fs::path findData() {
    if (const auto chosen = environment("QUELT_DATA"); !chosen.empty()) return chosen;
    if (const auto shared = environment("XDG_DATA_HOME"); shared.starts_with('/'))
        return fs::path(shared) / "quelt";
    if (const auto home = environment("HOME"); !home.empty()) return fs::path(home) / ".local/share/quelt";
    return fs::temp_directory_path() / "quelt";
}

} // namespace

const fs::path& Folders::Program() {
    static const fs::path folder = [] {
        std::error_code error;
        const fs::path program = fs::read_symlink("/proc/self/exe", error);
        return error ? fs::current_path() : program.parent_path();
    }();
    return folder;
}

const fs::path& Folders::Data() {
    static const fs::path folder = findData();
    return folder;
}

bool Folders::LockData() {
    static const FileLock lock(Data() / "lock");
    return lock.Take();
}

fs::path Folders::Bundles() {
    return (Program() / "../bundles").lexically_normal();
}

std::vector<fs::path> Folders::Resources() {
    std::vector<fs::path> folders;
    std::string_view chosen = environment("QUELT_RESOURCES");
    while (!chosen.empty()) {
        const std::size_t end = std::min(chosen.find(':'), chosen.size());
        if (end > 0) folders.emplace_back(chosen.substr(0, end));
        chosen.remove_prefix(std::min(end + 1, chosen.size()));
    }
    folders.push_back((Program() / "../resources").lexically_normal());
    // The source tree, when the program runs from build/<preset>/bin.
    folders.push_back((Program() / "../../../resources").lexically_normal());
    return folders;
}

std::optional<fs::path> Folders::Below(const fs::path& folder, std::string_view name) {
    if (name.empty() || name.find('\0') != name.npos) return std::nullopt;
    const fs::path relative(name);
    if (relative.is_absolute()) return std::nullopt;
    for (const fs::path& part : relative)
        if (part == "..") return std::nullopt;
    return folder / relative;
}

} // namespace platform
