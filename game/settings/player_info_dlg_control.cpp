#include "game/settings/player_info_dlg_control.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "game/config/config_manager.h"
#include "game/events/passes/pass.h"
#include "game/online/kw_account.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/heads/player_looks.h"
#include "game/ui/popup.h"
#include "platform/base/text.h"
#include "platform/scene/world.h"

namespace game {

using engine::EventSystem;
using engine::Payload;
using engine::GameEnum::propsType;

namespace {

constexpr std::span<const propsType> goods[] = {PlayerLooks::heads, PlayerLooks::frames};

Kw_PlayerInfo& profile() { return Kw_Account::Instance().playerInfo; }

bool isHeld(propsType good) {
    const Props* held = RozozaDoriData::Instance().GetProp(good);
    return held && held->count() > 0;
}

// What the season's pass brings, as long as it can be had.
bool isInSeason(propsType good) {
    const Pass& season = Pass::of(engine::GameEnum::switchType::season);
    if (!season.isOffered()) return false;
    const PassInfo* nodes = season.info();
    return good == propsType::seasonHeadFrame1 ||
           (nodes && std::ranges::any_of(nodes->nodeList.front().vipAwardInfo,
                                         [good](const auto& award) { return award.props() == good; }));
}

// Those of other seasons are shown to who has them.
std::vector<propsType> shownOn(int page) {
    std::vector<propsType> shown(goods[page].begin(), goods[page].end());
    std::erase_if(shown, [](propsType good) {
        const bool ofSeason = good >= propsType::seasonHead1 && good <= propsType::seasonHeadFrame4;
        return ofSeason && !isHeld(good) && !isInSeason(good);
    });
    return shown;
}

}  // namespace

DESCRIBE(PlayerInfoDlgControl) {
    using C = PlayerInfoDlgControl;
    c.field("nameInput", &C::nameInput_).field("headCtrl", &C::headCtrl_);
    c.field("pages", &C::pages_).field("tabs", &C::tabs_);
    c.operation("ShowPage", &C::ShowPage);
}

const engine::EventTable<PlayerInfoDlgControl> PlayerInfoDlgControl::events = {
    {"EVENT_HEAD_ICON_CLICK",
     [](PlayerInfoDlgControl& dialog, const Payload& p) {
         dialog.choose(propsType(p[0].asInt()), p[1].asBool());
     }},
};

void PlayerInfoDlgControl::onCreate() {
    events.registerFor(*this);
    object().get<Popup>()->closeCallBack = [this](bool) { save(); };
}

void PlayerInfoDlgControl::onStart() {
    chosen_ = {propsType(int(profile().headIconID)), propsType(int(profile().headFrameID))};
    nameInput_->setText(std::string(profile().nickName));
    nameInput_->isSample = !profile().nickName.exists();
    for (int page = 0; page < int(pages_.size()); ++page) addCells(page);
    ShowPage(0);
}

void PlayerInfoDlgControl::addCells(int page) {
    const Template cell = engine::EngineAssetManager::Instance().GetPrefab("headIconPrefab");
    for (propsType good : shownOn(page)) {
        if (ConfigManager::Instance().propsConfigMan.GetConfig(good).GetNormalIcon().empty()) continue;
        auto* control = clone(cell, pages_[size_t(page)].get())->get<HeadIconControl>();
        control->SetInfo({int(good), 1});
        cells_[size_t(page)].emplace_back(control);
    }
}

void PlayerInfoDlgControl::ShowPage(int page) {
    shown_ = page;
    destroy(headTips_.get());
    for (size_t i = 0; i < pages_.size(); ++i) {
        pages_[i]->setActive(int(i) == page);
        tabs_[i]->picture = Picture(int(i) == page ? "button_special" : "button_neutral");
    }
    refresh();
}

void PlayerInfoDlgControl::refresh() {
    for (size_t page = 0; page < cells_.size(); ++page)
        for (const Ref<HeadIconControl>& cell : cells_[page]) {
            const propsType good = cell->itemConf().props();
            cell->UpdateIconState(good == chosen_[page], !isHeld(good));
        }
    headCtrl_->Set(chosen_[0], chosen_[1]);
}

void PlayerInfoDlgControl::choose(propsType good, bool locked) {
    if (locked) return tellWhereFrom(good);
    chosen_[size_t(shown_)] = good;
    NewHeads::markSeen(good);
    refresh();
}

void PlayerInfoDlgControl::tellWhereFrom(propsType good) {
    const std::string source = ConfigManager::Instance().propsConfigMan.GetConfig(good).outputStr;
    if (headTips_ || source.empty()) return;
    headTips_ = clone(engine::EngineAssetManager::Instance().GetPrefab("itemOutputTip"), &object());
    if (headTips_) headTips_->get<HeadTipsControl>()->SetTips(source);
}

void PlayerInfoDlgControl::save() const {
    const int head = int(chosen_[0]), frame = int(chosen_[1]);
    const std::string name(trim(nameInput_->text()));
    if (head == profile().headIconID && frame == profile().headFrameID && name == profile().nickName.get())
        return;
    profile().Set(head, frame, name);
    engine::KwGameData::isModifyPlayerInfo = 1;
    EventSystem::Instance().PushEvent("EVENT_C2S_UPDATE_PLAYERINFO");
}

}  // namespace game
