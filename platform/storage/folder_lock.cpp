#include "platform/storage/folder_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

namespace platform {

FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;  // opening the file tells
    std::filesystem::create_directories(folder, ignored);
    file_ = open((folder / "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    taken_ = file_ >= 0 && flock(file_, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
    if (file_ >= 0) close(file_);
}

}  // namespace platform
