// The part of LevelTool that changes what concerns the whole level.
#include <algorithm>

#include "engine/rules/game_define.h"
#include "platform/base/log.h"
#include "tools/editor/level_tool.h"
#include "tools/levels/setting_texts.h"

namespace tools {

using engine::LevelConfig;
using platform::concat;

bool LevelTool::fits(Cell size) {
    using namespace engine::GameDefine;
    return size.x >= 1 && size.x <= maxColumns && size.y >= 1 && size.y <= maxRows;
}

std::string LevelTool::usualScreens(int rows) {
    if (rows <= engine::GameDefine::rowsOnScreen) return {};
    return concat("0-8, 9-", rows - 1);
}

std::string LevelTool::setting(std::string_view name) const {
    for (const levels::SettingText& setting : levels::settingTexts)
        if (setting.word == name && level_) return setting.write(*level_);
    return {};
}

bool LevelTool::set(std::string_view word, std::string_view text) {
    if (!level_) return false;
    message_.clear();
    const LevelConfig& level = *level_;
    LevelConfig changed;  // has no cells: whatever is wrong with the text, the level keeps what it had
    changed.rows = level.rows;
    changed.settings = level.settings;
    engine::LevelSettings& base = changed.settings;
    if (word != "targets") changed.targetList = level.targetList;
    if (word != "screens") changed.tallLevelScreens = level.tallLevelScreens;
    if (word == "moves") base.timeLimit = 0;
    if (word == "time") base.easyMoves = base.normalMoves = base.hardMoves = 0;
    try {
        if (word == "screens")
            levels::readScreens(changed, text);
        else if (text.empty() && word == "colours")
            base.resetColorWeights(), base.colorsInPlay = engine::LevelSettings().colorsInPlay;
        else if (!levels::readSetting(changed, word, text))
            throw levels::Fault(concat("a level has no \"", word, "\""));
        if (level.rows > engine::GameDefine::rowsOnScreen && !changed.isTall())
            throw levels::Fault("a board of so many rows needs screens");
    } catch (const levels::Fault& fault) {
        message_ = fault.what();
        return false;
    }
    edit([&](LevelConfig& edited) {
        edited.settings = changed.settings;
        edited.targetList = changed.targetList;
        edited.tallLevelScreens = changed.tallLevelScreens;
    });
    return true;
}

bool LevelTool::canPlay() {
    if (!level_) return false;
    if (level_->targetList.empty()) message_ = "Add a target first: without one the level never ends";
    return !level_->targetList.empty();
}

void LevelTool::resize(Cell size) {
    if (!level_ || size == Cell{level_->columns, level_->rows}) return;
    if (!fits(size)) {
        message_ = "A board has 1 to 9 columns and 1 to 20 rows";
        return;
    }
    selected_.reset();
    edit([&](LevelConfig& level) {
        level.resize(size.x, size.y);
        levels::readScreens(level, usualScreens(size.y));
    });
}

void LevelTool::clearLevel() {
    edit([&](LevelConfig& level) {
        const auto screens = level.tallLevelScreens;
        level.clearItems(false);
        level.clearTargets();
        level.clearLinkDict();
        level.tallLevelScreens = screens;
    });
}

}  // namespace tools
