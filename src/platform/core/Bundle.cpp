/*
 * Reads assets out of zip archives. Opening a bundle lists its entries in three parallel vectors
 * for name, type and place in the file; the bytes are unpacked only when Load asks for them.
 * LoadAsset splits a path into bundle and asset, and finds the bundle in a process-wide table that
 * opens each name at most once. LoadAsync instead opens a separate Bundle in the background and
 * hands it to the caller. One mutex guards the table, and another in each archive guards its zip
 * handle.
 */
#include "platform/core/Bundle.h"

#include "foundation/Logging.h"
#include "platform/core/DataFiles.h"
#include "platform/core/Folders.h"

#include <map>
#include <mutex>
#include <zip.h>

namespace platform {

namespace {

// Compared exactly, with the dot and in lower case, so ".PNG" counts as Other.
constexpr std::pair<std::string_view, AssetType> extensions[] = {
    {".png", AssetType::Picture}, {".jpg", AssetType::Picture}, {".jpeg", AssetType::Picture},
    {".ogg", AssetType::Sound},   {".wav", AssetType::Sound},   {".mid", AssetType::Sound},
    {".txt", AssetType::Text},    {".xml", AssetType::Text},    {".json", AssetType::Text},
};

AssetType typeOf(const std::string& extension) {
    for (const auto& [known, type] : extensions)
        if (known == extension) return type;
    return AssetType::Other;
}

// Null when the program has no such bundle.
const Bundle* ownBundle(std::string_view name) {
    static std::mutex guard;
    // Never destroyed: pictures may be read in the background while the program ends.
    static auto& bundles = *new std::map<std::string, std::unique_ptr<Bundle>, std::less<>>;
    // Held while the file is opened too, so that two threads asking for the same name cannot open
    // it twice.
    const std::lock_guard lock(guard);
    if (const auto known = bundles.find(name); known != bundles.end()) return known->second.get();
    const auto file = Folders::Below(Folders::Bundles(), std::string(name) + ".assetbundle");
    std::unique_ptr<Bundle> opened;
    try {
        if (file && std::filesystem::exists(*file)) opened = std::make_unique<Bundle>(*file);
    } catch (const FileError&) {
        // Told once, not for each of its assets.
        zub::ZubLogger::LogException(std::current_exception());
    }
    // A null is stored as well: a bundle that is missing or broken at the first request is not
    // tried again while the program runs.
    return bundles.emplace(name, std::move(opened)).first->second.get();
}

} // namespace

// The zip handle keeps a reading state of its own, so Load takes Guard before it touches the
// handle.
struct Bundle::Archive {
    std::mutex Guard;
    zip_t* Zip = nullptr;
    // The place in the file of each asset in names_.
    std::vector<zip_uint64_t> Entries;
    ~Archive() {
        // Closes the archive without writing anything back.
        if (Zip) zip_discard(Zip);
    }
};

Bundle::Bundle(const std::filesystem::path& file) : archive_(std::make_unique<Archive>()) {
    int code = 0;
    archive_->Zip = zip_open(file.c_str(), ZIP_RDONLY, &code);
    if (!archive_->Zip) {
        zip_error_t error;
        zip_error_init_with_code(&error, code);
        const std::string reason = zip_error_strerror(&error);
        zip_error_fini(&error);
        throw FileError("Cannot open the bundle " + file.string() + ": " + reason);
    }
    const zip_int64_t count = zip_get_num_entries(archive_->Zip, 0);
    for (zip_int64_t i = 0; i < count; ++i) {
        const char* name = zip_get_name(archive_->Zip, i, ZIP_FL_ENC_GUESS);
        // Folders are entries of their own in a zip and are left out. From then on an index in
        // names_ differs from the index in the archive, which is why Entries is kept.
        if (!name || std::string_view(name).ends_with('/')) continue;
        std::filesystem::path path(name);
        // The type has to be read first, because replace_extension changes the path itself.
        // "icons/sun.png" becomes a Picture named "icons/sun".
        types_.push_back(typeOf(path.extension().string()));
        names_.push_back(path.replace_extension().string());
        archive_->Entries.push_back(i);
    }
}

Bundle::~Bundle() = default;

void Bundle::LoadAsync(std::string_view name, StillThere owner,
                       std::function<void(std::shared_ptr<Bundle>)> then) {
    const auto path = Folders::Below(Folders::Bundles(), std::string(name) + ".assetbundle");
    // A slot shared by both steps: the background work fills it and the callback empties it. It
    // stays null when the work throws.
    auto loaded = std::make_shared<std::shared_ptr<Bundle>>();
    RunInBackground(
        [=, name = std::string(name)] {
            if (!path) throw FileError("The bundle name " + name + " leads out of the bundle folder");
            *loaded = std::make_shared<Bundle>(*path);
        },
        [=, then = std::move(then)] { then(std::move(*loaded)); }, std::move(owner));
}

std::optional<std::string> Bundle::LoadAsset(std::string_view path, AssetType type) {
    // Names of bundles may have slashes themselves.
    for (std::size_t slash = path.find('/'); slash != path.npos; slash = path.find('/', slash + 1)) {
        // Each slash is tried as the border, from the left: "a/b/c" looks for "b/c" in bundle "a",
        // then for "c" in bundle "a/b". A path without a slash finds nothing.
        const Bundle* bundle = ownBundle(path.substr(0, slash));
        if (auto bytes = bundle ? bundle->Load(path.substr(slash + 1), type) : std::nullopt) return bytes;
    }
    return std::nullopt;
}

std::optional<std::string> Bundle::Load(std::string_view name, AssetType type) const {
    for (std::size_t i = 0; i < names_.size(); ++i) {
        // The name alone is not enough: "sun.png" and "sun.txt" are both called "sun" and differ
        // only in type.
        if (names_[i] != name || types_[i] != type) continue;
        std::lock_guard lock(archive_->Guard);
        zip_stat_t facts;
        if (zip_stat_index(archive_->Zip, archive_->Entries[i], 0, &facts) != 0) return std::nullopt;
        // Declared after the lock and so destroyed before it: the entry is closed while the
        // archive is still guarded.
        const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(
            zip_fopen_index(archive_->Zip, archive_->Entries[i], 0), &zip_fclose);
        std::string bytes;
        char buffer[65536];
        // Starts at -1 when the entry could not be opened, so that the test after the loop fails
        // and the asset is reported.
        zip_int64_t size = file ? 0 : -1;
        while (file && (size = zip_fread(file.get(), buffer, sizeof buffer)) > 0) bytes.append(buffer, size);
        // The end of an entry is where its checksum is tested.
        if (size == 0 && bytes.size() == facts.size) return bytes;
        zub::ZubLogger::LogError("The asset " + names_[i] + " of a bundle is damaged");
        return std::nullopt;
    }
    return std::nullopt;
}

} // namespace platform
