// Goods that the player holds or receives, for sources that name some; game_enum.h declares them for all others.
#pragma once

#include "engine/core/enum_names.h"

namespace engine::GameEnum {

// clang-format off
// Goods the player holds or receives. The numbers stand in the award lists of the tables, the names in the keys of
// stored settings. A number without a name here is a good that only tables know.
GAME_ENUM(GoodsType,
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

// The goods that the player data keep themselves or name; the numbers are those of GoodsType.
GAME_ENUM(GoodsId,
    itemLine = 0, itemDoubleMissile = 1, itemWindWill = 2, hammer = 3, cross = 4, glove = 5, reset = 6,
    gold = 7, pointLife = 8, timeLife = 9, pointGoldLife = 20, buildCoin = 30, jumplevel = 54)
// clang-format on

}  // namespace engine::GameEnum
