#include "game/obstacles/ele_crate.h"

#include "engine/board/kw_map_data.h"
#include "engine/board/kw_obstacle_collect.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/pieces/kw_jewel.h"
#include "game/boosters/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "platform/base/random.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

DESCRIBE(EleCrate) {
    using C = EleCrate;
    c.field("AllowNeighborHit", &C::AllowNeighborHit).field("ColorSensitive", &C::ColorSensitive);
    c.field("hitCooldown", &C::hitCooldown).field("LeavesLevel", &C::LeavesLevel);
    c.field("HitSprites", &C::HitSprites_).field("HitDynamic", &C::HitDynamic_);
    c.field("colorCaseGameObjects", &C::colorCaseGameObjects_).field("hitEffName", &C::hitEffName_);
    c.field("breakEffectArray", &C::breakEffectArray_).field("spriteRenderer", &C::spriteRenderer_);
    c.field("CollectGo", &C::CollectGo_).field("animator", &C::animator);
    c.field("HitSound", &C::HitSound_).field("CrackSound", &C::CrackSound_);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }
KwMapData& map() { return KwMapData::Instance(); }

// What only moves leaves the chances of the game alone.
Random& chance() {
    static Random own(1);
    return own;
}

// Of a list by lives, whose last entry stands for more.
template <class T>
const T* byLives(const std::vector<T>& list, int lives) {
    return list.empty() || lives < 1 ? nullptr : &list[std::min(size_t(lives), list.size()) - 1];
}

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
    if (Child) Child->SetLocation(_column, _row);
}

void EleCrate::AddCirrus(Block* cirrus, int lev) {
    Child = dynamic_cast<EleCrate*>(cirrus);
    if (!Child) return;
    Child->object().setParent(&object());
    Child->Parent_ = this;
    Child->color_ = color_;
    Child->AllowNeighborHit = AllowNeighborHit;
    Child->ColorSensitive = ColorSensitive;
    Child->SetLocation(column, row);
    // A lock has a chain of its own.
    if (lev == 1 && Child->Child) Child->AddCirrus(Child->Child.get(), 0);
}

void EleCrate::OnItemGetBlock(const N_ItemConfig& config, GameEnum::itemType type, int) {
    if (GameEnumFunc::IsJewel(type)) {
        color_ = GameEnumFunc::GetStrByItemType(type);
        if (spriteRenderer_) spriteRenderer_->picture = Picture("colorCrate_" + color_);
    }
    SetItemConfig(config);
}

void EleCrate::SetItemConfig(const N_ItemConfig& config) {
    if (const CrateKind* kind = kindOf(config.itemType)) SetLives(kind->lives(config));
    Init(config.dynamicValue.get());
}

void EleCrate::SetLives(int lives) {
    HitLives = lives;
    LeavesLevel = 0;
    showLives();
}

void EleCrate::showLives() {
    if (const Picture* picture = byLives(HitSprites_, HitLives); picture && spriteRenderer_)
        spriteRenderer_->picture = *picture;
    for (size_t i = 0; i < HitDynamic_.size(); ++i) HitDynamic_[i]->setActive(int(i) + 1 == HitLives);
    for (size_t i = 0; i < colorCaseGameObjects_.size(); ++i)
        colorCaseGameObjects_[i]->setActive(int(i) + 1 < HitLives);
    if (animator) animator->setInt("lev", HitLives);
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
    if (!animator || (updateAniTime_ -= frameTime) > 0) return;
    updateAniTime_ = 1;
    if (animator->hasParameter("anirandom")) animator->setInt("anirandom", chance().range(0, 2));
}

// --- hits ---

