#include "game/config/level_list.h"
#include "game/config/level_text_file.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game {

void LevelList::load(std::string_view filePath) {
    files_.clear();
    levelIds_.clear();
    const std::string text = readLevelText("Levels", filePath);
    for (const std::string_view line : platform::split(text, '\n')) {
        const auto fields = platform::split(line, '\t');
        if (fields.size() != 2) continue;
        int id;
        if (!readNumbers(std::span(fields).first(1), {&id, 1}))
            platform::logError(filePath, ": no level number, line left out: ", line);
        else if (!files_.emplace(id, platform::format("lev_{0}", id)).second)
            platform::logError(filePath, ": a second level ", id, ", line left out: ", line);
    }
    for (const auto& [id, res] : files_) levelIds_.push_back(id);
}

std::string LevelList::fileOf(int id) const {
    const auto found = files_.find(id);
    return found == files_.end() ? platform::format("lev_{0}", id) : found->second;
}

}  // namespace game
