// The level controller: runs one level from its start to its end. There is one in the play scene, reached
// through LevelController::current; what stands on the board calls it by tell_level.h, and it calls the game
// by level_game.h. Its work is done by parts with a state of their own (engine/level/parts/); what everybody
// may read of the level is its LiveLevel.
#pragma once

#include <memory>
#include <tuple>

#include "engine/board/live_level.h"
#include "engine/core/event_system.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/boosters.h"
#include "engine/level/parts/deal.h"
#include "engine/level/parts/effects.h"
#include "engine/level/parts/ending.h"
#include "engine/level/parts/entrance.h"
#include "engine/level/parts/hint.h"
#include "engine/level/parts/hits.h"
#include "engine/level/parts/level_reports.h"
#include "engine/level/parts/matches.h"
#include "engine/level/parts/refill.h"
#include "engine/level/parts/screens.h"
#include "engine/level/parts/swaps.h"
#include "engine/level/parts/tally.h"

namespace engine {

class PlayScene;

class LevelController : public Component {
    COMPONENT(LevelController, Component)
  public:
    static inline Ref<LevelController> current;

    std::unique_ptr<LiveLevel> live;  // reached by liveLevel() and liveBoard()

    // --- its parts, in the order in which a level comes to them ---
    LevelEntrance entrance{*this};
    LevelDeal deal{*this};
    LevelTally tally{*this};
    LevelHint hint{*this};
    LevelSwaps swaps{*this};
    LevelBoosters boosters{*this};
    LevelMatches matches{*this};
    LevelHits hits{*this};
    LevelEffects effects{*this};
    LevelRefill refill{*this};
    LevelScreens screens{*this};
    LevelEnding ending{*this};
    LevelReports reports{*this};
    // By its class; also the level and this.
    template <class Part>
    Part& part();

    // --- life ---
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void onQuit() override;
    void onGamePause(bool paused);
    void endQuickly() { ending.skipBonus(); }  // a button of the scene
    GameEnum::LevelMode mode() const { return liveLevel().mode(); }
    void setMode(GameEnum::LevelMode mode) { liveLevel().setMode(mode); }
    bool winIfComplete();  // true when the level is won by it; it must be played
    bool hasEnded() const { return ending.hasEnded(); }

    // --- whether the board rests (level_rest.cpp) ---
    bool isLanded() const { return liveLevel().isAtRest(); }  // as noted last
    bool isQuiet() const { return isLanded() && !liveLevel().isAnythingInAir(); }
    bool isSettled() const;      // nothing moves, nor will before somebody's turn
    bool isPlayersTurn() const;  // nothing moves, and the player may: whoever waits to act waits for this
    void setIsLanded(bool landed);
    bool noteLanded();  // whether every piece has
    void onJewelMoved() { setIsLanded(false); }
    // Ends every turn: a snapshot for the save, the end of the moves, or a new deal of a board without moves.
    void endTurn();
    void holdJudgement(int by);  // for SettleHold
    void goOn();                 // after a pause

    static void showInScene(Ref<Object> PlayScene::*object, bool shown);
    static void logStep(std::string_view step);

    bool superWindmill = false;

  private:
    void noteCleared(const Jewel* piece) { reports.countClearedJewel(piece->color); }
    bool isHeld() const;  // something runs that will move the board again
};

template <class Part>
Part& LevelController::part() {
    if constexpr (std::is_same_v<Part, LevelController>)
        return *this;
    else if constexpr (std::is_same_v<Part, Board>)
        return live->board;
    else
        return std::get<Part&>(std::tie(entrance, deal, tally, hint, swaps, boosters, matches, hits, effects,
                                        refill, screens, ending, reports));
}

}  // namespace engine
