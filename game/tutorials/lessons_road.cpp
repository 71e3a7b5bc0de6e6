// Levels 21 to 91: each new obstacle is shown, then the first match beside it is made together.
#include "game/tutorials/lesson.h"

namespace game::lessons {

std::vector<Lesson> road() {
    constexpr std::string_view all = "012345678";
    return {
        {21,  // a snail and the way to its goal
         {{.message = "141_2", .shown = {{"0", "4"}, {all, "5"}, {"45678", "6"}}},
          {.message = "141_1",
           .ask = Ask::swap,
           .cells = {{1, 3}, {1, 4}, {2, 4}, {3, 4}},
           .shown = {{"0", "4"}}}}},
        {25,  // two windmills, made by one swap and fired by the next
         {{.ask = Ask::swap,
           .cells = {{4, 7}, {4, 6}, {2, 7}, {3, 7}, {5, 7}, {6, 7}, {2, 6}, {3, 6}, {5, 6}, {6, 6}},
           .pause = 0.15f,
           .canSkip = false},
          {.ask = Ask::swap, .cells = {{4, 7}, {4, 6}}, .canSkip = false}}},
        {26,  // letter boxes
         {{.message = "25_1",
           .height = 0.8f,
           .ask = Ask::swap,
           .cells = {{3, 6}, {3, 5}, {2, 5}, {4, 5}, {5, 5}},
           .shown = {{"2345", "4"}, {"34", "3"}}}}},
        {31,  // bird cages
         {{.message = "31_2", .shown = {{"1234567", "4"}, {"123567", "01"}}},
          {.message = "31_3",
           .height = 0.8f,
           .ask = Ask::swap,
           .cells = {{4, 6}, {4, 5}, {3, 5}, {5, 5}},
           .shown = {{"345", "4"}}}}},
        {36,  // a chain bomb: everything on its path goes
         {{.message = "35_1",
           .height = 0.5f,
           .ask = Ask::swap,
           .cells = {{5, 8}, {4, 8}, {4, 7}, {4, 6}},
           .shown = {{"35", "67"}, {"345", "5"}}}}},
        {41, {{.message = "41_3", .shown = {{"17", "12345"}, {"26", "01234"}}}}},  // ice
        {51,                                                                       // gem boxes
         {{.message = "40_1", .height = 0.5f, .shown = {{"1267", "56"}, {"01235678", "01"}}},
          {.message = "40_2",
           .height = 0.45f,
           .ask = Ask::swap,
           .cells = {{4, 4}, {3, 4}, {3, 5}, {3, 6}},
           .shown = {{"12", "56"}}}}},
        {56,  // a curtain
         {{.message = "56_1", .shown = {{"345", "23456"}}},
          {.ask = Ask::swap, .cells = {{7, 4}, {6, 4}, {6, 3}, {6, 5}, {6, 6}}}}},
        {61,  // pieces that fall up
         {{.message = "61_1", .height = 0.6f, .shown = {{all, "12345678"}}},
          {.ask = Ask::swap, .cells = {{3, 0}, {4, 0}, {1, 0}, {2, 0}, {5, 0}, {6, 0}}}}},
        {71,  // tiles
         {{.message = "71_1", .height = 0.7f, .shown = {{"01478", "3"}, {"0178", "12"}, {all, "0"}}},
          {.ask = Ask::swap, .cells = {{4, 5}, {4, 4}}, .shown = {{"4", "3"}}}}},
        {81,  // soil
         {{.message = "15_1", .shown = {{all, "12345"}}},
          {.ask = Ask::swap, .cells = {{3, 7}, {3, 6}, {2, 6}, {4, 6}}, .shown = {{all, "5"}}}}},
        {91,  // big windmills
         {{.message = "26_1", .height = 0.6f, .shown = {{"12", "67"}, {"67", "23"}}},
          {.ask = Ask::swap, .cells = {{4, 7}, {3, 7}, {3, 6}, {3, 5}}, .shown = {{"12", "67"}}}}},
    };
}

}  // namespace game::lessons
