// Where goods come from and what they are spent on, for sources that name it in reports; game_enum.h declares it for
// all others.
#pragma once

#include "engine/core/enum_names.h"

namespace engine::GameEnum {

// clang-format off
// Where granted goods come from, for reports; none: not reported.
GAME_ENUM(GoodsSource,
    ad = 1, goldShop = 2, cashShop = 3, dailySign = 4, star = 5, wheelOfFortune = 6, moon = 7, dailyTask = 8,
    dragon = 9, season = 10, update = 11, recovery = 12, goldenPigCoin = 13, pirateKing = 14,
    puzzleCollect = 15, fbLogin = 16, returnGift = 17, level = 18, pirateLevel = 19, pirateKingLevel = 20,
    winBuff = 21, loopLevel = 22, festival = 23, discountGiftPack = 24, collectionMission = 25,
    collectShop = 26, snailRacing = 27, freeCoin = 28, crownGroupRank = 29, superTreasure = 30,
    turtleRace = 31, giftPack = 32, onlyPayOnce = 33, midYearDiscountPack = 34, miniGame = 35,
    goldLevel = 36, volcano = 37, turtle = 38, geocaching = 39, geocachingShop = 40, seasonBuy = 41,
    superTreasureShop = 42, anniversaryGift = 43, anniversaryGiftBig = 44, anniversarySignIn = 45,
    anniversarySeason = 46, anniversarySeasonShop = 47, thousandAward = 48, anniversaryCake = 49,
    updateAward = 50, email = 51, endlessTreasure = 52, failShop = 53, collectionMissionMissile = 54,
    catFishing = 55, headSale = 56, turkeyDinner = 57, growflower = 58, merge = 59, none = 10000)

// What goods were spent on, for reports.
GAME_ENUM(SpendingReason,
    level = 1, towerLevel = 2, tower = 3, buyLife = 4, buyGoldLife = 5, buyMove = 6, buyLinePre = 7,
    buyDoubleMissilePre = 8, buyWindMillPre = 9, buyHitOne = 10, buyHitCross = 11, buyGlove = 12,
    buyReset = 13, buylevelItem = 14, loopLevel = 15, onlyPayOnce = 16, buyLuckySpin = 17, turkeyDinner = 18,
    volcano = 19, headSale = 20, growflower = 21, merge = 22, none = 10000)
// clang-format on

}  // namespace engine::GameEnum
