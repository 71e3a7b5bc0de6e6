// Writes files on a thread of its own, so that no frame waits for the disk. Of the texts that wait for one
// file only the last is written.
#pragma once

#include <condition_variable>
#include <filesystem>
#include <map>
#include <mutex>
#include <string>
#include <thread>

namespace platform {

class FileWriter {
  public:
    static FileWriter& shared();
    ~FileWriter() { finish(); }

    void write(const std::filesystem::path& path, std::string bytes);
    void finish();  // waits until everything has reached the disk

  private:
    FileWriter();
    void run();

    std::mutex mutex_;
    std::condition_variable changed_;
    std::map<std::filesystem::path, std::string> waiting_;
    bool ending_ = false;
    std::thread thread_;  // from the first text until finish()
};

}  // namespace platform
