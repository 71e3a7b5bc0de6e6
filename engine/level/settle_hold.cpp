#include "engine/level/settle_hold.h"

#include "engine/level/tell_level.h"
#include "platform/base/log.h"

namespace engine {

SettleHold::SettleHold() { tellLevel(&LevelController::holdJudgement, 1); }

SettleHold::~SettleHold() {
    try {
        release();
    } catch (const std::exception& e) {
        logError("After a flight: ", e.what());
    }
}

void SettleHold::release() {
    if (std::exchange(held_, false) && level_ && level_->holds.judgement > 0)
        tellLevel(&LevelController::holdJudgement, -1);
}

}  // namespace engine
