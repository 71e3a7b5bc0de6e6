#include "game/obstacles/walkers/line_end.h"

#include "engine/board/live_level.h"
#include "engine/core/play_sound.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/deal.h"
#include "engine/level/settle_hold.h"
#include "game/hud/collected.h"
#include "game/obstacles/play_clip.h"
#include "game/obstacles/walkers/walker.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

DESCRIBE(LineEnd) {
    using C = LineEnd;
    c.field("obstacleName", &C::obstacleName_).field("sound", &C::sound_);
    c.field("completeTime", &C::completeTime_).field("flyer", &C::flyer_);
    c.field("picture", &C::picture_).field("pictures", &C::pictures_).field("walkers", &C::walkers_);
}

const Picture* LineEnd::ofLine(const std::vector<Picture>& pictures, int number) {
    return pictures.empty() ? nullptr : &pictures[size_t(std::max(number - 1, 0)) % pictures.size()];
}

void LineEnd::onMade(const ItemConfig& config, GameEnum::ItemType, int) {
    if (const Picture* own = ofLine(pictures_, config.level); own && picture_) picture_->picture = *own;
}

void LineEnd::complete(Walker& walker) { start(welcome(&walker)); }

Sequence LineEnd::welcome(Ref<Walker> walker) {
    const SettleHold still;
    playSound(sound_.name());
    playClip(walker->object(), "Home");
    playClip(object(), "Home");
    co_await seconds(completeTime_);
    Object* collected = &object();
    if (flyer_) {
        collected = clone(flyer_.get(), object().parent());
        collected->setPosition(flyer_->position());
        collected->setActive(true);
    }
    const Picture* who = ofLine(walkers_, itemConfig()->level);
    game::collect(*collected, {.target = obstacleName_, .picture = who ? *who : Picture()});
    liveBoard().setMiddleBlock(nullptr, column, row);
    LevelController::current->deal.spawnJewel(column, row);
    if (walker) destroy(&walker->object());
    destroy(&object());
}

}  // namespace game
