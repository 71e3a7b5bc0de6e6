// The lessons: what a player is shown in a level that brings something new, step by step, and what he does
// there. They are rows of data in the files lessons_*.cpp, played by LessonPlayer. A level has its lesson as
// soon as it has a row there and a board.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace game {

// All cells where one of the columns meets one of the rows, each a digit: {"01", "345"} are six cells.
struct CellArea {
    std::string_view columns, rows;
};

// How a step ends.
enum class Ask : uint8_t {
    gotIt,   // the player has read it
    swap,    // `cells[0]` and `cells[1]` change places; the others line up with them
    tap,     // the power-up in `cells[0]` goes off
    choose,  // the button of `booster` is pressed
    use,     // it is used on `cells[0]`
};

struct LessonStep {
    std::string_view message = {};  // of the table Guidedb; none where the hand says enough
    float height = 0.75f;           // of the message on the screen; it gives way to what is shown
    Ask ask = Ask::gotIt;
    std::vector<engine::Cell> cells = {};
    engine::GameEnum::GoodsType booster = {};
    std::vector<CellArea> shown = {};  // more cells that stay bright
    bool showsTargets = false;         // those of the level, in the upper bar
    float limit = 0;                   // the seconds after which it ends by itself
    float pause = 0;                   // seconds from its end to the next step, which waits for the board
    bool canSkip = true;
};

struct Lesson {
    int level;
    std::vector<LessonStep> steps;
    bool reported = false;   // to the statistics, step by step
    bool hintAfter = false;  // the idle hint comes at once
};

// None where the level has no lesson. Levels with a second form have one of their own for it.
const Lesson* lessonOf(int level);

// Every lesson of a set, whether its board exists yet or not.
std::span<const Lesson> allLessons(bool secondForms);

std::vector<engine::Cell> cellsOf(std::span<const CellArea> areas);

void connectLessons();  // tells the engine which levels have one

namespace lessons {
// The parts of the table, by the levels in which they act.
std::vector<Lesson> firstLevels();
std::vector<Lesson> road();
std::vector<Lesson> rules();
std::vector<Lesson> farLevels();
std::vector<Lesson> secondForms();

// Of one step: some cells, and what there is to know about them.
Lesson show(int level, std::string_view message, std::vector<CellArea> cells, float height = 0.85f);
}  // namespace lessons

}  // namespace game
