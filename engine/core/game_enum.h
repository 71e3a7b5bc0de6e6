// The enumerations shared by the whole game: board, level files, goods, live events and reports. Their
// numbers stand in level files, tables and stored data, and some names do too, so neither may change.
#pragma once

#include "engine/core/enum_names.h"

namespace engine::GameEnum {

// What grows with the game. The members are in headers of their own, so that a new one concerns only the
// sources that name some.
enum class itemType : int;     // kinds of board items: item_type.h
enum class powerUpType : int;  // power_up_type.h
enum class TargetType : int;   // of levels: target_type.h
enum class switchType : int;   // live events and features: switch_type.h
enum class propsType : int;    // goods: props_type.h
enum class ITEM_ID : int;
enum class OutputType : int;  // where goods come from and go to: output_type.h
enum class ConsumeType : int;

// clang-format off
// What the level controller is doing.
GAME_ENUM(GameModes,
    Init = 0, Spawn = 1, Hint = 2, Play = 3, Paused = 4, TimeUp = 5, OutOfMoves = 6, MissionFailed = 7,
    LevelCleared = 8, WaitLaserJewel = 9, Quit = 10, ShowTime = 11, MulDisplayMoveing = 12)

// Colours of plain pieces. Pieces carry the colour as its name (GameEnumFunc).
GAME_ENUM(jewelColor,
    red = 0, green = 1, blue = 2, pink = 3, yellow = 4, orange = 5, COUNT = 6, NONE = 7)

// The layers of a cell.
GAME_ENUM(itemDataType,
    fixBackground = 0, bottomJewel = 1, middileJewel = 2, topJewel = 3, trans = 4, ropeVertical = 5,
    spread = 6, jumperline = 7, drop = 8, ropeHorizontal = 9, underground = 10, gravity = 11, cover = 12,
    jewelDecorate = 13, conveyor = 14, COUNT = 15, target = 100, All = 999)

// Level of a background item: NOINT and HAS_ITEM are cells of the board, the others holes.
GAME_ENUM(cellType,
    NONE = 0, NONE_TRANS = 1, NOINT = 2, HAS_ITEM = 3)

// Direction of gravity, belts and spawners.
GAME_ENUM(eleDir,
    down = 0, up = 1, left = 2, right = 3)

// The eight neighbours a piece may move to.
GAME_ENUM(moveDir,
    down = 0, up = 1, left = 2, right = 3, leftUp = 4, leftDown = 5, rightUp = 6, rightDown = 7)

// What a flying missile carries.
GAME_ENUM(missileType,
    NORMAL = 0, LINE = 1, BOOM = 2, FLYTNT_NORMAL = 3, FLYTNT_LINE = 4, FLYTNT_BOOM = 5, CLONE = 6)

// Shape of a match.
GAME_ENUM(MatchForm,
    OTHER = 0, VERTICAL = 1, HORIZONTAL = 2, BIG_CROSS = 3)

// Pictures of the puzzle pieces; the level of their item.
GAME_ENUM(puzzelType,
    ship = 0, skull = 1, chest = 2, dagger = 3, sword = 4, crate = 5, fire = 6, inferno = 7,
    switchPuzzel = 8, gemPuzzle = 9, mysteryPuzzle = 10, switchSmall = 11, skullReplace = 12, ghost = 13,
    bat = 14, mysteryPuzzle2 = 15, puzzle22 = 16, puzzle23 = 17, puzzle33 = 18, puzzle32 = 19)

// What a screen of a tall level is for.
GAME_ENUM(mulDisplayType,
    none = 0, mine = 1)

// Which list of levels a level belongs to.
GAME_ENUM(levelCategory,
    normal = 0, tower = 1, loop = 2)

GAME_ENUM(levelDifficulty,
    easy = 0, normal = 1, hard = 2)

GAME_ENUM(levelResult,
    suc = 0, lose = 1, quit = 2)

// Kinds of web log records, and below what happened.
GAME_ENUM(JSON_MESSAGE,
    Register = 0, Login = 1, Start = 2, End = 3, Pause = 4, Opinion = 5, Ad = 6, Level = 7, Event = 8)

GAME_ENUM(JSON_MESSAGE_TYPE,
    Register = 0, Login = 1, Start = 2, Win = 3, Loser = 4, Quit = 5, Exit = 6, In = 7, Out = 8, Opinion = 9,
    Open = 10, Cancel = 11, Banner = 12, Insert = 13, Video = 14)

// How level files are packed: plain text files, or one scrambled bundle.
GAME_ENUM(LevelFormat,
    Json = 0, AssetBundle = 1)

GAME_ENUM(GamePlatform,
    Android = 0, iOS = 1, Windows = 2)

// clang-format on

}  // namespace engine::GameEnum
