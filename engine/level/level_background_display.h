// Draws the board's ground: a tile under every cell, another in the holes that the board encloses, and the
// border around it; clouds where a tall level goes on beyond the screen. The level controller builds it with
// the first deal of a level.
#pragma once

#include <vector>

#include "engine/board/level_config.h"
#include "engine/level/board_outline.h"
#include "platform/scene/world.h"

namespace engine {

using namespace platform;

class LevelBackgroundDisplay {
  public:
    // The editor shows no holes.
    void createBackground(const LevelConfig& level, bool inEditor = false);
    void clear();

    // Belts, ropes and the like stand in it, too, and fade in with the ground. None outside of levels.
    static Object* container() { return findObject("CellBackgroundContainer"); }

  private:
    void add(std::string_view picture, Vec2 position, float rotation = 0, int order = 0);
    void addFlowMarks(const LevelConfig& level, const CellSet& board);
    void addClouds(const CellSet& board, int columns, int row);

    Ref<Object> cellBackgrounds_;
    std::vector<Ref<Object>> nodes_;
};

}  // namespace engine
