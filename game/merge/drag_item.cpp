#include "game/merge/drag_item.h"

#include "game/merge/merge_panel.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(DragItem) {
    using C = DragItem;
    c.field("icon", &C::icon_).field("HideGame", &C::HideGame_).field("LockGame", &C::LockGame_);
    c.field("PropLight2", &C::PropLight2_).field("appearEffect", &C::appearEffect_);
    c.field("mergeEffect", &C::mergeEffect_).field("boxBreakEffect", &C::boxBreakEffect_);
}

namespace {

void playAnew(Object& effect) {
    effect.setActive(false);
    effect.setActive(true);
}

}  // namespace

MergePanel& DragItem::panel() const { return *object().getInParents<MergePanel>(); }

void DragItem::Init(int cell, const MergeCell& content) {
    cell_ = cell;
    content_ = content;
    object().setLocalPosition(MergePanel::placeOf(cell));
    look();
}

void DragItem::look() const {
    icon_->get<Image>()->picture = Picture(MergeTable::shared()[content_.kind].picture);
    icon_->setActive(!content_.covered);
    HideGame_->setActive(content_.covered);
    LockGame_->setActive(content_.locked && !content_.covered);
}

// --- flights ---

void DragItem::moveTo(int cell) {
    cell_ = cell;
    stopTweens(object());  // it may have been on its way
    scaleTo(object(), 1, 0.12f).ease(Ease::outBack);
    moveLocalTo(object(), MergePanel::placeOf(cell).xy(), 0.1f);
}

void DragItem::flyTo(int cell) {
    constexpr float shortest = 0.18f, perCell = 0.025f, bow = 0.22f;
    cell_ = cell;
    stopTweens(object());
    flying_ = true;
    const Vec3 from = object().position(), to = object().parent()->toWorld(MergePanel::placeOf(cell));
    const Vec2 way = (to - from).xy();
    const Vec3 bend = from + (to - from) * 0.5f + Vec3{-way.y * bow, way.x * bow, 0};
    const float cells =
        (MergePanel::placeOf(cell) - object().localPosition()).xy().length() / MergePanel::cellSize;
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
            if (self) self->flying_ = false;
        });
}

// --- changes ---

void DragItem::become(const MergeCell& content) {
    content_ = content;
    Show(false);
    stopTweens(*icon_);
    object().setLocalScale({1, 1});
    playAnew(*mergeEffect_);
    LockGame_->setActive(false);
    chain()
        .add(scaleTo(*icon_, 0.55f, 0.07f).ease(Ease::outCubic))
        .call([self = Ref<DragItem>(this)] { self->look(); })
        .add(scaleTo(*icon_, 1.22f, 0.1f).ease(Ease::outQuad))
        .add(scaleTo(*icon_, 1, 0.16f).ease(Ease::outBack));
}

void DragItem::uncover(float delay) {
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

void DragItem::leave() {
    constexpr float time = 0.16f;
    object().add<InputBlock>();
    scaleTo(object(), 0, time).ease(Ease::inBack);
    destroy(&object(), time);
}

void DragItem::Show(bool glows) {
    if (PropLight2_->active() != glows) PropLight2_->setActive(glows);
}

// --- fingers ---

bool DragItem::onPress(const PointerEvent& event) {
    mayTap_ = event.button == MouseButton::left && !flying_ && panel().hold(*this);
    if (!mayTap_) return true;
    finger_ = event.pointer;
    dragged_ = false;
    if (!content_.free()) return true;
    object().setLastChild();
    scaleTo(object(), 1.1f, 0.08f);
    panel().glowFor(*this);
    return true;
}

void DragItem::onRelease(const PointerEvent& event) {
    if (finger_ != event.pointer) return;
    letGo();
    if (!dragged_ && content_.free()) scaleTo(object(), 1, 0.14f).ease(Ease::outBack);
}

void DragItem::letGo() {
    finger_.reset();
    panel().letGo(*this);
}

void DragItem::onClick(const PointerEvent&) {
    if (!mayTap_ || dragged_ || flying_) return;
    if (!content_.free()) return refuse();
    if (firstTap_.running()) {
        firstTap_.stop();
        panel().use(*this);
    } else {
        firstTap_ = start(tapAlone());
    }
}

Sequence DragItem::tapAlone() {
    co_await seconds(0.3);
    if (content_.kind >= MergeDragItemType::PropBox1) panel().preview(content_.kind, object());
}

void DragItem::refuse() {
    if (isTweening(*icon_) || isTweening(*HideGame_)) return;
    Object& shown = content_.covered ? *HideGame_ : *LockGame_;
    chain().add(turnTo(shown, 7, 0.05f)).add(turnTo(shown, -6, 0.08f)).add(turnTo(shown, 0, 0.06f));
}

bool DragItem::onDragBegin(const PointerEvent& event) {
    if (finger_ != event.pointer || !content_.free() || flying_ || !panel().mayDrag()) return false;
    PointerEvent began = event;
    began.position = event.pressPosition;  // it lies under the finger as it did there
    grip_ = object().localPosition().xy() - began.in(*object().parent());
    dragging_ = dragged_ = true;
    firstTap_.stop();
    panel().dragBegan(*this);
    onDrag(event);
    return true;
}

void DragItem::onDrag(const PointerEvent& event) {
    if (!dragging_ || finger_ != event.pointer) return;
    const Vec2 place = event.in(*object().parent()) + grip_;
    object().setLocalPosition({place.x, place.y, 0});
    panel().glowFor(*this);
}

void DragItem::onDragEnd(const PointerEvent& event) {
    if (!dragging_ || finger_ != event.pointer) return;
    dragging_ = false;
    letGo();
    panel().drop(*this);
}

// Nobody tells it where a drag ends that it was hidden from.
void DragItem::onDisable() {
    flying_ = false;
    if (!finger_) return;
    dragging_ = false;
    finger_.reset();
    object().setLocalPosition(MergePanel::placeOf(cell_));
    object().setLocalScale({1, 1});
}

}  // namespace game
