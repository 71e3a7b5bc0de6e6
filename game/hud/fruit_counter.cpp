#include "game/hud/fruit_counter.h"

#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/player/player_goods.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

using engine::LevelTarget;
using enum engine::GameEnum::TargetType;

namespace {

// Gold counts up, everything else down.
int numberOf(const LevelTarget& target) {
    return target.targetType == Gold ? target.current : target.remaining();
}

}  // namespace

DESCRIBE(FruitCounter) {
    using C = FruitCounter;
    c.field("targetImage", &C::targetImage_).field("targetNumber", &C::targetNumber_);
    c.field("markPlace", &C::markPlace_);
    c.field("dropEffect", &C::dropEffect_).field("effectClips", &C::effectClips_);
}

void FruitCounter::setTarget(const LevelTarget& target, std::string_view source) {
    target_ = target;
    setCount(numberOf(target));
    const std::string name = concat("TargetIcon_", engine::enumName(target.targetType));
    Picture picture;
    if (!source.empty()) picture = engine::AssetPool::picture(concat(name, "_", source));
    if (!picture) picture = engine::AssetPool::picture(name);
    if (picture && targetImage_) targetImage_->picture = picture;
}

const LevelTarget& FruitCounter::live() const {
    const engine::LiveLevel* level = engine::LiveLevel::current;  // none before it begins
    const LevelTarget* played = level ? engine::findValue(level->run.targets, target_.targetType) : nullptr;
    return played ? *played : target_;
}

void FruitCounter::setCount(int count) {
    count_ = std::max(count, 0);
    const bool done = target_.targetType != Gold && count_ == 0 && live().isComplete();
    if (targetNumber_) targetNumber_->setText(done ? "" : std::to_string(count_));
    if (done) return addDoneMark();
    // Some targets come back: what was done isn't any more.
    if (markPlace_)
        for (Object* mark : markPlace_->children()) destroy(mark);
}

void FruitCounter::setCount(int missing, int of) {
    count_ = std::max(missing, 0);
    if (targetNumber_) targetNumber_->setText(concat(std::max(of - count_, 0), "/", of));
    if (count_ == 0) addDoneMark();
}

bool FruitCounter::countArrived(int number) {
    const LevelTarget& target = live();
    // New ones may have come meanwhile.
    setCount(target.countsUp ? numberOf(target) : std::max(count_ - number, target.current));
    showArrival();
    return target.isComplete() && (count_ == 0 || target.targetType == Gold);
}

void FruitCounter::recount() {
    if (effectClips_) effectClips_->play("TargetBigEffect");
    setCount(numberOf(live()));
}

void FruitCounter::setGold(int count) {
    if (target_.targetType != Gold) return;
    count_ = count;
    if (targetNumber_) targetNumber_->setText(std::to_string(count));
    showArrival();
}

void FruitCounter::showArrival() {
    if (effectClips_) effectClips_->play("TargetBigEffect");
    if (!dropEffect_) return;
    dropEffect_->setActive(false);
    dropEffect_->setActive(true);
}

void FruitCounter::addDoneMark() {
    if (!markPlace_ || markPlace_->childCount() > 0) return;
    Object* mark = engine::AssetPool::instance().take("targetOkEffect", false);
    if (!mark) return;
    mark->setParent(markPlace_.get(), Keep::localPlacement);
    mark->setActive(true);
    engine::playSound("collectTargetFinish");
}

}  // namespace game
