#include "engine/board/level_data.h"

#include "engine/board/block.h"
#include "engine/board/cell_record.h"
#include "engine/board/item_configs.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/level/conveyor_display.h"
#include "engine/level/level_background_display.h"
#include "engine/level/level_save_data.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/kw_teleporter.h"
#include "engine/pieces/move_des_data.h"
#include "platform/base/log.h"

namespace engine {

using GameEnum::eleDir;
using GameEnum::itemType;
using enum GameEnum::itemDataType;

namespace {

// Drawings of a cell that is an entrance and an exit at once.
constexpr int entranceItem = 1740, exitItem = 1741;

KwMapData& map() { return KwMapData::Instance(); }

eleDir gravityAt(int col, int row) {
    const GravityInfo* link = map().GetGravityInfo(col, row);
    return link ? link->dir : eleDir::down;
}

// Of things that are drawn for pieces coming from above.
float turnFor(eleDir dir) {
    switch (dir) {
        case eleDir::up:
            return 180;
        case eleDir::left:
            return -90;
        case eleDir::right:
            return 90;
        default:
            return 0;
    }
}

Vec3 besideCell(int col, int row, KwVector2Int offset, float distance) {
    return {float(col) + distance * float(offset.x), float(row) + distance * float(offset.y)};
}

}  // namespace

// --- the items of one cell ---

LevelCell::LevelCell(int col, int row, std::span<const ItemCreateInfo> infos, bool autoTest, bool isSaveData)
    : col(col), row(row) {
    for (const ItemCreateInfo& info : infos) {
        std::shared_ptr<N_ItemConfig> config = info.itemConfig;
        if (!config) continue;
        const GameEnum::itemDataType layer = config->dataType;
        if (config->itemType == itemType::RANDOM_COLOR) {
            const std::string_view color =
                KwMapDataDelegate::Instance().GameManager_GetRandomColorInConfigWithoutTriple(col, row, true,
                                                                                              {});
            if (auto jewel = N_ItemConfigs::Instance().GetJewel(color, config->lev, config->externdValue))
                config = jewel;
        }
        auto item = Item::CreateInstance(config, info.dynameicV1, false, autoTest);
        item->Diaplay(col, row, nullptr, isSaveData);
        if (item->block) blockInfo.push_back({item->block, item->blockPosList});
        items[layer] = std::move(item);
    }

    const auto* top = findValue(items, topJewel);
    if (!top || (*top)->itemType != itemType::CIRRUS || !(*top)->block) return;
    const auto* middle = findValue(items, middileJewel);
    Block& vines = *(*top)->block;
    if (middle && (*middle)->block) (*middle)->block->AddCirrus(&vines, (*top)->level);
    if (vines.object().parent()) return;
    logError("Nothing stands in the cell ", col, ",", row, " for vines to grow around");
    destroy(&vines.object());
}

Kw_Jewel* LevelCell::GetJewel() const {
    const auto* middle = findValue(items, middileJewel);
    return middle ? (*middle)->jewel.get() : nullptr;
}

bool LevelCell::isDragon() const {
    const auto* middle = findValue(items, middileJewel);
    return middle && (*middle)->isDragon;
}

std::unique_ptr<Item> LevelCell::CreateItem(int itemid, int c, int r, bool autoTest) {
    const auto& config = N_ItemConfigs::Instance().GetItemConfig(itemid);
    if (!config) return nullptr;
    auto item = Item::CreateInstance(config, 0, false, autoTest);
    item->Diaplay(c, r);
    return item;
}

// --- what stands on the board before the deal ---

LevelData::LevelData() : _conveyorDisplay(std::make_unique<ConveyorDisplay>()) {}
LevelData::~LevelData() = default;

void LevelData::Init(int pId, std::shared_ptr<N_LevelConfig> config) {
    id = pId;
    _config = std::move(config);
    _row = _config->row;
    _col = _config->col;
    map().ClearJumperLock();
    map().beCover.fill(false);
    map().ghostWallCover.fill(false);
    for (int c = 0; c < _col; ++c)
        for (int r = 0; r < _row; ++r) MoveDesData::Instance().SetGhostWallMap(c, r, false);
}

void LevelData::InitEle() {
    teleporters.clear();
    drogonEggList.clear();
    spawnDict.clear();
    UpdateGravity(0, _row - 1);
    UpdateConveyor();
    if (LevelSaveDataHandler::Instance().HasSaveData)
        InitBySaveData();
    else
        InitByFile();
    DrawConveyor();
    ProcessTeleporters();
    AddDropMask();
}

void LevelData::InitByFile() {
    for (int c = 0; c < _col; ++c)
        for (int r = 0; r < _row; ++r)
            for (const GameEnum::itemDataType layer :
                 {drop, trans, ropeVertical, ropeHorizontal, underground, cover})
                if (const auto& item = _config->GetItemConfigInGird(layer, c, r)) initItem(layer, c, r, item);
}

// Spawners keep what the level's file says of them; their save only tells how far they are.
void LevelData::InitBySaveData() {
    const LevelSaveData& saved = LevelSaveDataHandler::Instance().levelSaveData;
    for (const GameEnum::itemDataType layer : {drop, trans, ropeVertical, ropeHorizontal, underground, cover})
        for (const ElementSaveData& element : saved.GetElementSaveDataList(layer)) {
            const auto config = element.makeItemConfig();
            if (!config || !map().onBoard(element.col, element.row)) continue;
            const auto& ofFile = _config->GetItemConfigInGird(layer, element.col, element.row);
            if (layer == drop && config->itemType == itemType::SPAWN && ofFile)
                config->spawnConfig = ofFile->spawnConfig;
            initItem(layer, element.col, element.row, config);
        }
}

void LevelData::initItem(GameEnum::itemDataType layer, int c, int r,
                         const std::shared_ptr<N_ItemConfig>& item) {
    if (layer == underground) {
        for (const auto& listener : OnCreateUnderGround) listener(item, c, r);
    } else if (layer == cover) {
        InitCover(c, r, item);
    } else if (layer == ropeVertical || layer == ropeHorizontal) {
        InitRope(c, r, item);
    } else if (item->itemType == itemType::TELEPORTER) {
        InitTeleporter(c, r, *item);
    } else if (item->itemType == itemType::SPAWN && layer == drop) {
        InitSpawns(c, r, item);
    }
}

void LevelData::InitTeleporter(int c, int r, const N_ItemConfig& item) {
    const Teleporterconf settings = [&] {
        const auto* own = dynamic_cast<const Teleporterconf*>(item.dynamicValue.get());
        return own ? *own : Teleporterconf();
    }();
    const auto add = [&](int code, std::string_view prefab, bool entrance) {
        Kw_Teleporter* end = DisplayTeleporter(code, c, r, prefab, entrance);
        if (!end) return;
        if (!settings.show) end->Hide();
        teleporters.emplace_back(end);
    };
    if (item.externdValue != 1) return add(settings.id, item.prefab, item.lev == 0);
    const N_ItemConfigs& items = N_ItemConfigs::Instance();
    if (const auto& drawing = items.GetItemConfig(entranceItem)) add(settings.inId, drawing->prefab, true);
    if (const auto& drawing = items.GetItemConfig(exitItem)) add(settings.outId, drawing->prefab, false);
}

Kw_Teleporter* LevelData::DisplayTeleporter(int teleporterId, int c, int r, std::string_view assetPath,
                                            bool teleporterEntrance) {
    Object* object = cloneAt(Template(assetPath), {float(c), float(r)});
    Kw_Teleporter* end = object ? object->get<Kw_Teleporter>() : nullptr;
    if (!end) return nullptr;
    object->setParent(LevelBackgroundDisplay::container());
    end->Code = teleporterId;
    end->Column = c, end->Row = r;
    end->dir = gravityAt(c, r);
    end->entrance = teleporterEntrance;
    object->setRotation(turnFor(end->dir));
    return end;
}

void LevelData::ProcessTeleporters() {
    for (const Ref<Kw_Teleporter>& entrance : teleporters)
        for (const Ref<Kw_Teleporter>& exit : teleporters)
            if (entrance->entrance && !exit->entrance && exit->Code == entrance->Code)
                exit->setTarget(entrance.get());
    joinChains();
}

void LevelData::InitSpawns(int c, int r, const std::shared_ptr<N_ItemConfig>& item) {
    auto spawn = std::make_unique<Spawn>();
    spawn->dir = gravityAt(c, r);
    spawn->itemConfig = item;
    spawn->Set(c, r, item->spawnConfig);
    if (spawn->show()) {
        if (Object* object = clone(Template(item->prefab), LevelBackgroundDisplay::container())) {
            spawn->go = object;
            spawn->UpdateShowGo();
            object->setPosition(besideCell(c, r, ChainItemInfo::GetPreOffet(spawn->dir), 0.8f));
            object->setRotation(turnFor(spawn->dir));
        }
    }
    spawn->SetStateData(item->saveData);
    spawnDict[Utils::Coordinate2Int(c, r)] = std::move(spawn);
}

void LevelData::InitRope(int c, int r, const std::shared_ptr<N_ItemConfig>& item) {
    if (item->itemType != itemType::ROPE || item->prefab.empty()) return;
    Object* object = clone(Template(item->prefab));
    Rope* rope = object ? object->get<Rope>() : nullptr;
    if (!rope) return;
    object->setParent(LevelBackgroundDisplay::container());
    rope->Lay(item, {c, r}, *_config);
    rope->SetStateData(item->saveData);
    map().ropeDict[Utils::RopeCoordinate2Int(c, r, rope->IsHorizontal)] = rope;
}

// The game makes the cover of it and registers that in KwMapData.
void LevelData::InitCover(int c, int r, const std::shared_ptr<N_ItemConfig>& item) {
    if (item->IsPlaceHolder() || item->prefab.empty()) return;
    if (Object* object = clone(Template(item->prefab)))
        EventSystem::Instance().PushSynchronizationEvent("EVENT_ADD_COVER_GAMEOBJECT", object, c, r, item);
}

// Hides new pieces until they are on the board: one cell upstream of wherever they enter.
void LevelData::AddDropMask() {
    const Template mask = EngineAssetManager::Instance().GetPrefab("dropMask");
    if (!mask) return;
    if (!_dropMaskRoot) _dropMaskRoot = &createObject("DropMaskRoot");
    const auto add = [&](int c, int r, eleDir dir) {
        Object* object = clone(mask, _dropMaskRoot.get());
        if (!object) return;
        const Vec3 at = besideCell(c, r, ChainItemInfo::GetPreOffet(dir), 1);
        object->setPosition({at.x, at.y, object->position().z});
    };
    for (const auto& [key, spawn] : spawnDict) add(spawn->col, spawn->row, spawn->dir);
    for (const GravityInfo* entry : map().dropGravityInfoList)
        if (!HaveArriveTeleporter(entry->col, entry->row) && !HaveSpawn(entry->col, entry->row))
            add(entry->col, entry->row, entry->dir);
}

// --- the deal ---

LevelCell LevelData::Create(int col, int row, bool auToTest) {
    std::array<LevelCell::ItemCreateInfo, 3> infos;
    for (size_t i = 0; i < infos.size(); ++i) {
        const GameEnum::itemDataType layer = std::array{topJewel, middileJewel, bottomJewel}[i];
        infos[i] = {_config->GetItemConfigInGird(layer, col, row), _config->GetExValue(col, row, layer, 1)};
    }
    LevelCell cell(col, row, infos, auToTest, false);
    const auto& shell = _config->GetItemConfigInGird(jewelDecorate, col, row);
    if (Kw_Jewel* jewel = cell.GetJewel(); jewel && shell) jewel->SetShellIceLevel(shell->lev + 1);
    announce(cell);
    return cell;
}

LevelCell LevelData::CreateBySaveData(int col, int row,
                                      const std::array<const ElementSaveData*, 3>& levelSaveData) {
    std::array<LevelCell::ItemCreateInfo, 3> infos;
    for (size_t i = 0; i < infos.size(); ++i)
        if (const ElementSaveData* element = levelSaveData[i])
            infos[i] = {element->makeItemConfig(), element->state.getInt("dynameicV1", 0)};
    LevelCell cell(col, row, infos, false, true);
    const ElementSaveData* middle = levelSaveData[1];
    if (Kw_Jewel* jewel = cell.GetJewel(); jewel && middle) jewel->SetStateData(middle->state);
    announce(cell);
    for (const LevelCell::Blocks& made : cell.blockInfo)
        if (made.block && made.block->itemConfig())
            made.block->SetStateData(made.block->itemConfig()->saveData);
    return cell;
}

void LevelData::announce(const LevelCell& cell) {
    if (const Kw_Jewel* jewel = cell.GetJewel(); jewel && jewel->powerUpType() == GameEnum::powerUpType::POW)
        powColorInMap.push_back(GameEnumFunc::colorStrToEnum(jewel->color));
    for (const LevelCell::Blocks& made : cell.blockInfo)
        for (const auto& listener : AfterCreateEle)
            if (made.block) listener(made.block->itemType, *made.block);
}

// --- questions ---

int LevelData::GetCellType(int col, int row) const { return _config ? _config->GetCellType(col, row) : 0; }
int LevelData::GetVisiableGirdCount() const { return _config->GetVisibleGirdCount(); }

int LevelData::GetExValue(int c, int r, GameEnum::itemDataType t, int index) const {
    return _config->GetExValue(c, r, t, index);
}

const std::vector<int>* LevelData::GetJumpLine(int lineIndex) const {
    return findValue(_config->jumpLineDict, lineIndex);
}

const std::vector<int>* LevelData::GetJumpLine(int col, int row, int& lineIndex) const {
    for (const auto& [index, line] : _config->jumpLineDict)
        if (std::ranges::find(line, Utils::Coordinate2Int(col, row)) != line.end()) {
            lineIndex = index;
            return &line;
        }
    lineIndex = -1;
    return nullptr;
}

bool LevelData::HaveSpawn(int col, int row) const {
    return !spawnDict.empty() && spawnDict.contains(Utils::Coordinate2Int(col, row));
}

Kw_Teleporter* LevelData::GetTeleportes(int col, int row) const {
    for (const Ref<Kw_Teleporter>& end : teleporters)
        if (end && end->Column == col && end->Row == row) return end.get();
    return nullptr;
}

bool LevelData::HaveArriveTeleporter(int col, int row) const {
    const Kw_Teleporter* end = GetTeleportes(col, row);
    return end && !end->entrance;
}

bool LevelData::TeleportersLanded() const {
    return std::ranges::none_of(teleporters, [](const auto& end) { return end && end->CanTeleport(); });
}

}  // namespace engine
