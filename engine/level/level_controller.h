// The level controller: runs one level from its start to its end. There is one in the play scene, reached
// through LevelController::current. Its mode, and all state that pieces need without knowing it, live in
// BoardState. Its operations are spread over files by topic, named at each group below.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/board/deal_rules.h"
#include "engine/board/level.h"
#include "engine/core/event_system.h"
#include "engine/level/pause_hold.h"
#include "engine/level/reports.h"
#include "engine/pieces/color_repeats.h"
#include "engine/pieces/gesture.h"
#include "engine/pieces/hit_args.h"
#include "engine/pieces/jewel.h"
#include "platform/base/clock.h"

namespace platform {
class AudioSource;
}

namespace engine {

class DisplaySize;
class JumperLineDisplay;
class PowerUpPlanner;
class LevelCell;
class LevelBackgroundDisplay;
class LineBeam;
class PlayScene;
class Spawn;

class LevelController : public Component {
    COMPONENT(LevelController, Component)
  public:
    LevelController();
    ~LevelController() override;
    static inline Ref<LevelController> current;

    static constexpr float flyEleTravelTime = 4;  // flying elements older than this are forgotten
    static constexpr float comboCountInterval = 0.2f;
    static constexpr double betweenShots = 0.4;  // of a piece that fires several missiles

    // --- parts it owns ---
    std::unique_ptr<JewelPool> jewelPool;
    std::unique_ptr<Level> level;
    std::unique_ptr<PowerUpPlanner> powerUpPlanner;
    Level* getLevel() const { return level.get(); }
    JumperLineDisplay& jumpLines() const { return *jumpLineDisplay_; }

    // --- hooks that the game sets ---
    std::function<bool(LevelController&, const CellHit&)> hitCell;
    std::function<bool()> placeBoosters;  // places pre-level boosters; false: none

    // --- settings ---
    float bonusStepPause = 0.2f;  // between the steps of the bonus at the end
    bool testMode = false;        // plays its own hints
    float testModeHintDelay = 1;
    bool superWindmill = false;

    // --- state of the level ---
    bool hintHandShows = false;  // a tutorial shows its hand: the idle hint waits
    float hintDelay = 5;
    bool isRefilling = false;          // the refill runs
    bool lastSwapWasSideways = false;  // the last swap was sideways: a line it makes is horizontal
    bool lastBonusLineWasHorizontal = false;
    bool skipsBonus = false;             // the player skips the bonus at the end
    bool headerTargetIsShowing = false;  // the panel of the targets covers the board: gestures don't count
    bool shouldSlideOut = false;         // the next frame ends the level by its mode
    bool someJewelMoved = false;
    bool playerMoved = false;  // a valid move that the work after a move has not taken up yet
    int swipingCount = 0;      // moves of pieces that scripts have under way
    int conveyoringCount = 0;
    float comboCountTimer = 0;
    LifeRef<Jewel> selectedJewel;  // under the present press

    // --- records for reports ---
    UserStartData startReport;
    UserEndData endReport;
    UserPauseData pauseReport;
    DateTime levelBegan;               // when the level began
    int btime = 0;                     // seconds the level has spent paused
    std::array<int, 8> boosterUses{};  // uses of each in-level booster
    int movesUsed = 0;
    int reshuffles = 0, movesWithoutPowerUp = 0, movesWithPowerUp = 0;

    // --- life (gm_life.cpp) and events (gm_events.cpp) ---
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void onQuit() override;
    void onDestroy() override;
    void onGamePause(bool paused);
    GameEnum::GameModes gameMode() const { return BoardState::instance().gameMode(); }
    void setGameMode(GameEnum::GameModes mode) { BoardState::instance().setGameMode(mode); }
    bool isLanded() const { return BoardState::instance().isAtRest(); }  // as noted last (gm_rest.cpp)
    bool isQuiet() const { return isLanded() && !BoardState::instance().isAnythingInAir(); }
    bool hasEnded() const;  // the level, by its mode
    void setIsLanded(bool landed);
    bool isJewelMoveableGameMode() const { return true; }
    bool isLevelTarget(GameEnum::TargetType t) const { return BoardState::instance().isLevelTarget(t); }
    void hurryHints() { testModeHintDelay = 0.1f; }
    void explodeLine(Vec3 endPosition, int column, int row, bool leavesSpread, bool horizontal);

    // --- start, deal and re-deal (gm_start.cpp, gm_deal.cpp, gm_colors.cpp) ---
    void startGame();
    Sequence dealBoard(bool initial, bool byBooster);
    Sequence dealSavedBoard();
    Sequence moveBoardIn();
    void reshuffleIfStuck();
    bool lessonWaits() const;  // the level's lesson isn't over, and no move was made
    void startElementTurns(bool spawning);
    bool canHoldJewel(int column, int row) const;
    PieceColor randomColorWithoutMatch(int column, int row);
    PieceColor randomColorToDeal(int column, int row, bool checkConfig,
                                 std::span<const PieceColor> ignore = {});
    void createPowerUpJewel(int column, int row);
    PieceColor mostFrequentColor();

