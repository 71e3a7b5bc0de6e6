#include "engine/board/pool_manager.h"

#include "engine/board/ask_board.h"
#include "engine/board/item_configs.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/template_look.h"
#include "engine/core/change_sprite_by_color.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/hooks.h"
#include "engine/core/power_up_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/move_des_data.h"
#include "platform/base/log.h"
#include "platform/scene/templates.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

KwMapData& map() { return KwMapData::Instance(); }
const KwMapDataDelegate& hooks() { return KwMapDataDelegate::Instance(); }

bool shown(const Ref<Kw_Jewel>& jewel) { return jewel && jewel->object().activeInTree(); }

KwVector2Int cellAt(Vec3 position) {
    return {int(std::floor(position.x + 0.5f)), int(std::floor(position.y + 0.5f))};
}

Kw_Jewel* inViewOnly(Kw_Jewel* jewel) { return jewel && jewel->inView() ? jewel : nullptr; }

Kw_Jewel* clonePiece(Template source) {
    Object* made = source ? clone(source) : nullptr;
    return made ? made->get<Kw_Jewel>() : nullptr;
}

Kw_Jewel* clonePieceOfColor(std::string_view color) {
    const bool secondLook = color == "orb" && VavaraZodadaData::Instance().Jewel3DModle_ABValue == 1;
    return clonePiece(
        EngineAssetManager::Instance().GetPrefab(concat(color, secondLook ? "Jewel_b" : "Jewel")));
}

}  // namespace

const EventTable<PoolManager> PoolManager::events = {
    {"EVENT_UPDATE_JEWEL_ARRAY", &PoolManager::onMove},
    {"EVENT_JEWEL_ONENABLE", &PoolManager::onEnable},
    {"EVENT_JEWEL_ONDISABLE", &PoolManager::onDisable},
};

PoolManager::~PoolManager() {
    if (created_) events.unregisterFor(*this);
    if (instance_ == this) instance_ = nullptr;
}

void PoolManager::Init() {
    instance_ = this;
    if (std::exchange(created_, true)) return;
    events.registerFor(*this);
    jewels_.reserve(MAX_JEWELS);
    for (std::string_view color : {"red", "green", "blue", "pink", "yellow", "orb"})
        for (int i = color == "orb" ? 5 : 20; i > 0; --i) makeJewel(color, nullptr);
}

void PoolManager::ClearJewelArray(int colCount, int rowCount) {
    cells_.fill({});
    columns_ = colCount, rows_ = rowCount;
}

Kw_Jewel* PoolManager::makeJewel(std::string_view color, const N_ItemConfig* itemConfig) {
    Kw_Jewel* jewel = nullptr;
    if (itemConfig && !itemConfig->prefab.empty()) jewel = clonePiece(Template(itemConfig->prefab));
    if (!jewel) jewel = clonePieceOfColor(color);
    if (!jewel) return nullptr;
    const auto plain = itemConfig ? nullptr : N_ItemConfigs::Instance().GetJewel(color);
    jewel->setItemConfig(itemConfig ? itemConfig : plain.get());
    jewel->object().setActive(false);
    if (int(jewels_.size()) < MAX_JEWELS) jewels_.emplace_back(jewel);
    return jewel;
}

Kw_Jewel* PoolManager::GetPooledJewel(std::string_view color, std::shared_ptr<N_ItemConfig> itemConfig) {
    const bool random = itemConfig && itemConfig->lev == int(GameEnum::powerUpType::CHANGE_COLOR);
    for (const Ref<Kw_Jewel>& known : jewels_) {
        Kw_Jewel* jewel = known.get();
        if (!jewel || jewel->object().activeInTree() || jewel->IsRandom != random || jewel->IsPoweruping)
            continue;
        if (!random && jewel->color != color) continue;  // a bubble takes its colour later
        jewel->SetCoordinate(-1, -1);
        return jewel;
    }
    return makeJewel(color, itemConfig.get());
}

