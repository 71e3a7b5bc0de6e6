#include "game/merge/drag_item.h"

#include "game/merge/merge_game.h"
#include "game/merge/merge_messages.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(DragItem) {
    using C = DragItem;
    c.field("icon", &C::icon_).field("cover", &C::cover_).field("lock", &C::lock_);
    c.field("glow", &C::glow_).field("appearEffect", &C::appearEffect_);
    c.field("mergeEffect", &C::mergeEffect_).field("boxBreakEffect", &C::boxBreakEffect_);
    c.field("bubble", &C::bubble_).field("burstEffect", &C::burstEffect_);
}

namespace {

void playAnew(Object& effect) {
    effect.setActive(false);
    effect.setActive(true);
}

}  // namespace

void DragItem::onCreate() {
    game::onShowItem.add(*this, &DragItem::uncover);
    game::onBubbleUnlock.add(*this, &DragItem::burstBubble);
    onMergeHold.add(*this, &DragItem::glowFor);
    onMergeMayDrag.add(*this, &DragItem::setCanDrag);
}

DragItem* DragItem::on(int cell, const Object& things) {
    for (const Object* thing : things.children())
        if (DragItem* item = thing->get<DragItem>(); item && item->cell_ == cell) return item;
    return nullptr;
}

void DragItem::init(int cell, const MergeCell& content) {
    cell_ = cell;
    content_ = content;
    object().setLocalPosition(MergeCellView::placeOf(cell));
    look();
}

void DragItem::look() const {
    icon_->get<Image>()->picture = Picture(MergeTable::shared()[content_.kind].picture);
    icon_->setActive(!content_.covered);
    cover_->setActive(content_.covered);
    lock_->setActive(content_.locked && !content_.covered);
    bubble_->setActive(content_.bubble);
}

// --- flights ---

void DragItem::moveTo(int cell) {
    cell_ = cell;
    stopTweens(object());  // it may have been on its way
    scaleTo(object(), 1, 0.12f).ease(Ease::outBack);
    moveLocalTo(object(), MergeCellView::placeOf(cell).xy(), 0.1f);
}

void DragItem::flyTo(int cell) {
    constexpr float shortest = 0.18f, perCell = 0.025f, bow = 0.22f;
    cell_ = cell;
    stopTweens(object());
    flying_ = true;
    const Vec3 from = object().position(), to = object().parent()->toWorld(MergeCellView::placeOf(cell));
    const Vec2 way = (to - from).xy();
    const Vec3 bend = from + (to - from) * 0.5f + Vec3{-way.y * bow, way.x * bow, 0};
    const float cells =
        (MergeCellView::placeOf(cell) - object().localPosition()).xy().length() / MergeCellView::size;
    scaleTo(object(), 1, shortest);
    moveAlong(object(), bend, to, shortest + perCell * cells)
        .ease(Ease::outQuad)
        .onEnd([self = Ref<DragItem>(this)] {
            if (self) self->flying_ = false;
        });
}

void DragItem::arriveFrom(Vec3 place, float delay) {
    constexpr float flight = 0.38f, height = 0.9f;
    flying_ = true;
    const Vec3 to = object().position();
    object().setPosition(place);
    object().setLocalScale({0, 0});
    const Vec3 top = place + (to - place) * 0.45f;
    const Vec3 bend{top.x, std::max(place.y, to.y) + height, to.z};
    chain()
        .wait(delay)
        .add(moveAlong(object(), bend, to, flight).ease(Ease::inQuad))
        .with(scaleTo(object(), 1, flight * 0.6f).ease(Ease::outQuad))
        .call([self = Ref<DragItem>(this)] { playAnew(*self->appearEffect_); })
        .add(scaleTo(object(), Vec2{1.18f, 0.82f}, 0.06f))
        .add(scaleTo(object(), 1, 0.18f).ease(Ease::outBack))
        .onEnd([self = Ref<DragItem>(this)] {
            if (!self) return;
            self->flying_ = false;
            onMergeRest.send(self->content_.kind);
        });
}

void DragItem::flyInto(Object& place, float delay, std::function<void()> arrived) {
    constexpr float flight = 0.5f, bow = 1.6f;
    cell_ = noCell;
    stopTweens(object());
    object().setLastChild();
    const Vec3 from = object().position(), to = place.position();
    const Vec3 bend{from.x + (from.x < to.x ? -bow : bow), (from.y + to.y) / 2 + bow, to.z};
    chain()
        .wait(delay)
        .add(scaleTo(object(), 1.25f, 0.12f).ease(Ease::outQuad))
        .add(moveAlong(object(), bend, to, flight).ease(Ease::inQuad))
        .with(scaleTo(object(), 0.4f, flight).ease(Ease::inQuad))
        .call(std::move(arrived))
        .call([self = Ref<DragItem>(this)] { destroy(&self->object()); });
}

// --- changes ---

void DragItem::become(const MergeCell& content) {
    content_ = content;
    show(false);
    stopTweens(*icon_);
    object().setLocalScale({1, 1});
    playAnew(*mergeEffect_);
    lock_->setActive(false);
    chain()
        .add(scaleTo(*icon_, 0.55f, 0.07f).ease(Ease::outCubic))
        .call([self = Ref<DragItem>(this)] { self->look(); })
        .add(scaleTo(*icon_, 1.22f, 0.1f).ease(Ease::outQuad))
        .add(scaleTo(*icon_, 1, 0.16f).ease(Ease::outBack))
        .call([self = Ref<DragItem>(this)] { onMergeRest.send(self->content_.kind); });
}

