// What walks along a line of the level: snails and squirrels. Each cell of the way costs a step that the
// player has earned for it. After a move all walkers of a kind set off together and go as far as their steps
// last; one that has earned the last it needs runs off at once.
//
// A walker goes on into the next cell if that is free, or becomes so by a single blow. Otherwise it runs
// against what stands there, and is back where it was. A kind says how it earns steps, what it does with the
// pieces on its way, and what happens at its goal.
#pragma once

#include "engine/board/line_jumper.h"
#include "game/obstacles/walkers/line_end.h"

namespace engine {
class Board;
}

namespace game {

class Walker : public engine::LineJumper {
    COMPONENT(Walker, LineJumper)
  public:
    // Sets off, if it can go at all and doesn't already.
    bool walkOn();
    bool canStep() const;
    virtual void bump() {}  // another one has run into it

    void setLocation(int column, int row) override;
    void readState(const engine::SavedState& state) override;
    bool canBeShuffled() const override { return false; }

    // What the turn of a kind does (TurnStep).
    static bool anyCanStep(engine::GameEnum::ItemType kind);
    static Sequence walkAll(engine::GameEnum::ItemType kind);
    // How much work it is to bring it home.
    static int stepsLeft(const engine::Element& walker);

  protected:
    void earnStep();
    void takeLine(int number);  // of the level

    virtual int ownLine() const { return -1; }  // its number; -1: the one that it stands on
    virtual std::string_view stepSound() const = 0;
    virtual engine::GameEnum::ItemType goal() const = 0;
    // Something that it can't go through, or over.
    virtual bool isBlocked(engine::Cell cell) const;
    virtual void strike(engine::Cell cell);
    virtual Sequence enter(engine::Cell cell) = 0;  // which nothing blocks
    virtual void rest() {}                          // it has gone as far as it could

    // Leaves a new piece behind, or a power-up.
    Sequence moveInto(engine::Cell cell, bool leavesPowerUp = false);
    float stepTime() const { return jumpTime * pace(); }

    static Vec2 placeOf(engine::Cell cell) { return {float(cell.x), float(cell.y)}; }

  private:
    engine::Cell nextCell() const;
    Sequence walk();
    Sequence step(engine::Cell to);
    Sequence arrive(Ref<LineEnd> end);
};

}  // namespace game
