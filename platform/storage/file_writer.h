// Writes files of the user folder on a thread of its own, so that no frame waits for the disk. Of the texts
// that wait for one file only the last is written.
#pragma once

#include <condition_variable>
#include <map>
#include <mutex>
#include <string>
#include <thread>

namespace platform {

class FileWriter {
  public:
    static FileWriter& shared();
    ~FileWriter();  // when everything is written

    void write(const std::string& path, std::string bytes);
    void finish();  // waits until everything is written

  private:
    void run();

    std::mutex mutex_;
    std::condition_variable changed_;
    std::map<std::string, std::string> waiting_;  // by path
    bool writing_ = false, ending_ = false;
    std::thread thread_;
};

}  // namespace platform
