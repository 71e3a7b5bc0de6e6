#include "engine/pieces/kw_drop_move.h"

#include "engine/core/engine_config.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/move_des_data.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(Kw_DropMove) {}

void Kw_DropMove::Create(Kw_Jewel& jewel, Kw_Jewel& copy) {
    cell_ = {jewel.column, jewel.row};
    velocity_ = jewel.velocity;
    jewel_ = &jewel;
    copy_ = &copy;
    jewel.TeleporterFakeJewel = this;
    copy.moving = true;
    // Pieces that come after it keep their distance to the copy.
    MoveDesData::Instance().SetJewelMoveCover(cell_.x, cell_.y, &copy);
}

void Kw_DropMove::AdvanceToNextCell() {
    if (destination_) return;
    const GravityInfo* link = KwMapData::Instance().GetGravityInfo(cell_.x, cell_.y);
    const KwVector2Int next = cell_ + ChainItemInfo::GetNextOffset(link ? link->dir : GameEnum::eleDir::down);
    destination_ = next;
    if (Kw_Jewel* copy = copy_.get())
        copy->moveDir = ChainItemInfo::GetMoveDir(cell_.x, cell_.y, next.x, next.y);
}

void Kw_DropMove::UpdateVelocity(float velocity) {
    velocity_ = velocity;
    if (Kw_Jewel* copy = copy_.get()) copy->velocity = velocity;
}

void Kw_DropMove::onUpdate() {
    const Kw_Jewel* jewel = jewel_.get();
    // The piece has arrived or was cleared.
    if (!jewel || jewel->IsDestroyed || jewel->TeleporterFakeJewel.get() != this) {
        AdvanceToNextCell();
        jewel_ = nullptr;
        if (velocity_ == 0) UpdateVelocity(EleMoveParams().drop_speed.y);
    }
    if (!destination_) return;

    const KwVector2Int step = *destination_ - cell_;
    const float way = -velocity_ * frameTime;
    Vec3 position = object().position();
    position.x += float(step.x) * way;
    position.y += float(step.y) * way;
    object().setPosition(position);
    const float left = float(step.x) * (float(destination_->x) - position.x) +
                       float(step.y) * (float(destination_->y) - position.y);
    if (left <= 0) destroy(&object());
}

void Kw_DropMove::onDestroy() {
    MoveDesData& map = MoveDesData::Instance();
    if (Kw_Jewel* held = map.GetJewelMoveCover(cell_.x, cell_.y); !held || held->isFakeJewel)
        map.SetJewelMoveCover(cell_.x, cell_.y, nullptr);
}

}  // namespace engine
