// The rules of the gem vault: a square wall of bricks with gems behind it. A gem is free as soon as no brick
// is left over it. Plain functions of plain numbers; GemVaultData stores them, and the window shows them.
#pragma once

#include <vector>

#include "platform/base/random.h"

namespace game {

// A gem behind bricks.
struct GemVaultRectangle {
    int id = 0;  // its place in the list of the stage
    int columns = 1, rows = 1;
    int column = 0, row = 0;  // of its upper left cell
    bool operator==(const GemVaultRectangle&) const = default;

    // As stored: 1231 is gem 2 at column 3, row 1. It doesn't say how large the gem is.
    int code() const { return 1000 + id * 100 + column * 10 + row; }
    static GemVaultRectangle fromCode(int code);
};

struct GemVaultWall {
    int side = 0;             // bricks; they count from the upper left along the rows, and so do cells
    std::vector<int> broken;  // bricks, in the order in which they were
    std::vector<GemVaultRectangle> gems;  // those that aren't free yet

    bool isIntact(int brick) const;
    std::vector<int> bricksOver(const GemVaultRectangle& gem) const;
    const GemVaultRectangle* gemBehind(int brick) const;  // none also when it is free
    // Answers the gems that are free now; they are no longer in the list.
    std::vector<GemVaultRectangle> breakBrick(int brick);
    // One that a player can clear: each gem has a place of its own and a brick over it.
    bool isSound() const;

    // One attempt to find a place for each of them, the largest first; false when one has none.
    bool placeGems(std::vector<GemVaultRectangle> toPlace, platform::Random& random);
    // A whole wall. Without `toPlace` fitting into it, which the content check rules out, gems are missing.
    static GemVaultWall deal(int side, const std::vector<GemVaultRectangle>& toPlace,
                             platform::Random& random);
};

}  // namespace game
