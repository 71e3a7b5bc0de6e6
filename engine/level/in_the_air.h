// Something on its way through the air: to the top bar, or onto the board as another item of some kind. Until
// it has arrived the level isn't judged, no obstacle takes its turn, and the item counts as one that the
// level will have. Held by the sequence that moves the thing, so that all of it is given back however that
// ends.
#pragma once

#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/level/settle_hold.h"
#include "engine/pieces/item_statistics.h"

namespace engine {

class InTheAir {
  public:
    // `value` as ItemStatistics has it; without an item, something that goes to the top bar.
    explicit InTheAir(GameEnum::ItemType item = {}, int value = 0) : item_(item), value_(value) {
        if (item_ != GameEnum::ItemType{} && level_) ItemStatistics::changeCountInAir(item_, 1, value_);
    }
    InTheAir(const InTheAir&) = delete;
    ~InTheAir() {
        if (item_ != GameEnum::ItemType{} && level_) ItemStatistics::changeCountInAir(item_, -1, value_);
    }

  private:
    SettleHold hold_;  // the last to go: the board looks for matches then, and may come to rest
    BusyCount flying_{&Holds::inAir};
    GameEnum::ItemType item_;
    int value_;
    LevelRef level_;
};

}  // namespace engine
