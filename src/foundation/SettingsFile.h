#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>

struct sqlite3;

namespace zub {

// A file of keys with their values as bytes, readable by its owner only. A crash in the middle of a write
// leaves the values of before. What can still be read of a damaged file goes into a new one, and the damaged
// one is put aside. Where nothing can be written, because the disk is full or the folder protected, the log
// says so; what was written before can still be read.
class SettingsFile {
public:
    using Changes = std::map<std::string, std::optional<std::string>>;

    explicit SettingsFile(std::filesystem::path path);
    ~SettingsFile();

    std::map<std::string, std::string> Read();
    // Writes all changes or none; absent values delete their keys. False when it failed, which is logged.
    bool Write(const Changes& changes);

private:
    struct Close {
        void operator()(sqlite3* database) const;
    };

    // False when the file is damaged.
    bool Open();
    void Connect();
    void Connect(const std::string& file, int rights, const std::string& begin);
    // The damaged file, by a new one with these values. Where there is no room for that it stays, and what
    // can be read of it is there the next time, too.
    void Replace(const std::map<std::string, std::string>& values);

    std::filesystem::path path_;
    std::unique_ptr<sqlite3, Close> database_;
};

} // namespace zub