Kw_Jewel* PoolManager::reuseOrMake(Pool& pool, const std::shared_ptr<N_ItemConfig>& itemConfig, bool sameKind,
                                   bool resetCell) {
    if (!itemConfig) return nullptr;
    const Object* original =
        itemConfig->prefab.empty() ? nullptr : Templates::shared().find(Template(itemConfig->prefab));
    for (const Ref<Kw_Jewel>& known : pool) {
        Kw_Jewel* jewel = known.get();
        if (!jewel || jewel->object().activeInTree()) continue;
        const N_ItemConfig* own = jewel->itemConfig().get();
        if (sameKind && !(own && own->itemType == itemConfig->itemType)) continue;
        if (resetCell) jewel->SetCoordinate(-1, -1);
        if (original) takeLookOf(*original, jewel->object());
        return jewel;
    }
    Kw_Jewel* made = original ? clonePiece(Template(itemConfig->prefab)) : nullptr;
    if (made) pool.emplace_back(made);
    return made;
}

Kw_Jewel* PoolManager::GetPooledFruit(std::shared_ptr<N_ItemConfig> itemConfig) {
    return reuseOrMake(fruits_, itemConfig, true, true);
}
Kw_Jewel* PoolManager::GetPooledLilipad(std::shared_ptr<N_ItemConfig> itemConfig) {
    return reuseOrMake(lilipads_, itemConfig, false, true);
}
Kw_Jewel* PoolManager::GetPooledDropBlock(std::shared_ptr<N_ItemConfig> itemConfig) {
    return reuseOrMake(dropBlocks_, itemConfig, true, true);
}
Kw_Jewel* PoolManager::GetPooledMysteryBox(std::shared_ptr<N_ItemConfig> itemConfig) {
    return reuseOrMake(misteryBoxs_, itemConfig, false, true);
}
Kw_Jewel* PoolManager::GetPooledSewageTank(std::shared_ptr<N_ItemConfig> itemConfig) {
    return reuseOrMake(sewageTanks_, itemConfig, false, false);
}

Kw_Jewel* PoolManager::GetJewel(int column, int row) const {
    return map().onBoard(column, row) ? cells_.get(column, row).get() : nullptr;
}

Kw_Jewel* PoolManager::GetJewelAtCoordination(int column, int row, bool skipIceCover) const {
    if (column >= columns_ || row >= rows_) return nullptr;
    Kw_Jewel* jewel = GetJewel(column, row);
    if (!jewel || (!jewel->IsActive && !jewel->inResetCache)) return nullptr;
    return skipIceCover && askLevel(&Level::IsCoverByBlock, column, row) ? nullptr : jewel;
}
Kw_Jewel* PoolManager::GetJewelAtCoordinationInView(int column, int row, bool skipIceCover) const {
    return inViewOnly(GetJewelAtCoordination(column, row, skipIceCover));
}

Kw_Jewel* PoolManager::GetJewelAtPosition(Vec3 touchPosition) const {
    const KwVector2Int cell = cellAt(touchPosition);
    return GetJewelAtCoordination(cell.x, cell.y, true);
}
Kw_Jewel* PoolManager::GetJewelAtPositionInView(Vec3 touchPosition) const {
    return inViewOnly(GetJewelAtPosition(touchPosition));
}

Kw_Jewel* PoolManager::GetJewelAtLocation(int x, int y) const {
    for (const Ref<Kw_Jewel>& jewel : jewels_)
        if (jewel && jewel->column == x && jewel->row == y && jewel->object().activeInTree())
            return jewel.get();
    // Special elements count only where they rest.
    for (const Pool* pool : specialPools())
        for (const Ref<Kw_Jewel>& jewel : *pool)
            if (jewel && jewel->IsActive) {
                const Vec3 position = jewel->object().position();
                if (position.x == float(x) && position.y == float(y)) return jewel.get();
            }
    return nullptr;
}
Kw_Jewel* PoolManager::GetJewelAtLocationInView(int x, int y) const {
    return inViewOnly(GetJewelAtLocation(x, y));
}

std::vector<Kw_Jewel*> PoolManager::GetJewels() const {
    std::vector<Kw_Jewel*> jewels;
    for (const Ref<Kw_Jewel>& jewel : jewels_)
        if (jewel) jewels.push_back(jewel.get());
    return jewels;
}

