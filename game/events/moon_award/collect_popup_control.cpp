#include "game/events/moon_award/collect_popup_control.h"

#include <algorithm>

#include "game/config/config_manager.h"
#include "game/events/moon_award/moon_award_runtime_man.h"
#include "game/ui/goods/item_icon_control.h"
#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(CollectPopupControl) {
    using C = CollectPopupControl;
    c.field("itemRoot", &C::itemRoot_).field("scroll", &C::scroll_).field("countText", &C::countText_);
}

DESCRIBE(CollectItemControl) {
    using C = CollectItemControl;
    c.field("back", &C::back_).field("goods", &C::goods_);
    c.field("OpenBtn", &C::OpenBtn_).field("IsGetBtn", &C::IsGetBtn_);
    c.field("Bar", &C::Bar_).field("BarText", &C::BarText_).field("NeedNumText", &C::NeedNumText_);
    c.operation("GetAwardQuest", &C::GetAwardQuest);
}

namespace {

const MoonAwardRuntimeMan& moons() { return MoonAwardRuntimeMan::Instance(); }

}  // namespace

void CollectPopupControl::onStart() {
    const MoonAwardConfMan& ladder = ConfigManager::Instance().moonAwardConfMan;
    for (int i = 0; const MoonAwardInfo* award = ladder.GetInfo(i); ++i)
        clone(Template("UI/Events/CollectItem"), itemRoot_.get())->get<CollectItemControl>()->Init(*award);
    MoonAwardRuntimeMan::Instance().hasNewAward = false;
    countText_->setText(std::to_string(moons().moonCount));
    start(showNext());
}

Sequence CollectPopupControl::showNext() {
    const MoonAwardConfMan& ladder = ConfigManager::Instance().moonAwardConfMan;
    co_await nextFrame();  // until the rows have their places
    const int rungs = itemRoot_->childCount();
    int next = 0;
    while (next < rungs && moons().GetMoonGetAward(ladder.GetInfo(next)->id)) ++next;
    if (rungs > 1) scroll_->setVerticalPosition(1 - std::min(float(next) / float(rungs - 1), 1.0f));
}

void CollectItemControl::Init(const MoonAwardInfo& award) {
    award_ = &award;
    NeedNumText_->setText(std::to_string(award.moonCount));
    for (const engine::GameItemConf& good : award.awardItemList)
        clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
    showState();
}

void CollectItemControl::showState() {
    const bool reached = moons().isReached(*award_), taken = moons().GetMoonGetAward(award_->id);
    OpenBtn_->setActive(reached && !taken);
    IsGetBtn_->setActive(taken);
    Bar_->object().setActive(!reached);
    Bar_->setValue(float(moons().moonCount) / float(std::max(award_->moonCount, 1)));
    BarText_->setText(concat(moons().moonCount.get(), "/", award_->moonCount));
    back_->picture = Picture(reached && !taken ? "shopCard_gold" : "shopCard_neutral");
}

void CollectItemControl::GetAwardQuest() {
    MoonAwardRuntimeMan::Instance().take(*award_);
    showState();
}

}  // namespace game
