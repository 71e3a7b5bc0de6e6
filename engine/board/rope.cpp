#include "engine/board/rope.h"

#include "engine/board/level_config.h"
#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "platform/base/clock.h"
#include "platform/base/random.h"
#include "platform/motion/state_machine.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(Rope) {
    c.field("livesGo", &Rope::livesGo);
    c.field("LeftEnd", &Rope::LeftEnd);
    c.field("RightEnd", &Rope::RightEnd);
    c.field("hitInterval", &Rope::hitInterval);
}

void Rope::Init(bool isHorizontal, int column, int row, int hitLives, int canBeHit) {
    IsHorizontal = isHorizontal;
    Column = column, Row = row;
    waitForDestroy = false;
    canBeHit_ = canBeHit == 1;
    hitLives_ = hitLives + 1;
    UpdateLives();
}

void Rope::Lay(std::shared_ptr<N_ItemConfig> item, KwVector2Int cell, const N_LevelConfig& level) {
    itemConfig = std::move(item);
    const bool horizontal = itemConfig->dataType == GameEnum::itemDataType::ropeHorizontal;
    object().setPosition({float(cell.x), float(cell.y)});
    if (!horizontal) object().setLocalRotation(-90);
    Init(horizontal, cell.x, cell.y, itemConfig->lev, itemConfig->externdValue);

    const auto across = [&](int dx, int dy) {
        return level.CheckItemInGird(GameEnum::itemDataType::ropeHorizontal, cell.x + dx, cell.y + dy);
    };
    const auto upright = [&](int dx, int dy) {
        return level.CheckItemInGird(GameEnum::itemDataType::ropeVertical, cell.x + dx, cell.y + dy);
    };
    if (horizontal)
        SetHorizontalEnd({across(-1, 0), upright(-1, 1), upright(-1, 0)},
                         {across(1, 0), upright(0, 1), upright(0, 0)});
    else
        SetVerticalEnd({upright(0, 1), across(0, 0), across(1, 0)},
                       {upright(0, -1), across(0, -1), across(1, -1)});
}

void Rope::UpdateLives() {
    if (hitLives_ < 1 || hitLives_ > int(livesGo.size())) return;
    for (int i = 0; i < int(livesGo.size()); ++i)
        if (livesGo[size_t(i)]) livesGo[size_t(i)]->setActive(i == hitLives_ - 1);
    const Ref<Object>& shown = livesGo[size_t(hitLives_) - 1];
    animator_ = shown ? shown->get<StateMachine>() : nullptr;
}

void Rope::OnHit(bool mortalStrike) {
    const double now = gameClock().now();
    if (!inView || !canBeHit_ || !reached(now, openToHits_)) return;
    openToHits_ = now + hitInterval;
    CreateBreakEffect();
    playSound("RopeHitSound", SoundWay::solo);
    if (hitLives_ > 1 && !mortalStrike) {
        --hitLives_;
        UpdateLives();
        return;
    }
    hitLives_ = 1;
    waitForDestroy = true;
    EventSystem::Instance().PushEvent("EVENT_REMOVE_ROPE", this, Column, Row, IsHorizontal);
    object().setActive(false);
}

void Rope::CreateBreakEffect() const {
    const Vec3 at = object().position() + (IsHorizontal ? Vec3{0, 0.5f} : Vec3{0.5f, 0});
    cloneAt(Template(IsHorizontal ? "game/level/effect/Rope_Break" : "game/level/effect/Rope_Break2"), at);
}

// An end is hidden where another rope goes on from it. Ropes that can't be cut keep the knot where others
// only turn.
void Rope::setEnds(Meeting first, Meeting second) {
    const float depth = canBeHit_ ? float(Random::shared().range(0, 100)) : 0;
    const auto show = [&](Object* end, Meeting meeting) {
        if (!end) return;
        const bool hidden = canBeHit_ ? meeting.any() : meeting.straight && !meeting.up && !meeting.down;
        end->setActive(!hidden);
        if (!hidden && canBeHit_) {
            const Vec3 at = end->position();
            end->setPosition({at.x, at.y, depth});
        }
    };
    show(LeftEnd.get(), first);
    show(RightEnd.get(), second);
}

void Rope::swing(std::string_view trigger) {
    if (animator_) animator_->setTrigger(trigger);
    playSound("RopeSwipSound", SoundWay::solo);
}

void Rope::SetStateData(const SavedState& state) {
    if (!state.has("Hit")) return;
    hitLives_ = state.getInt("Hit", hitLives_);
    UpdateLives();
}

}  // namespace engine
