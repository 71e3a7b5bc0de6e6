#include "game/events/level_rush/level_rush_dlg_popup.h"

#include <algorithm>

#include "game/config/localization.h"
#include "game/events/level_rush/level_rush_data.h"
#include "game/home/open_map.h"
#include "game/online/kw_account.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/time_text.h"
#include "platform/scene/world.h"

namespace game {

using engine::GameEnum::propsType;

DESCRIBE(LevelRushItemControl) {
    using C = LevelRushItemControl;
    c.field("bg", &C::bg_).field("rankNumRoot", &C::rankNumRoot_).field("headCtrl", &C::headCtrl_);
    c.field("nickNameText", &C::nickNameText_).field("rankText", &C::rankText_);
    c.field("scoreText", &C::scoreText_).field("editPlayerInfo", &C::editPlayerInfo_);
    c.field("awardBtn", &C::awardBtn_).field("awardPreviewPanel", &C::awardPreviewPanel_);
    c.field("goods", &C::goods_);
    c.operation("OnAwardClick", &C::OnAwardClick);
}

DESCRIBE(LevelRushDlgPopup) {
    using C = LevelRushDlgPopup;
    c.field("itemControls", &C::itemControls_).field("timeText", &C::timeText_);
    c.field("racing", &C::racingGo_).field("settlement", &C::settlementGo_);
    c.field("settlementRank", &C::settlementRank_).field("getAwardText", &C::getAwardText_);
    c.field("settleMentRewardIcon", &C::settleMentRewardIcon_);
    c.operation("OnPlayBtnClick", &C::OnPlayBtnClick);
}

namespace {

constexpr int playersIndex = -1;

LevelRushData& race() { return LevelRushData::Instance(); }

}  // namespace

void LevelRushItemControl::OnUpdateData(const LevelRushRobotData& data, int rank, bool isPlayer) {
    constexpr std::array medals{"rushMedal_gold", "rushMedal_steel", "rushMedal_orange", "rushMedal_neutral"};
    rankNumRoot_->picture = Picture(medals[size_t(std::clamp(rank, 1, int(medals.size())) - 1)]);
    rankText_->setText(std::to_string(rank));
    nickNameText_->setText(data.name);
    scoreText_->setText(std::to_string(data.score));
    headCtrl_->Set(propsType(data.headIconID), propsType(data.headFrameID));
    bg_->picture = Picture(isPlayer ? "shopCard_gold" : "shopCard_neutral");
    editPlayerInfo_->setActive(isPlayer);
    awardBtn_->setActive(rank == 1);
}

void LevelRushItemControl::OnAwardClick() {
    const LevelRushInfo* prize = LevelRushConfMan::GetInfo();
    if (goods_->childCount() == 0 && prize)
        for (const engine::GameItemConf& good : prize->awardItemList)
            clone(Template("UI/Shop/PackGood"), goods_.get())->get<ItemIconControl>()->SetInfo(good);
    awardPreviewPanel_->setActive(!awardPreviewPanel_->active());
}

const engine::EventTable<LevelRushDlgPopup> LevelRushDlgPopup::events = {
    {"EVENT_C2S_UPDATE_PLAYERINFO",
     [](LevelRushDlgPopup& window, const engine::Payload&) { window.showRacers(); }},
};

// However the result is closed, the prize is the player's.
void LevelRushDlgPopup::onCreate() {
    events.registerFor(*this);
    object().get<Popup>()->closeCallBack = [this](bool) {
        if (decided_) race().OnSettlement();
    };
}

void LevelRushDlgPopup::onStart() {
    show();
    if (race().helpWasSeen == 1) return;
    race().helpWasSeen = 1;
    PopupCreate::OpenOnce("UI/Events/levelRushHelp", "CanvasH2");
}

void LevelRushDlgPopup::onUpdate() {
    const int left = race().GetLevelRushRemainingTime();
    if (left == timeLeft_) return;
    timeLeft_ = left;
    timeText_->setText(ChangeTimeToString(left));
    if (race().isDecided() != decided_) show();
}

void LevelRushDlgPopup::show() {
    race().CheckNeedUpdateScore();
    decided_ = race().isDecided();
    const int rank = race().lastRank = race().GetPlayerRank();
    racingGo_->setActive(!decided_);
    settlementGo_->setActive(decided_);
    settlementRank_->setText(Localization::With("IDS_LEVEL_RUSH_5", rank));
    settleMentRewardIcon_->setActive(rank == 1);
    getAwardText_->setText(rank == 1 ? "IDS_COMMON_STARAWARD_WIN_7" : "IDS_COMMON_CONFIRM");
    showRacers();
}

void LevelRushDlgPopup::showRacers() {
    const Kw_PlayerInfo& player = Kw_Account::Instance().playerInfo;
    std::vector<LevelRushRobotData> racers = race().robotData();
    racers.insert(racers.begin(), {.robotIndex = playersIndex,
                                   .score = race().playerScore,
                                   .name = player.nickName,
                                   .headIconID = player.headIconID,
                                   .headFrameID = player.headFrameID});
    std::ranges::stable_sort(racers, std::greater(), &LevelRushRobotData::score);
    for (size_t i = 0; i < itemControls_.size(); ++i) {
        itemControls_[i]->object().setActive(i < racers.size());
        if (i < racers.size())
            itemControls_[i]->OnUpdateData(racers[i], int(i) + 1, racers[i].robotIndex == playersIndex);
    }
}

void LevelRushDlgPopup::OnPlayBtnClick() {
    object().get<Popup>()->Close();
    if (OpenMap::current) OpenMap::current->PlayNewLevel();
}

}  // namespace game
