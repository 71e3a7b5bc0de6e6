// The fall of a piece: it finds its next cell, owns it at once, travels there smoothly behind the piece
// ahead, and lands when it can go no further. Whoever lets a piece in, or moves it by other means, says here
// how it goes on.
#pragma once

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "platform/scene/life_ref.h"

namespace engine {

class Jewel;
class TeleportCopy;
class Teleporter;

class JewelFall {
  public:
    explicit JewelFall(Jewel& piece);

    bool landed = false;
    bool bouncing = false;  // lands in this moment
    bool moving = false;    // on its way to its cell
    bool arrived = false;   // in this frame
    GameEnum::Direction8 direction{};
    // In cells a second, negative whatever the direction.
    float velocity = 0;
    float startVelocity = 0;  // after a stop
    float gravity = 0;
    bool fromRefill = false, fromTeleporter = false;  // it is new here, and looks for the piece ahead
    LifeRef<Jewel> ahead;                             // on the same path
    Ref<Teleporter> exit;                             // of the one that it falls through
    Ref<TeleportCopy> copy;                           // that it has left behind

    void update();  // each frame
    void stop();    // at once, in its cell
    void resetSpeed();
    Cell nextCell() const;
    // A piece that is switched off no longer covers the cell that it was leaving.
    void freeLeftCell();

  private:
    bool exitIsHeld() const;
    void chooseNextMove();
    void startMove(Cell next);
    void land();
    void playLandingClip() const;
    void travel();
    const Jewel* findPieceInWay() const;
    void leaveCell(bool waits);
    Vec3 placeAfterArrival(Vec3 moved);
    Jewel* findPieceAhead() const;
    bool followsPieceAhead() const;

    Jewel* piece_;
    Cell leavingCell_{-1, -1};
    float restBeforeFall_ = 0;  // seconds that it still lies before it falls on
};

}  // namespace engine
