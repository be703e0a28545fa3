#include "platform/core/FileLock.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace platform {

FileLock::FileLock(const std::filesystem::path& file) {
    std::error_code ignored;
    std::filesystem::create_directories(file.parent_path(), ignored);
    file_ = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
}

FileLock::~FileLock() {
    if (file_ >= 0) close(file_);
}

bool FileLock::Take() const {
    return file_ < 0 || flock(file_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

} // namespace platform
