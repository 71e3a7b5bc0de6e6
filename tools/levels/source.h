// A level's source as lines: each begins a statement, and the indented ones below belong to it. "#" begins a
// comment.
#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace tools::levels {

struct Line {
    int number;
    std::string text;  // without blanks around it
};

struct Statement {
    Line head;
    std::vector<Line> body;
};

std::vector<Statement> readStatements(std::string_view text);
std::vector<Statement> readSource(const std::filesystem::path& file);

// What is wrong with a line.
struct Fault : std::runtime_error {
    explicit Fault(const std::string& reason, int line = 0) : runtime_error(reason), line(line) {}
    int line;  // 0: the one that is being read
};

// All that was wrong with a file.
class Faults {
  public:
    explicit Faults(std::filesystem::path file) : file_(std::move(file)) {}

    void add(int line, std::string_view reason);
    int count() const { return int(all_.size()); }
    std::string text() const;  // a line for each: "file:line: reason"

    template <class Read>
    void watch(int line, Read read) {
        try {
            read();
        } catch (const Fault& fault) {
            add(fault.line ? fault.line : line, fault.what());
        }
    }

  private:
    std::filesystem::path file_;
    std::vector<std::string> all_;
};

}  // namespace tools::levels
