#include "game/tutorials/lesson.h"

#include <algorithm>

#include "engine/core/hooks.h"
#include "engine/core/level_start.h"
#include "game/config/level_tables.h"
#include "game/config/tables.h"

namespace game {

namespace {

std::vector<Lesson> join(std::initializer_list<std::vector<Lesson> (*)()> parts) {
    std::vector<Lesson> lessons;
    for (const auto part : parts) std::ranges::move(part(), std::back_inserter(lessons));
    return lessons;
}

}  // namespace

std::span<const Lesson> allLessons(bool secondForms) {
    static const std::vector<Lesson> usual = join({lessons::firstLevels, lessons::road, lessons::rules});
    static const std::vector<Lesson> second = lessons::secondForms();
    return secondForms ? second : usual;
}

const Lesson* lessonOf(int level) {
    const std::span<const Lesson> lessons =
        allLessons(Tables::instance().secondFormTable.isPlayedInSecondForm(level));
    const auto found = std::ranges::find(lessons, level, &Lesson::level);
    return found == lessons.end() ? nullptr : &*found;
}

Lesson lessons::show(int level, std::string_view message, std::vector<engine::GameEnum::ItemType> things,
                     bool showsPowerUps) {
    return {
        level,
        {{.message = message, .height = 0.85f, .things = std::move(things), .showsPowerUps = showsPowerUps}}};
}

void connectLessons() {
    engine::BoardHooks::instance().hasLesson = [](const engine::LevelStart& level) {
        const bool onRoad = level.kind == engine::GameEnum::LevelCategory::normal;
        return onRoad && lessonOf(level.number);  // who meets it beside the road has learnt it
    };
}

}  // namespace game
