// Hits on pieces: who absorbs them, what only loses a hit point, what clears, and how a cleared piece leaves
// the board.
#include "engine/board/ask_board.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/item_type.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/play_sound.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/kw_teleporter.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

// A power-up that was just made doesn't go off by the effects still running around it.
constexpr double newPowerUpTime = 0.4;

bool isUnderCoverElement(int column, int row) {
    return KwMapData::Instance().GetEleCoverBaseAtLocation(column, row);
}

}  // namespace

// Its shell takes the hit, or it is only just becoming a power-up.
bool Kw_Jewel::withstands(const JewelHit& hit) {
    if (iceShellLevel_ > 0) {
        IsButterflyAttack = false;
        const bool breaksAll = hit.mortalStrikeIndex != -1;
        SetShellIceLevel(breaksAll ? 0 : iceShellLevel_ - 1);
        if (!breaksAll) {
            leaveMatch(*this);
            PlayResetAni();
            return true;
        }
    }
    if (hit.powerup == 0 && IsPoweruping) return true;
    const bool isNew = powerUp_ > 0 && gameClock().now() - powerUpTime_ < newPowerUpTime;
    if (!hit.is_effect_hit || !isNew) return false;
    leaveMatch(*this);
    return true;
}

void Kw_Jewel::OnHit(const JewelHit& given) {
    if (!inView() || withstands(given)) return;
    HideTipes();
    JewelHit hit = given;
    hit.IsLeavesSpread = game().GM_LeavesSpread(hit.IsLeavesSpread, column, row, IsLilipad);

    if (IsFruit) {
        passHitToCell();
        inMatch = false;
        return;
    }
    if (IsDestroyed) return;
    if (IsDirt) {
        JewelHit plain;
        plain.target = hit.target;
        plain.delay = hit.delay;
        plain.IsGameOnHit = hit.IsGameOnHit;
        plain.orbSelectColor = hit.orbSelectColor;
        startClearing(plain);
        inMatch = false;
        return;
    }
    if (IsSpecialJewel()) return hitBlockLike(hit);

    if (!hit.is_movebomb_click && IsCellLock() && !askLevel(&Level::IsBeCover, column, row) &&
        !isUnderCoverElement(column, row)) {
        // What locks the cell takes the hit.
        leaveMatch(*this);
        if (hit.is_double_click) return;
        IsLanded = false;
        passHitToCell();
        PlayResetAni();
        return;
    }
    ++KwMapData::Instance().comboHitCounter;
    push("EVENT_SHOW_COMBO_HITCOUNTER");
    if (const Kind kind = powerUpType(); kind != Kind::BOMB && kind != Kind::WIND_MILL)
        game().HeaderScore_AddScore(GameEnumFunc::GetScoreByPowerUpType(kind), cellPosition(), false, color,
                                    false);
    startClearing(hit);
}

void Kw_Jewel::passHitToCell() {
    CellHit hit;
    hit.jewel = this;
    hit.column = column;
    hit.row = row;
    pushCellHit(hit);
}

void Kw_Jewel::startClearing(const JewelHit& hit) {
    IsDestroyed = true;
    if (!IsActive) return;
    push("EVENT_GAMEMANAGER_ONJEWELMOVE");
    start(OnHitEffect(hit));
}

// Lily pads, tanks, boxes and falling obstacles have hit points.
void Kw_Jewel::hitBlockLike(const JewelHit& hit) {
    inMatch = false;
    if (const Kw_Jewel* from = hit.target.get();
        from && !hit.is_effect_hit &&
        KwMapData::Instance().ExistRopeWhichCanBeHitted(from->GetCurPos(), GetCurPos()))
        return;  // the rope in between takes it
    IsButterflyAttack = false;
    if (IsCellLock()) return passHitToCell();
    if (!CanBeHit(hit.beHitInfo, hit.mortalStrikeIndex)) return;

    if (IsLilipad) playSound("LilipadDestroySound", SoundWay::solo);
    if (isMysterBox)
        playSound("MysteryBoxHitSound" + (isMysterBoxVoice ? std::to_string(hitPoints_) : std::string()),
                  SoundWay::solo);
    if (hit.mortalStrikeIndex != -1) {
        hitPoints_ = 1;
        OnHitPointChange(1);
    }
    if (hitPoints_ < 2) {
        start(ProcessLastHit(hit));
    } else {
        SetHitPoint(hitPoints_ - 1, true, hit.beHitInfo);
        OnHitCallBack(hitPoints_ - 1, hit.beHitInfo);
    }
}

void Kw_Jewel::SetHitPoint(int v, bool beHit, const BeHitInfo& beHitInfo) {
    hitPoints_ = v;
    OnHitPointChange(v);
    if (StateMachine* machine = animator.get()) {
        if (beHit) machine->setTrigger("beHit");
        machine->setInt("lev", v);
    }
    OnSetHitPoint(v, beHit, beHitInfo);
}