    // --- each frame, the end, reports (gm_update.cpp, gm_reports.cpp) ---
    bool isLevelCompleted();
    void offerMoves();
    void onTimeUp();
    void failLevel(bool force);
    void endQuickly();
    void quitLevel();
    void sendReport(GameEnum::ReportEvent type);
    const std::array<std::string, 4>& startBoosters() const { return startReport.item; }
    void beginReports();
    void countClearedJewel(PieceColor color);

    // --- idle hint (gm_hint.cpp) ---
    void showHint();
    void showHintWhenLanded();  // as soon as the board has landed
    void hideHint();

    // --- matches and cascades (gm_match.cpp) ---
    // With a match of length 0 the board may have come to rest, and the game's turn begins.
    void resolveMatch(const Match& match);
    void resolveBestMatch();  // of the whole board
    // One that the player has `paid` for clears also while a colour bomb shoots, when others wait.
    Sequence clearMatchInTurn(Match match, bool matchRepeat, bool paid = false);
    Sequence clearMatchOfLanded(LifeRef<Jewel> jewel);
    void onJewelLanded();
    bool isJewelInMatch(const Jewel& jewel) const;

    // --- hits of cells, neighbours and ropes (gm_hits.cpp) ---
    bool onHit(const CellHit& hit);
    void hitNeighbors(Jewel* jewel, int column, int row, int powerUp, const CellKeys& skippedNeighbors);
    void ropesHit(int column, int row, bool mortalStrike);
    Jewel* spawnJewel(int column, int row);

    // --- lines, bombs, missiles, waves (gm_effect_hits.cpp) ---
    // Each effect has a number; -1 stands for the next one.
    Sequence lineExplosion(LifeRef<Jewel> jewel, Cell center, Ref<LineBeam> beam, bool horizontal,
                           bool spreadsLeaves, int effectHitIndex = -1);
    struct BombArea {
        LifeRef<Jewel> jewel;
        int column, row;
        int powerUp;           // BOMB or COMBIN_BOMB
        bool hitsCell = true;  // hits its own cell, too
        bool spreadsLeaves = false;
        int effectHitIndex = -1;
    };
    Sequence bombExplosion(BombArea area);
    Sequence hitCrossByMissile(LifeRef<Jewel> jewel, Cell center, bool spreadsLeaves);
    void hitOneCell(Jewel* jewel, int column, int row, bool spreadsLeaves, int effectHitIndex);
    Sequence hitInRings(Cell center, bool spreadsLeaves, int effHitIndex);
    // Wave by wave, from the cells that have the number 2 to those with the last one.
    Sequence hitInWaves(BoardState::WaveMap jewelMap, int startNumberMax, bool spreadsLeaves,
                        int effHitIndex);
    // The cells of the view that have this number.
    void hitWave(const BoardState::WaveMap& jewelMap, int value, bool spreadsLeaves, int effHitIndex);

    // --- camera, screens and fades (gm_camera.cpp), effects (gm_effects.cpp) ---
    DisplaySize* displaySize();
    bool needsNextScreen() const;
    void moveToNextScreen();  // as soon as this one rests
    void slideOut() { shouldSlideOut = true; }
    void fadeMusic();  // before the jingle of a level's end
    Sequence moveCameraOut();
    void hideBoard();
    bool popUpCell(Cell cell);  // what was invisible there; true when there is anything
    void vibrate(int kind);
    void showSwapEffect(Jewel& target, int destinationColumn, int destinationRow);
    void nudgeJewel(int column, int row,
                    int moveType);  // pushes a piece up (0), up right (1) and on round to 7

    // --- swaps (gm_swipe.cpp, gm_move_rules.cpp) and in-level boosters (gm_boosters.cpp) ---
    void onSwipe(const Gesture& gesture);
    void swapJewels(Jewel& target, Jewel& destination, bool glove, bool isBug = false);
    void moveJewel(Jewel& target, Cell destination, bool swipeByGlove);
    // The neighbour cell in the direction of a swipe, and the piece in view there.
    Jewel* jewelInDirection(const Jewel& startJewel, Actions action, Cell& cell) const;
    void countMove();
    // May two pieces change places, may a piece go to a cell? With `swingRopes` a rope in the way swings.
    bool isMoveValid(Jewel* target, Jewel* destination, bool swingRopes);
    bool isMoveValid(Jewel* jewel, int targetPosCol, int targetPosRow, bool swingRopes);
    // The match that lets a piece stay where it moved; none: it goes back.
    const Match* matchAfterSwap(bool swipeByGlove, int jewelId);
    void hitJewel(int column, int row);
    void payForAttempt();  // the attempt costs a life
    void processBooster(Jewel* jewel, std::string_view booster, Actions action);
    void processBooster(int column, int row, std::string_view booster);

