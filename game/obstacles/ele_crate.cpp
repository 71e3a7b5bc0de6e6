#include "game/obstacles/ele_crate.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/kw_game_data.h"
#include "engine/pieces/kw_jewel.h"
#include "game/boosters/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

DESCRIBE(EleCrate) {
    using C = EleCrate;
    c.field("AllowNeighborHit", &C::AllowNeighborHit).field("ColorSensitive", &C::ColorSensitive);
    c.field("hitCooldown", &C::hitCooldown).field("ObstacleName", &C::ObstacleName);
    c.field("HitSprites", &C::HitSprites_).field("colorCaseGameObjects", &C::colorCaseGameObjects_);
    c.field("spriteRenderer", &C::spriteRenderer_).field("CollectGo", &C::CollectGo_);
    c.field("hitEffName", &C::hitEffName_);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }
KwMapData& map() { return KwMapData::Instance(); }

struct CrateKind {
    itemType type;
    int (*lives)(const N_ItemConfig&);
    std::string_view sound;
    float emptyAfter;  // seconds until the pieces above move in
};
int levelAndOne(const N_ItemConfig& item) { return item.lev + 1; }
int level(const N_ItemConfig& item) { return item.lev; }
int valueOf(const N_ItemConfig& item) { return item.externdValue; }

constexpr CrateKind kinds[] = {
    {itemType::CASE, levelAndOne, "CrateCaseSound", 0.25f},
    {itemType::MINE, levelAndOne, "CrateMineSound", 0.25f},
    {itemType::WALL, level, "CrateMineSound", 0.25f},
    {itemType::BIG_WALL, level, "CrateMineSound", 0},
    {itemType::CHAIN, levelAndOne, "ChainBreakSound", 0},
    {itemType::RED_JEWEL, valueOf, "ColorCrateHitSound", 0.25f},
    {itemType::GREEN_JEWEL, valueOf, "ColorCrateHitSound", 0.25f},
    {itemType::BLUE_JEWEL, valueOf, "ColorCrateHitSound", 0.25f},
    {itemType::PINK_JEWEL, valueOf, "ColorCrateHitSound", 0.25f},
    {itemType::YELLOW_JEWEL, valueOf, "ColorCrateHitSound", 0.25f},
};

const CrateKind* kindOf(itemType type) {
    const auto found = std::ranges::find(kinds, type, &CrateKind::type);
    return found == std::end(kinds) ? nullptr : found;
}

const MissileKind missiles({itemType::CASE, itemType::MINE, itemType::WALL, itemType::BIG_WALL,
                            itemType::CHAIN},
                           livesOf);

const RemainingWork once({itemType::CASE, itemType::WALL}, [](const EleBase&) { return 1; });
const RemainingWork large({itemType::BIG_WALL}, [](const EleBase&) { return 4; });
const RemainingWork chains({itemType::CHAIN}, livesOf);

}  // namespace

// --- as it is made ---

void EleCrate::SetLocation(int _column, int _row) {
    column = _column, row = _row;
    if (Child_) Child_->SetLocation(_column, _row);
}

void EleCrate::AddCirrus(Block* cirrus, int) {
    Child_ = dynamic_cast<EleCrate*>(cirrus);
    if (!Child_) return;
    Child_->object().setParent(&object());
    Child_->color_ = color_;
    Child_->AllowNeighborHit = AllowNeighborHit;
    Child_->ColorSensitive = ColorSensitive;
}

void EleCrate::OnItemGetBlock(const N_ItemConfig& config, GameEnum::itemType type, int) {
    if (GameEnumFunc::IsJewel(type)) {
        color_ = GameEnumFunc::GetStrByItemType(type);
        if (spriteRenderer_) spriteRenderer_->picture = Picture("colorCrate_" + color_);
    }
    const CrateKind* kind = kindOf(type);
    SetLives(kind ? kind->lives(config) : HitLives);
    Init(config.dynamicValue.get());
}

void EleCrate::SetLives(int lives) {
    HitLives = lives;
    if (spriteRenderer_ && !HitSprites_.empty())
        spriteRenderer_->picture = HitSprites_[size_t(std::clamp(lives, 1, int(HitSprites_.size()))) - 1];
    for (size_t i = 0; i < colorCaseGameObjects_.size(); ++i)
        colorCaseGameObjects_[i]->setActive(int(i) + 1 < lives);
}

void EleCrate::SetStateData(const SavedState& state) { SetLives(state.getInt("HitLives", HitLives)); }

void EleCrate::GetEleTargetNumAndType(int& targetNum, TargetType& targetType) const {
    if (itemType == GameEnum::itemType::MINE) targetNum = HitLives, targetType = TargetType::HardRock;
}

