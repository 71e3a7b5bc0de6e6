// What the player owns and has reached: coins, levels, results. Stored<> members are kept in the player's
// settings and may be written like plain values; where others must hear of a change there is a `set...` of
// the same name.
//
// Goods come and go through changeGoods alone, whatever they are and wherever from:
//
//   player.changeGoods(GoodsId::gold, GoodsSource::star, 50);
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event_system.h"
#include "engine/core/game_enum.h"
#include "engine/core/level_start.h"
#include "engine/core/stored_value.h"
#include "platform/base/clock.h"
#include "platform/storage/json_forward.h"

namespace game {

struct ItemsOptions {
    int minutes = 0;  // of timed goods
    bool updateUI = true;
    bool updateBoosters = true;
};

class Player : public engine::Singleton<Player> {
  public:
    Player();
    ~Player();

    // Back to a new game.
    void startAnew();

    // --- coins ---
    int coins() const { return coins_; }
    int buildCoins() const { return buildCoins_; }
    // Above 1000000 they become 999999.
    void setCoins(int64_t coin, bool updateUI = true);
    void setBuildCoins(int64_t coin);

    // --- goods (items_update.cpp) ---
    // Grants `count` of a good, or spends it when it is negative; `id` is a GoodsType or GoodsId. Whether
    // there is enough is for the caller to know. Reports name the source, unless it is none.
    void changeGoods(int id, engine::GameEnum::GoodsSource source, int addNum,
                     const ItemsOptions& options = {});
    template <class Good>
    requires std::is_enum_v<Good>
    void changeGoods(Good id, engine::GameEnum::GoodsSource source, int addNum,
                     const ItemsOptions& options = {}) {
        changeGoods(int(id), source, addNum, options);
    }

    // --- levels ---
    static constexpr int mostLevels = 100'000;  // that any map will have
    static inline int lastLevel = mostLevels;   // of this version's
    engine::Stored<int> openedLevel{
        "opened_level", 1, {1, mostLevels, &lastLevel}};  // the highest that may be played
    engine::Stored<int> completedLevel{"completed_level", 0, {0, mostLevels, &lastLevel}};
    // A newer version of the game has brought him to levels that this one doesn't have. They stay his:
    // nothing may be written over how far he is, here or in the cloud.
    bool isAheadOfGame() const;
    int highestLevel() const { return openedLevel; }
    // For jumps: a level that is opened again counts as not completed.
    void setOpenedLevel(int level);
    int mapLevels = 0;            // so many has the map's road
    static int savedMapLevels();  // as many as it had in the last start; -1 before the first
    void setMapLevels(int number);

    // --- results (best_results.cpp) ---
    struct BestResult {
        int star = 0, score = 0;
    };
    // Levels below the opened one that have no result, as after a jump, count as played with three stars.
    BestResult bestResultOf(int level) const;
    int scoreOf(int level) const { return bestResultOf(level).score; }
    int starsOf(int level) const { return bestResultOf(level).star; }
    int allStars() const;
    // Keeps the best score and the most stars. Answers how many stars the level had before; with `firstPass`
    // a level without a result had none, although the next one is open by now.
    int saveLevelResult(int level, int score, int star, bool firstPass);
    // In place of what is known: for records of the player that are read back.
    void setLevelResult(int level, const BestResult& result);

    // --- purchases, first steps, advertisements ---
    engine::Stored<int> hasPaid{"first_pay"};     // 1: has bought something
    engine::Stored<int> adsRemoved{"remove_ad"};  // 1: sees no advertisements
    void removeAds();
    engine::Stored<int> hasPlayed{"first_loading"};       // 1: has been in the first level
    void setHasPlayed(int num);                           // with 1 this is the player's first day
    DateTime registerDate() const;                        // the first day; year 1 before it
    engine::Stored<int> nextStarChest{"start_award_id"};  // the next reward for stars
    void setNextStarChest(int id);
    bool showsBannerInLevel() const;  // banners also show inside levels

    // The player's data as one record with the names of the stored settings, and back (player_snapshot.cpp).
    // Rooms that stand after this one add and take what is their own.
    Json toRecord() const;
    void restore(const Json& record);

    // --- the level being played, or chosen last ---
    bool isTowerLevel() const { return isOfKind(engine::GameEnum::LevelCategory::tower); }
    bool isCrownLevel() const { return isOfKind(engine::GameEnum::LevelCategory::loop); }

  private:
    static bool isOfKind(engine::GameEnum::LevelCategory kind) {
        return engine::LevelStart::present().kind == kind;
    }
    void forgetLevelResults();

    static constexpr int mostCoins = 1'000'000;
    static int limited(int64_t coins);

    engine::Stored<int> coins_{"player_coin", 0, {0, mostCoins}};
    engine::Stored<int> buildCoins_{"build_coin", 10, {0, mostCoins}};
};

}  // namespace game
