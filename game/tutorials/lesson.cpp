#include "game/tutorials/lesson.h"

#include <algorithm>

#include "engine/core/hooks.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/tutorials/hint_manager.h"

namespace game {

using engine::KwVector2Int;

namespace {

struct Set {
    std::vector<Lesson> lessons;
    std::vector<int> levels;

    explicit Set(std::initializer_list<std::vector<Lesson> (*)()> parts) {
        for (const auto part : parts) std::ranges::move(part(), std::back_inserter(lessons));
        for (const Lesson& lesson : lessons) levels.push_back(lesson.level);
    }
};

const Set& setOf(bool secondForms) {
    static const Set usual{&lessons::firstLevels, &lessons::road, &lessons::rules, &lessons::farLevels};
    static const Set second{&lessons::secondForms};
    return secondForms ? second : usual;
}

int digit(char c) { return c <= '9' ? c - '0' : c - 'a' + 10; }

}  // namespace

std::span<const Lesson> allLessons(bool secondForms) { return setOf(secondForms).lessons; }

const Lesson* lessonOf(int level, bool secondForm) {
    const std::span<const Lesson> lessons = allLessons(secondForm);
    const auto found = std::ranges::find(lessons, level, &Lesson::level);
    return found == lessons.end() ? nullptr : &*found;
}

std::vector<KwVector2Int> cellsOf(std::span<const CellArea> areas) {
    std::vector<KwVector2Int> cells;
    for (const CellArea& area : areas)
        for (char row : area.rows)
            for (char column : area.columns) cells.push_back({digit(column), digit(row)});
    return cells;
}

Lesson lessons::show(int level, std::string_view message, std::vector<CellArea> cells, float height) {
    return {level, {{.message = message, .height = height, .shown = std::move(cells)}}};
}

void connectLessons() {
    engine::KwMapDataDelegate& hooks = engine::KwMapDataDelegate::Instance();
    hooks.GetHintLevelIdArrayHander = []() -> std::span<const int> {
        const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
        if (player.isLoopLevel() || player.isTowerLevel()) return {};  // who meets it there has learnt it
        return setOf(player.ABTEST_LEVEL_currentValue != 0).levels;
    };
    // Column and row: the glove sweeps down from the first or up from the second.
    static constexpr int glove[] = {1, 8, 1, 7}, hammer[] = {4, 5}, cross[] = {4, 4};
    hooks.GetGloveHintCoordinateHander = []() -> std::span<const int> { return glove; };
    hooks.GetLightingHintCoordinateHander = []() -> std::span<const int> { return hammer; };
    hooks.GetHVHitHintCoordinateHander = []() -> std::span<const int> { return cross; };
    hooks.HintManager_IsMoveValid = [](engine::Kw_Jewel* target, engine::Kw_Jewel* destination, bool) {
        return HintManager::current && target && HintManager::current->IsMoveValid(*target, destination);
    };
}

}  // namespace game
