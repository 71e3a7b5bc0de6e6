#include "platform/driver/script.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/base/log.h"
#include "platform/base/text.h"

namespace platform {

const std::string& ScriptWords::text(int index) const {
    if (index < 0 || index >= count()) throw ScriptError("a word is missing");
    return words_[index].text;
}

double ScriptWords::number(int index) const {
    if (const auto number = parseNumber(text(index)); number && std::isfinite(*number)) return *number;
    throw ScriptError(concat("expected a number, found ", text(index)));
}

int ScriptWords::integer(int index) const {
    const auto number = parseInt(text(index));
    if (number && *number >= std::numeric_limits<int>::min() && *number <= std::numeric_limits<int>::max())
        return int(*number);
    throw ScriptError(concat("expected a whole number, found ", text(index)));
}

ScriptWords ScriptWords::from(int index) const {
    return ScriptWords({words_.begin() + std::min(index, count()), words_.end()});
}

ScriptWords ScriptWords::first(int number) const {
    return ScriptWords({words_.begin(), words_.begin() + std::min(number, count())});
}

std::string ScriptWords::joined() const {
    std::string text;
    for (const ScriptWord& word : words_) {
        if (&word != words_.data()) text += ' ';
        text += word.text;
    }
    return text;
}

namespace {

std::vector<ScriptWord> wordsOf(std::string_view line) {
    std::vector<ScriptWord> words;
    for (size_t i = 0; i < line.size();) {
        if (line[i] == ' ' || line[i] == '\t' || line[i] == '\r') {
            ++i;
        } else if (line[i] == '#') {
            break;
        } else if (line[i] == '"') {
            const size_t end = line.find('"', i + 1);
            if (end == line.npos) throw ScriptError("a quote isn't closed");
            words.push_back({std::string(line.substr(i + 1, end - i - 1)), true});
            i = end + 1;
        } else {
            const size_t end = std::min(line.find_first_of(" \t\r", i), line.size());
            words.push_back({std::string(line.substr(i, end - i)), false});
            i = end;
        }
    }
    return words;
}

}  // namespace

std::string Script::placeOf(int line) const {
    return file.empty() ? "" : concat(file.string(), ":", line, ": ");
}

Script Script::parse(const std::filesystem::path& file, std::string_view text) {
    Script script{file, {}};
    int number = 0;
    for (std::string_view line : split(text, '\n')) {
        ++number;
        const bool indented = line.starts_with(' ') || line.starts_with('\t');
        if (trim(line).empty()) continue;
        try {
            if (indented) {
                if (script.lines.empty()) throw ScriptError("an indented line belongs to a command above it");
                std::string& block = script.lines.back().block;
                if (!block.empty()) block += '\n';
                block += trim(line);
                continue;
            }
            std::vector<ScriptWord> words = wordsOf(line);
            if (words.empty()) continue;
            ScriptLine& parsed = script.lines.emplace_back();
            parsed.number = number;
            parsed.command = words.front().text;
            parsed.words = ScriptWords({words.begin() + 1, words.end()});
        } catch (const ScriptError& error) {
            throw ScriptError(script.placeOf(number) + error.what());
        }
    }
    return script;
}

}  // namespace platform
