// Plans what comes in when the game owes the player a power-up: it works out where the next pieces will come
// to rest, finds a shape among those cells that makes the power-up, and gives the pieces one colour. The
// refill asks it for the planned piece of each entry. It also notes how often an entry has brought the same
// colour. Owned by the level controller.
#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/core/piece_color.h"
#include "engine/pieces/planned_path.h"
#include "engine/rules/grid.h"

namespace engine {

class PowerUpPlanner {
  public:
    using Kind = GameEnum::PowerUpType;
    using Color = PieceColor;
    using Drop = std::shared_ptr<PlannedPath>;
    struct PlannedJewel {
        Drop dropPath;
        Color color;  // NONE: like any other piece
    };

    bool dropDifferentColorJewel = false;   // new pieces avoid the colours around the place where they land
    bool dropPositionPowerUpJewel = false;  // the next power-up of a cascade is made beside another one

    // What is owed. A kind stays owed until a plan was made.
    void owePowerUp(Kind kind);
    void clearOwedPowerUps() { owed_.clear(); }
    bool owes(Kind kind) const;
    std::optional<Kind> lastPaid() const { return lastPaid_; }  // of those that were owed, for testers

    // Once a frame, before the entries are served.
    void planPowerUps();
    // The next planned piece of an entry.
    std::optional<PlannedJewel> takeNextDrop(int column, int row);
    void deleteDropPath(int key) { drops_.erase(key); }

    // Colours that an entry has brought; NONE for anything but a plain piece.
    void countSameColorInRow(int column, int row, Color color);
    Color colorOfLongRun(int column, int row) const;  // at least five in a row, else NONE

  private:
    struct Shape {
        Kind kind{};
        std::vector<Drop> drops;
    };
    void planDrops();
    std::vector<Shape> possibleShapes();
    bool findShape(Kind kind, Shape& shape);
    void queueDrops();

    std::vector<Kind> owed_;
    std::optional<Kind> lastPaid_;
    OrderedMap<int, Drop> drops_;                // by the cell where the piece will rest
    OrderedMap<int, std::vector<Drop>> queues_;  // by entry, the longest way first
    struct Run {
        Color color = Color::none;
        int length = 0;
    };
    Grid<Run> runs_;
};

}  // namespace engine
