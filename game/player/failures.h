// How often a level was lost in a row, which makes it easier and decides about offers and advertisements:
// that of the highest opened level, and that of the other one played last.
#pragma once

#include "engine/core/stored_value.h"

namespace game {

class Failures {
  public:
    // Of the level that is played, or was chosen last.
    static Failures& present();

    engine::Stored<int> level, inARow;
    void add();                // the first one of another level than before makes 0
    void forgetOtherLevels();  // they don't count for the level that begins

    static Failures ofHighestLevel, ofOtherLevel;
    // How often a level was made easier.
    static inline engine::Stored<int> helpsToday{"string_MaxLevelDecayCount"};

  private:
    constexpr Failures(std::string_view level, std::string_view count) : level(level), inARow(count) {}
};

}  // namespace game
