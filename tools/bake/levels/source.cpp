#include "tools/bake/levels/source.h"

#include <fstream>
#include <iostream>

#include "platform/base/text.h"

namespace tools::levels {

std::vector<Statement> readSource(const std::filesystem::path& file) {
    std::vector<Statement> statements;
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(file.string() + " can't be read");
    std::string text;
    for (int number = 1; std::getline(stream, text); ++number) {
        text.erase(std::min(text.find('#'), text.size()));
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
    ++count_;
    std::cerr << file_.string() << ':' << line << ": " << reason << '\n';
}

}  // namespace tools::levels
