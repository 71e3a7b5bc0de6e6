// Keeps a folder for one running program: two that write the same data would each lose what the other has
// written. The system gives the lock back with the end of the program, however that comes.
#pragma once

#include <filesystem>

namespace platform {

class FolderLock {
  public:
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    ~FolderLock();

    // False when another program has it. Where a folder can't be locked at all, nobody is kept out.
    bool held() const { return !taken_; }

  private:
    int file_ = -1;
    bool taken_ = false;
};

}  // namespace platform
