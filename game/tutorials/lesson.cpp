#include "game/tutorials/lesson.h"

#include <algorithm>

#include "engine/core/hooks.h"
#include "engine/core/player.h"

namespace game {

using engine::Cell;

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
    engine::BoardHooks& hooks = engine::BoardHooks::instance();
    hooks.lessonLevels = []() -> std::span<const int> {
        const engine::Player& player = engine::Player::instance();
        if (player.isCrownLevel() || player.isTowerLevel()) return {};  // who meets it there has learnt it
        return setOf(player.fromSecondSet != 0).levels;
    };
}

}  // namespace game
