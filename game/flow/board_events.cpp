// What pieces and obstacles of the board ask of the game while a level runs.
#include "engine/board/block.h"
#include "engine/board/kw_obstacle_collect.h"
#include "engine/board/level_data.h"
#include "engine/core/configure.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/piece_previews.h"
#include "engine/pieces/moving_jewel_manager.h"
#include "game/element_rules/opening_colors.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/home/game_event_process.h"
#include "game/hud/header.h"
#include "game/player/game_watcher.h"
#include "game/player/rozoza_dori_data.h"

namespace game {

using namespace engine;

DESCRIBE(GameEventProcess) {}

namespace {

Level* level() { return GameManager::current ? GameManager::current->getLevel() : nullptr; }

void setAllowMove(GameEventProcess&, const Payload& p) {
    Kw_Jewel* jewel = p[1].as<Kw_Jewel>();
    if (!jewel) return;
    MovingJewelManager& moving = MovingJewelManager::Instance();
    p[0].asBool() ? moving.Del(*jewel) : moving.Add(*jewel);
}

void setChainLayer(GameEventProcess&, const Payload& p) {
    const Block* block = level() ? level()->GetBlockAtLocation(p[0].asInt(), p[1].asInt()) : nullptr;
    if (!block || block->itemType != GameEnum::itemType::CHAIN) return;
    for (SpriteRenderer* picture : block->object().getAllInChildren<SpriteRenderer>())
        picture->layer = sortingLayer(p[3].asText());
}

void showCollectMission(GameEventProcess&, const Payload& p) {
    CollectGetCtrl::show({p[0].asInt(), p[1].asInt()}, GameEnum::switchType::collectJewelMission,
                         p[2].asInt() * (KwMapData::Instance().doubleCollectItem ? 2 : 1),
                         KwGameData::collectJewelActivityColor);
}

// An obstacle's clip has come to where its part leaves for the target.
void collectObstacle(GameEventProcess&, const Payload& p) {
    auto* part = p[0].as<Kw_ObstacleCollect>();
    if (!part || !level() || KwMapData::Instance().gameMode() == GameEnum::GameModes::Quit) return;
    if (part->leavesItself) return;
    Object& item = part->object();
    const auto* element = item.get<EleBase>();
    const std::shared_ptr<N_ItemConfig> config = element ? element->itemConfig() : nullptr;
    const int form = config ? int(config->itemType) : 0;
    const bool needed =
        Header::current &&
        Header::current->UpdateTargetNumber(
            item, {.ObstacleName = part->ObstacleName, .exValue = form, .aniName = part->clip});
    if (!needed && config && !GameEnumFunc::IsJewel(config->itemType))
        EventSystem::Instance().PushSynchronizationEvent("EVENT_CREATE_FLYGO_TO_GHOSTWALL", config,
                                                         item.position());
}

// Reports tell first attempts apart, on the map's road and in crown levels. One that the program didn't live
// to report is followed by another first one.
void noteEntry(GameEventProcess&, const Payload&) {
    if (VavaraZodadaData::Instance().isLoopLevel()) {
        LoopLevelData& loop = LoopLevelData::Instance();
        Configure::Instance().level_is_first_int = loop.poolIndexEntered < loop.curPoolIndex;
        loop.poolIndexEntered = std::max<int>(loop.poolIndexEntered, loop.curPoolIndex);
        return;
    }
    if (!RozozaDoriData::Instance().IsNormalLevel() || VavaraZodadaData::Instance().isTowerLevel()) return;
    Configure& configure = Configure::Instance();
    const int level = KwGameData::CurrentLevel;
    // The game had more levels once.
    if (configure.level_first_in > KwMapData::Instance().maxLevel) configure.level_first_in = level;
    configure.level_is_first_int = configure.level_first_in < level;
}

}  // namespace

// New pieces take few colours, but never lose one that the level needs.
void GameEventProcess::setColorPool() {
    PoolManager::Colors needed;
    const auto add = [&needed](const PoolManager::Colors& colors) {
        for (GameEnum::jewelColor color : colors)
            if (color != GameEnum::jewelColor::NONE && std::ranges::find(needed, color) == needed.end())
                needed.push_back(color);
    };
    add(level()->GetTargetsColor());
    for (const auto& [key, spawn] : level()->levData->spawnDict) add(spawn->GetJewelColor());
    add(level()->levData->powColorInMap);
    add(OpeningColors::neededIn(*level()));
    GameManager& controller = *GameManager::current;
    controller.poolManager->SetColorPoolCurrentLevel(needed, controller.GetJewelCanDrop());
}

Sequence GameEventProcess::removeRope(Ref<Component> rope, int column, int row, bool horizontal) {
    co_await seconds(0.25);
    if (rope) destroy(&rope->object());
    KwMapData::Instance().RemoveRope(column, row, horizontal);
    EventSystem::Instance().PushEvent("PROCESS_MATCH");
}

const EventTable<GameEventProcess> GameEventProcess::boardEvents = {
    {"EVENT_LEVEL_ON_CREATE", [](GameEventProcess&, const Payload&) { GameWatcher::Reset(); }},
    {"EVENT_UPDATE_LEVEL_FIRSTIN", noteEntry},
    {"EVENT_START_COLLECT", collectObstacle},
    {"EVENT_SET_JEWEL_ALLOWMOVE", setAllowMove},
    {"EVENT_SET_BLOCKSORTINGLAYER", setChainLayer},
    {"EVENT_SHOW_COLLECTMISSION_EFFECT", showCollectMission},
    {"EVENT_GAMEMANAGER_SPAWN_COMPLETE", [](GameEventProcess&, const Payload&) { setColorPool(); }},
    {"EVENT_REMOVE_ROPE",
     [](GameEventProcess& e, const Payload& p) {
         e.start(e.removeRope(p[0].asComponent(), p[1].asInt(), p[2].asInt(), p[3].asBool()));
     }},
    {"EVENT_ADD_TASKNUM",
     [](GameEventProcess&, const Payload& p) {
         VavaraZodadaData::Instance().AddTasksNumList(p[0].asInt(), p[1].asInt());
     }},
    {"EVENT_SWIP_JEWEL",
     [](GameEventProcess&, const Payload& p) {
         Kw_Jewel *jewel = p[0].as<Kw_Jewel>(), *target = p[1].as<Kw_Jewel>();
         if (jewel && target) GameManager::current->SwipeJewels(*jewel, *target, false);
     }},
};

}  // namespace game