    // --- moves by scripts and tools (gm_scripted.cpp) ---
    // The two change places; `time` below 0 is that of a swap.
    Sequence swapBlockAndJewel(Ref<Block> block, LifeRef<Jewel> jewel, float time = -1,
                               Ease ease = Ease::outQuint);
    Sequence slideBlock(Ref<Block> block, Cell cell, float time = -1, Ease ease = Ease::outQuint);
    void autoSwap(int fromCol, int fromRow, int toCol, int toRow, int operationType);
    void hammerAllCells();      // on every cell
    void hammerAllObstacles();  // on every cell without a plain piece

    // --- the board at rest (gm_rest.cpp) ---
    bool isPlayersTurn() const;  // nothing moves, and the player may: whoever waits to act waits for this
    bool isSettled() const;      // nothing moves, nor will before somebody's turn

    // --- refill (gm_refill.cpp) ---
    const JewelPool::ColorSwitches& colorsToDrop() const;
    bool canDrop() const;  // some cell where pieces enter is empty
    bool shuffleBoard();   // deals the board again, if it is the player's turn
    void setFallSpeed(Jewel& jewel);
    void helpAfterLosses();     // before the deal: help after lost tries (gm_protection.cpp)
    ColorRepeats colorRepeats;  // a part of it

  private:
    using Pieces = std::vector<Ref<Jewel>>;

    static const EventTable<LevelController> events;
    void setBeCover(const Payload& p, bool cover);
    void setGhostWall(const Payload& p);
    void setReCurtain(const Payload& p);
    Sequence setBlockLater(Ref<Block> block, int column, int row, float delay);
    bool isHeld() const;  // something runs that will move the board again
    bool noteLanded();    // whether every piece has
    void handOver();      // the rested board, to the game
    Sequence clearMatch(Match match, bool matchRepeat, bool paid);
    Jewel* choosePowerUpPiece(const Match& match);
    void fireDyes(const Match& match);

    void hitNeighborCell(const LifeRef<Jewel>& from, Cell cell, int powerUp);
    bool hitCellByLine(const LifeRef<Jewel>& from, Cell cell, bool& leaves, int effect);
    Sequence fireMissiles(PieceColor color, Vec3 pos, Cell cell, std::shared_ptr<const MissileInfo> info,
                          int missileCount);

    static void showInScene(Ref<Object> PlayScene::*object, bool shown);
    void logStep(std::string_view step) const;
    void clearLastLevel();
    void showMovesOrTime();
    bool beginsWithTutorial() const;
    Sequence moveOn();
    SequenceHandle movingOn_;
    Sequence showGround(bool behindGoals);
    Sequence popUpPieces();

    void prepareDeal(bool initial);
    bool pickUp(Cell cell, Pieces& taken);
    void finishDeal();
    static bool canBeDealtAgain(const Jewel& jewel);
    Pieces rebuild(Pieces taken, const Grid<bool>& cleared, bool byBooster);
    void placeJewel(Jewel& jewel, Cell cell, bool show);
    void createJewel(int column, int row);
    void setBlocks(const LevelCell& cell);
    void noteTutorialShown();
    PieceColor colorAt(Cell cell) const;

    void endLevelByMode();
    bool winIfComplete();
    std::optional<PauseHold> askingForMoves_;  // whether the player wants more of them
    float fullHintDelay() const;
    void updateHintDelay();
    Sequence waitForTimeOver();
    Sequence waitForQuit();

    Sequence waitAndShowHint();
    void pointAt(const Match& move);
    std::vector<Jewel*> findTaps() const;

    void touch(Vec3 position);
    void tapJewel(Jewel& jewel);
    void swipeJewel(Jewel& jewel, Actions action);
    bool ropeInWay(Cell from, Cell to, bool swing) const;
    bool useBooster(Jewel& jewel, Cell cell, Actions action);  // false: the gesture is ignored
    bool useBoosterOnEmptyCell(Cell cell, Actions action);
    void putLilyPad(int column, int row);
    void moveBlock(Block& block, Cell cell);

    bool refillRuns() const;
    bool isOpenEntry(const GravityInfo& entry) const;
    void dropJewels();
    void dropFromSpawn(engine::Spawn& spawn);
    void dropFromEntry(const GravityInfo& entry);
    Jewel* dropItem(const std::shared_ptr<ItemConfig>& config, Cell cell, GameEnum::Direction4 dir,
                    const std::shared_ptr<DropPathInfo>& path);
    std::vector<PieceColor> ignoredColors(int column, int row) const;

    std::unique_ptr<LevelBackgroundDisplay> levelBackgroundDisplay_;
    std::unique_ptr<JumperLineDisplay> jumpLineDisplay_;
    Ref<AudioSource> levelMusic_;
    std::vector<Match> hintMoves_;
    float hintIndex_ = 0;    // a half more for each time that a hint was shown
    bool spawning_ = false;  // a deal runs
    bool starting_ = false;  // the level's start runs
    int matchRuns_ = 0;      // matches that are being processed
    ColorSet colorsPicked_;  // taken by a colour bomb that is still at work
    int swapCount_ = 0;
};

}  // namespace engine
