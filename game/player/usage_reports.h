// Reports how far a player takes part in each feature on a day: which ones are open, and certain numbers of
// rewards taken or videos watched. Whoever gives the reward says so:
//
//   UsageReports::count(UsageReports::starReward);
#pragma once

#include <string>
#include <string_view>

namespace game::UsageReports {

enum Counter {
    sign,
    goldPig,
    goldPigFull,
    luckyTurntable,
    collectGem,
    balloonSnail,
    goldenDragonLevel,
    goldenDragonLevelReward,  // and those of the second and third floor
    goldenDragonLevelReward2,
    goldenDragonLevelReward3,
    starReward,
    moonRaceReward,
    dailyTaskReward,
    goldenSeasonFreeReward,
    goldenSeasonPayReward,
    discountGiftBag19,  // the packs by their number
    discountGiftBag20,
    discountGiftBag21,
    discountGiftBag22,
    discountGiftBag23,
    midYearDiscountPack34,
    midYearDiscountPack35,
    crownLevel,
    // Videos for a booster before a level, for moves in it, and advertisements after it: on the map's road,
    // in crown levels, in the tower.
    mainLevelBoosterAd,
    mainLevelAfterAd,
    mainLevelMovesAd,
    topLevelBoosterAd,
    topLevelAfterAd,
    topLevelMovesAd,
    towerBoosterAd,
    towerAfterAd,
    turtleRaceEntered,
    shopAd,
    festivalFreeReward,
    festivalPayReward,
    superTreasureFreeReward,
    superTreasurePayReward,
};

// One more today.
void count(Counter what);
// A pack was bought; `productID` is the store's.
void countPurchase(std::string_view productID);
void resetDailyData();

// Every time: a ranking was looked at (1 for that of stars, 2 of crowns), or an award was taken.
void reportRankingSeen(int step);
void reportTurtleRaceRank(int rank);
void reportTreasureAward(int awardIndex);  // tells certain ones
void reportKingCupRank(int rank);

// "1:1,7:1,8:8,": what the player can take part in now, each with its highest step. Sent when it has changed.
std::string openFeatures();
void reportOpenFeatures();

}  // namespace game::UsageReports
