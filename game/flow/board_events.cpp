// What pieces and obstacles of the board ask of the game while a level runs.
#include "engine/board/block.h"
#include "engine/board/collected_part.h"
#include "engine/board/level_data.h"
#include "engine/core/enum_facts.h"
#include "engine/core/item_type.h"
#include "engine/core/player.h"
#include "engine/core/player_lives.h"
#include "engine/core/run_state.h"
#include "engine/core/switch_type.h"
#include "engine/level/level_controller.h"
#include "engine/level/piece_previews.h"
#include "engine/pieces/held_jewels.h"
#include "game/element_rules/opening_colors.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/home/game_events.h"
#include "game/hud/header.h"
#include "game/player/game_watcher.h"
#include "game/player/player_goods.h"

namespace game {

using namespace engine;

DESCRIBE(GameEvents) {}

namespace {

Level* level() { return LevelController::current ? LevelController::current->getLevel() : nullptr; }

void setAllowMove(GameEvents&, const Payload& p) {
    Jewel* jewel = p[1].as<Jewel>();
    if (!jewel) return;
    HeldJewels& moving = HeldJewels::instance();
    p[0].asBool() ? moving.remove(*jewel) : moving.add(*jewel);
}

void setChainLayer(GameEvents&, const Payload& p) {
    const Block* block = level() ? level()->blockAt(p[0].asInt(), p[1].asInt()) : nullptr;
    if (!block || block->itemType != GameEnum::ItemType::CHAIN) return;
    for (SpriteRenderer* picture : block->object().getAllInChildren<SpriteRenderer>())
        picture->layer = sortingLayer(p[3].asText());
}

void showCollectMission(GameEvents&, const Payload& p) {
    EventGainNote::show({p[0].asInt(), p[1].asInt()}, GameEnum::SwitchType::collectJewelMission,
                        p[2].asInt() * (BoardState::instance().doubleCollectItem ? 2 : 1),
                        RunState::collectJewelActivityColor);
}

// An obstacle's clip has come to where its part leaves for the target.
void collectObstacle(GameEvents&, const Payload& p) {
    auto* part = p[0].as<CollectedPart>();
    if (!part || !level() || BoardState::instance().gameMode() == GameEnum::GameModes::Quit) return;
    if (part->leavesItself) return;
    Object& item = part->object();
    const auto* element = item.get<Element>();
    const std::shared_ptr<ItemConfig> config = element ? element->itemConfig() : nullptr;
    const int form = config ? int(config->itemType) : 0;
    const bool needed =
        Header::current &&
        Header::current->collect(
            item, {.obstacleName = part->obstacleName, .exValue = form, .clipName = part->clip});
    if (!needed && config && !EnumFacts::isJewel(config->itemType))
        EventSystem::instance().sendNow("EVENT_CREATE_FLYGO_TO_GHOSTWALL", config, item.position());
}

// Reports tell first attempts apart, on the map's road and in crown levels. One that the program didn't live
// to report is followed by another first one.
void noteEntry(GameEvents&, const Payload&) {
    if (Player::instance().isLoopLevel()) {
        LoopLevelData& loop = LoopLevelData::instance();
        PlayerLives::instance().isFirstTry = loop.poolIndexEntered < loop.poolIndex;
        loop.poolIndexEntered = std::max<int>(loop.poolIndexEntered, loop.poolIndex);
        return;
    }
    if (!PlayerGoods::instance().isNormalLevel() || Player::instance().isTowerLevel()) return;
    PlayerLives& configure = PlayerLives::instance();
    const int level = RunState::currentLevel;
    // The game had more levels once.
    if (configure.highestTriedLevel > BoardState::instance().maxLevel) configure.highestTriedLevel = level;
    configure.isFirstTry = configure.highestTriedLevel < level;
}

}  // namespace

// New pieces take few colours, but never lose one that the level needs.
void GameEvents::setColorPool() {
    JewelPool::Colors needed;
    const auto add = [&needed](const JewelPool::Colors& colors) {
        for (PieceColor color : colors)
            if (color != PieceColor::none && std::ranges::find(needed, color) == needed.end())
                needed.push_back(color);
    };
    add(level()->targetColors());
    for (const auto& [key, spawn] : level()->levelData->spawnDict) add(spawn->extraColors());
    add(level()->levelData->powColorInMap);
    add(OpeningColors::neededIn(*level()));
    LevelController& controller = *LevelController::current;
    controller.jewelPool->chooseColorPool(needed, controller.colorsToDrop());
}

Sequence GameEvents::removeRope(Ref<Component> rope, int column, int row, bool horizontal) {
    co_await seconds(0.25);
    if (rope) destroy(&rope->object());
    BoardState::instance().removeRope(column, row, horizontal);
    EventSystem::instance().send("PROCESS_MATCH");
}

const EventTable<GameEvents> GameEvents::boardEvents = {
    {"EVENT_LEVEL_ON_CREATE", [](GameEvents&, const Payload&) { GameWatcher::reset(); }},
    {"EVENT_UPDATE_LEVEL_FIRSTIN", noteEntry},
    {"EVENT_START_COLLECT", collectObstacle},
    {"EVENT_SET_JEWEL_ALLOWMOVE", setAllowMove},
    {"EVENT_SET_BLOCKSORTINGLAYER", setChainLayer},
    {"EVENT_SHOW_COLLECTMISSION_EFFECT", showCollectMission},
    {"EVENT_GAMEMANAGER_SPAWN_COMPLETE", [](GameEvents&, const Payload&) { setColorPool(); }},
    {"EVENT_REMOVE_ROPE",
     [](GameEvents& e, const Payload& p) {
         e.start(e.removeRope(p[0].asComponent(), p[1].asInt(), p[2].asInt(), p[3].asBool()));
     }},
    {"EVENT_ADD_TASKNUM",
     [](GameEvents&, const Payload& p) { Player::instance().countTask(p[0].asInt(), p[1].asInt()); }},
    {"EVENT_SWIP_JEWEL",
     [](GameEvents&, const Payload& p) {
         Jewel *jewel = p[0].as<Jewel>(), *target = p[1].as<Jewel>();
         if (jewel && target) LevelController::current->swapJewels(*jewel, *target, false);
     }},
};

}  // namespace game
