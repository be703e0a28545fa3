#pragma once

#include "foundation/Errors.h"

#include <chrono>
#include <filesystem>
#include <string_view>
#include <vector>

namespace platform {

// A file could not be read or written, or a name leads out of its folder.
class FileError : public zub::Error {
public:
    using Error::Error;
    const char* TypeName() const override;
};

// The bytes of a whole file. Throws a FileError.
std::string ReadFile(const std::filesystem::path& file);
// Without byte-order mark, with LF as the only line break.
std::string NormaliseText(std::string text);

// The files below one folder, named by relative paths. Folders on the way to a written file are made.
// Everything is done when a call returns, and every failure is a FileError.
class DataFiles {
public:
    explicit DataFiles(std::filesystem::path folder);
    // What the game keeps for this user.
    static DataFiles& Shared();

    bool Exists(std::string_view name) const;
    std::string ReadText(std::string_view name) const;
    std::vector<std::string> ReadLines(std::string_view name) const;
    std::string ReadBytes(std::string_view name) const;
    // A power cut may still take what was written without a wait for the disk.
    enum class Lasting { Always, UntilPowerCut };

    // Replaces the whole file or leaves it as it was, also when the program dies meanwhile.
    void Write(std::string_view name, std::string_view content, Lasting lasting = Lasting::Always) const;
    // Creates the file if there is none.
    void Append(std::string_view name, std::string_view content) const;
    // A missing file is no failure.
    void Delete(std::string_view name) const;
    void MakeFolder(std::string_view name) const;
    // The names of the files directly in `folder` that match a pattern such as "*.json", sorted; "" is the
    // folder of this object.
    std::vector<std::string> List(std::string_view folder, std::string_view pattern) const;
    std::chrono::system_clock::time_point LastWriteTime(std::string_view name) const;
    std::filesystem::path PathOf(std::string_view name) const;

private:
    std::filesystem::path folder_;
};

} // namespace platform
