#include "game/obstacles/ground/ele_penguin.h"

#include "engine/board/ask_board.h"
#include "engine/board/block.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "engine/level/settle_hold.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/level_event_process.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

DESCRIBE(ElePenguin) {
    c.field("penguinPic", &ElePenguin::penguinPic_);
    c.field("penguinGroundPic", &ElePenguin::penguinGroundPic_);
}

namespace {

std::vector<ElePenguin*> penguins() { return EleManager::Instance().all<ElePenguin>(itemType::PENGUIN); }

void showFrozen(LevelEventProcess&, const Payload&) {
    for (ElePenguin* penguin : penguins()) penguin->ShowUnderIce();
}

const ElementEvents events = {
    {"EVENT_INITIAL_COMPLETE", showFrozen},
    {"EVENT_LEVEL_UPDATE_ICE", showFrozen},
    {"EVENT_CHECK_PENGUIN",
     [](LevelEventProcess&, const Payload& p) {
         if (!KwMapData::Instance().IsLevelType(GameEnum::TargetType::Penguin)) return;
         for (ElePenguin* penguin : penguins())
             if (penguin->Covers({p[0].asInt(), p[1].asInt()})) penguin->CollectCheck();
     }},
};

}  // namespace

void ElePenguin::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    LaidEle::Init(c, r, std::move(pItemConfig));
    cell_ = {c, r};
}

bool ElePenguin::Covers(KwVector2Int cell) const {
    return std::ranges::any_of(itemConfig()->GetNeedsGirds(), [&](const auto& part) {
        return cell_ + KwVector2Int{part.column, part.row} == cell;
    });
}

ElePenguin::Above ElePenguin::above() const {
    Above found = Above::nothing;
    for (const auto& part : itemConfig()->GetNeedsGirds()) {
        const int column = cell_.x + part.column, row = cell_.y + part.row;
        const Block* block = askLevel(&Level::GetMiddleBlockAtLocation, column, row);
        if (block && block->itemType == itemType::ICE_CARVING && block->HitLives > 0) return Above::carving;
        const UnderGroundEle* ground = KwMapData::Instance().GetUnderGroundAtLocation(column, row);
        if (ground && ground->itemType == itemType::ICE) found = Above::ice;
    }
    return found;
}

void ElePenguin::ShowUnderIce() {
    if (penguinGroundPic_ && !collected_) penguinGroundPic_->setActive(above() == Above::ice);
}

void ElePenguin::CollectCheck() {
    if (collected_ || above() != Above::nothing) return;
    collected_ = true;
    start(wake());
}

Sequence ElePenguin::wake() {
    const SettleHold hold;
    playSound("ElephantHitSound");
    if (penguinGroundPic_) penguinGroundPic_->setActive(false);
    if (!penguinPic_) co_return;
    penguinPic_->setActive(true);
    auto* player = penguinPic_->get<ClipPlayer>();
    if (player && player->has("Wake")) {
        player->play("Wake");
        co_await seconds(player->length("Wake"));
    }
    EventSystem::Instance().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", penguinPic_.get(),
                                                     false, "Penguin", 1);
}

}  // namespace game
