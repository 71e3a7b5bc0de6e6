// The refill: new pieces in every empty cell where pieces enter the board.
#include "engine/board/block.h"
#include "engine/board/item.h"
#include "engine/board/item_configs.h"
#include "engine/board/level_data.h"
#include "engine/core/engine_config.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/level/game_manager.h"
#include "engine/level/robots.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/kw_jewel_drop_manager.h"
#include "engine/pieces/move_des_data.h"
#include "engine/pieces/static_jewel_manager.h"
#include "engine/rules/gravity_path.h"

namespace engine {

using GameEnum::jewelColor;

namespace {

// The next planned piece of an entry; none when it may be any piece.
std::shared_ptr<DropPathInfo> nextPlanned(Kw_JewelDropManager& plans, int column, int row) {
    const auto next = plans.DropJewelInSatck(column, row);
    return next && next->color != jewelColor::NONE ? next->dropPath : nullptr;
}

// A plain spawner below something that stands there fills its cell only until pieces come from above again;
// else those would hang over it.
bool givesWay(const engine::Spawn& spawn) {
    const GravityInfo* link = KwMapData::Instance().GetGravityInfo(spawn.col, spawn.row);
    if (!link || !link->pre || !spawn.isPlain()) return false;
    bool ring;
    walkUpstream(
        link, [](const GravityInfo&) { return std::optional<bool>(); }, ring);
    return !ring && MoveDesData::Instance().GetMoveJewelInGravityPath(spawn.col, spawn.row);
}

}  // namespace

const PoolManager::ColorSwitches& GameManager::GetJewelCanDrop() const {
    static const PoolManager::ColorSwitches fiveColors = [] {
        PoolManager::ColorSwitches colors;
        for (jewelColor color : GameDefine::FIVE_COLOR_JEWEL_LIST) colors[color] = true;
        return colors;
    }();
    using enum GameEnum::GameModes;
    return GameMode() == ShowTime || GameMode() == LevelCleared ? fiveColors : *level->jewelCanBeDrop;
}

bool GameManager::refillRuns() const {
    return level && GameRunning && KwMapData::Instance().allowMove && Kw_Jewel::JewelLockIds.empty();
}

// Where pieces come in without a spawner, from outside the board.
bool GameManager::isOpenEntry(const GravityInfo& entry) const {
    return level->IsCellEmpty(entry.col, entry.row) && !level->HaveArriveTeleporter(entry.col, entry.row) &&
           !level->HaveSpawn(entry.col, entry.row);
}

void GameManager::DropJewels() {
    if (!refillRuns() || KwMapData::Instance().eventCountSkipJewelUpdate > 0) return;
    jewelDropManager->SetDrop();
    ItemStatistics::SetMapData();
    const MoveDesData& fallMap = MoveDesData::Instance();
    for (const auto& [key, spawn] : level->levData->spawnDict)
        if (level->IsCellEmpty(spawn->col, spawn->row) && !fallMap.GetLockMap(spawn->col, spawn->row) &&
            !givesWay(*spawn))
            dropFromSpawn(*spawn);
    for (const GravityInfo* entry : KwMapData::Instance().dropGravityInfoList)
        if (isOpenEntry(*entry) && !fallMap.GetLockMap(entry->col, entry->row)) dropFromEntry(*entry);
}

// The colours that a random piece should not have when it enters there.
std::vector<std::string_view> GameManager::ignoredColors(int column, int row) const {
    std::vector<std::string_view> names;
    const auto add = [&](jewelColor color) {
        const std::string_view name = GameEnumFunc::colorEnumToStr(color);
        if (color != jewelColor::NONE && std::find(names.begin(), names.end(), name) == names.end())
            names.push_back(name);
    };
    if (jewelDropManager->dropDifferentColorJewel) {
        StaticJewelManager& settled = StaticJewelManager::Instance();
        settled.RefreshJewelDic();
        names = settled.GetNeighbourColor(settled.GetDropEndPos({column, row}));
    }
    if (KwMapData::Instance().enableNoContinuousDrop)
        add(KwMapData::Instance().GetLastDropColor(column, row));
    add(jewelDropManager->GetDropSameColorBiggerThan5(column, row));
    return names;
}

void GameManager::dropFromSpawn(engine::Spawn& spawn) {
    const int column = spawn.col, row = spawn.row;
    const SpawnResult result = spawn.SpawnJewel(ignoredColors(column, row), GameMode());
    if (!result.itemConfig) return;

    auto config = result.itemConfig;
    std::shared_ptr<DropPathInfo> path;
    const bool plain = GameEnumFunc::IsJewel(config->itemType) && config->lev == 0;
    if (plain && result.canBeReplace) path = nextPlanned(*jewelDropManager, column, row);
    if (path && path->color != jewelColor::NONE)
        config = N_ItemConfigs::Instance().GetJewel(GameEnumFunc::colorEnumToStr(path->color));
    if (!config) return;
    Kw_Jewel* jewel = dropItem(config, {column, row}, spawn.dir, path);
    if (!jewel) return;
    if (jewel->IsPowerupCanBeTap()) jewel->setPowerUpTime(jewel->PowerUpTime() - 0.3);
    if (result.iceShellLevel > 0) jewel->SetShellIceLevel(result.iceShellLevel);
    if (!jewel->isNormal())
        ItemStatistics::ChangeMapCount(config->itemType, 1, int(jewel->GetJewelPowerUp()));
}

void GameManager::dropFromEntry(const GravityInfo& entry) {
    const int column = entry.col, row = entry.row;
    const std::shared_ptr<DropPathInfo> path = nextPlanned(*jewelDropManager, column, row);
    jewelColor color = path ? path->color : jewelColor::NONE;
    if (color == jewelColor::NONE)
        color = decayDropInfoMan.Drop(
            column, row,
            poolManager->GetRandomColor(path ? std::vector<std::string_view>() : ignoredColors(column, row),
                                        true));
    KwMapData::Instance().AddColorToDropColorDict(column, row, color);
    const auto config = N_ItemConfigs::Instance().GetJewel(GameEnumFunc::colorEnumToStr(color));
    dropItem(config, {column, row}, entry.dir, path);
}

// Makes the item one cell upstream, so that it falls in; answers its piece, if it is one.
Kw_Jewel* GameManager::dropItem(const std::shared_ptr<N_ItemConfig>& config, KwVector2Int cell,
                                GameEnum::eleDir dir, const std::shared_ptr<DropPathInfo>& path) {
    setIsLanded(false);
    const std::unique_ptr<Item> item = Item::CreateInstance(config, -1, true, AutoTestRobot::testing);
    if (!item) return nullptr;
    item->Diaplay(cell.x, cell.y, path);
    Kw_Jewel* jewel = item->jewel.get();
    if (jewel) {
        const KwVector2Int from = cell + ChainItemInfo::GetPreOffet(dir);
        jewel->IsButterflyAttack = false;
        jewel->object().setPosition({float(from.x), float(from.y)});
        DecayUpdate(*jewel);
        jewel->moveDir = ChainItemInfo::GetMoveDir(from.x, from.y, cell.x, cell.y);
        jewel->moving = jewel->GenerateByGamemanager = true;
        jewel->IsLanded = false;
        jewel->OnDropCallBack(jewel->moveDir, {float(cell.x), float(cell.y)});
    }
    jewelDropManager->AddDropSameColorCount(
        cell.x, cell.y,
        jewel && jewel->isNormal() ? GameEnumFunc::colorStrToEnum(jewel->color) : jewelColor::NONE);
    return jewel;
}

void GameManager::DecayUpdate(Kw_Jewel& jewel) {
    const JewelMoveConfig& settings = EleMoveParams();
    constexpr float usual = -5;
    float velocity = usual;
    for (int row = jewel.row - 1; row > 0; --row) {
        const Kw_Jewel* below = level->GetJewel(jewel.column, row, true);
        const bool falling = below && !below->IsLanded;
        const bool block = !below && level->GetBlockAtLocation(jewel.column, row);
        if (settings.decay_type == 1) {
            if (falling)
                jewel.gravity = std::min(settings.drop_gravity, settings.gravity_decay * below->gravity);
            if (falling || block) return;
            continue;
        }
        velocity = falling ? 0.9f * below->velocity : below ? usual : usual - float(jewel.row - row);
        if (falling || block) break;
    }
    if (settings.decay_type == 0) jewel.velocity_initial = velocity;
}

bool GameManager::CanDrop() const {
    if (!refillRuns()) return false;
    for (const auto& [key, spawn] : level->levData->spawnDict)
        if (level->IsCellEmpty(spawn->col, spawn->row)) return true;
    const auto& entries = KwMapData::Instance().dropGravityInfoList;
    return std::any_of(entries.begin(), entries.end(),
                       [this](const GravityInfo* entry) { return isOpenEntry(*entry); });
}

bool GameManager::UpdateAllJewel() {
    const bool possible = isPlayersTurn();
    if (possible) {
        CleanShowHint();
        GameRunning = KwMapData::Instance().allowMove = false;
        setIsLanded(false);
        start(this->Spawn(false, true));
    }
    EventSystem::Instance().PushSynchronizationEvent("EVENT_CANCEL_BOOSTERS");
    return possible;
}

}  // namespace engine