bool EleCrate::counts(const BlockHit& hit) const {
    const Kw_Jewel* jewel = hit.jewel.get();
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

bool EleCrate::TakesHit(const BlockHit& hit) {
    isDelaySetBlockNull = hit.delaySetBlcokNull;
    const Kw_Jewel* jewel = hit.jewel.get();
    const KwVector2Int cell{column, row};
    if (!inView()) return false;
    if (hit.neighborHit && jewel && map().ExistRopeWhichCanBeHitted(jewel->GetCurPos(), cell)) return false;
    if (Block* above = map().GetTopBlockAtLocationInView(column, row); above && above != this) {
        CellHit passedOn;
        passedOn.column = column, passedOn.row = row;
        passedOn.mortalStrikeIndex = hit.mortalStrikeIndex;
        pushCellHit(passedOn);
        return false;
    }
    if (!counts(hit)) return false;
    if (hit.effHitIndex == -1 || hit.neighborHit) curHitCooldown_ = hitCooldown;
    if (hit.effHitIndex != -1) effectHitCache_[nextEffect_++ % effectHitCache_.size()] = hit.effHitIndex;
    return true;
}

void EleCrate::OnHit(const BlockHit& hit) {
    if (!TakesHit(hit)) return;
    if (hit.mortalStrikeIndex != -1) HitLives = std::min(HitLives, 1);
    if (Child) {
        BlockHit own;
        own.jewel = hit.jewel;
        own.neighborHit = hit.neighborHit;
        own.powerup = hit.powerup;
        own.DirectDestruction = hit.DirectDestruction;
        return Child->OnHit(own);
    }
    if (HitLives > 1)
        LoseLife();
    else if (HitLives == 1)
        BreakUp(hit.mortalStrikeIndex);
}

void EleCrate::LoseLife() {
    CreateHitEff(HitLives);
    --HitLives;
    showLives();
    showBreakEffect(HitLives);
    playHitSound();
    if (animator) animator->setTrigger("behit");
    if (ClipPlayer* player = object().getInChildren<ClipPlayer>(); player && player->has("Hit"))
        player->play("Hit");
}

void EleCrate::BreakUp(int mortalStrikeIndex) {
    CreateHitEff(HitLives);
    HitLives = 0;
    showBreakEffect(0);
    collect();
    if (!Parent_) leaveCells();
    playHitSound();
    DestoryCallBack();
    Remove(mortalStrikeIndex);
    bus().PushEvent("PROCESS_MATCH");
}

void EleCrate::Remove(int) {
    destroy(&object());
    if (LeavesLevel > 0)
        bus().PushEvent("EVENT_ADD_PIECE", GameEnum::itemType::ICE, column, row, LeavesLevel);
    else
        bus().PushSynchronizationEvent("EVENT_CHECK_PENGUIN", column, row);
}

void EleCrate::collect() {
    auto* part = object().get<Kw_ObstacleCollect>();
    if (!part || !map().IsLevelType(GameEnumFunc::strToTargetType(part->ObstacleName))) return;
    if (!CollectGo_) return part->StartCollect();
    CollectGo_->setParent(object().parent());
    CollectGo_->setRotation(0);
    CollectGo_->setActive(true);
    bus().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", CollectGo_.get(), false,
                                   part->ObstacleName, 1);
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

void EleCrate::CreateHitEff(int lives) const {
    const std::string* key = byLives(hitEffName_, lives);
    Object* shards =
        !key || key->empty() ? nullptr : EngineAssetManager::Instance().GetGameObject(*key, true);
    if (!shards) return;
    shards->setPosition(object().position());
    shards->setActive(true);
}

void EleCrate::showBreakEffect(int lives) {
    constexpr float lasts = 2;
    if (lives < 0 || size_t(lives) >= breakEffectArray_.size()) return;
    Object& effect = *breakEffectArray_[size_t(lives)];
    if (lives == 0) {
        effect.setParent(object().parent());
        destroy(&effect, lasts);
    }
    effect.setActive(true);
}

void EleCrate::playHitSound() const {
    const std::string& own = HitLives == 0 && !CrackSound_.empty() ? CrackSound_ : HitSound_;
    const CrateKind* kind = kindOf(itemType);
    if (!own.empty())
        bus().PushEvent("EVENT_AUDIO_PLAY_BY_KEY_SOLO", own);
    else if (kind)
        bus().PushEvent("EVENT_AUDIO_PLAY_BY_KEY_SOLO", kind->sound);
}

}  // namespace game
