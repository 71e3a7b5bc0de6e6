#include "game/config/level_property_table.h"

#include "game/config/level_tables.h"
#include "game/config/level_text_file.h"
#include "game/config/tables.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game {

using engine::GameEnum::LevelDifficulty;

void LevelPropertyTable::load(std::string_view filePath) {
    firstSet_ = loadFromFile(filePath, "Levels");
    secondSet_ = loadFromFile(filePath, "Levels_B");
}

LevelPropertyTable::Table LevelPropertyTable::loadFromFile(std::string_view filePath,
                                                           std::string_view folder) {
    Table table;
    const std::string text = readLevelText(folder, filePath);
    for (const std::string_view line : platform::split(text, '\n')) {
        if (line.empty()) continue;
        const auto fields = platform::split(line, '\t');
        if (fields.size() != 7) {
            platform::logError("Parse levelproperty config failed! length error! ", filePath, ": ", line);
            break;
        }
        int values[7];
        if (!readNumbers(fields, values)) {
            platform::logError(filePath, ": no numbers, line left out: ", line);
            continue;
        }
        // The file's grades are those of the editor: its normal is the game's easy, its hard the game's
        // normal.
        if (values[6] == 1 || values[6] == 2) --values[6];
        const LevelPropertyInfo info{
            values[0], values[1], values[2], values[3], values[4], values[5], LevelDifficulty(values[6])};
        if (!table.emplace(info.id, info).second) platform::logError(info.id, " is exist! ", filePath);
    }
    return table;
}

const engine::LevelPropertyInfo* LevelPropertyTable::find(int index) const {
    auto find = [&](const Table& table) {
        const auto row = table.find(index);
        return row == table.end() ? nullptr : &row->second;
    };
    if (Tables::instance().secondFormTable.isPlayedInSecondForm(index))
        if (const LevelPropertyInfo* info = find(secondSet_)) return info;
    return find(firstSet_);
}

bool LevelPropertyTable::isHard(int level) const {
    const engine::LevelPropertyInfo* info = find(level);
    return info && info->difficulty != LevelDifficulty::easy;
}

}  // namespace game
