// The enumerations shared by the whole game: board, level files, goods, live events and reports. Their
// numbers stand in level files, tables and stored data, and some names do too, so neither may change.
#pragma once

#include "engine/core/enum_names.h"

namespace engine::GameEnum {

// What grows with the game. The members are in headers of their own, so that a new one concerns only the
// sources that name some.
enum class ItemType : int;     // kinds of board items: item_type.h
enum class PowerUpType : int;  // power_up_type.h
enum class TargetType : int;   // of levels: target_type.h
enum class Feature : int;      // live events and features: feature.h
enum class GoodsType : int;    // goods: goods_type.h
enum class GoodsId : int;
enum class GoodsSource : int;  // where goods come from and go to: goods_source.h
enum class SpendingReason : int;

// clang-format off
// What the level controller is doing.
GAME_ENUM(LevelMode,
    Init = 0, Spawn = 1, Hint = 2, Play = 3, Paused = 4, TimeUp = 5, OutOfMoves = 6, MissionFailed = 7,
    LevelCleared = 8, Quit = 10, ShowTime = 11, MulDisplayMoveing = 12)

// The layers of a cell.
GAME_ENUM(CellLayer,
    fixBackground = 0, bottomJewel = 1, middleJewel = 2, topJewel = 3, trans = 4, ropeVertical = 5,
    spread = 6, jumperline = 7, drop = 8, ropeHorizontal = 9, underground = 10, gravity = 11, cover = 12,
    jewelDecorate = 13, conveyor = 14, COUNT = 15, target = 100, All = 999)

// Level of a background item: open and hasItem are cells of the board, the others holes.
GAME_ENUM(CellType,
    none = 0, noneTrans = 1, open = 2, hasItem = 3)

// Direction of gravity, belts and spawners.
GAME_ENUM(Direction4,
    down = 0, up = 1, left = 2, right = 3)

// The eight neighbours a piece may move to.
GAME_ENUM(Direction8,
    down = 0, up = 1, left = 2, right = 3, leftUp = 4, leftDown = 5, rightUp = 6, rightDown = 7)

// What a flying missile carries.
GAME_ENUM(MissileType,
    normal = 0, line = 1, boom = 2, flyTntNormal = 3, flyTntLine = 4, flyTntBoom = 5, clone = 6)

// Shape of a match.
GAME_ENUM(MatchForm,
    other = 0, vertical = 1, horizontal = 2, bigCross = 3)

// Pictures of the puzzle pieces; the level of their item.
GAME_ENUM(PuzzleType,
    ship = 0, skull = 1, chest = 2, dagger = 3, sword = 4, crate = 5, fire = 6, inferno = 7,
    switchPuzzel = 8, gemPuzzle = 9, mysteryPuzzle = 10, switchSmall = 11, skullReplace = 12, ghost = 13,
    bat = 14, mysteryPuzzle2 = 15, puzzle22 = 16, puzzle23 = 17, puzzle33 = 18, puzzle32 = 19)

// What a screen of a tall level is for.
GAME_ENUM(TallLevelScreenType,
    none = 0, mine = 1)

// Which list of levels a level belongs to.
GAME_ENUM(LevelCategory,
    normal = 0, tower = 1, loop = 2)

GAME_ENUM(LevelDifficulty,
    easy = 0, normal = 1, hard = 2)

GAME_ENUM(LevelResult,
    suc = 0, lose = 1, quit = 2)

// Kinds of web log records, and below what happened.
GAME_ENUM(ReportKind,
    Register = 0, Login = 1, Start = 2, End = 3, Pause = 4, Opinion = 5, Ad = 6, Level = 7, Event = 8)

GAME_ENUM(ReportEvent,
    Register = 0, Login = 1, Start = 2, Win = 3, Loser = 4, Quit = 5, Exit = 6, In = 7, Out = 8, Opinion = 9,
    Open = 10, Cancel = 11, Banner = 12, Insert = 13, Video = 14)

// How level files are packed: plain text files, or one scrambled bundle.
GAME_ENUM(LevelFormat,
    json = 0, assetBundle = 1)

GAME_ENUM(GamePlatform,
    android = 0, iOS = 1, windows = 2)

// clang-format on

}  // namespace engine::GameEnum
