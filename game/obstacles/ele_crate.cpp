#include "game/obstacles/ele_crate.h"

#include "engine/board/ask_board.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/kw_obstacle_collect.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/pieces/kw_jewel.h"
#include "game/obstacles/crate_kinds.h"
#include "game/obstacles/look_chance.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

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
    c.field("spriteRenderer", &C::spriteRenderer_);
    c.field("CollectGo", &C::CollectGo_).field("animator", &C::animator).field("Child", &C::Child);
    c.field("HitSound", &C::HitSound_).field("CrackSound", &C::CrackSound_);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }
KwMapData& map() { return KwMapData::Instance(); }

// Of a list by lives, whose last entry stands for more.
template <class T>
const T* byLives(const std::vector<T>& list, int lives) {
    return list.empty() || lives < 1 ? nullptr : &list[std::min(size_t(lives), list.size()) - 1];
}

KwVector2Int touched(const BlockHit& hit) { return {hit.column, hit.row}; }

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

void EleCrate::keepVines(int hits) {
    if (!Child) return;
    if (hits < 1) return destroyNow(&Child->object());
    Child->keepVines(hits - Child->HitLives);
}

void EleCrate::OnItemGetBlock(const N_ItemConfig& config, GameEnum::itemType type, int) {
    if (GameEnumFunc::IsJewel(type)) {
        color_ = GameEnumFunc::GetStrByItemType(type);
        if (spriteRenderer_) spriteRenderer_->picture = Picture("colorCrate_" + color_);
    }
    SetItemConfig(config);
}

void EleCrate::SetItemConfig(const N_ItemConfig& config) {
    if (const CrateKind* kind = CrateKind::of(config.itemType)) SetLives(kind->lives(config));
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

// Nothing could break one without lives any more.
void EleCrate::SetStateData(const SavedState& state) {
    SetLives(std::clamp(state.getInt("HitLives", HitLives), 1, std::max(1, HitLives)));
}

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
    if (!map().hitingAll && !map().hitingAllByBigWindmill) hits.pass(frameTime);
    if (!animator || (updateAniTime_ -= frameTime) > 0) return;
    updateAniTime_ = 1;
    if (animator->hasParameter("anirandom")) animator->setInt("anirandom", lookChance().range(0, 2));
}

// --- hits ---

// By what lies between it and the match.
bool EleCrate::isProtected(const BlockHit& hit, const HitRule& rule) const {
    const Kw_Jewel* jewel = hit.jewel.get();
    if (!jewel || !hit.neighborHit) return false;
    if (!rule.windmillsCount && jewel->powerUpType() == GameEnum::powerUpType::WIND_MILL) return true;
    const KwVector2Int cell = IsMultiGridEle() ? touched(hit) : GetCurPos();
    return rule.ropesProtect && map().ExistRopeWhichCanBeHitted(jewel->GetCurPos(), cell);
}

// What lies on top of its own cell takes its hits, wherever else it was touched.
bool EleCrate::handOn(const BlockHit& hit) const {
    Block* above = map().GetTopBlockAtLocationInView(column, row);
    if (!above || above == this) return false;
    if (hit.mortalStrikeIndex == -1) {
        CellHit passedOn;
        passedOn.column = column, passedOn.row = row;
        pushCellHit(passedOn);
    } else {
        // A blow on the cell would come back here.
        BlockHit blow;
        blow.column = column, blow.row = row;
        blow.effectHit = hit.effectHit;
        blow.mortalStrikeIndex = hit.mortalStrikeIndex;
        above->OnHit(blow);
    }
    return true;
}

bool EleCrate::suits(const BlockHit& hit, const HitRule& rule) const {
    const Kw_Jewel* jewel = hit.jewel.get();
    const bool ofItsColour = jewel && jewel->color == color_, byPowerUp = hit.powerup > 0;
    switch (rule.beside) {
        case HitRule::Beside::always:
            return true;
        case HitRule::Beside::never:
            return !hit.neighborHit;
        case HitRule::Beside::ofItsColour:
            return hit.effectHit || hit.DirectDestruction || hit.mortalStrikeIndex != -1 || ofItsColour;
        case HitRule::Beside::byTemplate:
            break;
    }
    if (hit.DirectDestruction) return true;
    if (ColorSensitive && !(byPowerUp && !hit.neighborHit) && !ofItsColour) return false;
    return !hit.neighborHit || AllowNeighborHit || (byPowerUp && !jewel);
}

