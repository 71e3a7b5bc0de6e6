// How what happened on the board of the merge game looks. All of it has happened already: whatever is cut
// short here is as it should be when the window opens again.
#include "engine/core/engine_asset_manager.h"
#include "engine/core/output_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "game/home/gift_control.h"
#include "game/home/open_map.h"
#include "game/merge/merge_panel.h"
#include "game/ui/heads/head_tips_control.h"
#include "game/ui/vibration.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

using What = MergeStep::What;
using engine::GameEnum::OutputType;
using engine::GameEnum::propsType;

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }
MessageCenter& center() { return MessageCenter::Instance(); }

const std::vector<engine::GameItemConf>& goodsOf(MergeDragItemType kind) {
    return MergeTable::shared()[kind].goods;
}

void showGift(const std::vector<engine::GameItemConf>& goods, std::function<void()> closed = {}) {
    GiftControl::Give(
        {.goods = goods, .source = OutputType::merge, .donotUpdateItem = true, .closed = std::move(closed)});
}

}  // namespace

void MergePanel::play(const MergeSteps& steps) {
    constexpr float afterMerge = 0.18f, between = 0.07f;
    float delay = !steps.empty() && steps[0].what == What::merged ? afterMerge : 0;
    bool firstOfGrade = false;
    std::vector<Ref<DragItem>> left;  // at the end
    for (const MergeStep& step : steps) {
        switch (step.what) {
            case What::home:
            case What::moved:
            case What::swapped:
                showMove(step);
                break;
            case What::merged:
                showMerge(step);
                break;
            case What::newGrade:
                firstOfGrade = true;
                start(OpenMergeNewUnLock(int(step.kind), things_[size_t(step.to)]->object().position(),
                                         goodsOf(step.kind)));
                break;
            case What::placed:
            case What::bagged:
                showPlaced(step, delay);
                delay += between;
                break;
            case What::uncovered:
                center().SendMessage(OnShowItem, step.to, delay);
                break;
            case What::paid:  // the gift of a grade follows its flight
                if (!firstOfGrade) showPaid(step);
                break;
            case What::gone:
            case What::burst:
                showGone(step);
                break;
            case What::noRoom:
                say("IDS_TWO_MERGE_10");
                break;
            case What::gathered:  // what was in the bag nobody sees
                if (step.to >= 0) left.push_back(std::exchange(things_[size_t(step.to)], nullptr));
                break;
            case What::finished:
                start(showEnd(std::move(left)));
                break;
        }
    }
    RefreshPanel();
}

void MergePanel::showMove(const MergeStep& step) {
    Ref<DragItem>& from = things_[size_t(step.from)];
    if (step.what == What::home)
        return step.from == step.to ? from->moveTo(step.from) : from->flyTo(step.from);
    Ref<DragItem>& to = things_[size_t(step.to)];
    from->moveTo(step.to);
    if (to) to->flyTo(step.from);
    std::swap(from, to);
    center().SendMessage(OnMergeChequerSelection, step.to);
}

void MergePanel::showPaid(const MergeStep& step) {
    if (step.kind == MergeDragItemType::PropBox3 || step.kind == MergeDragItemType::PropBox4)
        showGift(goodsOf(step.kind));
    else
        MergeGetDoubleClickAward(goodsOf(step.kind), sourceOf(step.to));
}

void MergePanel::showGone(const MergeStep& step) {
    const Ref<DragItem> thing = std::exchange(things_[size_t(step.to)], nullptr);
    if (step.what == What::burst) {
        MergeGetDoubleClickAward({{int(propsType::gold), MergeTable::shared().bubblePays}},
                                 sourceOf(step.to));
        return thing->burst();
    }
    if (step.kind == MergeDragItemType::Drag12) growTree(thing->object().position());
    thing->leave();
}

