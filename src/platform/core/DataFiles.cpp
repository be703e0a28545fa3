/*
 * Reads and writes files below one folder. Names pass through PathOf, which refuses those that
 * lead out of the folder, before the system is asked for anything. Write goes through a temporary
 * file and a rename, so readers see either the old content or the new, while Append adds to the
 * file in place. Failures of reading and writing are thrown as FileError with the system's reason;
 * Exists and List instead answer false or with what they could find.
 */
#include "platform/core/DataFiles.h"

#include "platform/core/Folders.h"

#include <atomic>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <fnmatch.h>
#include <sys/stat.h>
#include <unistd.h>

namespace platform {

namespace fs = std::filesystem;

namespace {

[[noreturn]] void fail(const char* action, const fs::path& file, const std::string& reason) {
    throw FileError(std::string("Cannot ") + action + " " + file.string() + ": " + reason);
}

// Closes a descriptor at the end of a scope, or earlier where a failure to close matters.
struct OpenFile {
    fs::path Path;
    int Descriptor;

    OpenFile(fs::path path, int flags, const char* action) : Path(std::move(path)) {
        // O_CLOEXEC keeps the descriptor from leaking into programs that this one starts.
        Descriptor = open(Path.c_str(), flags | O_CLOEXEC, 0666);
        if (Descriptor < 0) fail(action, Path, std::strerror(errno));
    }
    ~OpenFile() {
        if (Descriptor >= 0) close(Descriptor);
    }
    OpenFile(const OpenFile&) = delete;

