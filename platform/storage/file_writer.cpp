#include "platform/storage/file_writer.h"

#include <pthread.h>

#include "platform/base/log.h"
#include "platform/storage/files.h"

namespace platform {

FileWriter& FileWriter::shared() {
    static FileWriter writer;
    return writer;
}

FileWriter::FileWriter() {
    // A forked process has no thread but the one that forked, and would wait for ever for this one.
    pthread_atfork([] { shared().finish(); }, nullptr, nullptr);
}

void FileWriter::write(const std::filesystem::path& path, std::string bytes) {
    {
        const std::lock_guard lock(mutex_);
        waiting_[path] = std::move(bytes);
    }
    if (!thread_.joinable()) thread_ = std::thread(&FileWriter::run, this);
    changed_.notify_all();
}

void FileWriter::finish() {
    if (!thread_.joinable()) return;
    {
        const std::lock_guard lock(mutex_);
        ending_ = true;
    }
    changed_.notify_all();
    thread_.join();
    ending_ = false;
}

void FileWriter::run() {
    std::string told;  // a full disk is told once
    std::unique_lock lock(mutex_);
    while (true) {
        changed_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
        if (waiting_.empty()) return;
        const auto next = waiting_.extract(waiting_.begin());
        lock.unlock();
        const std::string reason = tryReplaceFile(next.key(), next.mapped(), Disk::wait);
        if (!reason.empty() && reason != told) logError("Can't write ", next.key().string(), ": ", reason);
        told = reason;
        lock.lock();
    }
}

}  // namespace platform
