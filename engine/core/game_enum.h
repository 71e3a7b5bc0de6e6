// The enumerations shared by the whole game: board, level files, goods, live events and reports. Their
// numbers stand in level files, tables and stored data, and some names do too, so neither may change.
#pragma once

#include "engine/core/enum_names.h"

namespace engine::GameEnum {

// Kinds of board items, power-ups, level targets and live events: what grows with the game. Their members are
// in item_type.h, power_up_type.h, target_type.h and switch_type.h, so that a new one concerns only the
// sources that name some.
enum class itemType : int;
enum class powerUpType : int;
enum class TargetType : int;
enum class switchType : int;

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

// Goods the player holds or receives. The numbers stand in the award lists of the tables, the names in the keys of
// stored settings. A number without a name here is a good that only tables know.
GAME_ENUM(propsType,
    linePre = 0, doubleMissilePre = 1, windMillPre = 2, hitOne = 3, hitCross = 4, glove = 5, reset = 6,
    gold = 7, pointLife = 8, timeLife = 9, package = 10, fiveMove = 11, threeMove = 12, tenMove = 13,
    fifteenMove = 14, thirtyMove = 15, line = 16, boom = 17, windMill = 18, allLife = 19, pointGoldLife = 20,
    allGoldLife = 21, seasonHead1 = 22, seasonHead2 = 23, seasonHead3 = 24, seasonHead4 = 25,
    seasonHeadFrame1 = 26, seasonHeadFrame2 = 27, seasonHeadFrame3 = 28, seasonHeadFrame4 = 29,
    addFiveMove = 31, universalCard = 32, randompuzzle = 33, goldPig = 34, seasonCard = 35, winBuff1 = 36,
    winBuff2 = 37, winBuff3 = 38, pirateKing = 39, hideAd = 40, gainDoubleItem = 41, festivalCollect = 42,
    headIcon1 = 43, headIcon2 = 44, headIcon3 = 45, headIcon4 = 46, headIcon5 = 47, headFrame1 = 48, headFrame2 = 49,
    headFrame3 = 50, headFrame4 = 51, headFrame5 = 52, randomGold = 53, jumpLevel = 54, preRocket = 55,
    headIcon6 = 56, headIcon7 = 57, GoldKey = 58, headIcon8 = 59, headIcon9 = 60, headIcon16 = 82, headIcon21 = 91,
    mergeBox = 103, BuildCoin = 108, GemPick = 111, count = 118, none = 9999)

// The goods that the player data keep themselves or name; the numbers are those of propsType.
GAME_ENUM(ITEM_ID,
    ItemLine = 0, ItemDoubleMissile = 1, ItemWindWill = 2, Hammer = 3, Cross = 4, Glove = 5, Reset = 6,
    Gold = 7, PointLife = 8, TimeLife = 9, PointGoldLife = 20, BuildCoin = 30, jumplevel = 54)

// Where granted goods come from, for reports; none: not reported.
GAME_ENUM(OutputType,
    ad = 1, goldShop = 2, cashShop = 3, dailySign = 4, star = 5, wheelOfFortune = 6, moon = 7, dailyTask = 8,
    dragon = 9, season = 10, update = 11, recovery = 12, goldenPigCoin = 13, pirateKing = 14,
    puzzleCollect = 15, fbLogin = 16, returnGift = 17, level = 18, pirateLevel = 19, pirateKingLevel = 20,
    winBuff = 21, loopLevel = 22, festival = 23, discountGiftPack = 24, collectionMission = 25,
    collectShop = 26, snailRacing = 27, freeCoin = 28, crownGroupRank = 29, superTreasure = 30,
    turtleRace = 31, giftPack = 32, onlyPayOnce = 33, midYearDiscountPack = 34, minigame = 35,
    glodLevel = 36, volcano = 37, turtle = 38, geocaching = 39, geocachingShop = 40, seasonBuy = 41,
    superTreasureShop = 42, anniversaryGift = 43, anniversaryGiftBig = 44, anniversarySignIn = 45,
    anniversarySeason = 46, anniversarySeasonShop = 47, thousandAward = 48, anniversaryCake = 49,
    updateAward = 50, email = 51, endlessTreasure = 52, failShop = 53, collectionMissionMissile = 54,
    catFishing = 55, headSale = 56, turkeyDinner = 57, growflower = 58, merge = 59, none = 10000)

// What goods were spent on, for reports.
GAME_ENUM(ConsumeType,
    level = 1, towerLevel = 2, tower = 3, buyLife = 4, buyGoldLife = 5, buyMove = 6, buyLinePre = 7,
    buydoubleMissilePre = 8, buywindMillPre = 9, buyhitOne = 10, buyhitCross = 11, buyglove = 12,
    buyreset = 13, buylevelItem = 14, loopLevel = 15, onlyPayOnce = 16, buyLuckySpin = 17, turkeyDinner = 18,
    volcano = 19, headSale = 20, growflower = 21, merge = 22, none = 10000)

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
