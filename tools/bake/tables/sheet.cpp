#include "tools/bake/tables/sheet.h"

#include <fstream>
#include <iterator>

namespace tools::tables {

void Problems::add(const std::filesystem::path& file, int line, std::string_view reason) {
    lines.push_back(file.string() + ':' + std::to_string(line) + ": " + std::string(reason));
}

std::string readWhole(const std::filesystem::path& file) {
    std::ifstream stream(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

namespace {

std::string trimmed(std::string_view text) {
    const size_t first = text.find_first_not_of(" \r");
    if (first == text.npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(" \r") - first + 1));
}

std::vector<std::string> cellsOf(std::string_view line) {
    std::vector<std::string> cells;
    for (size_t end = 0; end != line.npos; line.remove_prefix(std::min(line.size(), end + 1))) {
        end = line.find('\t');
        cells.push_back(trimmed(line.substr(0, end)));
    }
    return cells;
}

}  // namespace

Sheet Sheet::read(const std::filesystem::path& file, Problems& problems) {
    Sheet sheet{file};
    const std::string text = readWhole(file);
    std::string_view rest = text;
    for (int line = 1; !rest.empty(); ++line) {
        const size_t end = std::min(rest.find('\n'), rest.size());
        const std::string_view content = rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
        if (content.starts_with('#') || trimmed(content).empty()) continue;
        std::vector<std::string> cells = cellsOf(content);
        if (sheet.columns.empty()) {
            sheet.columns = std::move(cells);
            sheet.headLine = line;
            continue;
        }
        if (cells.size() > sheet.columns.size()) problems.add(file, line, "more cells than columns");
        cells.resize(sheet.columns.size());
        sheet.rows.push_back({line, std::move(cells)});
    }
    if (sheet.columns.empty()) problems.add(file, 1, "no line of column names");
    return sheet;
}

}  // namespace tools::tables