bool EleCrate::TakesHit(const BlockHit& hit) {
    isDelaySetBlockNull = hit.delaySetBlcokNull;
    if (!inView() || HitLives < 1) return false;
    const HitRule rule = hitRule();
    if (isProtected(hit, rule) || (rule.handsOn && handOn(hit))) return false;
    const bool ownBlow = hit.mortalStrikeIndex != -1 && hit.mortalStrikeIndex == createdByRocketGunIndex;
    if (ownBlow || !hits.lets(rule, hit)) return false;
    if (suits(hit, rule)) {
        hits.note(rule, hit, hitCooldown);
        return !Child || !Child->takeFor(hit);
    }
    if (rule.pauseAfterRefused) hits.beginPause(rule, hit, hitCooldown);
    return false;
}

// What it grows on or holds feels nothing of it.
bool EleCrate::takeFor(const BlockHit& hit) {
    if (HitLives < 1) return false;
    BlockHit own;
    own.jewel = hit.jewel;
    own.neighborHit = hit.neighborHit;
    own.powerup = hit.powerup;
    own.DirectDestruction = hit.DirectDestruction;
    OnHit(own);
    return true;
}

void EleCrate::OnHit(const BlockHit& hit) {
    if (!TakesHit(hit)) return;
    if (hit.mortalStrikeIndex != -1 && hitRule().blowTakesAll) HitLives = std::min(HitLives, 1);
    if (HitLives > 1)
        LoseLife();
    else if (HitLives == 1)
        BreakUp(hit.mortalStrikeIndex);
}

void EleCrate::LoseLife() {
    CreateHitEff(HitLives);
    --HitLives;
    showLives();
    playHitSound();
    if (animator) animator->setTrigger("behit");
    if (ClipPlayer* player = object().getInChildren<ClipPlayer>(); player && player->has("Hit"))
        player->play("Hit");
}

void EleCrate::BreakUp(int mortalStrikeIndex) {
    CreateHitEff(HitLives);
    HitLives = 0;
    collect();
    if (!Parent_ && (liesOnTop() || !isDelaySetBlockNull)) leaveCells();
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
    if (!part) return;
    if (!CollectGo_) return part->StartCollect();
    if (!map().IsLevelType(GameEnumFunc::strToTargetType(part->ObstacleName))) return;
    CollectGo_->setParent(object().parent());
    CollectGo_->setRotation(0);
    CollectGo_->setActive(true);
    bus().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", CollectGo_.get(), false,
                                   part->ObstacleName, 1);
}

void EleCrate::leaveCells() {
    if (liesOnTop()) {
        bus().PushSynchronizationEvent("EVENT_SET_MAP_TOP_BLOCK", nullptr, column, row);
        return;
    }
    const CrateKind* kind = CrateKind::of(itemType);
    for (const auto& part : itemConfig()->GetNeedsGirds()) {
        const int c = column + part.column, r = row + part.row;
        if (askLevel(&Level::GetMiddleBlockAtLocation, c, r) != this) continue;
        if (kind && kind->emptyAfter > 0)
            bus().PushSynchronizationEvent("EVENT_SET_MAP_BLOCK", nullptr, c, r, kind->emptyAfter);
        else
            bus().PushSynchronizationEvent("EVENT_SET_MAP_BLOCK", nullptr, c, r);
    }
}

void EleCrate::CreateHitEff(int lives) const {
    const std::string* key = byLives(hitEffName_, lives);
    Object* shards =
        !key || key->empty() ? nullptr : EngineAssetManager::Instance().GetGameObject(*key, true);
    if (!shards) return;
    shards->setPosition(object().position());
    shards->setActive(true);
}

void EleCrate::playHitSound() const {
    const std::string& own = HitLives == 0 && !CrackSound_.empty() ? CrackSound_ : HitSound_;
    const CrateKind* kind = CrateKind::of(itemType);
    if (!own.empty())
        playSound(own, SoundWay::solo);
    else if (kind && !kind->sound.empty())
        playSound(kind->sound, SoundWay::solo);
}

}  // namespace game
