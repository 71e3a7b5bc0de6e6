// What the game keeps beyond a level and a scene, and many ask for: the goods of the player, and what the
// last level brought. Coins and levels are in Player.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/player/held_good.h"
#include "platform/storage/json_forward.h"

namespace game {

class PlayerGoods : public engine::Singleton<PlayerGoods> {
  public:
    using GoodsType = engine::GameEnum::GoodsType;

    PlayerGoods();

    // --- goods ---
    // None for what nobody can hold, such as coins, which are elsewhere.
    HeldGood* held(GoodsType type);
    std::vector<HeldGood>& all() { return goods_; }  // by ascending type
    void setCount(GoodsType type, int count);
    void setFreeTime(GoodsType type, int seconds);
    // Grants goods and minutes of free use, or uses them with a negative count. A use costs nothing while it
    // is free, and nothing happens when there are too few.
    void change(GoodsType type, int count, int addMinute);
    enum class GoodsState {
        normal = 0,
        limit = 1,  // free for a while
        free = 2,   // free in the level that teaches the good
    };
    GoodsState stateOf(GoodsType type);
    bool isFree(GoodsType type) { return stateOf(type) != GoodsState::normal; }
    bool isFreeInLesson(GoodsType type) const;
    void reset();
    // Tells the cloud how long each is still free.
    void reportFreeTimes() const;
    void addGoodsTo(platform::Json& record);
    void readGoodsFrom(const platform::Json& record);

    struct BoosterUnlock {
        GoodsType type;
        int level;
    };
    // The level that teaches a booster and in which it is free.
    static const std::array<BoosterUnlock, 7> boosterUnlockLevels;
    static int unlockLevel(GoodsType type);  // 0 for none
    static inline bool allUnlocked = false;  // while the maker of a level tries it out

    // What the map gives when a level is chosen for the first time.
    struct LevelGift {
        int level;
        GoodsType good;
        int count;
    };
    static const std::array<LevelGift, 7> levelGifts;
    static bool hasGift(int level);

    // --- the level ---
    // On the map's road: no level of a live event. A tower level counts as one, too.
    bool isNormalLevel() const;
    bool isNewNormalLevel() const;  // and not won yet
    // Its number in reports, where crown levels and those of the tower have numbers of their own.
    int reportedLevel() const;
    static int reportedCrownLevel();
    static int reportedTowerLevel();

    // The last level won (LevelBooking::bookWonLevel).
    int lastStars = 0;
    bool wasFirstWin = false;
    // Coins that the map has yet to show. The player has them already: count up from the coins less these.
    int coinsToShow = 0;

  private:
    std::vector<HeldGood> goods_;
};

}  // namespace game
