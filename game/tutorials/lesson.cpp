#include "game/tutorials/lesson.h"

#include <algorithm>

#include "engine/core/hooks.h"
#include "engine/core/level_start.h"
#include "game/config/level_tables.h"
#include "game/config/tables.h"

namespace game {

using engine::Cell;

namespace {

std::vector<Lesson> join(std::initializer_list<std::vector<Lesson> (*)()> parts) {
    std::vector<Lesson> lessons;
    for (const auto part : parts) std::ranges::move(part(), std::back_inserter(lessons));
    return lessons;
}

int digit(char c) { return c <= '9' ? c - '0' : c - 'a' + 10; }

}  // namespace

std::span<const Lesson> allLessons(bool secondForms) {
    static const std::vector<Lesson> usual =
        join({lessons::firstLevels, lessons::road, lessons::rules, lessons::farLevels});
    static const std::vector<Lesson> second = lessons::secondForms();
    return secondForms ? second : usual;
}

const Lesson* lessonOf(int level) {
    const std::span<const Lesson> lessons =
        allLessons(Tables::instance().secondFormTable.isPlayedInSecondForm(level));
    const auto found = std::ranges::find(lessons, level, &Lesson::level);
    return found == lessons.end() ? nullptr : &*found;
}

std::vector<Cell> cellsOf(std::span<const CellArea> areas) {
    std::vector<Cell> cells;
    for (const CellArea& area : areas)
        for (char row : area.rows)
            for (char column : area.columns) cells.push_back({digit(column), digit(row)});
    return cells;
}

Lesson lessons::show(int level, std::string_view message, std::vector<CellArea> cells, float height) {
    return {level, {{.message = message, .height = height, .shown = std::move(cells)}}};
}

void connectLessons() {
    engine::BoardHooks::instance().hasLesson = [](const engine::LevelStart& level) {
        const bool onRoad = level.kind == engine::GameEnum::LevelCategory::normal;
        return onRoad && lessonOf(level.number);  // who meets it beside the road has learnt it
    };
}

}  // namespace game
