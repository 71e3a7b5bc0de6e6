// Which picture lies behind a level's board (game/Backdrop.tsv): another one every few levels, and one of its
// own for hard levels.
#pragma once

#include <vector>

#include "platform/assets/asset.h"

namespace engine {
class TableFile;
}

namespace game {

class BackdropTable {
  public:
    void load(const engine::TableFile& file);
    platform::Picture pictureFor(int level, bool hard) const;  // none before the first row

  private:
    struct Row {
        int fromLevel;
        platform::Picture usual, hard;
    };
    std::vector<Row> rows_;  // by level
};

}  // namespace game
