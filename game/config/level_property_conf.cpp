#include "game/config/level_property_conf.h"

#include "game/config/config_manager.h"
#include "game/config/level_text_file.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game {

using engine::GameEnum::levelDifficulty;

void LevelPropertyConfMan::Load(std::string_view filePath) {
    _mainDict = LoadFromFile(filePath, "Levels");
    _branchDict = LoadFromFile(filePath, "Levels_B");
}

LevelPropertyConfMan::Table LevelPropertyConfMan::LoadFromFile(std::string_view filePath,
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
            values[0], values[1], values[2], values[3], values[4], values[5], levelDifficulty(values[6])};
        if (!table.emplace(info.id, info).second) platform::logError(info.id, " is exist! ", filePath);
    }
    return table;
}

const engine::LevelPropertyInfo* LevelPropertyConfMan::GetInfo(int index) const {
    auto find = [&](const Table& table) {
        const auto row = table.find(index);
        return row == table.end() ? nullptr : &row->second;
    };
    if (ConfigManager::Instance().levelABConfMan.IsABTestLevel(index))
        if (const LevelPropertyInfo* info = find(_branchDict)) return info;
    return find(_mainDict);
}

}  // namespace game
