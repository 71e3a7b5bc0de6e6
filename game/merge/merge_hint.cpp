#include "game/merge/merge_hint.h"

#include <algorithm>

#include "game/merge/merge_panel.h"
#include "platform/drawing/canvas.h"
#include "platform/scene/world.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(MergeHint) {
    using C = MergeHint;
    c.field("layer", &C::layer_).field("front", &C::front_).field("message", &C::message_);
    c.field("text", &C::text_).field("next", &C::next_).field("finger", &C::finger_);
    c.operation("OnHintToNext", &C::OnHintToNext).operation("OnSkipBtnClick", &C::OnSkipBtnClick);
}

namespace {

using enum MergeDragItemType;

enum class Lifts { nothing, bar, box, firstPair, coins, paying, last };
enum class Finger { none, drags, taps };

int storedStep() { return MergeGame::Instance().MergeHintCount; }

}  // namespace

// The numbers are stored. A step without a text only waits.
struct MergeHint::Step {
    int number;
    std::string_view text;
    Lifts lifts;
    Finger finger;
    Event ends;
    int then;
    float pause;  // before the next one shows
};
const MergeHint::Step MergeHint::steps_[] = {
    {1, "IDS_TWO_MERGE_3", Lifts::bar, Finger::none, Event::next, 2, 0},
    {2, "IDS_TWO_MERGE_4", Lifts::box, Finger::taps, Event::boxOpened, 3, 0.9f},
    {3, "IDS_TWO_MERGE_5", Lifts::firstPair, Finger::drags, Event::dragBegan, 4, 0},
    {4, "", Lifts::nothing, Finger::none, Event::gradeShown, 4, 0},  // showLastGift() goes on
    {5, "", Lifts::nothing, Finger::none, Event::coinArrived, 55, 0},
    {55, "IDS_TWO_MERGE_6", Lifts::coins, Finger::drags, Event::dragBegan, 56, 0},
    {56, "", Lifts::nothing, Finger::none, Event::pairMade, 6, 0.5f},
    {6, "IDS_TWO_MERGE_7", Lifts::paying, Finger::taps, Event::collected, 7, -1},
    {7, "IDS_TWO_MERGE_8", Lifts::last, Finger::none, Event::next, 8, 0},
    {8, "IDS_TWO_MERGE_9", Lifts::last, Finger::taps, Event::lastTapped, 8, -1},
};

const MergeHint::Step* MergeHint::step() const {
    const auto found = std::ranges::find(steps_, storedStep(), &Step::number);
    return found == std::end(steps_) ? nullptr : &*found;
}

void MergeHint::begin(MergePanel& panel) {
    panel_ = &panel;
    MergeGame& merge = MergeGame::Instance();
    if (storedStep() == 0) merge.MergeHintCount = 1;
    if (storedStep() != 1) return void(start(openLater(0.5f)));
    if (!merge.FirstEntry)
        chain().wait(0.5f).call([self = Ref<MergePanel>(&panel)] {
            if (self) self->OnClickHintBtn();
        });
}

void MergeHint::report(Event event) {
    if (event == Event::helpClosed && storedStep() == 1) return open();
    if (event == Event::lastGiftClosed && storedStep() != 8) {
        MergeGame::Instance().MergeHintCount = 7;
        return open();
    }
    const Step* now = step();
    if (!now || event != now->ends || (event == Event::next && !layer_->active())) return;
    close();
    MergeGame::Instance().MergeHintCount = now->then;
    if (event == Event::gradeShown)
        start(showLastGift());
    else if (now->pause >= 0)
        start(openLater(now->pause));
}

void MergeHint::made(MergeDragItemType kind) {
    if (kind == Gold2 || kind == Star2 || kind == PropBox2) report(Event::pairMade);
}

void MergeHint::arrives(MergeDragItemType kind, float delay) {
    if (kind == Gold1)
        chain().wait(delay).call([self = Ref<MergeHint>(this)] {
            if (self) self->report(Event::coinArrived);
        });
}

// What the finger taps stays where it is.
bool MergeHint::allowsDrag() const {
    return !layer_->active() || (step() && step()->finger == Finger::drags);
}

void MergeHint::OnSkipBtnClick() {
    close();
    if (storedStep() < 7) MergeGame::Instance().MergeHintCount = 7;
}

Sequence MergeHint::openLater(float delay) {
    co_await seconds(std::max(delay, 0.01f));
    open();
}