void Kw_Jewel::SetShellIceLevel(int level) {
    if (level == iceShellLevel_) return;
    if (level < iceShellLevel_) {
        cloneAt(Template(iceShellLevel_ == 1 ? "game/level/effect/IceShell1Break"
                                             : "game/level/effect/IceShell2Break"),
                object().position());
        playSound("LeafDestroySound");
    }
    iceShellLevel_ = level;
    show(IceShell, level > 0);
    if (Object* shell = IceShell.get())
        if (auto* picture = shell->get<SpriteRenderer>())
            picture->picture = Picture(level == 1 ? "iceShell1" : "iceShell2");
}

void Kw_Jewel::DestroyJewel(bool dontDestory, bool collect) {
    for (const auto& listener : std::exchange(JewelBeDestroyEvent, {})) listener();
    IsButterflyAttack = false;
    if (dontDestory && powerUp_ > 0) powerUpDestroy_ = true;
    object().setActive(false);
    push("EVENT_ON_JEWEL_LAND");
    if (collect) Collect();
    push("EVENT_ON_JEWEL_DESTROY", this);
    if (!dontDestory) SetCoordinate(-1, -1);
    orbShooting = false;
    if (color == originalColor_ && !fade_.running()) return;
    // The pool knows it by the colour of its template.
    fade_.stop();
    SetColor(originalColor_);
    UpdatePic();
}

void Kw_Jewel::Collect() {
    if (collected_) return;
    const Kind kind = powerUpType();
    if (kind == Kind::POW) queue("EVENT_POW_FLYTO_DOG", object().position(), color);
    std::string name = IsBlock() ? GetTargetString() : IsRandom ? "Bubble" : color;
    if (kind == Kind::POW) name += "pow";
    if (kind == Kind::DARTS) name += "darts";
    push("EVENT_JEWEL_COLLECT", this, name);
    if (KwMapData::Instance().canCollectJewelItem && showCollectMissionEffect && powerUp_ == 0 &&
        color == GameEnumFunc::colorEnumToStr(KwGameData::collectJewelActivityColor))
        queue("EVENT_SHOW_COLLECTMISSION_EFFECT", column, row, 1);
    collected_ = true;
}

void Kw_Jewel::AddShatterEffect(std::string_view colorName, bool isEffectHit) {
    EngineAssetManager& assets = EngineAssetManager::Instance();
    Object* effect = nullptr;
    if (isColorBomb() || powerUpType() == Kind::WIND_MILL) {
        effect = assets.GetGameObject("ShatterEffectOrb", true);
    } else if (IsRandom) {
        effect = assets.GetGameObject("bubbleDestroyEffectPrefab", true);
        playSound("RandomJewHitSound", SoundWay::solo);
    } else if (isSewageTank) {
        ShowRoot(false);
        effect = assets.GetGameObject("sewageTankDestroyEffectPrefab", true);
    } else if (isMysterBox) {
        effect = assets.GetGameObject("MysteryBox_break", true);
    } else if (IsLilipad) {
        effect = assets.GetGameObject("lilipadDestroyEffectPrefab", true);
    } else if (!IsBlock()) {
        const std::string_view shards = colorName.empty() ? std::string_view(color) : colorName;
        if (GameEnumFunc::IsJewelColor(shards)) effect = TripleAssetManager::GetPooledJewelShatter(shards);
    }
    if (!effect) return;
    effect->setPosition(object().position());
    effect->setRotation(object().rotation());
    effect->setActive(true);
    if (auto* player = effect->get<ClipPlayer>()) {
        const std::string_view clip = isEffectHit ? "ShatterEffect_Special" : "ShatterEffect_common";
        if (player->has(clip)) player->play(clip);
    }
}

void Kw_Jewel::DestoryCallBack(int, int) {
    using GameEnum::itemType;
    const itemType type = _itemConfig ? _itemConfig->itemType : itemType::NONE;
    if (IsFruit || type == itemType::LADYBIRD || type == itemType::Owl) queue("EVENT_LEVEL_DELFRUIT", this);
}

bool Kw_Jewel::IsSpecialJewel() const {
    return IsFruit || IsLilipad || isSewageTank || isMysterBox || IsBlock();
}

bool Kw_Jewel::IsMatchable() const {
    return inView() && !IsSpecialJewel() && !IsDirt && !isToghtering && !IsPoweruping &&
           (IsLanded || IsBouncing) && !swiping && !beDyeTarget && !IsButterflyAttack && !IsEjecting &&
           !isUnderCoverElement(column, row) && !ThroughTeleporter;
}

bool Kw_Jewel::CanBeMissileAttack() {
    return IsLanded && !askLevel(&Level::IsBeCover, column, row) && !isUnderCoverElement(column, row) &&
           !IsFruit && MissileAttackEle() && !ThroughTeleporter;
}

bool Kw_Jewel::CanBeTrophyChange() const {
    return powerUp_ == 0 && !IsBomb && !IsSpecialJewel() && !IsDirt && !IsRandom;
}

bool Kw_Jewel::CanBeTrophyTarget(std::string_view trophyColor) const {
    return color != trophyColor && IsLanded && CanBeTrophyChange() && !IsButterflyAttack && !IsEjecting &&
           !inMatch && !swiping && allowMove_;
}

bool Kw_Jewel::CanBeBirdTarget() const {
    return CanBeTrophyChange() && !IsEjecting && IsLanded && IsActive && allowMove_;
}

}  // namespace engine
