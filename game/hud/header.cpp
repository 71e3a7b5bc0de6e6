#include "game/hud/header.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/events/tower/tower_data.h"
#include "game/hud/booster_bar.h"
#include "game/player/level_look.h"
#include "game/player/mini_games_config.h"
#include "game/ui/popup_create.h"
#include "game/ui/popup_manager.h"
#include "platform/base/log.h"
#include "platform/drawing/canvas.h"
#include "platform/motion/clip_player.h"

namespace game {

using engine::EventSystem;
using engine::GameManager;
using engine::Payload;
using engine::GameEnum::TargetType;

DESCRIBE(Header) {
    using C = Header;
    c.field("topCounters", &C::topCounters_).field("bannerCounters", &C::bannerCounters_);
    c.field("TopView", &C::TopView_).field("DownView", &C::DownView_).field("TargetObj", &C::TargetObj_);
    c.field("targetFlowLayoutGroup", &C::targetFlowLayoutGroup_).field("LevelNumber", &C::LevelNumber_);
    c.field("levelInfoText", &C::levelInfoText_).field("lifeBar", &C::lifeBar_);
    c.field("BlocksGoldObj", &C::BlocksGoldObj_).field("blocksGoldCounter", &C::blocksGoldCounter_);
    c.operation("ShowPauseMenu", &C::ShowPauseMenu);
}

DESCRIBE(TargetPanel) {}

const engine::EventTable<Header> Header::events = {
    {"EVENT_SET_HEADER_GO_VISIBLE", [](Header& h, const Payload& p) { h.object().setActive(p[0].asBool()); }},
    {"EVENT_MOVE_BOTTOM_UP", [](Header& h, const Payload&) { h.MoveBottomUp(); }},
    {"EVENT_HEADER_SLIDEOUT", [](Header& h, const Payload&) { h.HeaderMoveOut(); }},
    {"EVENT_SHOW_HEADER_TARGET", [](Header& h, const Payload&) { h.ShowHeaderTarget(); }},
    {"GAME_IS_READYFOR_PLAY",
     [](Header& h, const Payload&) {
         if (h.lifeBar_) h.lifeBar_->Show();
     }},
    {"EVENT_BOSS_DIE",
     [](Header& h, const Payload&) {
         if (h.lifeBar_) h.lifeBar_->Show();  // of the next one, if any
     }},
    {"EVENT_SETHEDER_LEVEL_INFO",
     [](Header& h, const Payload& p) { h.showLevelInfo(p.get(0, std::string())); }},
    {"CHANGE_TOPVIEW_SORTLAYER",
     [](Header& h, const Payload& p) { h.sortTopView(sortingLayer(p[0].asText()), p[1].asInt()); }},
    {"EVENT_LEVEL_BUYMOVE_UI_SHOW",
     [](Header& h, const Payload&) { h.sortTopView(SortingLayer::UILayer, 8); }},
    {"EVENT_LEVEL_BUYMOVE_UI_EXIT",
     [](Header& h, const Payload&) { h.sortTopView(SortingLayer::Effect, 100); }},
    {"EVENT_GAMEMANAGER_GAMEMODE_LEVELCLEARD_START",
     [](Header& h, const Payload&) { h.sortTopView(SortingLayer::UILayer, 8); }},
    {"EVENT_LEVEL_END_CAMERA_MOVEUP_END", [](Header& h, const Payload&) { h.HeaderMoveOut(); }},

    {"EVENT_ON_MINIGAMES_END", [](Header& h, const Payload&) { h.ShowPauseMenu(); }},
    {"EVENT_ON_MOINIGAMES_END", [](Header& h, const Payload&) { h.start(h.endMiniGame()); }},

    {"UPDATE_TARGET_NUMBER",
     [](Header& h, const Payload& p) {
         const auto name = engine::enumName(p[1].as<TargetType>());
         if (Object* item = p[0].asObject()) h.UpdateTargetNumber(*item, {.ObstacleName = name});
     }},
    {"UPDATE_TARGET_NUMBER_BYOBJECT", &Header::UpdateTargetNumberByObject},
    {"UPDATE_TARGET_NUMBER_DIRECT",
     [](Header& h, const Payload& p) { h.setTargetNumber(p[0].as<TargetType>(), p[1].asInt(), false); }},
    {"UPDATE_TARGET_NUMBER_DIRECT_DX",
     [](Header& h, const Payload& p) { h.setTargetNumber(p[0].as<TargetType>(), p[1].asInt(), true); }},
    {"EVETN_IS_FIRE_TARGET_UPDATE", [](Header& h, const Payload&) { h.IsFireTargetUpdate(); }},
    {"EVENT_LEAVES_SPREAD",
     [](Header& h, const Payload&) {
         h.setTargetNumber(TargetType::LeavesSpread,
                           engine::KwMapDataDelegate::Instance().GetLeavesSpreadNumHander(), false);
     }},
    {"EVENT_ON_BANANA_DROP",
     [](Header& h, const Payload& p) {
         if (Object* piece = p[0].asObject()) h.OnBananaDrop(*piece);
     }},
    {"EVENT_COLLECT_ITEMADDSHADOWEFFECT",
     [](Header&, const Payload& p) {
         if (Object* item = p[0].asObject()) CollectItemAddShadowEffect(*item);
     }},
    {"LEVELCOMPLETE_CHANGETARGETTO_GOLD", [](Header& h, const Payload&) { h.changeTargetsToGold(); }},
    {"LEVELCOMPLETE_TARGET_GOLD_ADD",
     [](Header& h, const Payload&) {
         if (h.blocksGoldCounter_) h.blocksGoldCounter_->OnDrop_Gold();
     }},
    {"LEVELCOMPLETE_TARGET_GOLD_ADD_NUM",
     [](Header& h, const Payload& p) {
         if (h.blocksGoldCounter_) h.blocksGoldCounter_->OnDrop_Golds(p[0].asInt());
     }},
};

void Header::onCreate() {
    events.registerFor(*this);
    current = this;
    // Before the level places its camera.
    engine::KwMapData::Instance().isShowBannerInLevel = false;
    for (size_t i = 0; i < topCounters_.size() && i < bannerCounters_.size(); ++i)
        htArray_.push_back({TargetType::None, topCounters_[i], bannerCounters_[i]});
}

void Header::onDestroy() { events.unregisterFor(*this); }

// With the scene it is there before its level is; the controller shows it again then.
void Header::onEnable() {
    const bool played = GameManager::current && GameManager::current->getLevel();
    TopView_->setActive(played);
    DownView_->setActive(played && !MiniGamesConfig::IsGamesLevel);
    if (!played) return;
    HeaderMoveIn();
    ShowTarget();
}

void Header::onUpdate() {
    if ((TargetObj_ && TargetObj_->active()) || !Input::shared().backWentDown()) return;
    if (engine::KwGameData::isShowWaiting) return;
    if (PopupManager::Instance().NothingIsShowing())
        ShowPauseMenu();
    else
        PopupManager::Instance().RemoveTopPopup();
}

void Header::ShowPauseMenu() {
    GameManager* controller = GameManager::current.get();
    BoosterBar* boosters = BoosterBar::current.get();
    // A tutorial waits until its booster is used.
    const bool taught = engine::KwMapData::Instance().gameMode() == engine::GameEnum::GameModes::Hint;
    if (boosters && !boosters->ActiveBooster().empty() && !taught) return boosters->CancelBoosters();
    if (!controller || controller->IsLevelCompleted()) return;
    if (controller->GameMode() != engine::GameEnum::GameModes::Play) return;
    engine::playSound("buttonClick");
    if (!PopupCreate::OpenPopup(Template("UI/Pause/pause"))) return;
    controller->OnGamePause(true);
}

void Header::HeaderMoveOut() {
    const auto hide = [this] {
        TopView_->setActive(false);
        DownView_->setActive(false);
    };
    ClipPlayer* player = object().get<ClipPlayer>();
    if (player && player->playing("Out")) return;
    if (!TopView_->active() || !player || !player->play("Out", hide)) hide();
}

void Header::setLevelNumber(int level) {
    if (!LevelNumber_) return;
    const TowerData& tower = TowerData::Instance();
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    if (isGoldLevel()) return LevelNumber_->setText("IDS_GOLD_LEVEL_1");
    LevelNumber_->setText(
        player.isTowerLevel()    ? concat("Lv ", tower.curFloorIndex.get(), "-", tower.curLevelIndex.get())
        : player.isLoopLevel()   ? concat("Lv ", LoopLevelData::Instance().curLevelIndex.get())
        : player.HardLevelId > 0 ? concat("Lv ", player.HardLevelName)
                                 : concat("Lv  ", std::clamp(level, 1, 9999)));
}

void Header::showLevelInfo(const std::string& line) {
    if (!levelInfoText_) return;
    levelInfoText_->object().setActive(!line.empty());
    levelInfoText_->setText(line);
}

void Header::sortTopView(SortingLayer layer, int order) {
    if (Canvas* canvas = TopView_->get<Canvas>()) canvas->layer = layer, canvas->order = order;
}

void Header::ShowHeaderTarget() {
    if (!TargetObj_) return;
    TargetObj_->setActive(true);
    engine::playSound("UITargetShow");
}

void TargetPanel::onDisable() {
    if (Header::current) Header::current->greetTargets();
    if (GameManager* controller = GameManager::current.get()) controller->headerTargetIsShowing = false;
}

}  // namespace game
