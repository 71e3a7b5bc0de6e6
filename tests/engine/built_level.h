// Fixture for tests of boards. Those of the engine bring their items with an ItemTable, those of the game
// with useItems() of tests/game/items.h.
#pragma once

#include "engine/board/level_loader.h"
#include "tests/engine/level_holder.h"
#include "tests/platform/world_fixture.h"

namespace engine {

class BuiltLevel : public WorldTest, protected LevelHolder {
  protected:
    ~BuiltLevel() override { LevelLoader::SetEditingLevConfig(nullptr); }

    using LevelHolder::build;
    // By way of a level file.
    void build(const N_LevelConfig& config) {
        LevelLoader::SetEditingLevConfig(std::make_shared<N_LevelConfig>(config.GetJsonStr()));
        build(1);
    }
};

}  // namespace engine
