#include "tools/bake/tables/texts.h"

#include <iostream>
#include <map>

namespace tools::tables {

namespace {

// The numbers in {0} and {1:00}, and the marks such as <color=...>.
std::multiset<std::string> placesIn(std::string_view text) {
    std::multiset<std::string> places;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != '{' && text[i] != '<') continue;
        const size_t end = text.find_first_of(text[i] == '{' ? ":}" : " =>", i);
        places.emplace(text.substr(i, end - i));
    }
    return places;
}

}  // namespace

std::set<std::string> textKeys(const Sheet& english, Problems& problems) {
    std::set<std::string> keys;
    for (const Sheet::Row& row : english.rows) {
        const std::string& key = row.cells[0];
        if (!key.starts_with("IDS_"))
            problems.add(english.file, row.line, "keys begin with IDS_, not as \"" + key + "\"");
        else if (row.cells[1].empty())
            problems.add(english.file, row.line, key + " has no text after a tab");
        keys.insert(key);
    }
    return keys;
}

Sheet completed(const Sheet& language, const Sheet& english, Problems& problems) {
    std::map<std::string, const Sheet::Row*> translated;
    for (const Sheet::Row& row : language.rows)
        if (!translated.emplace(row.cells[0], &row).second)
            problems.add(language.file, row.line, "a second row with ID " + row.cells[0]);

    Sheet whole{language.file, language.headLine, language.columns, {}};
    std::string missing;
    int count = 0;
    for (const Sheet::Row& row : english.rows) {
        const auto found = translated.extract(row.cells[0]);
        if (found.empty() || found.mapped()->cells[1].empty()) {
            whole.rows.push_back(row);
            if (row.cells[1] != "-" && ++count <= 5) missing += ' ' + row.cells[0];
            continue;
        }
        whole.rows.push_back(*found.mapped());
        if (placesIn(found.mapped()->cells[1]) != placesIn(row.cells[1]))
            problems.add(language.file, found.mapped()->line,
                         row.cells[0] + " hasn't the same {0} and <marks> as in English");
    }
    for (const auto& [key, row] : translated)
        problems.add(language.file, row->line, "English has no text " + key);
    if (count)
        std::cout << language.file.string() << ": " << count << " texts are still English:" << missing
                  << (count > 5 ? " ..." : "") << '\n';
    return whole;
}

}  // namespace tools::tables
