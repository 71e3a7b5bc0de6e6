// Levels from 101 on: what is new is shown, and up to level 231 the first move is made together. A row acts
// once its level has a board.
#include "game/tutorials/lesson.h"

namespace game::lessons {

namespace {

constexpr std::string_view all = "012345678";

// Shown first, then a move beside it.
Lesson showAndMove(int level, LessonStep first, LessonStep move) {
    return {level, {std::move(first), std::move(move)}};
}

}  // namespace

std::vector<Lesson> farLevels() {
    return {
        showAndMove(101, {.message = "101_1", .height = 0.5f, .shown = {{"1357", "8"}, {"3", "67"}}},
                    {.ask = Ask::swap, .cells = {{3, 5}, {3, 4}, {2, 4}, {4, 4}, {5, 4}}}),
        show(116, "116_1", {{"26", "17"}, {"17", "4"}, {"4", "036"}}),
        {118,
         {{.message = "118_1", .height = 0.85f, .shown = {{"17", "68"}}},
          {.message = "118_2", .height = 0.5f, .shown = {{"4", "7"}, {"5", "1"}}}}},
        show(119, "119_1", {{"26", "246"}}),
        showAndMove(121, {.message = "121_1", .height = 0.7f, .shown = {{"1256", "0123"}, {"07", "01"}}},
                    {.ask = Ask::swap, .cells = {{2, 6}, {2, 5}, {3, 5}, {4, 5}}, .shown = {{"12", "0123"}}}),
        showAndMove(141, {.message = "21_1", .height = 0.55f, .shown = {{"1256", "012567"}, {"07", "1256"}}},
                    {.ask = Ask::swap, .cells = {{2, 3}, {2, 4}, {3, 4}, {4, 4}}, .shown = {{"2", "5"}}}),
        showAndMove(161, {.message = "161_1", .height = 0.8f, .shown = {{"1267", "2367"}}},
                    {.ask = Ask::tap, .cells = {{4, 7}}}),
        showAndMove(181, {.message = "181_1", .shown = {{"1357", "4"}, {"0", "23"}, {"8", "56"}}},
                    {.ask = Ask::swap, .cells = {{4, 6}, {4, 5}, {3, 5}, {5, 5}}, .shown = {{"35", "4"}}}),
        showAndMove(
            201, {.message = "201_1", .shown = {{"08", "147"}}},
            {.ask = Ask::swap, .cells = {{5, 8}, {5, 7}, {4, 7}, {6, 7}, {7, 7}}, .shown = {{"8", "7"}}}),
        showAndMove(231, {.message = "231_1", .shown = {{"0167", "0123456789"}}},
                    {.ask = Ask::swap, .cells = {{4, 5}, {5, 5}, {5, 6}, {5, 7}}}),
        show(261, "261_1", {{"17", "147"}, {"35", "17"}}),
        show(301, "301_1", {{"1256", "2367"}}),
        show(351, "351_1", {{"0167", "45"}, {"34", "67"}}),
        show(401, "401_1", {{"08", "147"}}),
        show(451, "451_1", {{"1267", "2367"}}),
        show(501, "501_1", {{"0178", all}, {"23456", "01"}}),
        show(551, "551_1", {{all, "0246"}}),
        show(601, "601_1", {{"2345", "01"}}),
        show(651, "651_1", {{"012678", "012"}, {"345", "456"}}),
        show(701, "701_1", {{"012678", all}, {"345", "012"}}),
        show(751, "751_1", {{all, "4"}}),
        show(801, "801_1", {{all, "01234"}}),
        show(851, "851_1", {{all, "345"}}),
        show(901, "901_1", {{"2468", "2468"}}),
        show(951, "951_1", {{"147", "0123456789"}}),
        show(1001, "1001_1", {{"23456", all}}),
        show(1101, "1101_1", {{all, "3456789a"}}),
        show(1201, "1201_1", {{"17", all}}),
        show(1301, "1301_1", {{"08", "1357"}}),
        show(1401, "1401_1", {{"02468", "579"}}, 0.45f),
        show(1501, "1501_1", {{all, "0123"}}),
        show(1601, "1601_1", {{"147", "147"}}),
        {1701,
         {{.message = "1701_1",
           .height = 0.85f,
           .ask = Ask::swap,
           .cells = {{5, 5}, {4, 5}, {4, 3}, {4, 4}, {4, 6}},
           .canSkip = false}}},
        show(1801, "1801_1", {{"345", all}}),
        show(1901, "1901_1", {{"345", "345"}}),
        show(2001, "2001_1", {{"01235678", "01234"}}, 0.7f),
        show(2101, "2101_1", {{all, "0"}, {"08", "1234"}}),
        show(2201, "2201_1", {{"1256", "2367"}}),
        show(2301, "2301_1", {{"1256", "124578"}}),
        show(2401, "2401_1", {{"234", "012345"}}),
        show(2601, "2601_1", {{all, "0146"}}),
        show(2801, "2801_1", {{all, "012"}, {"345", "345678"}}),
        show(3001, "3001_1", {{"012678", "123"}, {"345", "678"}}),
    };
}

}  // namespace game::lessons
