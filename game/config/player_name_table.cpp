#include <array>

#include "engine/core/table_file.h"
#include "game/config/player_name_table.h"
#include "tables/PlayerName_generated.h"

namespace game {

namespace {

using Row = PlayerNameFlatBuf;
constexpr std::pair<const char*, const flatbuffers::String* (Row::*)() const> columns[] = {
    {"ZhHans", &Row::ZhHans},         {"En", &Row::En},
    {"Russia", &Row::Russia},         {"TzhHans", &Row::TzhHans},
    {"Germany", &Row::Germany},       {"France", &Row::France},
    {"Italy", &Row::Italy},           {"Spain", &Row::Spain},
    {"Portugal", &Row::Portugal},     {"Polish", &Row::Polish},
    {"Japanese", &Row::Japanese},     {"Korean", &Row::Korean},
    {"Indonesian", &Row::Indonesian}, {"Turkish", &Row::Turkish},
};

}  // namespace

void PlayerNameTable::load(const engine::TableFile& file) {
    const auto rows = file.rows<PlayerNameListFlatBuf>([](const Row& row) {
        std::array<std::string, std::size(columns)> names;
        for (size_t i = 0; i < names.size(); ++i) names[i] = engine::readText((row.*columns[i].second)());
        return names;
    });
    languages_.clear();
    for (const auto& names : rows)
        for (size_t i = 0; i < names.size(); ++i)
            if (!names[i].empty()) languages_[columns[i].first].names.push_back(names[i]);
}

}  // namespace game
