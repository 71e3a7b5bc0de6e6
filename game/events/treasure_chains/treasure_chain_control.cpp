#include "game/events/treasure_chains/treasure_chain_control.h"

#include "engine/core/gift_packs.h"
#include "engine/core/play_sound.h"
#include "game/live/event_period.h"
#include "game/live/switch_runtime_man.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/time_text.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(TreasureChainControl) {
    using C = TreasureChainControl;
    c.field("event", &C::event_).field("step", &C::step_);
    c.field("places", &C::places_).field("steps", &C::steps_).field("emptyTip", &C::emptyTip_);
    c.field("time", &C::time_).field("TimeText", &C::TimeText_);
}

void TreasureChainControl::onStart() {
    chain_ = &TreasureChain::of(event_);
    chain_->seenId = chain_->curId;
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    showAll();
    start(countDown());
}

void TreasureChainControl::showAll() {
    for (const Ref<TreasureStepControl>& step : shown_) destroy(&step->object());
    shown_.clear();
    while (addNext()) {
    }
    if (!shown_.empty()) shown_.front()->SetLock(false);
    if (emptyTip_) emptyTip_->setActive(shown_.empty());
}

bool TreasureChainControl::addNext() {
    const TreasureInfo* next =
        shown_.empty() ? chain_->current() : chain_->next(shown_.back()->step().id + 1);
    const Object* place = places_->child(int(shown_.size()));
    if (!next || !place) return false;
    Object* made = clone(step_, steps_.get());
    made->setLocalPosition(place->localPosition());
    shown_.push_back(made->get<TreasureStepControl>());
    shown_.back()->Init(*next, *chain_);
    return true;
}

bool TreasureChainControl::showTaken(const TreasureInfo& step) {
    if (moving_ || shown_.empty() || &shown_.front()->step() != &step) return false;
    moving_ = true;
    start(takeFirst());
    return true;
}

Sequence TreasureChainControl::takeFirst() {
    const Ref<TreasureStepControl> taken = shown_.front();
    shown_.erase(shown_.begin());
    engine::playSound("openGift");
    taken->hideButton();
    co_await start(flyOut(taken));
    co_await scaleTo(taken->object(), 0.0f, 0.25f);
    destroy(&taken->object());
    for (size_t i = 0; i < shown_.size(); ++i) {
        moveLocalTo(shown_[i]->object(), places_->child(int(i))->localPosition(), 0.25f).ease(Ease::outQuad);
        co_await seconds(0.05);
    }
    co_await seconds(0.2);
    moving_ = false;
    // The chain may have gone on meanwhile, by an order that arrived late.
    if (shown_.empty() || &shown_.front()->step() != chain_->current()) {
        showAll();
    } else {
        shown_.front()->SetLock(false);
        addNext();
    }
}

// Each good by itself, also those of a pack, which stand in two columns.
Sequence TreasureChainControl::flyOut(Ref<TreasureStepControl> taken) {
    for (int i = 0; const engine::GameItemConf& good : taken->step().awardList) {
        Object& picture = *taken->goodAt(i++);
        const Vec3 from = picture.position();
        picture.setLocalScale({});  // the others keep their places
        for (int place = 0; const engine::GameItemConf& item : engine::GiftPacks::Instance().open({good})) {
            Object* flying = clone(Template("UI/Events/treasureGood"), &object());
            flying->setPosition(from);
            const Vec3 aside{place % 2 == 0 ? 80.0f : -80.0f, -50.0f * float(place / 2), 0};
            if (good.IsGiftPack()) flying->setLocalPosition(flying->localPosition() + aside);
            ++place;
            flying->get<ItemIconControl>()->SetInfo(item);
            co_await seconds(0.2);
        }
    }
}

Sequence TreasureChainControl::countDown() {
    for (;;) {
        const int left = SwitchRuntimeMan::Instance().GetActivityCloseTime(chain_->kind.event);
        time_->setActive(left != EventPeriod::noEnd);
        TimeText_->setText(ChangeTimeToString(left));
        co_await seconds(1);
    }
}

}  // namespace game
