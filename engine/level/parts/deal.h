// How the board gets its pieces: the first deal from the level's file or from its save, and new deals of
// those that lie there when no move is left.
#pragma once

#include "engine/board/deal_rules.h"
#include "engine/level/parts/part.h"

namespace engine {

class Jewel;
class JumpLineDisplay;
class LevelBackgroundDisplay;
class LevelCell;

class LevelDeal : public LevelPart {
  public:
    explicit LevelDeal(LevelController& controller);
    ~LevelDeal();

    bool running() const { return running_; }
    Sequence dealBoard(bool initial, bool byBooster);
    Sequence dealSavedBoard();
    bool dealAnew();  // if it is the player's turn

    void placeJewel(Jewel& jewel, Cell cell, bool show);
    Jewel* spawnJewel(int column, int row);  // of any colour
    void createPowerUpJewel(int column, int row);
    JumpLineDisplay& jumpLines() const { return *jumpLines_; }

  private:
    using Pieces = std::vector<Ref<Jewel>>;

    void prepareDeal(bool initial);
    bool pickUp(Cell cell, Pieces& taken);
    void finishDeal();
    static bool canBeDealtAgain(const Jewel& jewel);
    bool canHoldJewel(int column, int row) const;
    Pieces rebuild(Pieces taken, const Grid<bool>& cleared, bool byBooster);
    void createJewel(int column, int row);
    void setBlocks(const LevelCell& cell);
    void noteTutorialShown();

    std::unique_ptr<LevelBackgroundDisplay> background_;
    std::unique_ptr<JumpLineDisplay> jumpLines_;
    bool running_ = false;
};

}  // namespace engine
