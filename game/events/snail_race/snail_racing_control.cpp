#include "game/events/snail_race/snail_racing_control.h"

#include <algorithm>
#include <cmath>

#include "engine/core/play_sound.h"
#include "engine/core/switch_type.h"
#include "game/events/snail_race/snail_floor_control.h"
#include "game/events/snail_race/snail_racing_conf.h"
#include "game/events/snail_race/snail_racing_data.h"
#include "game/events/snail_race/snail_tower.h"
#include "game/live/event_period.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/time_text.h"
#include "platform/base/random.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

using chestState = SnailFloorControl::chestState;

DESCRIBE(SnailRacingControl) {
    using C = SnailRacingControl;
    c.field("scroll", &C::scroll_).field("tower", &C::tower_).field("floors", &C::floors_);
    c.field("snail", &C::snail_).field("bg1Content", &C::bg1Content_).field("bg2Content", &C::bg2Content_);
    c.field("time", &C::time_).field("timeText", &C::timeText_).field("tip", &C::tip_).field("hint", &C::hint_);
}

DESCRIBE(SnailRacingCloudMove) {
    using C = SnailRacingCloudMove;
    c.field("speed", &C::speed_).field("speedrange", &C::speedrange_);
}

void SnailRacingControl::onStart() {
    SnailRacingData& data = SnailRacingData::Instance();
    snailRacingInfo_ = data.CurSnailRacingInfo();
    if (!snailRacingInfo_) return;
    const bool first = !data.wasSeenToday();
    data.seeToday();
    data.autoOpen = false;
    const SnailState now = data.state();
    const SnailState before = std::exchange(data.lastInfoForDlgDisplay, std::nullopt).value_or(now);
    InitFloor(before);
    snail_->SetBalloons(before.balloonCount);
    scroll_->dragBegan.add(*this, &SnailRacingControl::drag);
    scroll_->moved.add(*this, &SnailRacingControl::showAround);
    setStep(float(before.floorIndex));
    setContentY(SnailTower::contentY(*snailRacingInfo_, step_));
    showAround();
    start(first && before == now ? appear() : DisplayChange(before, now));
}

void SnailRacingControl::InitFloor(SnailState shown) {
    const SnailRacingData& data = SnailRacingData::Instance();
    for (const SnailRacingFloorInfo& floor : snailRacingInfo_->floorInfoList) {
        Object& made = *clone(Template("UI/Events/snailFloor"), floors_.get());
        made.setFirstChild();  // each stands on the one below it
        made.rect()->setAnchoredPosition({0, SnailTower::bottomOf(floor.platformIndex)});
        const chestState state = shown.floorIndex < floor.maxCount      ? chestState::beLock
                                 : data.IsAwardGot(floor.platformIndex) ? chestState::opened
                                                                        : chestState::canOpen;
        snailFloorCtrlArray_.push_back(made.get<SnailFloorControl>());
        snailFloorCtrlArray_.back()->Init(floor, state);
    }
}

void SnailRacingControl::setStep(float step) {
    constexpr float beside = -156;  // the numbers of the steps, and in the end on top of the flower
    const float toTop = std::clamp(float(snailRacingInfo_->maxCount) - step, 0.0f, 1.0f);
    step_ = step;
    snail_->object().rect()->setAnchoredPosition(
        {beside * toTop, SnailTower::snailY(*snailRacingInfo_, step)});
    for (const Ref<SnailFloorControl>& floor : snailFloorCtrlArray_) floor->UpdateFloorIndex(step);
}

// It lags a little behind the snail.
void SnailRacingControl::follow() {
    constexpr float share = 0.1f, falling = 110, climbing = 200;
    const float goal = SnailTower::contentY(*snailRacingInfo_, step_);
    setContentY(std::clamp(std::lerp(contentY(), goal, share), goal - falling, goal + climbing));
}

float SnailRacingControl::contentY() const { return tower_->rect()->anchoredPosition().y; }

void SnailRacingControl::setContentY(float y) {
    const float top = tower_->parent()->rect()->height() - SnailTower::middle;  // high views end there
    tower_->rect()->setAnchoredPosition({0, std::max(y, top)});
}

void SnailRacingControl::showAround() {
    constexpr float nearSpeed = 0.15f, farSpeed = 0.05f, margin = 300;
    const float y = contentY(), height = tower_->parent()->rect()->height();
    bg1Content_->rect()->setAnchoredPosition({0, (y - SnailTower::middle) * nearSpeed});
    bg2Content_->rect()->setAnchoredPosition({0, (y - SnailTower::middle) * farSpeed});
    for (const Ref<SnailFloorControl>& floor : snailFloorCtrlArray_) {
        const LayoutRect& rect = *floor->object().rect();
        const float bottom = y + rect.anchoredPosition().y;
        floor->object().setActive(bottom < height + margin && bottom + rect.height() > -margin);
    }
}

