#include "game/obstacles/walkers/ele_line_end.h"

#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/obstacles/play_clip.h"
#include "game/obstacles/walkers/ele_walker.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

DESCRIBE(EleLineEnd) {
    using C = EleLineEnd;
    c.field("ObstacleName", &C::ObstacleName_).field("sound", &C::sound_);
    c.field("completeTime", &C::completeTime_).field("collectGo", &C::collectGo_);
    c.field("picture", &C::picture_).field("pictures", &C::pictures_);
}

const Picture* EleLineEnd::ofLine(const std::vector<Picture>& pictures, int number) {
    return pictures.empty() ? nullptr : &pictures[size_t(std::max(number - 1, 0)) % pictures.size()];
}

void EleLineEnd::OnItemGetBlock(const N_ItemConfig& config, GameEnum::itemType, int) {
    if (const Picture* own = ofLine(pictures_, config.lev); own && picture_) picture_->picture = *own;
}

void EleLineEnd::Complete(EleWalker& walker) { start(welcome(&walker)); }

Sequence EleLineEnd::welcome(Ref<EleWalker> walker) {
    const SettleHold still;
    EventSystem& bus = EventSystem::Instance();
    playSound(sound_);
    playClip(walker->object(), "Home");
    playClip(object(), "Home");
    co_await seconds(completeTime_);
    Object* collected = &object();
    if (collectGo_) {
        collected = clone(collectGo_.get(), object().parent());
        collected->setPosition(collectGo_->position());
        collected->setActive(true);
    }
    bus.PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", collected, false, ObstacleName_, 1,
                                 itemConfig()->lev - 1, false);
    GameManager::current->level->SetBlockLocation(nullptr, column, row);
    GameManager::current->SpawnAJewel(column, row);
    if (walker) destroy(&walker->object());
    destroy(&object());
}

}  // namespace game
