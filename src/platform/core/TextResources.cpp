/*
 * Finds text files by their path without extension, and keeps both the folder listings and the
 * texts it has read. A lookup goes from Exists or Load through find to filesOf, which lists a
 * folder on its first use. The public methods take the lock; find and filesOf count on it being
 * held.
 */
#include "platform/core/TextResources.h"

#include "foundation/Errors.h"
#include "platform/core/DataFiles.h"
#include "platform/core/Folders.h"

namespace platform {

namespace fs = std::filesystem;

TextResources::TextResources(std::vector<fs::path> folders) : folders_(std::move(folders)) {}

TextResources& TextResources::Shared() {
    static auto* shared = new TextResources(Folders::Resources());
    return *shared;
}

const TextResources::Files& TextResources::filesOf(const std::string& folder) const {
    const auto known = files_.find(folder);
    if (known != files_.end()) return known->second;
    // Entered before the search, so that a folder without files is remembered too. Files that
    // appear later are not seen.
    Files& files = files_[folder];
    for (const fs::path& root : folders_) {
        const auto place = folder.empty() ? root : Folders::Below(root, folder);
        std::error_code error;
        if (!place || !fs::is_directory(*place, error)) continue;
        std::vector<fs::path> entries;
        for (const auto& entry : fs::directory_iterator(*place, error))
            if (entry.is_regular_file(error)) entries.push_back(entry.path());
        // Sorted, so that the same file is chosen everywhere should two differ in their extensions only.
        std::sort(entries.begin(), entries.end());
        Files found;
        const std::string prefix = folder.empty() ? "" : folder + "/";
        // emplace keeps the first of equal names: of gorm.json and gorm.txt, the former wins.
        for (const fs::path& entry : entries) found.emplace(prefix + entry.stem().string(), entry);
        // merge leaves the names already present alone, so the earlier of folders_ goes first.
        files.merge(found);
    }
    return files;
}

const fs::path* TextResources::find(std::string_view path) const {
    // "CardsMain/gorm" is looked up in the listing of "CardsMain", a path without a slash in that
    // of the root folders.
    const std::size_t slash = path.rfind('/');
    const Files& files = filesOf(slash == path.npos ? "" : std::string(path.substr(0, slash)));
    const auto found = files.find(path);
    return found == files.end() ? nullptr : &found->second;
}

bool TextResources::Exists(std::string_view path) const {
    std::lock_guard lock(guard_);
    return find(path) != nullptr;
}

const std::string& TextResources::Load(std::string_view path) const {
    std::lock_guard lock(guard_);
    const auto known = texts_.find(path);
    if (known != texts_.end()) return known->second;
    const fs::path* file = find(path);
    if (!file) throw zub::KeyNotFoundError("There is no text resource " + std::string(path));
    // Map nodes stay where they are and nothing is erased, so the reference outlives the lock.
    return texts_.emplace(path, NormaliseText(ReadFile(*file))).first->second;
}

std::vector<std::string> TextResources::List(std::string_view folder) const {
    std::lock_guard lock(guard_);
    std::vector<std::string> paths;
    for (const auto& [path, _] : filesOf(std::string(folder))) paths.push_back(path);
    return paths;
}

} // namespace platform
