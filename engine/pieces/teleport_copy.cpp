#include "engine/pieces/teleport_copy.h"

#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/jewel.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(TeleportCopy) {}

void TeleportCopy::create(Jewel& jewel, Jewel& copy) {
    cell_ = {jewel.column, jewel.row};
    velocity_ = jewel.fall.velocity;
    jewel_ = &jewel;
    copy_ = &copy;
    jewel.fall.copy = this;
    copy.fall.moving = true;
    copy.fall.direction = jewel.fall.direction;
    copy.fall.velocity = jewel.fall.velocity;
    // Pieces that come after it keep their distance to the copy.
    FallMap::live().setLeavingJewel(cell_.x, cell_.y, &copy);
}

void TeleportCopy::advanceToNextCell() {
    if (destination_) return;
    const GravityLink* link = liveBoard().gravityAt(cell_.x, cell_.y);
    const Cell next = cell_ + ChainLink::nextOffset(link ? link->dir : GameEnum::Direction4::down);
    destination_ = next;
    if (Jewel* copy = copy_.get())
        copy->fall.direction = ChainLink::directionBetween(cell_.x, cell_.y, next.x, next.y);
}

void TeleportCopy::setVelocity(float velocity) {
    velocity_ = velocity;
    if (Jewel* copy = copy_.get()) copy->fall.velocity = velocity;
}

void TeleportCopy::onUpdate() {
    const Jewel* jewel = jewel_.get();
    // The piece has arrived or was cleared.
    if (!jewel || jewel->claims.clearing || jewel->fall.copy.get() != this) {
        advanceToNextCell();
        jewel_ = nullptr;
        if (velocity_ == 0) setVelocity(moveSettings().dropSpeed.y);
    }
    if (!destination_) return;

    const Cell step = *destination_ - cell_;
    const float way = -velocity_ * frameTime;
    Vec3 position = object().position();
    position.x += float(step.x) * way;
    position.y += float(step.y) * way;
    object().setPosition(position);
    const float left = float(step.x) * (float(destination_->x) - position.x) +
                       float(step.y) * (float(destination_->y) - position.y);
    if (left <= 0) destroy(&object());
}

void TeleportCopy::onDestroy() {
    FallMap& map = FallMap::live();
    if (Jewel* held = map.leavingJewel(cell_.x, cell_.y); !held || held->isTeleportCopy)
        map.setLeavingJewel(cell_.x, cell_.y, nullptr);
}

}  // namespace engine
