// Fixture for tests of boards. Those of the engine bring their items with an ItemTable, those of the game
// with useItems() of tests/game/items.h.
#pragma once

#include "tests/engine/edited_level.h"
#include "tests/engine/level_holder.h"
#include "tests/platform/world_fixture.h"

namespace engine {

class BuiltLevel : public WorldTest, protected LevelHolder {
  protected:
    ~BuiltLevel() override { LevelLoader::editedLevel = nullptr; }

    using LevelHolder::build;
    // By way of a level file.
    void build(const LevelConfig& config) {
        editLevel(config.jsonText());
        build(1);
    }
};

}  // namespace engine
