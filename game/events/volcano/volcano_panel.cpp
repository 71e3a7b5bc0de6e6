#include "game/events/volcano/volcano_panel.h"

#include "engine/core/event_system.h"
#include "engine/core/output_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/volcano/volcano_data.h"
#include "game/home/open_map.h"
#include "game/player/my_ad_rotator.h"
#include "game/shop/coin_shop.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(VolcanoPanel) {
    using C = VolcanoPanel;
    c.field("FloatingIsland", &C::FloatingIsland_).field("scrollRect", &C::scrollRect_);
    c.field("content", &C::content_).field("Heads", &C::Heads_);
    c.field("endPeopleText", &C::endPeopleText_).field("LevelNum", &C::LevelNum_);
    c.field("TimeText", &C::TimeText_).field("TitleText", &C::TitleText_);
    c.field("nextBtn", &C::nextBtn_).field("onLoseBtns", &C::onLoseBtns_).field("adBtn", &C::adBtn_);
    c.operation("OnNextBtn", &C::OnNextBtn).operation("OnWatchADBtnClick", &C::OnWatchADBtnClick);
    c.operation("OnCostCoinsBtnClick", &C::OnCostCoinsBtnClick);
}

namespace {

VolcanoData& trip() { return VolcanoData::Instance(); }

}  // namespace

// However it is closed, it has shown everything; but the volcano's coins have a window of their own.
void VolcanoPanel::onCreate() {
    object().get<Popup>()->closeCallBack = [](bool) {
        trip().IsPlayAppear = false;
        if (trip().prizeToShow() > 0) {
            PopupCreate::OpenOnce(VolcanoData::closing, "CanvasH2");
            return;
        }
        trip().NowPassLevel = trip().PassLevel;
        if (trip().PassLevel > 0) trip().PeopleNum = trip().RemainPeopleCount;
    };
}

void VolcanoPanel::onStart() {
    const int island = trip().NowPassLevel;
    addPlayers(island);
    showCount(trip().PeopleNum, island);
    setViewY(viewOf(island));
    out_ = trip().IsLose == 1;
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    if (out_ && trip().PlayerDieAnimPlayed == 1)
        player_->DieNoAnim(ofPlayer(inWater(island + 1, 0)));
    else if (out_)
        start(LevelLoseAnim());
    else if (trip().IsPlayAppear)
        start(appear());
    else if (island < trip().PassLevel)
        start(LevelAnima());
    UpdateButtons();
    start(countDown());
}

void VolcanoPanel::showCount(int people, int level) {
    endPeopleText_->setText(std::to_string(people));
    LevelNum_->setText(concat(level, "/", VolcanoRun::levels));
}

void VolcanoPanel::UpdateButtons() {
    const bool over = trip().ActivityState() == VolcanoRun::TimeOut;
    const bool arrived = trip().prizeToShow() > 0;
    nextBtn_->setActive(!busy_ && !out_ && !arrived);
    onLoseBtns_->setActive(!busy_ && out_ && !over);
    TitleText_->setText(over                    ? "IDS_COMMON_SKYTRAVEL_17"
                        : out_                  ? "IDS_COMMON_SKYTRAVEL_16"
                        : arrived && !busy_     ? "IDS_COMMON_SKYTRAVEL_12"
                        : trip().PassLevel == 0 ? "IDS_COMMON_SKYTRAVEL_6"
                                                : "IDS_COMMON_SKYTRAVEL_15");
}

void VolcanoPanel::onUpdate() {
    adBtn_->setActive(MyAdRotator::current && MyAdRotator::current->IsVideoLoaded());
    if (out_ && !busy_ && trip().IsLose == 0) start(comeBack());  // a video may end late
}

Sequence VolcanoPanel::countDown() {
    for (;;) {
        const int left = trip().lastTime();
        TimeText_->setText(ChangeTimeToString(left));
        TimeText_->object().parent()->setActive(trip().prizeToShow() == 0);  // there is no hurry any more
        if (left == 0 && !busy_) UpdateButtons();
        co_await seconds(0.5);
    }
}

void VolcanoPanel::OnNextBtn() {
    object().get<Popup>()->Close();
    if (OpenMap::current) OpenMap::current->PlayNewLevel();
}

void VolcanoPanel::OnWatchADBtnClick() {
    if (!MyAdRotator::current || !MyAdRotator::current->IsVideoLoaded()) return;
    engine::VavaraZodadaData::Instance().VideoRequestType = "VolcanoPanel";
    MyAdRotator::current->ShowVideoFast();
}

// The game's server counts it as a level's expense.
void VolcanoPanel::OnCostCoinsBtnClick() {
    constexpr int price = 100;
    if (trip().isInWater() && CoinShop::pay(price, engine::GameEnum::ConsumeType::loopLevel))
        trip().Revival();
}

}  // namespace game