// The way is long, but worth it.
Sequence MergeHint::showLastGift() {
    co_await seconds(0.5);
    panel_->scrollBar(1, 0.5f);
    co_await seconds(0.5);
    panel_->stages_[12]->ShowAwards();
    co_await seconds(1);
    if (storedStep() == 4) MergeGame::Instance().MergeHintCount = 5;
    co_await seconds(0.8);
    panel_->previewBubble_->Hide();
    panel_->scrollBar(panel_->barPosition(), 0.5f);
}

std::vector<Object*> MergeHint::partsToLift(const Step& step) const {
    const auto equals = [&](int from, int to) -> std::vector<Object*> {
        DragItem *first = panel_->thing(from), *second = panel_->thing(to);
        if (!first || !second || !MergeGame::Instance().board().merges(from, to)) return {};
        return {&first->object(), &second->object()};
    };
    const auto free = [&](std::initializer_list<MergeDragItemType> kinds) -> std::vector<Object*> {
        for (const MergeDragItemType kind : kinds)
            if (DragItem* found = panel_->find(kind)) return {&found->object()};
        return {};
    };
    switch (step.lifts) {
        case Lifts::nothing:
            return {};
        case Lifts::bar:
            return {panel_->scrollRect_->object().parent()};
        case Lifts::box:
            return {&panel_->BoxBtn_->object()};
        case Lifts::firstPair:
            return equals(43, 44);
        case Lifts::coins:
            if (const DragItem* coin = panel_->find(Gold1))
                for (int cell = MergeBoard::cellCount - 1; cell >= 0; --cell)
                    if (auto pair = equals(cell, coin->cell()); !pair.empty()) return pair;
            return {};
        case Lifts::paying:
            return free({Gold2, Star2, PropBox2});
        case Lifts::last:
            if (MergeGame::Instance().board().taps < 6) return {};
            return free({Drag12});
    }
    return {};
}

void MergeHint::open() {
    const Step* now = step();
    close();
    if (!now || now->text.empty()) return;
    const std::vector<Object*> parts = partsToLift(*now);
    if (parts.empty() || !parts[0]->activeInTree()) return;  // the player has been quicker
    layer_->setActive(true);
    const int order = Canvas::rootOf(object())->order;
    for (const auto& [part, above] : {std::pair(layer_.get(), 2), std::pair(front_.get(), 4)}) {
        Canvas& canvas = *part->get<Canvas>();
        canvas.layer = SortingLayer::UILayer;
        canvas.order = order + above;
    }
    for (Object* part : parts) lift(*part);
    text_->setText(now->text);
    next_->setActive(now->ends == Event::next);
    // Beside what it speaks of.
    constexpr float belowBar = -590, overBox = 640, overButtons = 230, withButton = 60;
    const float height = object().rect()->height();
    const float place = now->lifts == Lifts::bar ? height / 2 + belowBar
                        : now->lifts == Lifts::box
                            ? overBox - height / 2
                            : overButtons - height / 2 + (next_->active() ? withButton : 0);
    message_->setLocalPosition({0, place, 0});
    point(*now, parts);
}

void MergeHint::lift(Object& part) {
    Canvas& canvas = part.add<Canvas>();
    canvas.overrideSorting = true;
    canvas.layer = SortingLayer::UILayer;
    canvas.order = layer_->get<Canvas>()->order + 1;
    lifted_.push_back(&part);
}

void MergeHint::point(const Step& step, const std::vector<Object*>& parts) {
    finger_->setActive(step.finger != Finger::none);
    if (step.finger == Finger::none) return;
    finger_->setPosition(parts[0]->position());
    finger_->setLocalScale({1, 1});
    if (step.finger == Finger::drags)
        pointing_ = chain()
                        .wait(0.25f)
                        .add(scaleTo(*finger_, 0.88f, 0.12f))
                        .add(moveTo(*finger_, parts[1]->position(), 0.8f).ease(Ease::inOutQuad))
                        .add(scaleTo(*finger_, 1, 0.12f))
                        .wait(0.25f)
                        .add(moveTo(*finger_, parts[0]->position(), 0.01f))
                        .loop();
    else
        pointing_ = chain()
                        .add(scaleTo(*finger_, 0.82f, 0.1f))
                        .add(scaleTo(*finger_, 1, 0.1f))
                        .add(scaleTo(*finger_, 0.82f, 0.1f))
                        .add(scaleTo(*finger_, 1, 0.1f))
                        .wait(0.6f)
                        .loop();
}

void MergeHint::close() {
    pointing_.stop();
    for (const Ref<Object>& part : lifted_)
        if (Canvas* canvas = part ? part->get<Canvas>() : nullptr) destroy(canvas);
    lifted_.clear();
    layer_->setActive(false);
}

}  // namespace game