void DragItem::uncover(int cell, float delay) {
    if (cell != cell_) return;
    content_.covered = false;
    chain().wait(delay).call([self = Ref<DragItem>(this)] {
        if (!self) return;
        self->look();
        playAnew(*self->boxBreakEffect_);
        self->icon_->setLocalScale({0.3f, 0.3f});
        scaleTo(*self->icon_, 1, 0.25f).ease(Ease::outBack);
    });
}

void DragItem::give() {
    playAnew(*mergeEffect_);
    chain().add(scaleTo(*icon_, 0.85f, 0.08f)).add(scaleTo(*icon_, 1, 0.25f).ease(Ease::outBack));
}

void DragItem::burstBubble(int cell) {
    if (cell != cell_) return;
    content_.bubble = false;
    look();
    playAnew(*burstEffect_);
    chain().add(scaleTo(*icon_, 1.25f, 0.1f)).add(scaleTo(*icon_, 1, 0.2f).ease(Ease::outBack));
}

void DragItem::burst() {
    constexpr float time = 0.6f;  // of its drops
    cell_ = noCell;
    object().add<InputBlock>();
    icon_->setActive(false);
    bubble_->setActive(false);
    playAnew(*burstEffect_);
    destroy(&object(), time);
}

void DragItem::leave() {
    constexpr float time = 0.16f;
    cell_ = noCell;
    object().add<InputBlock>();
    scaleTo(object(), 0, time).ease(Ease::inBack);
    destroy(&object(), time);
}

void DragItem::glowFor(int held, Vec2 place) {
    constexpr float reach = 2.1f * MergeCellView::size;
    show(held != noCell && cell_ != noCell && !content_.locked &&
         MergeGame::instance().board().merges(held, cell_) &&
         (object().localPosition().xy() - place).length() <= reach);
}

void DragItem::show(bool glows) {
    if (glow_->active() != glows) glow_->setActive(glows);
}

// --- fingers ---

bool DragItem::onPress(const PointerEvent& event) {
    mayTap_ = event.button == MouseButton::left && !flying_ && !held_;
    if (!mayTap_) return true;
    held_ = this;
    finger_ = event.pointer;
    onMergeSelection.send(cell_);
    dragged_ = false;
    if (!content_.free()) return true;
    object().setLastChild();
    scaleTo(object(), 1.1f, 0.08f);
    onMergeHold.send(cell_, object().localPosition().xy());
    return true;
}

void DragItem::onRelease(const PointerEvent& event) {
    if (finger_ != event.pointer) return;
    letGo();
    if (!dragged_ && content_.free()) scaleTo(object(), 1, 0.14f).ease(Ease::outBack);
}

void DragItem::letGo() {
    finger_.reset();
    if (held_ == this) held_ = nullptr;
    onMergeHold.send(noCell, Vec2());
}

void DragItem::onClick(const PointerEvent&) {
    if (!mayTap_ || dragged_ || flying_) return;
    if (!content_.free()) return refuse();
    if (content_.bubble) return onMergeBubbleClick.send(cell_, object().position());
    if (firstTap_.running()) {
        firstTap_.stop();
        onDoubleClickDragItem.send(cell_);
    } else {
        firstTap_ = start(tapAlone());
    }
}

// What it holds shows while a second tap may still follow. In a lesson, where nothing else is left to do,
// that one may take its time.
Sequence DragItem::tapAlone() {
    constexpr float untilPreview = 0.3f, untilLate = 0.6f;
    co_await seconds(untilPreview);
    if (content_.kind >= MergeDragItemType::PropBox1)
        openMergePropAwardTip.send(content_.kind, object().position());
    co_await seconds(untilLate - untilPreview);
    co_await until([this] { return canDrag_; });
}

void DragItem::refuse() {
    if (isTweening(*icon_) || isTweening(*cover_)) return;
    Object& shown = content_.covered ? *cover_ : *lock_;
    chain().add(turnTo(shown, 7, 0.05f)).add(turnTo(shown, -6, 0.08f)).add(turnTo(shown, 0, 0.06f));
}

bool DragItem::onDragBegin(const PointerEvent& event) {
    if (finger_ != event.pointer || !content_.free() || flying_ || !canDrag_) return false;
    PointerEvent began = event;
    began.position = event.pressPosition;  // it lies under the finger as it did there
    grip_ = object().localPosition().xy() - began.in(*object().parent());
    dragging_ = dragged_ = true;
    firstTap_.stop();
    onMergeSelection.send(noCell);
    onMergeEvent.send(MergeEvent::dragBegan);
    onDrag(event);
    return true;
}

void DragItem::onDrag(const PointerEvent& event) {
    if (!dragging_ || finger_ != event.pointer) return;
    const Vec2 place = event.in(*object().parent()) + grip_;
    object().setLocalPosition({place.x, place.y, 0});
    onMergeHold.send(cell_, place);
}

void DragItem::onDragEnd(const PointerEvent& event) {
    if (!dragging_ || finger_ != event.pointer) return;
    dragging_ = false;
    letGo();
    onMergeDrop.send(cell_, object().localPosition().xy());
}

// Nobody tells it where a drag ends that it was hidden from.
void DragItem::onDisable() {
    flying_ = false;
    if (!finger_) return;
    dragging_ = false;
    letGo();
    object().setLocalPosition(MergeCellView::placeOf(cell_));
    object().setLocalScale({1, 1});
}

}  // namespace game