    void Write(std::string_view content) {
        while (!content.empty()) {
            // The system may take less than it was offered: of 10 bytes it may write 4, and the
            // next turn offers the other 6.
            const ssize_t written = write(Descriptor, content.data(), content.size());
            // A signal interrupted the call before anything was written, so it is simply repeated.
            if (written < 0 && errno == EINTR) continue;
            if (written < 0) fail("write", Path, std::strerror(errno));
            content.remove_prefix(static_cast<std::size_t>(written));
        }
    }
    // Waits until a power cut can no longer take what was written.
    void Sync() {
        if (fdatasync(Descriptor) != 0) fail("write", Path, std::strerror(errno));
    }
    void Close() {
        // The member becomes -1 before the result is known, so the destructor does not close the
        // same number again, even when closing fails.
        if (close(std::exchange(Descriptor, -1)) != 0) fail("write", Path, std::strerror(errno));
    }
};

void makeFolderOf(const fs::path& file) {
    std::error_code error;
    // Folders that exist already are no error.
    fs::create_directories(file.parent_path(), error);
    if (error) fail("make the folder of", file, error.message());
}

} // namespace

const char* FileError::TypeName() const {
    return "FileError";
}

std::string ReadFile(const fs::path& path) {
    OpenFile file(path, O_RDONLY, "read");
    std::string content;
    struct stat facts {};
    // The size is only a hint for reserving memory. The loop reads until the end, so a file that
    // grows or reports size 0 is still read whole.
    if (fstat(file.Descriptor, &facts) == 0 && facts.st_size > 0) content.reserve(facts.st_size + 1);
    char buffer[65536];
    while (true) {
        const ssize_t size = read(file.Descriptor, buffer, sizeof buffer);
        if (size < 0 && errno == EINTR) continue;
        if (size < 0) fail("read", path, std::strerror(errno));
        if (size == 0) return content;
        content.append(buffer, static_cast<std::size_t>(size));
    }
}

// Drops a UTF-8 byte order mark and turns all line ends into "\n": "a\r\nb\rc" becomes "a\nb\nc".
std::string NormaliseText(std::string text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    if (text.find('\r') == text.npos) return text;
    std::string normal;
    normal.reserve(text.size());
    for (std::size_t i = 0; i < text.size(); ++i) {
        // The "\r" before it has already produced the line end.
        if (text[i] == '\n' && i > 0 && text[i - 1] == '\r') continue;
        normal += text[i] == '\r' ? '\n' : text[i];
    }
    return normal;
}

DataFiles::DataFiles(fs::path folder) : folder_(std::move(folder)) {}

DataFiles& DataFiles::Shared() {
    static auto* shared = new DataFiles(Folders::Data());
    return *shared;
}

fs::path DataFiles::PathOf(std::string_view name) const {
    const auto path = Folders::Below(folder_, name);
    if (!path) throw FileError("The file name " + std::string(name) + " leads out of its folder");
    return *path;
}

bool DataFiles::Exists(std::string_view name) const {
    std::error_code error;
    // False for folders and when the system reports an error; a name that leads out of the folder
    // still throws.
    return fs::is_regular_file(PathOf(name), error);
}

std::string DataFiles::ReadBytes(std::string_view name) const {
    return ReadFile(PathOf(name));
}
std::string DataFiles::ReadText(std::string_view name) const {
    return NormaliseText(ReadBytes(name));
}

std::vector<std::string> DataFiles::ReadLines(std::string_view name) const {
    const std::string text = ReadText(name);
    std::vector<std::string> lines;
    // A line end closes a line and does not begin another: "a\n\nb\n" gives "a", "" and "b", and
    // an empty text gives no lines.
    for (std::size_t start = 0; start < text.size();) {
        const std::size_t end = std::min(text.find('\n', start), text.size());
        lines.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return lines;
}

void DataFiles::Write(std::string_view name, std::string_view content, Lasting lasting) const {
    static std::atomic<unsigned> count = 0;
    const fs::path path = PathOf(name);
    makeFolderOf(path);
    // Lies beside the target because a rename replaces a file in one step only within the same
    // file system. Process id and counter keep writers in other processes and threads apart.
    const fs::path temporary =
        path.string() + "." + std::to_string(getpid()) + "-" + std::to_string(++count) + "~";
    try {
        OpenFile file(temporary, O_WRONLY | O_CREAT | O_EXCL, "write");
        file.Write(content);
        // Has to happen before the rename, or a power cut could leave the new name with content
        // that never reached the disk.
        if (lasting == Lasting::Always) file.Sync();
        // Closed explicitly, since some write errors only show up here and must stop the rename.
        file.Close();
        if (rename(temporary.c_str(), path.c_str()) != 0) fail("replace", path, std::strerror(errno));
    } catch (...) {
        // Removes the half-finished file; the target still has its old content.
        unlink(temporary.c_str());
        throw;
    }
}

void DataFiles::Append(std::string_view name, std::string_view content) const {
    const fs::path path = PathOf(name);
    makeFolderOf(path);
    // O_APPEND makes the system put each write at the current end of the file, also when others
    // append to it.
    OpenFile file(path, O_WRONLY | O_CREAT | O_APPEND, "write");
    file.Write(content);
    file.Sync();
    file.Close();
}

void DataFiles::Delete(std::string_view name) const {
    const fs::path path = PathOf(name);
    // A file that is already gone counts as deleted.
    if (unlink(path.c_str()) != 0 && errno != ENOENT) fail("delete", path, std::strerror(errno));
}

void DataFiles::MakeFolder(std::string_view name) const {
    // The last part is a placeholder that is never created: makeFolderOf makes the parent of what
    // it gets, which here is the wanted folder.
    makeFolderOf(PathOf(name) / "file");
}

// Gives bare file names from that one folder, without subfolders or what is in them. An empty
// `folder` means the root, and a folder that cannot be opened gives an empty list.
std::vector<std::string> DataFiles::List(std::string_view folder, std::string_view pattern) const {
    const fs::path place = folder.empty() ? folder_ : PathOf(folder);
    std::vector<std::string> names;
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(place, error)) {
        const std::string name = entry.path().filename().string();
        if (entry.is_regular_file(error) && fnmatch(std::string(pattern).c_str(), name.c_str(), 0) == 0)
            names.push_back(name);
    }
    // The system returns entries in no particular order, so sorting makes the result repeatable.
    std::sort(names.begin(), names.end());
    return names;
}

std::chrono::system_clock::time_point DataFiles::LastWriteTime(std::string_view name) const {
    const fs::path path = PathOf(name);
    struct stat facts {};
    if (stat(path.c_str(), &facts) != 0) fail("read the time of", path, std::strerror(errno));
    const auto sinceEpoch =
        std::chrono::seconds(facts.st_mtim.tv_sec) + std::chrono::nanoseconds(facts.st_mtim.tv_nsec);
    // The clock's own unit may be coarser than nanoseconds, which calls for an explicit cast.
    return std::chrono::system_clock::time_point(
        std::chrono::duration_cast<std::chrono::system_clock::duration>(sinceEpoch));
}

} // namespace platform
