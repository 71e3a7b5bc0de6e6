#include "platform/storage/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <system_error>

#include "platform/base/log.h"

namespace platform {

namespace {

namespace fs = std::filesystem;

void announceChange() {
    if (beforeFileChange) beforeFileChange();
}

class OpenFile {
  public:
    OpenFile(const fs::path& path, int flags) {
        if (flags & O_CREAT) announceChange();
        number_ = open(path.c_str(), flags | O_CLOEXEC, 0666);
    }
    OpenFile(const OpenFile&) = delete;
    ~OpenFile() {
        if (number_ >= 0) ::close(number_);
    }

    bool isOpen() const { return number_ >= 0; }
    bool write(std::string_view bytes) {
        while (!bytes.empty()) {
            announceChange();
            const ssize_t count = ::write(number_, bytes.data(), bytes.size());
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) bytes.remove_prefix(size_t(count));
        }
        return true;
    }
    bool sync() { return fsync(number_) == 0; }
    bool read(std::string& bytes) {
        struct stat about;
        if (fstat(number_, &about) == 0) bytes.reserve(size_t(about.st_size));
        char chunk[65536];
        while (true) {
            const ssize_t count = ::read(number_, chunk, sizeof chunk);
            if (count == 0) return true;
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) bytes.append(chunk, size_t(count));
        }
    }
    bool close() { return ::close(std::exchange(number_, -1)) == 0; }

  private:
    int number_ = -1;
};

// The whole path of a file in `folder`; none, with a log line, for a path that would leave it.
std::optional<fs::path> inside(const fs::path& folder, std::string_view path) {
    if (folder.empty()) {
        logError("There is no folder for the file ", path);
        return {};
    }
    const fs::path relative(path);
    if (relative.is_absolute() || std::find(relative.begin(), relative.end(), "..") != relative.end()) {
        logError("The path ", path, " leaves the folder ", folder.string());
        return {};
    }
    return folder / relative;
}

bool isFile(const std::optional<fs::path>& path) {
    std::error_code error;
    return path && fs::is_regular_file(*path, error);
}

std::optional<std::string> readInside(const fs::path& folder, std::string_view path) {
    const auto whole = inside(folder, path);
    return whole ? readFile(*whole) : std::nullopt;
}

}  // namespace

std::optional<std::string> readFile(const fs::path& path) {
    OpenFile file(path, O_RDONLY);
    std::string bytes;
    if (file.isOpen() && file.read(bytes)) return bytes;
    logError("Can't read ", path.string(), ": ", std::strerror(errno));
    return {};
}

std::string tryReplaceFile(const fs::path& path, std::string_view bytes, Disk disk) {
    std::error_code error;
    fs::create_directories(path.parent_path(), error);
    const fs::path fresh = path.string() + ".new";
    {
        OpenFile file(fresh, O_WRONLY | O_CREAT | O_TRUNC);
        if (!file.isOpen()) return std::strerror(errno);
        if (!file.write(bytes) || (disk == Disk::wait && !file.sync()) || !file.close()) {
            const std::string reason = std::strerror(errno);
            fs::remove(fresh, error);
            return reason;
        }
    }
    announceChange();
    fs::rename(fresh, path, error);
    return error ? error.message() : std::string();
}

bool replaceFile(const fs::path& path, std::string_view bytes) {
    const std::string reason = tryReplaceFile(path, bytes, Disk::wait);
    if (!reason.empty()) logError("Can't write ", path.string(), ": ", reason);
    return reason.empty();
}

Files& Files::shared() {
    static Files files;
    return files;
}

void Files::setApplicationFolder(fs::path folder) { application_ = std::move(folder); }
void Files::setUserFolder(fs::path folder) { user_ = std::move(folder); }

std::optional<std::string> Files::readApplicationFile(std::string_view path) const {
    return readInside(application_, path);
}

bool Files::hasApplicationFile(std::string_view path) const { return isFile(inside(application_, path)); }

std::vector<std::string> Files::listApplicationFolder(std::string_view path) const {
    std::vector<std::string> names;
    const auto folder = inside(application_, path);
    if (!folder) return names;
    std::error_code error;
    for (fs::directory_iterator entry(*folder, error), end; !error && entry != end; entry.increment(error))
        names.push_back(entry->path().filename().string());
    if (error) logError("Can't list ", folder->string(), ": ", error.message());
    std::sort(names.begin(), names.end());
    return names;
}

std::vector<std::string> Files::findApplicationFiles(std::string_view path, std::string_view ending) const {
    std::vector<std::string> names;
    const auto folder = inside(application_, path);
    if (!folder) return names;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(*folder, error), end; !error && entry != end;
         entry.increment(error))
        if (entry->path().extension() == ending)
            names.push_back(entry->path().lexically_relative(*folder).replace_extension().string());
    std::sort(names.begin(), names.end());
    return names;
}

std::optional<std::string> Files::readUserFile(std::string_view path) const {
    return readInside(user_, path);
}

bool Files::hasUserFile(std::string_view path) const {
    return !user_.empty() && isFile(inside(user_, path));  // without a folder there is none
}

bool Files::writeUserFile(std::string_view path, std::string_view bytes) {
    const auto whole = inside(user_, path);
    return whole && replaceFile(*whole, bytes);
}

bool Files::appendUserFile(std::string_view path, std::string_view bytes) {
    const auto whole = inside(user_, path);
    if (!whole) return false;
    std::error_code ignored;  // opening the file tells what is wrong
    fs::create_directories(whole->parent_path(), ignored);
    OpenFile file(*whole, O_WRONLY | O_CREAT | O_APPEND);
    if (file.isOpen() && file.write(bytes) && file.close()) return true;
    logError("Can't write ", whole->string(), ": ", std::strerror(errno));
    return false;
}

bool Files::deleteUserFile(std::string_view path) {
    const auto whole = inside(user_, path);
    std::error_code error;
    announceChange();
    if (!isFile(whole) || !fs::remove(*whole, error)) {
        if (error) logError("Can't delete ", whole->string(), ": ", error.message());
        return false;
    }
    return true;
}

}  // namespace platform
