// What the player's gestures do on the board: which moves it allows, and what they count. Scripts and
// obstacles move pieces by it, too.
#pragma once

#include "engine/level/parts/part.h"
#include "engine/pieces/gesture.h"
#include "engine/pieces/jewel.h"

namespace engine {

class Match;

class LevelSwaps : public LevelPart {
  public:
    using LevelPart::LevelPart;

    void onGesture(const Gesture& gesture);
    void swap(Jewel& target, Jewel& destination, bool glove, bool shines = true);
    void moveInto(Jewel& target, Cell emptyCell, bool swipeByGlove);
    // The neighbour cell in the direction of a swipe, and the piece in view there.
    Jewel* jewelInDirection(const Jewel& startJewel, GestureKind action, Cell& cell) const;

    void countMove();
    bool playerMoved = false;  // a valid move that the work after a move has not taken up yet
    bool someJewelMoved = false;
    void noteJewelMoved() { someJewelMoved = true; }

    // May two pieces change places, may a piece go to a cell? With `swingRopes` a rope in the way swings
    // (move_rules.cpp).
    bool isMoveValid(Jewel* target, Jewel* destination, bool swingRopes);
    bool isMoveValid(Jewel* jewel, int targetPosCol, int targetPosRow, bool swingRopes);
    // The match that lets a piece stay where it moved; none: it goes back.
    const Match* matchAfterSwap(bool swipeByGlove, int jewelId);

    // By obstacles and tools (scripted_swaps.cpp). The two change places; `time` below 0 is that of a swap.
    Sequence swapBlockAndJewel(Ref<Block> block, LifeRef<Jewel> jewel, float time = -1,
                               Ease ease = Ease::outQuint);
    Sequence slideBlock(Ref<Block> block, Cell cell, float time = -1, Ease ease = Ease::outQuint);
    void swipe(Cell from, Cell to);  // as if the player did, where he may

    LifeRef<Jewel> selectedJewel;  // under the present press

  private:
    void touch(Vec3 position);
    bool actOn(Jewel& jewel, Cell cell, GestureKind action);
    void tapJewel(Jewel& jewel);
    void swipeJewel(Jewel& jewel, GestureKind action);
    static void showSwapEffect(const Jewel& target, Cell destination);
    bool ropeInWay(Cell from, Cell to, bool swing) const;
    void moveBlock(Block& block, Cell cell);

    int number_ = 0;  // of swaps so far
};

}  // namespace engine
