#include "tools/levels/source.h"

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/files.h"

namespace tools::levels {

std::vector<Statement> readSource(const std::filesystem::path& file) {
    const auto text = platform::readFile(file);
    if (!text) throw std::runtime_error(file.string() + " can't be read");
    return readStatements(*text);
}

std::vector<Statement> readStatements(std::string_view source) {
    std::vector<Statement> statements;
    int number = 0;
    for (const std::string_view whole : platform::split(source, '\n')) {
        ++number;
        const std::string_view text = whole.substr(0, whole.find('#'));
        const Line line{number, std::string(platform::trim(text))};
        if (line.text.empty()) continue;
        if (statements.empty() || !std::isspace(static_cast<unsigned char>(text[0])))
            statements.push_back({line, {}});
        else
            statements.back().body.push_back(line);
    }
    return statements;
}

void Faults::add(int line, std::string_view reason) {
    all_.push_back(platform::concat(file_.string(), ":", line, ": ", reason));
}

std::string Faults::text() const {
    std::string text;
    for (const std::string& fault : all_) text += fault + '\n';
    return text;
}

}  // namespace tools::levels
