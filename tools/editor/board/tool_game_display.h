// Shows a level as it is in its file, looking as in play. Everything is made anew after each change; that
// takes less than a millisecond.
#pragma once

#include "engine/board/level_config.h"
#include "engine/level/jumper_line_display.h"
#include "engine/level/level_background_display.h"

namespace tools {

class Tool_GameDisplay {
  public:
    void Create(const engine::N_LevelConfig& level);

  private:
    void show(const engine::N_LevelConfig& level, engine::GameEnum::itemDataType layer,
              engine::KwVector2Int cell);
    void showGrid(const engine::N_LevelConfig& level);

    engine::LevelBackgroundDisplay ground_;
    engine::JumperLineDisplay lines_;
    platform::Ref<platform::Object> items_;
};

// An item that makes itself, as in play; none for all that needs a running level.
platform::Object* elementAt(const engine::N_LevelConfig& level,
                            const std::shared_ptr<engine::N_ItemConfig>& item, engine::KwVector2Int cell);

// Its icon; none for those that are drawn by their templates alone.
platform::Picture pictureOf(const engine::N_ItemConfig& item);
float turnOf(const engine::N_ItemConfig& item);  // of that icon, in degrees

}  // namespace tools
