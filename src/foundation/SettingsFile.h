#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>

struct sqlite3;

namespace zub {

// A file of keys with their values as bytes, readable by its owner only. A crash in the middle of a write
// leaves the values of before. A damaged file is put aside and a new one begun. Where nothing can be written,
// because the disk is full or the folder protected, the log says so; what was written before can still be
// read.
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

    void Open();
    void Connect(const std::string& file, int rights, const char* begin);
    void PutAside();

    std::filesystem::path path_;
    std::unique_ptr<sqlite3, Close> database_;
};

} // namespace zub
