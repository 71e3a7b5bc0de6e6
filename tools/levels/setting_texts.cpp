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
    const engine::LevelSettings& base = level.settings;
    if (base.easyMoves < 1) return {};
    if (base.easyMoves == base.normalMoves && base.easyMoves == base.hardMoves)
        return std::to_string(base.easyMoves);
    return concat(base.easyMoves, " ", base.normalMoves, " ", base.hardMoves);
}

std::string time(const LevelConfig& level) {
    return level.settings.timeLimit ? std::to_string(level.settings.timeLimit) : "";
}

std::string stars(const LevelConfig& level) {
    return concat(level.settings.twoStarScore, " ", level.settings.threeStarScore);
}

std::string difficulty(const LevelConfig& level) {
    const auto grade = GameEnum::LevelDifficulty(level.settings.difficulty);
    return grade == GameEnum::LevelDifficulty::easy ? "" : std::string(engine::enumName(grade));
}

std::string colours(const LevelConfig& level) {
    const std::string weights = level.settings.dropChancesText();
    if (weights == engine::LevelSettings().dropChancesText()) return {};
    return listOf(level.settings.colorWeights, [](const auto& colour) {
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

std::string taps(const LevelConfig& level) { return std::string(tapStates[level.settings.switchLock]); }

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
    if (!spawn.itemIds.empty()) lines.push_back("  first " + names(spawn.itemIds));
    if (spawn.loop)
        lines.emplace_back("  repeat forever");
    else if (spawn.loopTimes)
        lines.push_back(concat("  repeat ", spawn.loopTimes));
    if (spawn.interval) lines.push_back(concat("  every ", spawn.interval + 1));
    for (const engine::SpawnPick& element : spawn.picks) {
        std::string line =
            concat("  ", element.chance, "% ", itemNamed(std::to_string(element.itemId))->name);
        if (element.boardLimit) line += concat(", on board ", element.boardLimit);
        if (element.levelLimit) line += concat(", in level ", element.levelLimit);
        if (element.iceShellLevel) line += concat(", ice ", element.iceShellLevel);
        lines.push_back(std::move(line));
    }
    if (spawn.show) lines.push_back("  show " + names(spawn.previewIds));
    return lines;
}

}  // namespace tools::levels