void MergePanel::showMerge(const MergeStep& step) {
    Ref<DragItem>&from = things_[size_t(step.from)], &to = things_[size_t(step.to)];
    from->leave();
    from = nullptr;
    to->object().setLastChild();
    to->become(MergeGame::Instance().board().cells[size_t(step.to)]);
    center().SendMessage(OnMergeChequerSelection, step.to);
    engine::playSound("Merge2To1");
    PhoneVibrate::LightVibrate(1);
}

Vec3 MergePanel::sourceOf(int from) const {
    if (from == MergeStep::box) return BoxBtn_->object().position();
    if (from == MergeStep::bag) return CabinetBtn_->object().position();
    return itemRoot_->toWorld(ChequerItem::placeOf(from));
}

void MergePanel::showPlaced(const MergeStep& step, float delay) {
    const Vec3 from = sourceOf(step.from);
    if (step.what == What::bagged) {
        start(flyToBag(from, delay));
        return;
    }
    make(step.to)->arriveFrom(from, delay);
    if (step.from == MergeStep::box) center().SendMessage(OnMergeEvent, MergeEvent::boxOpened);
}

Sequence MergePanel::flyToBag(Vec3 from, float delay) {
    co_await seconds(std::max(delay, 0.01f));
    const Ref<Object> trail = clone(Template("UI/Merge/BagTrail"), Root_.get());
    trail->setPosition(from);
    const Vec3 to = CabinetBtn_->object().position();
    co_await moveAlong(*trail, Vec3{from.x, to.y, from.z}, to, 0.6f).ease(Ease::inQuad);
    destroy(trail.get(), 0.1f);
    if (ClipPlayer* bag = CabinetBtn_->object().get<ClipPlayer>()) bag->play("Take");
}

// It flies up to its place on the bar, and then the player sees what it brings.
Sequence MergePanel::OpenMergeNewUnLock(int grade, Vec3 from, std::vector<engine::GameItemConf> gift) {
    constexpr float shown = 0.45f, flight = 0.5f;
    scrollBar(barPosition(), 0.3f);
    const Ref<Object> flying = clone(NewFlyItem_.get(), Root_.get());
    flying->child("Icon")->get<Image>()->picture =
        Picture(MergeTable::shared()[MergeDragItemType(grade)].picture);
    flying->setPosition(from);
    flying->setActive(true);
    co_await seconds(shown);
    center().SendMessage(OnSetSliderValue, grade - 1);
    const Vec3 to = stages_[size_t(grade)]->icon().position();
    moveAlong(*flying, Vec3{from.x, (from.y + to.y) / 2, 0}, to, flight).ease(Ease::inQuad);
    co_await scaleTo(*flying, 0.55f, flight).ease(Ease::inCirc);
    destroy(flying.get());
    center().SendMessage(OnSetIconActive, grade);
    if (gift.empty()) co_return;
    co_await seconds(0.35);
    showGift(gift, [grade] {
        if (grade == 12) center().SendMessage(OnMergeEvent, MergeEvent::lastGiftClosed);
    });
}

void MergePanel::MergeGetDoubleClickAward(const std::vector<engine::GameItemConf>& goods, Vec3 place) {
    clone(Template("UI/Merge/DoubleClickTip"), Root_.get())->get<PreviewBubble>()->Show(goods, place);
    for (const engine::GameItemConf& good : goods) {
        if (good.props() != propsType::gold) continue;
        engine::playSound("UI_CoinAppear");
        if (!OpenMap::current) continue;
        bus().PushEvent("EVENT_SHOW_GOLD_FLY_EFFECT", place, OpenMap::current->TopsGold->position(), 0,
                        good.num);
    }
}

void MergePanel::say(std::string_view text) {
    if (std::exchange(isLockTipShow_, true)) return;
    Object* tip = clone(engine::EngineAssetManager::Instance().GetPrefab("itemOutputTip"), Root_.get());
    tip->get<HeadTipsControl>()->SetTips(text, [self = Ref<MergePanel>(this)] {
        if (self) self->isLockTipShow_ = false;
    });
}

}  // namespace game
