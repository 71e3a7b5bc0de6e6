#include "game/hud/fruit_counter.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "engine/level/game_manager.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

using engine::EventSystem;
using engine::LevelTargetInfo;
using enum engine::GameEnum::TargetType;

namespace {

// Gold counts up, everything else down.
int numberOf(const LevelTargetInfo& target) {
    return target.targetType == Gold ? target.currentNum : target.GetLastNum();
}

}  // namespace

DESCRIBE(FruitCounter) {
    using C = FruitCounter;
    c.field("TargetImage", &C::TargetImage_).field("TargetNumber", &C::TargetNumber_);
    c.field("TargetOk", &C::TargetOk_);
    c.field("DropEffect", &C::DropEffect_).field("PlayAddEffect", &C::PlayAddEffect_);
}

void FruitCounter::SetObstacleName(const LevelTargetInfo& target, std::string_view source) {
    target_ = target;
    SetCount(numberOf(target));
    const std::string name = RozozaDoriData::Instance().AssetGetJewelSpriteABstring(
        concat("TargetIcon_", engine::enumName(target.targetType)));
    Picture picture;
    if (!source.empty()) picture = engine::EngineAssetManager::GetSprite(concat(name, "_", source));
    if (!picture) picture = engine::EngineAssetManager::GetSprite(name);
    if (picture && TargetImage_) TargetImage_->picture = picture;
}

const LevelTargetInfo& FruitCounter::live() const {
    const LevelTargetInfo* played =
        engine::findValue(engine::KwMapData::Instance().targetInfoDict, target_.targetType);
    return played ? *played : target_;
}

void FruitCounter::SetCount(int count) {
    Count_ = std::max(count, 0);
    const bool done = target_.targetType != Gold && Count_ == 0 && live().IsComplete();
    if (TargetNumber_) TargetNumber_->setText(done ? "" : std::to_string(Count_));
    if (done) showDone();
}

void FruitCounter::SetCount(int missing, int of) {
    Count_ = std::max(missing, 0);
    if (TargetNumber_) TargetNumber_->setText(concat(std::max(of - Count_, 0), "/", of));
    if (Count_ == 0) TargetOK_Anim();
}

void FruitCounter::OnDrop2(int number) {
    const LevelTargetInfo& target = live();
    if (target.targetType == Gold) EventSystem::Instance().PushEvent("LEVELCOMPLETE_TARGET_GOLD_ADD");
    SetCount(target.isAdd ? numberOf(target) : Count_ - number);
    showArrival();
    // A gold level ends with its moves, or with a full purse. It shows no mark, which asks for the others.
    if (target.targetType == Gold && target.IsComplete() && engine::GameManager::current)
        engine::GameManager::current->IsLevelCompleted();
}

void FruitCounter::OnDrop3() {
    const LevelTargetInfo& target = live();
    Count_ = numberOf(target);
    if (PlayAddEffect_) PlayAddEffect_->play("TargetBigEffect");
    if (TargetNumber_) TargetNumber_->setText(Count_ == 0 ? "" : std::to_string(Count_));
    if (Count_ == 0) return showDone();
    // Some targets come back: what was done isn't any more.
    if (TargetOk_)
        for (Object* mark : TargetOk_->children()) destroy(mark);
}

void FruitCounter::OnDrop_Golds(int GoldNum) {
    if (target_.targetType != Gold) return;
    Count_ = GoldNum;
    if (TargetNumber_) TargetNumber_->setText(std::to_string(GoldNum));
    showArrival();
}

void FruitCounter::showArrival() {
    if (PlayAddEffect_) PlayAddEffect_->play("TargetBigEffect");
    if (!DropEffect_) return;
    DropEffect_->setActive(false);
    DropEffect_->setActive(true);
}

void FruitCounter::showDone() {
    TargetOK_Anim();
    if (object().activeInTree() && engine::GameManager::current)
        engine::GameManager::current->IsLevelCompleted();
}

void FruitCounter::TargetOK_Anim() {
    if (!TargetOk_ || TargetOk_->childCount() > 0) return;
    Object* mark = engine::EngineAssetManager::Instance().GetGameObject("targetOkEffect", false);
    if (!mark) return;
    mark->setParent(TargetOk_.get(), Keep::localPlacement);
    mark->setActive(true);
    engine::playSound("collectTargetFinish");
}

}  // namespace game
