#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/board/level_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/move_des_data.h"
#include "platform/base/log.h"

namespace engine {

namespace {

// Obstacles of several cells send their footprint as a shared list of its cells, which count from the cell
// before it.
template <class Call>
void forFootprint(const Payload& p, Call call) {
    using Footprint = std::vector<N_ItemConfig::FootprintCell>;
    const int column = p[0].asInt(), row = p[1].asInt();
    if (const auto footprint = p[2].as<Footprint>())
        for (const auto& cell : *footprint) call(column + cell.column, row + cell.row);
}

template <class T>
T& pieceOf(const Payload& p, int index = 0) {
    T* found = p[index].as<T>();
    if (!found) throw ValueError(concat("value ", index, " of the event is no ", T::staticClass().name()));
    return *found;
}

}  // namespace

void GameManager::setBeCover(const Payload& p, bool cover) {
    forFootprint(p, [&](int column, int row) {
        KwMapData::Instance().beCover.set(column, row, cover);
        MoveDesData::Instance().SetCoverMap(column, row, cover);
    });
}

void GameManager::setGhostWall(const Payload& p) {
    const bool cover = p[3].asBool();
    forFootprint(p, [&](int column, int row) {
        KwMapData::Instance().ghostWallCover.set(column, row, cover);
        MoveDesData::Instance().SetGhostWallMap(column, row, cover);
    });
}

void GameManager::setReCurtain(const Payload& p) {
    setGhostWall(p);
    EleBase* curtain = p[4].as<EleBase>();
    forFootprint(
        p, [&](int column, int row) { KwMapData::Instance().ReCurtainCover.set(column, row, curtain); });
    if (curtain && !p[3].asBool()) ProcessBestMatch();
}

Sequence GameManager::DelaySetBlock(Ref<Block> block, int column, int row, float delay) {
    level->AddLocationToDelaySetBlockList(column, row);
    BusyCount noMoveCheck(&KwMapData::eventCountSkipNoMoveCheck);
    co_await seconds(delay);
    noMoveCheck.release();
    if (level->IsExistDelaySetBlock(column, row)) level->SetBlockLocation(block.get(), column, row);
    ProcessBestMatch();
}

const EventTable<GameManager> GameManager::events = {
    {"EVENT_QUIT_MAP",
     [](GameManager& m, const Payload& p) {
         if (!VavaraZodadaData::Instance().isTowerLevel()) return m.GameQuit();
         EventSystem::Instance().PushSynchronizationEvent(
             "EVENT_QUIT_TOWER_LEVEL", std::make_shared<UserEndData>(m.UserLevelEnd), p[0]);
     }},
    {"DEL_BECOVER_FLAG", [](GameManager& m, const Payload& p) { m.setBeCover(p, false); }},
    {"ADD_BECOVER_FLAG", [](GameManager& m, const Payload& p) { m.setBeCover(p, true); }},
    {"SOME_JEWEL_MOVED", [](GameManager& m, const Payload&) { m.someJewelMoved = true; }},
    {"PROCESS_MATCH", [](GameManager& m, const Payload&) { m.ProcessBestMatch(); }},
    {"SET_GHOSTWALL_BECOVER_FLAG",
     [](GameManager& m, const Payload& p) {
         m.setGhostWall(p);
         if (!p[3].asBool()) m.ProcessBestMatch();
     }},
    {"SET_RECURTAIN_BECOVER_FLAG", &GameManager::setReCurtain},
    {"DELAY_NOMOVECHECK_THING_HAPPEN",
     [](GameManager& m, const Payload& p) {
         int& count = KwMapData::Instance().eventCountSkipNoMoveCheck;
         count += p[0].asInt();
         if (count == 0) m.start(m.ProcessMatchWait2(*m.level->FindBestMatch(0, 0), true));
     }},
    {"EVENT_HIT_ALL_CELL",
     [](GameManager& m, const Payload& p) {
         m.start(m.HitAllCell(*p[0].as<KwMapData::WaveMap>(), p[1].asInt(), p[2].asBool(), p[3].asInt()));
     }},
    {"EVENT_CREATE_POWERUP_JEWEL",
     [](GameManager& m, const Payload& p) { m.CreatePowerUpJewel(p[0].asInt(), p[1].asInt()); }},
    {"EVENT_LEVEL_ADDFRUIT",
     [](GameManager& m, const Payload& p) {
         m.level->levData->drogonEggList.push_back(&pieceOf<Kw_Jewel>(p));
     }},
    {"EVENT_LEVEL_DELFRUIT",
     [](GameManager& m, const Payload& p) {
         std::erase(m.level->levData->drogonEggList, Ref<Kw_Jewel>(&pieceOf<Kw_Jewel>(p)));
     }},
    {"EVENT_ON_JEWEL_LAND", [](GameManager& m, const Payload&) { m.OnJewelLand(); }},
    {"EVENT_ON_JEWEL_DESTROY",
     [](GameManager& m, const Payload& p) { m.UpdateDailyTask(pieceOf<Kw_Jewel>(p).color); }},
    {"EVENT_ADD_BLOCK",
     [](GameManager& m, const Payload& p) { m.level->AddBlock(p[0].asInt(), p[1].asInt(), p[2].asInt()); }},
    {"EVENT_GAMEMANAGER_ONJEWELMOVE", [](GameManager& m, const Payload&) { m.setIsLanded(false); }},
    {"EVENT_LEVEL_GOES_ON",
     [](GameManager& m, const Payload&) {
         const bool played =
             m.GameMode() == GameEnum::GameModes::Play || m.GameMode() == GameEnum::GameModes::Hint;
         if (played && !m.IsLevelCompleted()) m.ProcessBestMatch();
     }},
    {"EVENT_GAMEMANAGER_SETGAMEMODE",
     [](GameManager& m, const Payload& p) { m.setGameMode(p[0].as<GameEnum::GameModes>()); }},
    {"EVENT_PROCESS_MATCH_WAIT_2",
     [](GameManager& m, const Payload& p) {
         m.start(m.ProcessMatchWait2(*m.level->FindBestMatch(p[0].asInt(), 0), true));
     }},
    {"EVENT_START_AUTO_PROCESSCO", [](GameManager& m, const Payload&) { m.StartAutoProcessCo(false); }},
    {"EVENT_SET_MAP_BLOCK",
     [](GameManager& m, const Payload& p) {
         Block* block = p[0].as<Block>();
         const int column = p[1].asInt(), row = p[2].asInt();
         if (p.size() < 4) return m.level->SetBlockLocation(block, column, row);
         m.start(m.DelaySetBlock(block, column, row, p[3].asFloat()));
     }},
    {"EVENT_SET_MAP_TOP_BLOCK",
     [](GameManager& m, const Payload& p) {
         m.level->SetTopBlockLocation(p[0].as<Block>(), p[1].asInt(), p[2].asInt());
     }},
    {"EVENT_GAMEMANAGER_JEWEL_LAND_MATCH",
     [](GameManager& m, const Payload& p) {
         if (m.GameMode() == GameEnum::GameModes::Play)
             m.start(m.ProcessMatch_OnJewelLand(&pieceOf<Kw_Jewel>(p)));
     }},
    {"EVENT_GAMEMANAGER_ONHIT", [](GameManager& m, const Payload& p) { m.OnHit(readCellHit(p)); }},
    {"EVENT_JEWEL_BEHIT",
     [](GameManager&, const Payload& p) {
         if (const auto [jewel, hit] = readJewelHit(p); jewel) jewel->OnHit(hit);
     }},
    {"EVENT_ADD_MISSILE_ATTACK",
     [](GameManager& m, const Payload& p) {
         m.start(m.AddMissileAttack(p[0].asText(), p[1].asVec3(), {p[2].asInt(), p[3].asInt()},
                                    p[4].as<Missileinfo>(), p[5].asInt()));
     }},
    {"EVENT_JEWEL_DESTROY_COLORBALL",
     [](GameManager& m, const Payload& p) { m.colorsPicked_.remove(pieceColorByName(p[0].asText())); }},
};

}  // namespace engine