void SnailRacingControl::drag() {
    beDraged_ = true;
    looking_.stop();
    tip_->Hide();
}

Sequence SnailRacingControl::DisplayChange(SnailState before, SnailState now) {
    co_await seconds(0.4);  // until the window stands
    follows_ = true;
    for (const SnailClimb::Act& act : SnailClimb::replay(*snailRacingInfo_, before, now)) {
        if (act.what == SnailClimb::Act::balloons) {
            co_await start(changeBalloons(act.to));
        } else if (act.what == SnailClimb::Act::move) {
            co_await start(float(act.to) > step_ ? climb(act.to) : fall(act.to));
        } else {
            snailFloorCtrlArray_[size_t(act.to)]->UpdateChest(chestState::canOpen);
            engine::playSound("chestJump");
            co_await seconds(0.3);
        }
    }
    snail_->canBeClick = true;
}

// One after the other.
Sequence SnailRacingControl::changeBalloons(int count) {
    while (snail_->balloons() != count) {
        const bool bursts = snail_->balloons() > count;
        snail_->SetBalloons(snail_->balloons() + (bursts ? -1 : 1));
        co_await seconds(bursts ? 0.5 : 0.16);
    }
}

Sequence SnailRacingControl::climb(int to) {
    const float time = std::min(0.6f + 0.4f * (float(to) - step_), 3.0f);
    snail_->Play("Move");
    engine::playSound("SnailClimbSound");
    co_await change(*this, &SnailRacingControl::step, &SnailRacingControl::setStep, float(to), time)
        .ease(Ease::inOutCubic);
    snail_->Rest();
}

// For a moment it hangs in the air.
Sequence SnailRacingControl::fall(int to) {
    const float time = std::min(0.5f * std::sqrt(step_ - float(to)), 1.4f);
    snail_->Play("Fear");
    co_await seconds(0.6);
    snail_->Play("Fall");
    engine::playSound("SnailFallSound");
    co_await change(*this, &SnailRacingControl::step, &SnailRacingControl::setStep, float(to), time)
        .ease(Ease::inQuad);
    snail_->Play("Land");
    engine::playSound("SnailLandSound");
    co_await seconds(0.7);
}

Sequence SnailRacingControl::appear() {
    const auto lookAt = [this](float y, float time) {
        looking_ = change(*this, &SnailRacingControl::contentY, &SnailRacingControl::setContentY, y, time)
                       .ease(Ease::inOutCubic);
        return looking_;
    };
    const float here = contentY();
    snail_->canBeClick = true;
    co_await seconds(1);
    if (!beDraged_)
        co_await lookAt(SnailTower::contentY(*snailRacingInfo_, float(snailRacingInfo_->maxCount)), 3);
    if (beDraged_) co_return;
    snailFloorCtrlArray_.back()->ShowAwards();
    co_await seconds(2);
    if (beDraged_) co_return;
    tip_->Hide();
    co_await lookAt(here, 1.5f);
}

void SnailRacingControl::ShowTips(const Object& chest, const SnailRacingFloorInfo& floor) {
    tip_->ShowShortly(floor.awardList, chest.toWorld({0, chest.rect()->height() / 2, 0}));
}

void SnailRacingControl::onUpdate() {
    if (follows_ && !beDraged_) follow();
    const int left =
        SwitchRuntimeMan::Instance().GetActivityCloseTime(engine::GameEnum::switchType::snailRacing);
    if (std::exchange(lastTime_, left) == left) return;
    time_->setActive(left != EventPeriod::noEnd);
    timeText_->setText(ChangeTimeToString(left));
    hint_->setActive(left != EventPeriod::over);
}

void SnailRacingCloudMove::onStart() {
    const float room = object().parent()->rect()->width() / 2 + object().rect()->width() / 2;
    speed_ += Random::shared().range(-speedrange_, speedrange_);
    object().rect()->setAnchoredPosition(
        {Random::shared().range(-room, room), object().rect()->anchoredPosition().y});
}

void SnailRacingCloudMove::onUpdate() {
    const float room = object().parent()->rect()->width() / 2 + object().rect()->width() / 2;
    Vec2 at = object().rect()->anchoredPosition();
    at.x += speed_ * frameTime;
    if (std::abs(at.x) >= room) at.x = at.x > 0 ? -room + 1 : room - 1;
    object().rect()->setAnchoredPosition(at);
}

}  // namespace game
