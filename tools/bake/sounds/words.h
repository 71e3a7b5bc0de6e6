// The text side of .sound files: blocks of lines of words, and how a faulty word is reported with its place.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "tools/bake/sounds/score.h"

namespace tools::sounds {

struct Word {
    std::string text;
    std::string place;  // "file:line"
};
using Line = std::vector<Word>;

// A name at the line's start, and the indented lines below it.
struct Block {
    Line head;
    std::vector<Line> lines;
};

// Adds what can't be part of any block to `problems`.
std::vector<Block> readBlocks(const std::filesystem::path& path, std::vector<std::string>& problems);
std::string textOf(const std::vector<Line>& lines);

// Thrown by whatever reads a faulty word; ends the instrument or sound that it belongs to.
struct BadLine {
    std::string problem;  // "file:line: reason"
};
[[noreturn]] void fail(const Word& at, const std::string& reason);

// Goes through the words of a line.
class Cursor {
  public:
    explicit Cursor(const Line& line, size_t at = 0) : line_(line), at_(at) {}
    bool atEnd() const { return at_ == line_.size(); }
    bool frequencyFollows() const;
    void expectEnd() const;
    const Word& next(const char* wanted = "word");
    double number(double lowest, double highest);  // also as a fraction: 1/2
    Frequency frequency();

  private:
    const Line& line_;
    size_t at_;
};

}  // namespace tools::sounds
