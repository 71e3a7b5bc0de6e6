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

    engine::LevelBackgroundDisplay ground_;
    engine::JumperLineDisplay lines_;
    platform::Ref<platform::Object> items_;
};

// The picture of an item for palettes; none when it has none.
platform::Picture pictureOf(const engine::N_ItemConfig& item);

}  // namespace tools
