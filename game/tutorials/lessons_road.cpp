// What is new on the road from level 21 on is shown, then a first move is made together.
#include "engine/core/item_type.h"
#include "game/tutorials/lesson.h"

namespace game::lessons {

using enum engine::GameEnum::ItemType;

namespace {

using Things = std::vector<engine::GameEnum::ItemType>;

// The move is one that reaches them. It has words only where the first ones don't say what to do.
Lesson showAndMove(int level, std::string_view message, Things things, std::string_view ofTheMove = {},
                   float height = 0.75f) {
    return {level,
            {{.message = message, .height = height, .things = things},
             {.message = ofTheMove, .height = height, .ask = Ask::swap, .things = things}}};
}

}  // namespace

std::vector<Lesson> road() {
    return {
        {21,
         {{.message = "141_2", .things = {jumpLine}},
          {.message = "141_1", .ask = Ask::swap, .things = {snail}}}},
        // One swap makes two windmills, and the next one fires them.
        {25, {{.ask = Ask::swap, .pause = 0.15f, .canSkip = false}, {.ask = Ask::swap, .canSkip = false}}},
        {26, {{.message = "25_1", .height = 0.8f, .ask = Ask::swap, .things = {letterBox}}}},
        showAndMove(31, "31_2", {birdCage}, "31_3"),
        {36, {{.message = "35_1", .height = 0.5f, .ask = Ask::swap, .things = {chainBomb}}}},
        show(41, "41_3", {ice}),
        showAndMove(51, "40_1", {gemBox}, "40_2", 0.5f),
        showAndMove(56, "56_1", {curtain}),
        // Everything there falls up, whatever is moved.
        {61, {{.message = "61_1", .height = 0.6f, .things = {fallDirection}}, {.ask = Ask::swap}}},
        show(71, "71_1", {tile}),
        showAndMove(81, "15_1", {soil}),
        showAndMove(91, "26_1", {largeWindmill}, {}, 0.6f),
        {101, {{.message = "101_1", .height = 0.85f, .things = {egg}, .pointsDown = true}}},
        {116,
         {{.message = "116_1", .height = 0.85f, .things = {fire}},
          {.message = "116_2", .height = 0.85f, .things = {vines}}}},
        {118,
         {{.message = "118_1", .height = 0.85f, .things = {fire}},
          {.message = "118_2", .height = 0.5f, .things = {torch, torchSwitch}}}},
        {141,
         {{.message = "21_1", .height = 0.55f, .things = {rail}}, {.ask = Ask::swap, .things = {crate}}}},
        {161, {{.message = "161_1", .height = 0.8f, .things = {eye}}, {.ask = Ask::tap, .things = {eye}}}},
        showAndMove(181, "181_1", {torchSwitch}),
        showAndMove(201, "201_1", {trophy}),
    };
}

}  // namespace game::lessons
