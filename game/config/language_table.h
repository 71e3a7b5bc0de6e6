// The texts of one language (texts/*.tsv). The localisation asks for them and keeps them.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

namespace engine {
class TableFile;
}

namespace game {

using TextDict = std::unordered_map<std::string, std::string>;

class LanguageTable {
  public:
    // Texts by their key; none for a name that is no language of the game.
    TextDict load(std::string_view language, const engine::TableFile& file) const;

    // The names of the language files.
    static constexpr std::string_view languages[] = {
        "zh_Hans", "Tzh_Hans", "en",       "France", "Germany", "Italy",   "Japanese",
        "Korean",  "Polish",   "Portugal", "Russia", "Spain",   "Turkish", "Indonesian"};
};

}  // namespace game
