// The text of a driver script: a command a line, words divided by spaces, "several words" in quotes, # before
// a comment. Indented lines belong to the one above.
#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// Ends the script with this message, file and line in front of it.
struct ScriptError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct ScriptWord {
    std::string text;
    bool quoted = false;
};

class ScriptWords {
  public:
    ScriptWords() = default;
    explicit ScriptWords(std::vector<ScriptWord> words) : words_(std::move(words)) {}

    int count() const { return int(words_.size()); }
    // These throw a ScriptError when there is no such word, or when it isn't a number.
    const std::string& text(int index) const;
    double number(int index) const;
    int integer(int index) const;

    ScriptWords from(int index) const;
    ScriptWords first(int count) const;
    std::string joined() const;
    bool quoted(int index) const { return index < count() && words_[index].quoted; }

  private:
    std::vector<ScriptWord> words_;
};

struct ScriptLine {
    int number = 0;
    std::string command;
    ScriptWords words;
    std::string block;  // the indented lines, each without its indentation
};

struct Script {
    std::filesystem::path file;  // none: the only line, which somebody has just typed
    std::vector<ScriptLine> lines;

    // Throws a ScriptError that names the line.
    static Script parse(const std::filesystem::path& file, std::string_view text);
    std::string placeOf(int line) const;  // "file:line: "
};

}  // namespace platform
