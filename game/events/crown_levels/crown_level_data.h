// What the player has of crown levels, which come without end once the levels of the map's road are won. A
// round is one level, drawn from the next pool (crown_level_table.h); the stars that it brings are crowns,
// and crowns open chests (crown_chests.h). All of it begins anew with each period: those of the game's
// server, which also ranks players by their crowns, or those of Switch.tsv where there is none.
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/events/crown_levels/crown_chests.h"
#include "game/events/crown_levels/crown_level_table.h"

namespace game {

class CrownLevelData : public engine::Singleton<CrownLevelData> {
  public:
    static constexpr engine::StoredRange crowns{0, 1'000'000};
    engine::Stored<int> crownCount{"LoopLevel_CrownCount", 0, crowns};
    engine::Stored<int> crownUsedCount{"LoopLevel_CrownCountUsed", 0, crowns};  // up to the last chest opened
    engine::Stored<int> levelId{"LoopLevel_CurLevelID", -1};  // of this round; -1 until it is drawn
    engine::Stored<int> storedDifficulty{"LoopLevel_CurLevelDifficulty", 0, {0, 2}};
    engine::Stored<int> levelIndex{"LoopLevel_CurLevelIndex"};  // the round, from 1
    // Its pool, from 0, and the latest one that was entered; -1 before the first.
    engine::Stored<int> poolIndex{"LoopLevel_CurPoolIndex", -1, {-1, 100'000}};
    engine::Stored<int> poolIndexEntered{"LoopLevel_poolIndexEntered", -1};
    engine::Stored<int> playCount{"LoopLevel_PlayCount"};      // periods that were begun
    engine::Stored<int> loopCount{"LoopLevel_LoopCount"};      // how often all pools were played in this one
    engine::Stored<int> openIndex{"LoopLevel_OpenIndex", -1};  // the server's number of this period
    engine::Stored<int> inCrownMap{
        "LoopLevel_InCrownMap"};                 // 1 for who plays on there from the next start on
    engine::Stored<int> kept{"LoopLevel_Kept"};  // 1 for who had won all levels before more of them came
    int crownsToShow = 0;                        // crowns of the last level that the map has yet to show
    bool guideSeen = false;                      // in this run

    // The player may play them: he has won all levels, or those that the server asks for.
    static bool isReached();

    // The level to play is the same until it is won; -1 when there are none.
    void drawLevelToPlay();  // unless one is drawn already
    int levelToPlay();
    engine::GameEnum::LevelDifficulty difficulty() const;
    float scoreFactor() const;
    void completeLevel(int levelStars);

    // Crowns on the way to the next chest: those won, as far as the map has shown them, and those needed.
    struct Way {
        int done = 0, all = 0;
    };
    Way nextAward() const;
    std::vector<CrownChest> fullChests() const;  // chests that are full
    void takeAwards();                           // gives what is in them, once

    void beginPeriod();        // what is still in full chests is given
    void begin(int newIndex);  // one of the server's
    void reset();              // nothing is left but what the next period must know

  private:
    bool isFirstPlay() const { return playCount == 1; }
    const CrownLevelInfo* pool() const;
    int shownCrowns() const { return crownCount - crownsToShow; }
    void drawLevel();
};

}  // namespace game
