#include "game/obstacles/large/ele_large.h"

#include "engine/level/settle_hold.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;

DESCRIBE(EleLarge) {
    c.field("parts", &EleLarge::parts_);
    c.field("cellsAfter", &EleLarge::cellsAfter_).field("goneAfter", &EleLarge::goneAfter_);
}

HitRule EleLarge::hitRule() const {
    return {.ropesProtect = false,
            .blowTakesAll = false,
            .blowCountsOnce = true,
            .beside = HitRule::Beside::always,
            .pauseAfter = HitRule::all};
}

void EleLarge::SetItemConfig(const N_ItemConfig& config) {
    SetLives(config.lev);
    Init(config.dynamicValue.get());
}

void EleLarge::showLives() {
    EleCrate::showLives();
    for (size_t i = 0; i < parts_.size(); ++i) parts_[i]->setActive(int(i) < HitLives);
}

void EleLarge::OnHit(const BlockHit& hit) {
    if (!TakesHit(hit)) return;
    LoseLife();
    lifeLost(hit);
    if (HitLives == 0) start(end());
}

Sequence EleLarge::end() {
    playClip("Break");
    {
        const SettleHold still;
        co_await seconds(cellsAfter_);
        leaveCells();
        leave();
        EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
    }
    co_await seconds(goneAfter_);
    destroy(&object());
}

void EleLarge::playClip(std::string_view name) const {
    if (ClipPlayer* player = object().getInChildren<ClipPlayer>(); player && player->has(name))
        player->play(name);
}

}  // namespace game
