#include "tools/levels/setting_texts.h"

#include "engine/core/target_type.h"
#include "tools/levels/symbols.h"
#include "tools/levels/text.h"

namespace tools::levels {

using engine::LevelConfig;
namespace GameEnum = engine::GameEnum;

namespace {

constexpr int usualWeight = 20;

// Each element's text, apart by commas.
template <class List, class Write>
std::string listOf(const List& list, Write write) {
    std::string text;
    for (const auto& element : list) {
        const std::string part = write(element);
        if (!part.empty()) text += (text.empty() ? "" : ", ") + part;
    }
    return text;
}

std::string moves(const LevelConfig& level) {
    const engine::LevelBaseConfig& base = level.baseConfig;
    if (base.easyMoves < 1) return {};
    if (base.easyMoves == base.normalMoves && base.easyMoves == base.hardMoves)
        return std::to_string(base.easyMoves);
    return concat(base.easyMoves, " ", base.normalMoves, " ", base.hardMoves);
}

std::string time(const LevelConfig& level) {
    return level.baseConfig.timeLimit ? std::to_string(level.baseConfig.timeLimit) : "";
}

std::string stars(const LevelConfig& level) {
    return concat(level.baseConfig.twoStarScore, " ", level.baseConfig.threeStarScore);
}

std::string difficulty(const LevelConfig& level) {
    const auto grade = GameEnum::LevelDifficulty(level.baseConfig.difficultyLevelGrade);
    return grade == GameEnum::LevelDifficulty::easy ? "" : std::string(engine::enumName(grade));
}

std::string colours(const LevelConfig& level) {
    const std::string weights = level.baseConfig.dropChancesText();
    if (weights == engine::LevelBaseConfig().dropChancesText()) return {};
    return listOf(level.baseConfig.colorWeights, [](const auto& colour) {
        const auto& [name, weight] = colour;
        if (weight < 1) return std::string();
        return weight == usualWeight ? std::string(engine::enumName(name))
                                     : concat(engine::enumName(name), " ", weight);
    });
}

std::string targets(const LevelConfig& level) {
    return listOf(level.targetList, [](const engine::TargetConfig& target) {
        const auto kind = GameEnum::TargetType(target.targetId - engine::GameDefine::targetIdOffset);
        return concat(engine::enumName(kind), " ", target.targetValue);
    });
}

std::string taps(const LevelConfig& level) { return std::string(tapStates[level.baseConfig.switchLock]); }

std::string screens(const LevelConfig& level) {
    return listOf(level.tallLevelScreens, [](const engine::TallLevelScreen& screen) {
        return concat(screen.bottom, "-", screen.top);
    });
}

}  // namespace

const SettingText settingTexts[settingCount] = {
    {"moves", moves},     {"time", time},       {"stars", stars}, {"difficulty", difficulty},
    {"colours", colours}, {"targets", targets}, {"taps", taps},   {"screens", screens}};

std::vector<std::string> spawnerLines(const engine::SpawnConfig& spawn) {
    auto names = [](const std::vector<int>& ids) {
        return listOf(ids, [](int id) { return itemNamed(std::to_string(id))->name; });
    };
    std::vector<std::string> lines;
    if (!spawn.itemIdList.empty()) lines.push_back("  first " + names(spawn.itemIdList));
    if (spawn.loop)
        lines.emplace_back("  repeat forever");
    else if (spawn.loopTimes)
        lines.push_back(concat("  repeat ", spawn.loopTimes));
    if (spawn.interval) lines.push_back(concat("  every ", spawn.interval + 1));
    for (const engine::SpawnEleConfig& ele : spawn.eleList) {
        std::string line = concat("  ", ele.prob, "% ", itemNamed(std::to_string(ele.itemID))->name);
        if (ele.mapLimit) line += concat(", on board ", ele.mapLimit);
        if (ele.gameLimit) line += concat(", in level ", ele.gameLimit);
        if (ele.iceSellLevel) line += concat(", ice ", ele.iceSellLevel);
        lines.push_back(std::move(line));
    }
    if (spawn.show) lines.push_back("  show " + names(spawn.showIdList));
    return lines;
}

}  // namespace tools::levels
