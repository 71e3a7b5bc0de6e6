#include "game/events/collect_missions/collect_mission_dlg_control.h"

#include "game/home/gift_control.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(CollectMissionWay) {
    using C = CollectMissionWay;
    c.field("mission", &C::mission).field("missionProgressSlider", &C::missionProgressSlider_);
    c.field("itemCounttext", &C::itemCounttext_).field("prize", &C::prize_);
    c.field("awardItemIconCtrl", &C::awardItemIconCtrl_).field("awardChestIcon", &C::awardChestIcon_);
}

DESCRIBE(CollectMissionDlgControl) {
    using C = CollectMissionDlgControl;
    c.field("mission", &C::mission).field("targetIcon", &C::targetIcon_).field("tipText", &C::tipText_);
    c.field("TimeText", &C::TimeText_).field("Bar", &C::Bar_).field("BarText", &C::BarText_);
    c.field("ItemList", &C::ItemList_);
}

DESCRIBE(CollectiMissionAwardItemControl) {
    using C = CollectiMissionAwardItemControl;
    c.field("back", &C::back_).field("numberText", &C::numberText_).field("countText", &C::countText_);
    c.field("goods", &C::goods_).field("tick", &C::tick_).field("lock", &C::lock_);
}

namespace {

CollectMissionData& dataOf(int mission) {
    return CollectMissionData::of(CollectMissionData::switchType(mission));
}

void show(const CollectMissionData& data, CollectMissionData::Progress progress, Slider& bar, Text& text) {
    const int needed = data.stage(progress.level).count;
    bar.setValue(float(progress.count) / float(needed));
    text.setText(concat(progress.count, "/", needed));
}

}  // namespace

void CollectMissionWay::refresh() {
    CollectMissionData::setColor();
    CollectMissionData& data = dataOf(mission);
    if (!data.arriving) data.shown = {data.curLevel, data.itemCountCurLevel};
    if (!filling_.running()) {
        show(data, data.shown, *missionProgressSlider_, *itemCounttext_);
        UpdateCollectionAwardIcon(data.shown);
    }
    if (Object* icon = object().parent()->child("Icon")) icon->get<Image>()->picture = Picture(data.icon());
}

// What the stage brings: a good, or a chest for several.
void CollectMissionWay::UpdateCollectionAwardIcon(CollectMissionData::Progress progress) {
    const MissionLevelInfo& stage = dataOf(mission).stage(progress.level);
    prize_->setActive(progress.count < stage.count);
    if (std::exchange(shownStage_, progress.level) == progress.level) return;
    const bool several = stage.awardList.size() > 1;
    awardChestIcon_->setActive(several);
    awardItemIconCtrl_->object().setActive(!several);
    if (!several) awardItemIconCtrl_->SetInfo(stage.awardList.front());
}

void CollectMissionWay::landed() { filling_ = start(AddGainNum()); }
bool CollectMissionWay::busy() const { return filling_.running(); }

// Stage after stage fills, from what the button showed before the level; the prizes of all come together.
Sequence CollectMissionWay::AddGainNum() {
    constexpr float wholeBar = 0.8f, change = 0.15f;
    CollectMissionData& data = dataOf(mission);
    CollectMissionData::Progress& at = data.shown;
    while (at.level < data.curLevel || at.count < data.itemCountCurLevel) {
        const int needed = data.stage(at.level).count;
        const bool fills = at.level < data.curLevel;
        const int to = fills ? needed : data.itemCountCurLevel.get();
        co_await countTo(object(), at.count, to, wholeBar * float(to - at.count) / float(needed),
                         [this, &data, level = at.level](int count) {
                             show(data, {level, count}, *missionProgressSlider_, *itemCounttext_);
                         });
        at.count = to;
        if (!fills) break;
        co_await scaleTo(*prize_, 0, change);
        at = {at.level + 1, 0};
        UpdateCollectionAwardIcon(at);
        co_await scaleTo(*prize_, 1, change);
    }
    data.arriving = false;
    if (!data.toShow.empty())
        GiftControl::Give({.goods = std::exchange(data.toShow, {}), .donotUpdateItem = true});
}

void CollectMissionDlgControl::onStart() {
    CollectMissionData::setColor();
    const CollectMissionData& data = dataOf(mission);
    targetIcon_->picture = Picture(data.icon());
    tipText_->setText(data.goal(data.stage(data.curLevel).count));
    show(data, {data.curLevel, data.itemCountCurLevel}, *Bar_, *BarText_);
    for (int level = 1; level <= int(data.stages().size()); ++level) addStage(level);
}

void CollectMissionDlgControl::addStage(int level) {
    const CollectMissionData& data = dataOf(mission);
    using Row = CollectiMissionAwardItemControl;
    const bool got = level < data.curLevel || data.Completed();
    clone(Template("UI/Events/MissionStage"), ItemList_.get())
        ->get<Row>()
        ->SetInfo(level, data.stage(level),
                  got                      ? Row::awardGot
                  : level == data.curLevel ? Row::collecting
                                           : Row::beLock);
}

void CollectMissionDlgControl::onUpdate() {
    const int left = SwitchRuntimeMan::Instance().GetActivityCloseTime(dataOf(mission).mission);
    if (std::exchange(shownSecond_, left) == left) return;
    TimeText_->object().parent()->setActive(left > 0);
    TimeText_->setText(ChangeTimeToString(left));
}

void CollectiMissionAwardItemControl::SetInfo(int level, const MissionLevelInfo& info,
                                              CollectMissionLevelState state) {
    numberText_->setText(std::to_string(level));
    countText_->setText(std::to_string(info.count));
    for (const engine::GameItemConf& good : info.awardList)
        clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
    tick_->setActive(state == awardGot);
    lock_->setActive(state == beLock);
    back_->picture = Picture(state == collecting ? "shopCard_gold" : "shopCard_neutral");
}

}  // namespace game
