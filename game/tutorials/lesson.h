// The lessons: what a player is shown in a level that brings something new, step by step, and what he does
// there. They are rows of data in the files lessons_*.cpp, played by LessonPlayer. They name what they are
// about by its kind, and lesson_cells.h finds it on the board, so that a level can be drawn anew.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace game {

// How a step ends.
enum class Ask : uint8_t {
    gotIt,   // the player has read it
    swap,    // `cells[0]` and `cells[1]` change places; the others line up with them
    tap,     // the power-up in `cells[0]` goes off
    choose,  // the button of `booster` is pressed
    use,     // it is used on `cells[0]`, or elsewhere in the row or column that it clears
};

struct LessonStep {
    std::string_view message = {};  // of the table Guidedb; none where the hand says enough
    float height = 0.75f;           // of the message on the screen; it gives way to what is shown
    Ask ask = Ask::gotIt;
    // Of these kinds all stay bright that are on the board; of a move, those that it reaches. A jewel stands
    // for boxes of all colours.
    std::vector<engine::GameEnum::ItemType> things = {};
    bool showsPowerUps = false;  // that lie ready
    // Of the move. A swap or tap without any is the best that reaches one of the things; where the board
    // happens to have none, the player only reads the message.
    std::vector<engine::Cell> cells = {};
    engine::GameEnum::GoodsType booster = {};
    bool pointsDown = false;    // an arrow below the first thing: that is where it has to go
    bool showsTargets = false;  // those of the level, in the upper bar
    float limit = 0;            // the seconds after which it ends by itself
    float pause = 0;            // seconds from its end to the next step, which waits for the board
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

std::span<const Lesson> allLessons(bool secondForms);

void connectLessons();  // tells the engine which levels have one

namespace lessons {
// The parts of the table, by the levels in which they act.
std::vector<Lesson> firstLevels();
std::vector<Lesson> road();
std::vector<Lesson> rules();
std::vector<Lesson> secondForms();

// Of one step: some things, and what there is to know about them.
Lesson show(int level, std::string_view message, std::vector<engine::GameEnum::ItemType> things,
            bool showsPowerUps = false);
}  // namespace lessons

}  // namespace game
