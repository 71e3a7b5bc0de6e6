#include "engine/core/engine_config.h"
#include "engine/pieces/color_repeats.h"
#include "platform/base/random.h"

namespace engine {

void ColorRepeats::set(int round) {
    if (round < 1) return;
    const EngineConfig& settings = Engine::instance().engineConfig;
    const bool first = round == 1;
    decayDropIntervalMove_ = settings.getInt(first ? "decay_move_interval_1" : "decay_move_interval_2");
    decayDropRat_ = settings.getInt(first ? "decay_rat_1" : "decay_rat_2");
}

void ColorRepeats::move() {
    if (decayDropIntervalMove_ < 1 || ++moveCount_ < decayDropIntervalMove_) return;
    if (platform::Random::shared().range(0, 100) > decayDropRat_) return;
    ++dropPool_;
    moveCount_ = 0;
}

PieceColor ColorRepeats::colorToDrop(int column, int row, PieceColor color) {
    constexpr int inARow = 5;
    const int cell = Utils::cellKey(column, row);
    auto repeat = decayDropInfoDict_.find(cell);
    if (repeat == decayDropInfoDict_.end()) {
        if (dropPool_ == 0) return color;
        --dropPool_;
        repeat = decayDropInfoDict_.emplace(cell, ColorRepeat{color, inARow}).first;
    }
    const PieceColor repeated = repeat->second.color;
    if (--repeat->second.left == 0) decayDropInfoDict_.erase(repeat);
    return repeated;
}

}  // namespace engine
