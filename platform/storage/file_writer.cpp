#include "platform/storage/file_writer.h"

#include "platform/storage/files.h"

namespace platform {

FileWriter& FileWriter::shared() {
    static FileWriter writer;
    return writer;
}

FileWriter::~FileWriter() {
    {
        const std::lock_guard lock(mutex_);
        ending_ = true;
    }
    changed_.notify_all();
    if (thread_.joinable()) thread_.join();
}

void FileWriter::write(const std::string& path, std::string bytes) {
    {
        const std::lock_guard lock(mutex_);
        waiting_[path] = std::move(bytes);
        if (!thread_.joinable()) thread_ = std::thread(&FileWriter::run, this);
    }
    changed_.notify_all();
}

void FileWriter::finish() {
    std::unique_lock lock(mutex_);
    changed_.wait(lock, [this] { return waiting_.empty() && !writing_; });
}

void FileWriter::run() {
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
        if (waiting_.empty()) return;
        const auto next = waiting_.extract(waiting_.begin());
        writing_ = true;
        lock.unlock();
        Files::shared().writeUserFile(next.key(), next.mapped());
        lock.lock();
        writing_ = false;
        changed_.notify_all();
    }
}

}  // namespace platform
