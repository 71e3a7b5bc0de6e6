// The part of LevelTool that changes what concerns the whole level.
#include <algorithm>

#include "engine/rules/game_define.h"
#include "platform/base/log.h"
#include "tools/editor/level_tool.h"
#include "tools/levels/setting_texts.h"

namespace tools {

using engine::N_LevelConfig;
using platform::concat;

bool LevelTool::fits(Cell size) {
    using namespace engine::GameDefine;
    return size.x >= 1 && size.x <= CACHE_COL && size.y >= 1 && size.y <= CACHE_ROW;
}

std::string LevelTool::usualScreens(int rows) {
    if (rows <= engine::GameDefine::MAX_SINGLE_ROW) return {};
    return concat("0-8, 9-", std::min(rows, 18) - 1);
}

std::string LevelTool::setting(std::string_view name) const {
    for (const levels::SettingText& setting : levels::settingTexts)
        if (setting.word == name && curLevConfig_) return setting.write(*curLevConfig_);
    return {};
}

bool LevelTool::Set(std::string_view word, std::string_view text) {
    if (!curLevConfig_) return false;
    message_.clear();
    const N_LevelConfig& level = *curLevConfig_;
    N_LevelConfig changed;  // has no cells: whatever is wrong with the text, the level keeps what it had
    changed.row = level.row;
    changed.baseConfig = level.baseConfig;
    engine::N_LevBaseConfig& base = changed.baseConfig;
    if (word != "targets") changed.targetList = level.targetList;
    if (word != "screens") changed.mulDisplayInfo = level.mulDisplayInfo;
    if (word == "moves") base.timeLimit = 0;
    if (word == "time") base.easyMoves = base.normalMoves = base.hardMoves = 0;
    try {
        if (word == "screens")
            levels::readScreens(changed, text);
        else if (text.empty() && word == "colours")
            base.InitJewelDropDict(), base.jewelTypes = engine::N_LevBaseConfig().jewelTypes;
        else if (!levels::readSetting(changed, word, text))
            throw levels::Fault(concat("a level has no \"", word, "\""));
        if (level.row > engine::GameDefine::MAX_SINGLE_ROW && !changed.IsMulDisplay())
            throw levels::Fault("a board of so many rows needs screens");
    } catch (const levels::Fault& fault) {
        message_ = fault.what();
        return false;
    }
    edit([&](N_LevelConfig& edited) {
        edited.baseConfig = changed.baseConfig;
        edited.targetList = changed.targetList;
        edited.mulDisplayInfo = changed.mulDisplayInfo;
    });
    return true;
}

bool LevelTool::CanPlay() {
    if (!curLevConfig_) return false;
    if (curLevConfig_->targetList.empty()) message_ = "Add a target first: without one the level never ends";
    return !curLevConfig_->targetList.empty();
}

void LevelTool::Resize(Cell size) {
    if (!curLevConfig_ || size == Cell{curLevConfig_->col, curLevConfig_->row}) return;
    if (!fits(size)) {
        message_ = "A board has 1 to 9 columns and 1 to 20 rows";
        return;
    }
    selected_.reset();
    edit([&](N_LevelConfig& level) {
        level.ResetSize(size.x, size.y);
        levels::readScreens(level, usualScreens(size.y));
    });
}

void LevelTool::ResetLevel() {
    edit([&](N_LevelConfig& level) {
        const auto screens = level.mulDisplayInfo;
        level.ResetItems(false);
        level.ClearTarget();
        level.ClearLinkDic();
        level.mulDisplayInfo = screens;
    });
}

}  // namespace tools
