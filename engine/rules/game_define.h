// Constants of the board: the capacity of every grid, item ids that the engine places by itself, and tables
// of offsets to the cells around a cell, in the order in which rules walk them.
#pragma once

#include <array>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"

namespace engine::GameDefine {

inline constexpr int CACHE_COL = 9;
inline constexpr int CACHE_ROW = 20;
inline constexpr int MAX_SINGLE_ROW = 11;  // rows that fit on one screen
inline constexpr int JUMPLINE_COUNT = 99;  // slots for jump lines in a level
inline constexpr int TARGET_COUNT = 4;     // of a level at most: there is room for so many in the top bar
inline constexpr int MOST_MOVES = 9999;    // of a level
inline constexpr int DOG_INDEX = 5;        // the jump line that dogs walk
inline constexpr int CONFIG_FORMAT_VERSION = 2;

// Every id the engine places by itself counts from here, as do the ids of level targets.
inline constexpr int levelEleIdOffset = 0;
constexpr int GetJumpItemId() { return levelEleIdOffset + 1101; }
constexpr int GetGravityDownId() { return levelEleIdOffset + 1401; }
inline constexpr int TARGET_ID_OFFSET = levelEleIdOffset + 10000;  // plus a GameEnum::TargetType
inline constexpr int SEWAGE_ID = 1770;
inline constexpr int defaultLinkId = 112;
// Reports name the timed form of a good by its id plus this.
inline constexpr int TIMELIMIT_ITEM_ID_OFFSET = 1000;

// The colours that drop after a level is won.
inline constexpr std::array FIVE_COLOR_JEWEL_LIST = {GameEnum::jewelColor::red, GameEnum::jewelColor::green,
                                                     GameEnum::jewelColor::blue, GameEnum::jewelColor::pink,
                                                     GameEnum::jewelColor::yellow};

// clang-format off
inline constexpr KwVector2Int NEIGHBOR_OFFSET[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};
inline constexpr KwVector2Int NEIGHBOR_OFFSET_9[] = {
    {-1, 0}, {1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}};

// The cells that a bomb reaches.
inline constexpr KwVector2Int BOOB_EFFECT_OFFSET[] = {
    {-2, 2},  {-1, 2},  {0, 2},  {1, 2},  {2, 2},
    {-2, 1},  {-1, 1},  {0, 1},  {1, 1},  {2, 1},
    {-2, 0},  {-1, 0},  {0, 0},  {1, 0},  {2, 0},
    {-2, -1}, {-1, -1}, {0, -1}, {1, -1}, {2, -1},
    {-2, -2}, {-1, -2}, {0, -2}, {1, -2}, {2, -2}};

// The four squares that contain a cell, each by its other three cells.
inline constexpr KwVector2Int JEWEL_MATCH[4][3] = {
    {{-1, 0}, {-1, -1}, {0, -1}},
    {{1, 0}, {1, 1}, {0, 1}},
    {{-1, 0}, {-1, 1}, {0, 1}},
    {{1, 0}, {1, -1}, {0, -1}}};
// clang-format on

// The cells of items of two by two, the anchor first.
inline constexpr KwVector2Int BIGWINDMILL_BLOCK_COORDS[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};

}  // namespace engine::GameDefine
