// Notes while a level is played which of its goals are met when, and how many moves bring none of them
// nearer.
#pragma once

#include <map>
#include <vector>

#include "engine/core/game_enum.h"

namespace tools {

class GoalWatch {
  public:
    struct Met {
        engine::GameEnum::TargetType goal;
        int move;  // that met it
    };

    void look(int moves);  // that were made, whenever they have had their effect
    int idleMoves() const { return idleMoves_; }
    const std::vector<Met>& met() const { return met_; }

  private:
    std::map<engine::GameEnum::TargetType, int> left_;  // of each, at the last look
    std::vector<Met> met_;
    int moves_ = 0, idleMoves_ = 0;
};

}  // namespace tools
