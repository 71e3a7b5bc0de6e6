#include "engine/core/engine_config.h"
#include "engine/pieces/color_repeats.h"
#include "platform/base/random.h"

namespace engine {

void ColorRepeats::set(int round) {
    if (round < 1) return;
    const EngineConfig& settings = Engine::instance().engineConfig;
    const bool first = round == 1;
    movesBetween_ = settings.getInt(first ? "decay_move_interval_1" : "decay_move_interval_2");
    chance_ = settings.getInt(first ? "decay_rat_1" : "decay_rat_2");
}

void ColorRepeats::move() {
    if (movesBetween_ < 1 || ++moveCount_ < movesBetween_) return;
    if (platform::Random::shared().range(0, 100) > chance_) return;
    ++granted_;
    moveCount_ = 0;
}

PieceColor ColorRepeats::colorToDrop(int column, int row, PieceColor color) {
    constexpr int inARow = 5;
    const int cell = CellMath::cellKey(column, row);
    auto repeat = repeats_.find(cell);
    if (repeat == repeats_.end()) {
        if (granted_ == 0) return color;
        --granted_;
        repeat = repeats_.emplace(cell, ColorRepeat{color, inARow}).first;
    }
    const PieceColor repeated = repeat->second.color;
    if (--repeat->second.left == 0) repeats_.erase(repeat);
    return repeated;
}

}  // namespace engine
