// Files: what the program came with (read only, the build's data/ folder) and what it keeps for the player
// (the user folder). Writing replaces a file as a whole or not at all.
#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

class Files {
  public:
    static Files& shared();

    // Both are set once by the program's start; tests point them at folders of their own.
    void setApplicationFolder(std::filesystem::path folder);
    void setUserFolder(std::filesystem::path folder);
    const std::filesystem::path& applicationFolder() const { return application_; }
    const std::filesystem::path& userFolder() const { return user_; }

    // None, with one log line that names the file and the reason, when it can't be read.
    std::optional<std::string> readApplicationFile(std::string_view path) const;
    bool hasApplicationFile(std::string_view path) const;
    std::vector<std::string> listApplicationFolder(std::string_view path) const;  // names, sorted
    // The files with that ending in the folder and all folders below it, as sorted paths from it without the
    // ending; none when there is no such folder.
    std::vector<std::string> findApplicationFiles(std::string_view folder, std::string_view ending) const;

    std::optional<std::string> readUserFile(std::string_view path) const;
    bool hasUserFile(std::string_view path) const;
    bool writeUserFile(std::string_view path,
                       std::string_view bytes);  // a new file that replaces the old one
    bool appendUserFile(std::string_view path, std::string_view bytes);
    bool deleteUserFile(std::string_view path);

  private:
    std::filesystem::path application_;
    std::filesystem::path user_;
};

// For tools and tests, with whole paths.
std::optional<std::string> readFile(const std::filesystem::path& path);
bool replaceFile(const std::filesystem::path& path, std::string_view bytes);

// A killed program loses nothing that was written; should the power fail, only what has reached the disk is
// certain. Waiting for that takes as long as some frames.
enum class Disk { wait, dontWait };
// Without a log line: returns why it failed, or an empty text.
std::string tryReplaceFile(const std::filesystem::path& path, std::string_view bytes, Disk disk);

// For tests: called before each step that changes a file, on the thread that does it. The files are then as a
// program that is killed in this moment leaves them.
inline std::function<void()> beforeFileChange;

}  // namespace platform
