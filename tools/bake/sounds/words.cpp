#include "tools/bake/sounds/words.h"

#include <charconv>
#include <cmath>
#include <fstream>
#include <sstream>

namespace tools::sounds {
namespace {

std::optional<double> numberIn(std::string_view text) {
    auto plain = [](std::string_view part) -> std::optional<double> {
        double value = 0;
        auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), value);
        if (error != std::errc() || end != part.data() + part.size() || !std::isfinite(value)) return {};
        return value;
    };
    size_t slash = text.find('/');
    if (slash == text.npos) return plain(text);
    auto above = plain(text.substr(0, slash)), below = plain(text.substr(slash + 1));
    if (!above || !below || *below == 0) return {};
    return *above / *below;
}

}  // namespace

std::vector<Block> readBlocks(const std::filesystem::path& path, std::vector<std::string>& problems) {
    std::vector<Block> blocks;
    std::ifstream file(path);
    std::string text;
    for (int number = 1; std::getline(file, text); number++) {
        std::string place = path.string() + ":" + std::to_string(number);
        Line line;
        std::istringstream words(text);
        for (std::string word; words >> word && word[0] != '#';) line.push_back({word, place});
        if (line.empty()) continue;
        if (text[0] != ' ' && text[0] != '\t') {
            blocks.push_back({line, {}});
        } else if (blocks.empty()) {
            problems.push_back(place + ": expected \"instrument\" or \"sound\"");
        } else if (line[0].text == "|" && !blocks.back().lines.empty()) {
            Line& before = blocks.back().lines.back();
            before.insert(before.end(), line.begin() + 1, line.end());
        } else {
            blocks.back().lines.push_back(line);
        }
    }
    return blocks;
}

std::string textOf(const std::vector<Line>& lines) {
    std::string text;
    for (const Line& line : lines) {
        for (const Word& word : line) text += word.text + ' ';
        text += '\n';
    }
    return text;
}

void fail(const Word& at, const std::string& reason) { throw BadLine{at.place + ": " + reason}; }

bool Cursor::frequencyFollows() const {
    return !atEnd() && (line_[at_].text.starts_with('x') || numberIn(line_[at_].text));
}

void Cursor::expectEnd() const {
    if (!atEnd()) fail(line_[at_], "\"" + line_[at_].text + "\" doesn't belong on this line");
}

const Word& Cursor::next(const char* wanted) {
    if (atEnd()) {
        fail(line_.back(), std::string("missing ") + wanted + " after \"" + line_.back().text + "\"");
    }
    return line_[at_++];
}

double Cursor::number(double lowest, double highest) {
    const Word& word = next("number");
    auto value = numberIn(word.text);
    if (!value) fail(word, "\"" + word.text + "\" is no number");
    if (*value < lowest || *value > highest) {
        std::ostringstream reason;
        reason << word.text << " is outside " << lowest << " to " << highest;
        fail(word, reason.str());
    }
    return *value;
}

Frequency Cursor::frequency() {
    const Word& word = next("frequency");
    bool ofNote = word.text.starts_with('x');
    auto value = numberIn(std::string_view(word.text).substr(ofNote));
    if (!value || *value <= 0) fail(word, "\"" + word.text + "\" is no frequency, as 440 or x2");
    return {*value, ofNote};
}

}  // namespace tools::sounds
