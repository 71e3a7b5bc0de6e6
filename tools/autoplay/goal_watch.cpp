#include "tools/autoplay/goal_watch.h"

#include "engine/board/live_level.h"
#include "engine/core/target_type.h"

namespace tools {

void GoalWatch::look(int moves) {
    const bool first = left_.empty();
    bool nearer = false;
    for (const auto& [type, goal] : engine::liveLevel().run.targets) {
        const int now = goal.completed ? 0 : goal.remaining();
        const int before = first ? now : left_[type];
        nearer = nearer || now < before;
        if (now == 0 && before > 0) met_.push_back({type, moves});
        left_[type] = now;
    }
    if (!first && !nearer) idleMoves_ += moves - moves_;
    moves_ = moves;
}

}  // namespace tools
