// Plans what comes in when the game owes the player a power-up: it looks where the next pieces will come to
// rest, finds a shape among those cells that makes the power-up, and gives the pieces one colour. The refill
// asks it for the planned piece of each entry. It also notes how often an entry has brought the same colour.
// Owned by the level controller.
#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "engine/core/ordered_map.h"
#include "engine/core/piece_color.h"
#include "engine/rules/grid.h"

namespace engine {

class PlannedMatch;

class PowerUpPlanner {
  public:
    using Kind = GameEnum::PowerUpType;
    using Color = PieceColor;
    struct PlannedPiece {
        Color color;  // none: like any other piece
        std::shared_ptr<PlannedMatch> match;
    };

    bool dropDifferentColorJewel = false;   // new pieces avoid the colours around the place where they land
    bool dropPositionPowerUpJewel = false;  // the next power-up of a cascade is made beside another one

    // What is owed. A kind stays owed until a plan was made.
    void owePowerUp(Kind kind);
    void clearOwedPowerUps() { owed_.clear(); }
    bool owes(Kind kind) const;
    std::optional<Kind> lastPaid() const { return lastPaid_; }  // of those that were owed, for testers

    // Before new pieces come in.
    void planPowerUps();
    // The next piece of an entry, for each that comes in.
    PlannedPiece takeNext(Cell entry);
    // The board rests: what was planned and hasn't come would come to rest elsewhere.
    void forgetPlan() { queues_.clear(); }

    // Colours that an entry has brought; NONE for anything but a plain piece.
    void countSameColorInRow(int column, int row, Color color);
    Color colorOfLongRun(int column, int row) const;  // at least five in a row, else NONE

  private:
    struct Shape {
        Kind kind{};
        Color color;               // none where it is made of new pieces alone
        std::vector<Cell> places;  // of new pieces
    };
    std::optional<Shape> findShape(Kind kind) const;

    std::vector<Kind> owed_;
    std::optional<Kind> lastPaid_;
    OrderedMap<int, std::vector<PlannedPiece>> queues_;  // by entry
    struct Run {
        Color color = Color::none;
        int length = 0;
    };
    Grid<Run> runs_;
};

}  // namespace engine
