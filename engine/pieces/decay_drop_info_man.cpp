#include "engine/pieces/decay_drop_info_man.h"

#include "engine/core/engine_config.h"
#include "platform/base/random.h"

namespace engine {

void DecayDropInfoMan::Set(int round) {
    if (round < 1) return;
    const EngineConfig& settings = Engine::Instance().engineConfig;
    const bool first = round == 1;
    decayDropIntervalMove_ = settings.GetInt(first ? "decay_move_interval_1" : "decay_move_interval_2");
    decayDropRat_ = settings.GetInt(first ? "decay_rat_1" : "decay_rat_2");
}

void DecayDropInfoMan::Move() {
    if (decayDropIntervalMove_ < 1 || ++moveCount_ < decayDropIntervalMove_) return;
    if (platform::Random::shared().range(0, 100) > decayDropRat_) return;
    ++dropPool_;
    moveCount_ = 0;
}

GameEnum::jewelColor DecayDropInfoMan::Drop(int col, int row, GameEnum::jewelColor color) {
    constexpr int inARow = 5;
    const int cell = Utils::Coordinate2Int(col, row);
    auto repeat = decayDropInfoDict_.find(cell);
    if (repeat == decayDropInfoDict_.end()) {
        if (dropPool_ == 0) return color;
        --dropPool_;
        repeat = decayDropInfoDict_.emplace(cell, DecayDropInfo{color, inARow}).first;
    }
    const GameEnum::jewelColor repeated = repeat->second.color;
    if (--repeat->second.left == 0) decayDropInfoDict_.erase(repeat);
    return repeated;
}

}  // namespace engine