bool EleCrate::CanBeReset() const {
    return itemType != GameEnum::itemType::MINE && itemType != GameEnum::itemType::CASE;
}

bool EleCrate::IsBlockScreenSwitch() const {
    return itemType == GameEnum::itemType::MINE || itemType == GameEnum::itemType::BIG_MINE;
}

void EleCrate::onUpdate() {
    if (!map().hitingAll && !map().hitingAllByBigWindmill) curHitCooldown_ -= frameTime;
}

// --- hits ---

bool EleCrate::counts(const BlockHit& hit) const {
    const Kw_Jewel* jewel = hit.jewel.get();
    if (hit.neighborHit && jewel && map().ExistRopeWhichCanBeHitted(jewel->GetCurPos(), {column, row}))
        return false;
    if (hit.mortalStrikeIndex != -1 && hit.mortalStrikeIndex == createdByRocketGunIndex) return false;
    const bool again = hit.effHitIndex != -1
                           ? std::ranges::find(effectHitCache_, hit.effHitIndex) != effectHitCache_.end()
                           : curHitCooldown_ > 0 && hit.mortalStrikeIndex == -1;
    if (again) return false;
    if (hit.DirectDestruction) return true;
    const bool byPowerUp = hit.powerup > 0;
    if (ColorSensitive && !(byPowerUp && !hit.neighborHit) && !(jewel && jewel->color == color_))
        return false;
    return !hit.neighborHit || AllowNeighborHit || (byPowerUp && !jewel);
}

void EleCrate::OnHit(const BlockHit& hit) {
    isDelaySetBlockNull = hit.delaySetBlcokNull;
    if (!inView() || HitLives < 1) return;
    if (Block* above = map().GetTopBlockAtLocationInView(column, row); above && above != this) {
        CellHit passedOn;
        passedOn.column = column, passedOn.row = row;
        passedOn.mortalStrikeIndex = hit.mortalStrikeIndex;
        return pushCellHit(passedOn);
    }
    if (!counts(hit)) return;
    if (hit.effHitIndex == -1 || hit.neighborHit) curHitCooldown_ = hitCooldown;
    if (hit.effHitIndex != -1) effectHitCache_[nextEffect_++ % effectHitCache_.size()] = hit.effHitIndex;
    if (hit.mortalStrikeIndex != -1) HitLives = 1;
    if (Child_) {
        BlockHit own;
        own.jewel = hit.jewel;
        own.neighborHit = hit.neighborHit;
        own.powerup = hit.powerup;
        own.DirectDestruction = hit.DirectDestruction;
        return Child_->OnHit(own);
    }
    burst();
    playHitSound();
    if (HitLives > 1)
        lose();
    else
        breakUp();
}

void EleCrate::lose() {
    SetLives(HitLives - 1);
    if (ClipPlayer* player = object().getInChildren<ClipPlayer>(); player && player->has("Hit"))
        player->play("Hit");
}

void EleCrate::breakUp() {
    HitLives = 0;
    collect();
    leaveCells();
    DestoryCallBack();
    destroy(&object());
    bus().PushEvent("PROCESS_MATCH");
}

void EleCrate::collect() {
    if (!map().IsLevelType(GameEnumFunc::strToTargetType(ObstacleName))) return;
    Object* flies = &object();
    if (CollectGo_) {
        flies = CollectGo_.get();
        flies->setParent(object().parent());
        flies->setRotation(0);
        flies->setActive(true);
    }
    bus().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", flies, false, ObstacleName, 1);
}

void EleCrate::leaveCells() {
    if (itemType == GameEnum::itemType::CLOUND || itemType == GameEnum::itemType::CHAIN) {
        bus().PushSynchronizationEvent("EVENT_SET_MAP_TOP_BLOCK", nullptr, column, row);
        return;
    }
    if (isDelaySetBlockNull) return;
    const CrateKind* kind = kindOf(itemType);
    if (kind && kind->emptyAfter > 0) {
        bus().PushSynchronizationEvent("EVENT_SET_MAP_BLOCK", nullptr, column, row, kind->emptyAfter);
        return;
    }
    for (const auto& cell : itemConfig()->GetNeedsGirds())
        bus().PushSynchronizationEvent("EVENT_SET_MAP_BLOCK", nullptr, column + cell.column, row + cell.row);
}

void EleCrate::burst() const {
    Object* shards =
        hitEffName_.empty() ? nullptr : EngineAssetManager::Instance().GetGameObject(hitEffName_, true);
    if (!shards) return;
    shards->setPosition(object().position());
    shards->setActive(true);
}

void EleCrate::playHitSound() const {
    if (const CrateKind* kind = kindOf(itemType))
        bus().PushEvent("EVENT_AUDIO_PLAY_BY_KEY_SOLO", kind->sound);
}

}  // namespace game
