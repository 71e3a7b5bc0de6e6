// What a cleared piece does before it leaves the board: plain ones break, power-ups go off. Each is a
// sequence that runs on the piece; the sweeps and blasts that it waits for run on the level controller.
#include "engine/board/ask_board.h"
#include "engine/core/change_sprite_by_color.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/level/game_manager.h"
#include "engine/level/kw_game_effect.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/base/clock.h"

namespace engine {

namespace {

// Until it has landed somewhere, the board doesn't count as settled.
void noteLaunch() {
    KwMapData& map = KwMapData::Instance();
    map.lastFlyEleTime = gameClock().now();
    ++map.flyingEleCount;
}

std::shared_ptr<const Missileinfo> infoOr(const JewelHit& hit, GameEnum::missileType type,
                                          std::string_view color) {
    if (hit.missileinfo) return hit.missileinfo;
    auto info = std::make_shared<Missileinfo>();
    info->type = type;
    info->color = color;
    return info;
}

}  // namespace

Sequence Kw_Jewel::OnHitEffect(JewelHit hit) {
    co_await seconds(hit.delay);
    if (game().IsGameManagerNull()) co_return;
    PlayResetAni();
    SetJewelPicVisiable(false);

    using Firing = Sequence (Kw_Jewel::*)(JewelHit);
    struct Row {
        Kind kind;
        Firing firing;
    };
    static constexpr Row rows[] = {
        {Kind::POW, &Kw_Jewel::firePow},
        {Kind::DARTS, &Kw_Jewel::fireDart},
        {Kind::LINE, &Kw_Jewel::fireLine},
        {Kind::BOMB, &Kw_Jewel::fireBomb},
        {Kind::COMBIN_BOMB, &Kw_Jewel::fireBomb},
        {Kind::DYE, &Kw_Jewel::fireDye},
        {Kind::FLYTNT, &Kw_Jewel::fireFlyTNT},
        {Kind::MISSILE, &Kw_Jewel::fireMissile},
        {Kind::WIND_MILL, &Kw_Jewel::fireColorBomb},
    };
    Firing firing = &Kw_Jewel::clearPlain;
    for (const Row& row : rows)
        if (row.kind == powerUpType()) firing = row.firing;
    co_await start((this->*firing)(hit));
}

// Lets what else is in the cell feel the hit, and what is around it.
void Kw_Jewel::reportHit(const JewelHit& hit, bool neighbors, bool isEffectHit) {
    CellHit report;
    report.jewel = this;
    report.column = column;
    report.row = row;
    report.neighbors = neighbors;
    report.powerup = powerUp_;
    report.is_effect_hit = isEffectHit;
    report.skipNeighborPos = hit.skipNeighborPos;
    pushCellHit(report);
}

void Kw_Jewel::score() {
    game().HeaderScore_AddScore(GameEnumFunc::GetScoreByPowerUpType(powerUpType()), cellPosition(), false,
                                color, false);
}

Sequence Kw_Jewel::clearPlain(JewelHit hit) {
    if (hit.IsGameOnHit) reportHit(hit, true, hit.is_effect_hit);
    if (hit.ShowCrush && !isColorBomb() && !isDyeChanged && !isToghtering)
        AddShatterEffect({}, hit.is_effect_hit);
    if (IsLilipad) playSound("LilipadDestroySound");
    OnDestroyCallBack();
    co_await seconds(GetWaitDestoryTime());
    Collect();
    co_await seconds(0.1);
    const KwVector2Int cell = GetCurPos();
    DestroyJewel();
    if (isSewageTank || isMysterBox || IsFruit) DestoryCallBack(cell.x, cell.y);
}

Sequence Kw_Jewel::fireLine(JewelHit hit) {
    hide(VerticalSilver);
    hide(HorizontalSilver);
    const Kw_Jewel* from = hit.usePos ? hit.target.get() : nullptr;
    LineEffectControl* beam =
        KwGameEffect::AddSilverBeams(from ? from->cellPosition() : cellPosition(), Horizontal, true);
    if (hit.IsGameOnHit) reportHit(hit, false, true);
    GameManager& controller = *GameManager::current;
    co_await controller.start(
        controller.LineExplosion(this, GetCurPos(), beam, Horizontal, hit.IsLeavesSpread));
    DestroyJewel(hit.dontDestory);
}

Sequence Kw_Jewel::fireBomb(JewelHit hit) {
    GameManager& controller = *GameManager::current;
    if (powerUpType() == Kind::COMBIN_BOMB) {
        hide(Gold);
        co_await controller.start(KwGameEffect::AddCombineBombExplosion(cellPosition()));
    } else {
        if (hit.IsProcessMatchBomb) {
            hide(Gold);
            co_await controller.start(KwGameEffect::AddBombExplosion(cellPosition()));
        } else {
            co_await seconds(0.05);
            hide(Gold);
            KwGameEffect::AddBombExplosion_baozha(cellPosition());
        }
        score();
    }
    GameManager::BoomArea area{this, column, row, powerUp_};
    area.isGameOnHit = hit.IsGameOnHit;
    area.isLeavesSpread = hit.IsLeavesSpread;
    co_await controller.start(controller.BoomExplosion(area));
    co_await seconds(0.2);
    DestroyJewel(hit.dontDestory);
}

Sequence Kw_Jewel::firePow(JewelHit hit) {
    if (hit.IsGameOnHit) reportHit(hit, true, hit.is_effect_hit);
    hide(pow);
    AddShatterEffect();
    Collect();
    co_await seconds(0.2);
    DestroyJewel(hit.dontDestory, false);
}

Sequence Kw_Jewel::fireDart(JewelHit hit) {
    noteLaunch();
    if (Object* dart = EngineAssetManager::Instance().GetGameObject("dartsFlyEffectPrefab", true)) {
        dart->setPosition(object().position());
        dart->setActive(true);
        if (auto* picture = dart->getInChildren<ChangeSpriteByColor>(true)) picture->ChangeSprite(color);
        push("EVENT_DARTS_ATTACK", dart, game().Level_GetLeavesSpreadAtLocation(column, row));
    }
    DestroyJewel(hit.dontDestory);
    co_return;
}

// The level controller launches them all; the piece stays until the last one is gone.
Sequence Kw_Jewel::fireMissile(JewelHit hit) {
    // It counts as of no colour, but still shows its first one.
    push("EVENT_ADD_MISSILE_ATTACK", originalColor_, object().position(), column, row,
         recordValue(infoOr(hit, GameEnum::missileType::NORMAL, "")), missileCount);
    const int count = missileCount + (KwMapData::Instance().isDoubleMissile() ? 1 : 0);
    for (int i = 1; i < count; ++i) co_await seconds(GameManager::betweenShots);
    hide(missile);
    co_await seconds(0.2);
    DestroyJewel(hit.dontDestory);
}

Sequence Kw_Jewel::fireFlyTNT(JewelHit hit) {
    const auto info = infoOr(hit, GameEnum::missileType::FLYTNT_NORMAL, color);
    for (int i = 0; i < flyTntCount; ++i) {
        if (i > 0) co_await seconds(GameManager::betweenShots);
        noteLaunch();
        Object* tnt = EngineAssetManager::Instance().GetGameObject("flyTNTEffectPrefab", false);
        if (!tnt) continue;
        if (auto* picture = tnt->getInChildren<SpriteRenderer>(true))
            picture->picture =
                TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(color), Kind::FLYTNT);
        tnt->setPosition(object().position());
        push("EVENT_MISSILE_ATTACK", tnt, game().Level_GetLeavesSpreadAtLocation(column, row),
             recordValue(info));
    }
    DestroyJewel(hit.dontDestory);
}

