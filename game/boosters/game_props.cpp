#include "game/boosters/game_props.h"

#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/board/curtain_base.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/cell_locks.h"
#include "game/hud/booster_bar.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/motion/clip_player.h"

namespace game {

using engine::BusyCount;
using engine::EngineAssetManager;
using engine::EventSystem;
using engine::GameManager;
using engine::Kw_Jewel;
using engine::KwMapData;
using engine::KwVector2Int;
using engine::Payload;
using engine::GameEnum::propsType;

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

// The player can't move while a sweep runs.
class NoMoves {
  public:
    NoMoves() { KwMapData::Instance().allowMove = false; }
    NoMoves(const NoMoves&) = delete;
    ~NoMoves() {
        if (generation_ == KwMapData::Instance().generation) KwMapData::Instance().allowMove = true;
    }

  private:
    uint32_t generation_ = KwMapData::Instance().generation;
};

engine::JewelHit boosterHit(float delay = 0) {
    engine::JewelHit hit;
    hit.delay = delay;
    hit.IsLeavesSpread = true;
    hit.beHitInfo.isItemAttack = true;
    return hit;
}

void sweep(int column, int row, int hitIndex) {
    const KwMapData& map = KwMapData::Instance();
    GameManager& controller = *GameManager::current;
    const engine::Level& level = *controller.getLevel();
    Kw_Jewel* piece = level.GetJewelInView(column, row);
    const bool covered = map.GetEleCoverBaseAtLocation(column, row) ||
                         map.GetRecurtainAtLocation(column, row) ||
                         level.GetBlockAtLocationInView(column, row);
    if (piece && piece->IsBlock() && !covered) return piece->OnHit(boosterHit());  // an obstacle that falls
    controller.HitOnePosition(nullptr, column, row, true, hitIndex);
}

void showEffect(std::string_view key, Vec3 place, float rotation = 0) {
    Object* effect = EngineAssetManager::Instance().GetGameObject(key, true);
    if (!effect) return;
    effect->setPosition(place);
    effect->setRotation(rotation);
    effect->setActive(true);
}

}  // namespace

DESCRIBE(GameProps) {}

const engine::EventTable<GameProps> GameProps::events = {
    {"EVENT_USE_GOLVE",
     [](GameProps& g, const Payload& p) {
         if (const auto* piece = p[0].as<Kw_Jewel>()) g.useGlove(piece->column);
     }},
    {"EVENT_USE_GOLVE_C", [](GameProps& g, const Payload& p) { g.useGlove(p[0].asInt()); }},
    {"EVENT_USE_CROSSHIT", [](GameProps& g, const Payload& p) { g.start(g.sweepRow(p[1].asInt())); }},
    {"EVENT_USE_HAMMER",
     [](GameProps& g, const Payload& p) { g.start(g.strike(p[0].asInt(), p[1].asInt())); }},
};

void GameProps::useGlove(int column) {
    GameManager::current->CleanShowHint();
    start(sweepColumn(column));
    RozozaDoriData::Instance().ChangePropsCount(propsType::glove, -1, 0);
    bus().PushEvent("PROPS_REFRESH_DATA");
    // Now: an obstacle under a curtain reports the same tap twice.
    bus().PushSynchronizationEvent("EVENT_CANCEL_BOOSTERS");
    using engine::VavaraZodadaData;
    VavaraZodadaData::Instance().AddTasksNumList(VavaraZodadaData::boosterUsed, 1);
}

Sequence GameProps::sweepColumn(int column) {
    KwMapData& map = KwMapData::Instance();
    const NoMoves noMoves;
    const BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    const int hitIndex = ++map.effectHitIndex;
    engine::playSound("ItemGloveSound");
    showEffect("Props3EffectPrefabs", {float(column), float(map.bottom) - 1}, 90);
    GameManager::current->PhoneVibrateInMatch(2);
    co_await seconds(0.65);

    bus().PushSynchronizationEvent("EVENT_SHAKE_BYJOLTIXEFFECT2", 0.8f, 16, 0, 0.1f, 0.25f, 5, 0, 0.1f);
    engine::CellLocks locks;
    for (int row = map.bottom; row <= map.top; ++row) {
        locks.add({column, row});
        sweep(column, row, hitIndex);
        co_await seconds(0.035);
    }
    co_await seconds(0.2);
    GameManager::current->PhoneVibrateInMatch(2);
}

Sequence GameProps::sweepRow(int row) {
    KwMapData& map = KwMapData::Instance();
    const NoMoves noMoves;
    BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    const int hitIndex = ++map.effectHitIndex;
    engine::playSound("ItemHVHitSound");
    showEffect("Props2EffectPrefabs", {-1, float(row)});
    bus().PushSynchronizationEvent("EVENT_SHAKE_BYJOLTIXEFFECT2", 1.0f, 20, 0.1f, 0, 0.25f, 5, 0.1f, 0);
    for (int column = 0; column < map.col; ++column) {
        sweep(column, row, hitIndex);
        co_await seconds(0.08);
    }
    co_await seconds(0.1);
    noFalls.release();
    bus().PushEvent("PROCESS_MATCH");
}

Sequence GameProps::strike(int column, int row) {
    const KwVector2Int cell{column, row};
    const engine::CellLocks lock({&cell, 1});  // what the player aimed at stays there
    const Ref<Object> hammer = BoosterBar::current ? BoosterBar::current->pooledThunderbolt_Up() : nullptr;
    if (hammer) {
        if (auto* player = hammer->get<ClipPlayer>()) player->play("Thunderbolt_B2");
        engine::stopSound("ItemLightingLoopSound");
        engine::playSound("ItemLightingHitSound");
        co_await seconds(0.2);
    }
    showEffect("thunderboltdown", {float(column), float(row)});
    co_await seconds(0.15);
    bus().PushSynchronizationEvent("EVENT_SHAKE_BY_JOLTIXEFFECT", 0.5f, 20, true);
    co_await start(hitTarget(column, row));
    if (hammer) hammer->setActive(false);
}

// What lies on top takes the blow.
Sequence GameProps::hitTarget(int column, int row) {
    const KwMapData& map = KwMapData::Instance();
    GameManager& controller = *GameManager::current;
    const engine::Level& level = *controller.getLevel();
    const auto curtain = [&] { return map.GetRecurtainAtLocation(column, row); };
    const auto cover = [&] { return map.GetEleCoverBaseAtLocation(column, row); };

    if (curtain()) {
        co_await seconds(0.2);
        engine::CurtainBase::HitAt(column, row);
    } else if (cover()) {
        co_await seconds(0.2);
        if (engine::EleCoverBase* hit = cover()) hit->OnHit(true);
    } else if (engine::Block* block = level.GetBlockAtLocationInView(column, row)) {
        const bool last = block->HitLives == 1;
        engine::BlockHit hit;
        hit.powerup = 1;
        hit.DirectDestruction = hit.effectHit = true;
        hit.column = column, hit.row = row;
        block->OnHit(hit);
        co_await seconds(0.3);
        if (!last) co_return;
        controller.setIsLanded(false);
        controller.OnJewelLand();
    } else if (Kw_Jewel* piece = level.GetJewelInView(column, row)) {
        piece->OnHit(boosterHit(0.3f));
        const bool obstacle = piece->IsBlock();
        co_await seconds(0.3);
        if (obstacle || level.IsCellLocked(column, row) || !map.GetUnderGroundAtLocation(column, row))
            co_return;
        engine::CellHit ground;
        ground.column = column, ground.row = row;
        ground.powerup = 1;
        ground.is_effect_hit = true;
        controller.OnHit(ground);
    }
}

}  // namespace game
