// The second forms of levels 1 to 5, for tests with players: they make power-ups from the start.
#include "game/tutorials/lesson.h"

namespace game::lessons {

std::vector<Lesson> secondForms() {
    return {
        {.level = 1,
         .steps = {{.message = "1_3",
                    .ask = Ask::swap,
                    .cells = {{4, 5}, {3, 5}, {3, 4}, {3, 3}},
                    .pause = 0.5f,
                    .canSkip = false},
                   {.message = "1_4", .showsTargets = true, .limit = 15}},
         .reported = true},
        {.level = 2,
         .steps = {{.message = "2_3",
                    .ask = Ask::swap,
                    .cells = {{4, 5}, {4, 4}, {2, 4}, {3, 4}, {5, 4}},
                    .pause = 0.4f},
                   {.message = "2_4", .ask = Ask::swap, .cells = {{4, 4}, {3, 4}}},
                   {.message = "2_5", .ask = Ask::swap, .cells = {{7, 4}, {6, 4}, {6, 3}, {6, 5}, {6, 2}}},
                   {.message = "2_6", .ask = Ask::tap, .cells = {{6, 2}}}},
         .reported = true},
        {.level = 3,
         .steps = {{.message = "4_3",
                    .ask = Ask::swap,
                    .cells = {{3, 3}, {4, 3}, {4, 4}, {4, 5}, {5, 3}, {6, 3}}},
                   {.message = "4_4", .ask = Ask::swap, .cells = {{4, 3}, {4, 4}}}},
         .reported = true},
        {.level = 4,
         .steps = {{.message = "3_3", .ask = Ask::swap, .cells = {{5, 3}, {4, 3}, {3, 3}, {3, 4}, {4, 4}}},
                   {.message = "3_4", .ask = Ask::tap, .cells = {{4, 3}}}},
         .reported = true},
        {.level = 5,
         .steps = {{.message = "5_1",
                    .ask = Ask::swap,
                    .cells = {{4, 5}, {4, 4}, {2, 4}, {3, 4}, {5, 4}, {6, 4}},
                    .pause = 0.5f},
                   {.message = "5_2", .ask = Ask::swap, .cells = {{4, 4}, {5, 4}}}},
         .reported = true},
    };
}

}  // namespace game::lessons
