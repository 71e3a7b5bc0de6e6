// Live events and feature switches, for sources that name them; game_enum.h declares them for all others. The numbers
// are the id column of the switch table.
#pragma once

#include "engine/core/enum_names.h"

namespace engine::GameEnum {

// clang-format off
GAME_ENUM(Feature,
    dailyCheckIn = 1, starAward = 2, luckySpin = 3, moonAward = 4, tower = 5, season = 6, upgrade = 7,
    goldenPigCoin = 8, loopLevel = 9, discountGiftPack = 10, collectJewelMission = 11,
    makePowerUpJewelMission = 12, snailRacing = 14, dailyTask = 15, superTreasure = 16, turtleRace = 17,
    onlyPayOnce = 18, catFishing = 19, midYearDiscountPack = 20, shopFestival = 21, superWindMill = 22,
    TurkeyDinner = 23, HeadSale = 24, EndlessTreasure = 25, FailShop = 26, GoldLevel = 27,
    GoldenCupRace = 28, GemVault = 29, GoldenPigUP = 30, LevelRush = 31, Thanksgiving = 100, Christmas = 101,
    Festival2 = 102, Festival3 = 103, Festival4 = 104, Festival5 = 105, Festival6 = 106, Festival7 = 107,
    Festival8 = 108, Festival9 = 109, Geocaching = 200, Volcano = 201, Anniversary = 202,
    AnniversaryGift = 203, AllSaints = 204, ThanksgivingGift = 205, ValentineGift = 206, GrowFlower = 207,
    Merge = 208)
// clang-format on

}  // namespace engine::GameEnum
