// The refill: new pieces in every empty cell where pieces enter, with the help that the game owes the player.
#pragma once

#include "engine/board/jewel_pool.h"
#include "engine/level/parts/part.h"
#include "engine/pieces/color_repeats.h"
#include "engine/pieces/power_up_planner.h"

namespace engine {

class Spawn;

class LevelRefill : public LevelPart {
  public:
    using LevelPart::LevelPart;

    PowerUpPlanner planner;
    ColorRepeats colorRepeats;

    void update();         // each frame
    bool canDrop() const;  // some cell where pieces enter is empty
    const JewelPool::ColorSwitches& colorsToDrop() const;

  private:
    bool runs() const;
    bool isOpenEntry(const GravityLink& entry) const;
    void dropFromSpawn(Spawn& spawn);
    void dropFromEntry(const GravityLink& entry);
    Jewel* dropItem(const std::shared_ptr<ItemConfig>& config, Cell cell, GameEnum::Direction4 dir,
                    const std::shared_ptr<PlannedMatch>& match);
    void setFallSpeed(Jewel& jewel);
    std::vector<PieceColor> ignoredColors(int column, int row) const;
};

}  // namespace engine
