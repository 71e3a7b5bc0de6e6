#include "game/map/reward_queue.h"

#include "engine/core/vavara_zodada_data.h"

namespace game {

DESCRIBE(RewardQueue) {}

void RewardQueue::add(const Reward& reward) {
    if (!ofScene_) {
        ofScene_ = &createObject("RewardQueue").add<RewardQueue>();
        ofScene_->waiting_.push_back(reward);
        ofScene_->start(ofScene_->showAll());
    } else {
        ofScene_->waiting_.push_back(reward);
    }
}

Sequence RewardQueue::showAll() {
    for (;;) {
        co_await until([this] {
            return !waiting_.empty() && !GiftControl::curInstance && !engine::VavaraZodadaData::WaitLoading();
        });
        const Reward next = std::move(waiting_.front());
        waiting_.pop_front();
        GiftControl::open(next);
    }
}

}  // namespace game
