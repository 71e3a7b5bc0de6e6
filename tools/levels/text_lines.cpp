#include "tools/levels/text_lines.h"

#include <algorithm>

#include "platform/base/text.h"

namespace tools::levels {

TextLines::TextLines(std::string_view text) {
    for (const std::string_view line : platform::split(text, '\n')) lines_.push_back({std::string(line)});
}

std::string_view TextLines::content(int number) const {
    const std::string_view text = line(number);
    return text.substr(0, text.find('#'));
}

void TextLines::replace(int number, std::string_view content) {
    std::string& text = lines_[size_t(number - 1)].text;
    const size_t comment = text.find('#');
    std::string replaced(content);
    if (comment != text.npos) {
        replaced.resize(std::max(comment, content.size() + 1), ' ');
        replaced += text.substr(comment);
    }
    text = std::move(replaced);
}

std::string TextLines::text() const {
    std::string text;
    auto add = [&](const std::string& line) { text += line + '\n'; };
    bool removed = false;  // the line before
    for (int number = 0; number <= count(); ++number) {
        if (number > 0) {
            // No two empty lines are left where something went.
            const bool again = removed && line(number).empty() && text.ends_with("\n\n");
            removed = lines_[size_t(number - 1)].removed;
            if (!removed && !again) add(line(number));
        }
        if (const auto added = added_.find(number); added != added_.end())
            std::ranges::for_each(added->second, add);
    }
    text.pop_back();  // the last line has no end of its own
    return text;
}

}  // namespace tools::levels