// Of a lily pad, tank, box or falling obstacle.
Sequence Kw_Jewel::ProcessLastHit(JewelHit hit) {
    if (hitPoints_ < 1) co_return;
    if (isSewageTank) playSound("sewageTankDieSound");
    SetHitPoint(0, false);
    OnHitCallBack(0, {});
    if (const float wait = DestroyUntilLanded(); wait > 0) {
        co_await seconds(wait);
        co_await until([this] { return IsLanded; });
    }
    JewelHit last;
    last.target = hit.target;
    last.delay = hit.delay;
    last.IsGameOnHit = false;
    last.orbSelectColor = hit.orbSelectColor;
    startClearing(last);
}

bool Kw_Jewel::leaveBoardAsFruit() {
    if (!askLevel(&Level::IsFruitDropLayer, column, row) || IsLocked() ||
        askLevel(&Level::HaveTeleporterEntrance, column, row))
        return false;
    push("EVENT_ON_BANANA_DROP", &object());
    IsDestroyed = true;
    JewelHit hit;
    hit.target = this;
    hit.delay = EleMoveParams().togetherWaitTime + 0.1f;
    hit.IsGameOnHit = false;
    start(OnHitEffect(hit));
    return true;
}

// The whole board is hit, ring by ring outwards from the target.
Sequence Kw_Jewel::hitWholeBoard(LifeRef<Kw_Jewel> target, bool IsLeavesSpread) {
    const int effect = ++KwMapData::Instance().effectHitIndex;
    const KwVector2Int center = target->GetCurPos();
    target->setPowerUp(0);
    JewelHit hit;
    hit.is_effect_hit = true;
    hit.IsLeavesSpread = IsLeavesSpread;
    target->OnHit(hit);
    CellHit own;
    own.column = column;
    own.row = row;
    own.powerup = powerUp_;
    pushCellHit(own);
    GameManager& controller = *GameManager::current;
    controller.start(controller.HitAllCellByDistance(center, IsLeavesSpread, effect));
    co_await nextFrame();
}

}  // namespace engine
