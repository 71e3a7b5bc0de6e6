// The player's lives, the failures that make a level easier, and what screens tell one another about the
// level that was chosen and about tests. What is kept beyond the run is a Stored<> or a Lives; nothing has to
// be saved or loaded.
#pragma once

#include <vector>

#include "engine/core/goods_item.h"
#include "engine/core/lives.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "platform/scene/component.h"

namespace engine {

class PlayerLives : public Singleton<PlayerLives> {
  public:
    // --- lives ---
    // They come back with time, whether somebody looks or not; these always say how it is now.
    int life() const { return lives_.now().count; }
    // Seconds until the next one; 0 while there are enough.
    double secondsToNext() const { return lives_.now().timer; }
    double unlimitedSeconds() const;  // seconds of unlimited lives left
    bool canPlay() const { return life() > 0 || unlimitedSeconds() > 0; }
    int maxLives() const { return lives_.most(); }
    int extraLives = 0;  // on top of the usual number, while a season pass lasts

    // For goods there is Player::changeGoods, which also tells the screens.
    void changeLife(int number) { lives_.change(number, true); }
    void giveLifeBack() { lives_.giveBack(); }  // that a level has cost
    void addUnlimitedTime(double seconds);
    // Tells reports and screens of lives that have come back. Called once a second by whoever shows them.
    void updateLives();

    // Lives for the tower, which are never more than the full number.
    int goldLife() const;
    double secondsToNextGold() const { return goldLives_.now().timer; }
    int maxGoldLives() const { return goldLives_.most(); }
    void changeGoldLife(int number);
    void updateGoldLives();

    // --- failures in a row: on the highest opened level, and on the one played last ---
    Stored<int> highestLevelFailId{"string_MaxLevelFailId"}, highestLevelFails{"string_MaxLevelFailCur"};
    Stored<int> lastFailedLevel{"string_OneLevelFailId"}, lastLevelFails{"string_OneLevelFailCur"};
    Stored<int> helpsToday{"string_MaxLevelDecayCount"};  // how often help was given today
    int videosAfterFails = 0;                             // videos watched after failures

    // --- the level chosen and the one just played ---
    int chosenLevel = 0;             // chosen on the map's road, which opens there; 0 for none
    int wonLevel = -1;               // won, and the map has yet to show it
    Vec3 markerPosition{-1, -1, 0};  // where the player's marker stood on the map
    Stored<int> highestTriedLevel{"string_level_first_in"};  // the highest level with a reported attempt

    // --- shops, wheel, rating ---
    // Rows of the gift packs that were bought, each after a ':'.
    Stored<std::string> packsBought{"string_buy_gift_id"};
    Stored<int> spinsToday{"string_lucky_spin_isget"};  // turns of the wheel today
    Stored<int> ratingAnswered{"hate_game_1"};          // the player has answered the questions of the rating
    int starsGiven = 0;                                 // stars given there

    // --- developers ---
    bool runsManyLevels = false;                        // a run over many levels
    Stored<int> frameRate{"string_frameratemode", 60};  // pictures a second at most; -1 for no limit
    Stored<int> repeatLevel{"string_repeatlevel"};      // 1: a won level begins again

  private:
    static int maxLife();
    static int maxGoldLife();
    static double lifePeriod();
    static double goldLifePeriod();

    Lives lives_{{"string_life", "string_timer", "string_exit_date_time"}, &maxLife, &lifePeriod};
    Lives goldLives_{
        {"goldlife", "goldlife_timer", "goldlife_exit_date_time"}, &maxGoldLife, &goldLifePeriod};
};

}  // namespace engine
