// A text whose lines are replaced, added and removed by the numbers that they had at first, so that all
// others stay as they are.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace tools::levels {

class TextLines {
  public:
    explicit TextLines(std::string_view text);

    int count() const { return int(lines_.size()); }
    const std::string& line(int number) const { return lines_[size_t(number - 1)].text; }
    // Without its comment.
    std::string_view content(int number) const;
    // Keeps the comment at its end, in the same column if there is room.
    void replace(int number, std::string_view content);
    void remove(int number) { lines_[size_t(number - 1)].removed = true; }
    // Behind what was added there before; 0 for the beginning.
    void addAfter(int number, std::string line) { added_[number].push_back(std::move(line)); }
    std::string text() const;

  private:
    struct Line {
        std::string text;
        bool removed = false;
    };
    std::vector<Line> lines_;
    std::map<int, std::vector<std::string>> added_;
};

}  // namespace tools::levels