std::vector<Kw_Jewel*> PoolManager::GetVisiableJewelList() const {
    std::vector<Kw_Jewel*> jewels;
    for (const Ref<Kw_Jewel>& jewel : jewels_)
        if (shown(jewel) && jewel->IsJewelLanded() && !jewel->willBeDestroy) jewels.push_back(jewel.get());
    return jewels;
}

bool PoolManager::IsJewelDestroying() const {
    return std::ranges::any_of(jewels_,
                               [](const auto& jewel) { return shown(jewel) && jewel->willBeDestroy; });
}

bool PoolManager::AllJewelsLanded() const {
    if (hooks().IsGameManagerNull() || hooks().IsLevelNull()) return false;
    const auto landed = [](const Pool& pool) {
        return std::ranges::none_of(
            pool, [](const auto& jewel) { return shown(jewel) && !jewel->IsJewelLanded(); });
    };
    if (!landed(jewels_)) return false;
    for (const Pool* pool : specialPools())
        if (!landed(*pool)) return false;
    for (const GravityInfo* entry : map().dropGravityInfoList)
        if (askLevel(&Level::IsCellEmpty, entry->col, entry->row) &&
            !askLevel(&Level::HaveTeleporter, entry->col, entry->row))
            return false;
    return askLevel(&Level::TeleportersLanded);
}

void PoolManager::onMove(const Payload& p) {
    if (Kw_Jewel* jewel = p[0].as<Kw_Jewel>())
        UpdateJewelArray(*jewel, p[1].asInt(), p[2].asInt(), p[3].asInt(), p[4].asInt());
}
void PoolManager::onEnable(const Payload& p) {
    if (Kw_Jewel* jewel = p[0].as<Kw_Jewel>()) UpdateMoveDesData(*jewel, p[1].asInt(), p[2].asInt());
}
void PoolManager::onDisable(const Payload& p) {
    const Kw_Jewel* jewel = p[0].as<Kw_Jewel>();
    if (jewel && GetJewel(p[1].asInt(), p[2].asInt()) == jewel)
        MoveDesData::Instance().SetJewelMap(p[1].asInt(), p[2].asInt(), false);
}

// A piece that another has replaced leaves the cell alone.
void PoolManager::UpdateJewelArray(Kw_Jewel& jewel, int oldCol, int oldRow, int newCol, int newRow) {
    if (GetJewel(oldCol, oldRow) == &jewel) {
        MoveDesData::Instance().SetJewelMap(oldCol, oldRow, false);
        cells_.set(oldCol, oldRow, {});
    }
    if (!map().onBoard(newCol, newRow)) return;
    cells_.set(newCol, newRow, &jewel);
    MoveDesData::Instance().SetJewelMap(newCol, newRow, jewel.IsActive);
}

void PoolManager::UpdateMoveDesData(Kw_Jewel& jewel, int c, int r) {
    if (!map().onBoard(c, r)) return;
    const Kw_Jewel* there = GetJewel(c, r);
    if (!there || there == &jewel) MoveDesData::Instance().SetJewelMap(c, r, true);
}

Object* PoolManager::GetFlyTargetEffect(std::string_view key) {
    Object* object = EngineAssetManager::Instance().GetGameObject(key, true);
    if (object && std::ranges::find(flyTargetEffects_, Ref<Object>(object)) == flyTargetEffects_.end())
        flyTargetEffects_.emplace_back(object);
    return object;
}

bool PoolManager::IsHaveShowFlyTarget() const {
    return std::ranges::any_of(flyTargetEffects_, [](const auto& go) { return go && go->activeInTree(); });
}

void PoolManager::AddStarFlyEffect(Object* go) {
    if (go && std::ranges::find(starFlyEffects_, Ref<Object>(go)) == starFlyEffects_.end())
        starFlyEffects_.emplace_back(go);
}
void PoolManager::HideStarFlyEffect() {
    for (const Ref<Object>& go : std::exchange(starFlyEffects_, {}))
        if (go) go->setActive(false);
}

}  // namespace engine
