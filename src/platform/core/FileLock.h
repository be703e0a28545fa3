#pragma once

#include <filesystem>

namespace platform {

// Keeps something to one program at a time: to the first that locks this file, until it lets go or ends,
// however that happens. Programs that it starts do not inherit the lock.
class FileLock {
public:
    explicit FileLock(const std::filesystem::path& file);
    ~FileLock();
    FileLock(const FileLock&) = delete;

    // False as long as another one has it. Where files can't be locked, everybody gets it.
    bool Take() const;

private:
    int file_;
};

} // namespace platform
