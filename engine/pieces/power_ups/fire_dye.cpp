// Dyes shoot their colour at other pieces. Two of them colour the whole board; with a colour bomb one clears
// it.
#include "engine/board/ask_board.h"
#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/level/dye_effect_move.h"
#include "engine/level/piece_previews.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"
#include "engine/pieces/power_ups/whole_board.h"
#include "platform/base/random.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

// Calls visit for each piece of the board, column by column from below.
template <class Visit>
void forEachPiece(Visit visit) {
    const KwMapData& map = KwMapData::Instance();
    for (int c = 0; c < map.col; ++c)
        for (int r = 0; r < map.row; ++r)
            if (Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtCoordination, c, r, true)) visit(*piece);
}

Object* cloneEffect(std::string_view key, Vec3 position) {
    return cloneAt(EngineAssetManager::Instance().GetPrefab(key), position);
}

// Without a partner, or with one of its own colour, it takes the most frequent of the other colours.
std::vector<LifeRef<Kw_Jewel>> findDyeTargets(const Kw_Jewel& dye, std::string_view hitColor) {
    std::vector<LifeRef<Kw_Jewel>> targets;
    const auto add = [&](std::string_view wanted) {
        forEachPiece([&](Kw_Jewel& piece) {
            if (piece.color == wanted && piece.inView() && piece.IsLanded &&
                piece.powerUpType() != Kind::DYE && &piece != &dye)
                targets.push_back(&piece);
        });
    };
    if (!hitColor.empty() && hitColor != dye.color) {
        add(hitColor);
    } else {
        OrderedMap<std::string_view, std::vector<LifeRef<Kw_Jewel>>> groups;
        forEachPiece([&](Kw_Jewel& piece) {
            if (!piece.inView() || piece.IsSpecialJewel() || piece.IsDirt || !piece.IsLanded ||
                &piece == &dye || piece.color == dye.color || piece.isColorBomb())
                return;
            auto& group = groups[piece.color];
            group.push_back(&piece);
            if (group.size() > targets.size()) targets = group;
        });
    }
    if (dye.targetPowerUp > 0) add(dye.color);
    return targets;
}

// A drop has reached its target.
void dyeTarget(Kw_Jewel& dye, size_t slot, bool IsLeavesSpread) {
    Kw_Jewel* target = slot < dye.targetList.size() ? dye.targetList[slot].get() : nullptr;
    if (!target || target->IsDestroyed) return;
    if (Object* splash = cloneEffect("dyeHitEffect", target->cellPosition()))
        if (auto* picture = splash->getInChildren<SpriteRenderer>(true))
            picture->picture = TripleAssetManager::GetDyeHitSprite(dye.color);
    target->AddShatterEffect(dye.color);
    target->ChangeJewelColor(dye.color, [target] { target->PlayAni("EffectAction_hszq_A"); });

    const Kind kind = Kind(dye.targetPowerUp);
    if (dye.targetPowerUp > 0 && target->PowerUp() == 0 && kind != Kind::POW && kind != Kind::DARTS &&
        kind != Kind::FLYTNT) {
        PowerUpMaking how;
        how.IsLeavesSpread = IsLeavesSpread;
        if (Kw_Jewel* made = target->SetPowerUp(dye.targetPowerUp, Random::shared().range(0, 2) == 0, how)) {
            dye.targetList[slot] = made;
            target = made;
        }
    } else if (IsLeavesSpread && !game().leavesBlockedAt(target->column, target->row)) {
        push("EVENT_ADD_PIECE", GameEnum::itemType::SPREAD, target->column, target->row);
    }
    target->beDyeTarget = false;
}

Sequence shootDye(Kw_Jewel& dye, std::string hitColor, bool IsLeavesSpread) {
    const Ref<Object> boiling = cloneEffect("dyeShootingPrefab", dye.cellPosition());
    if (boiling)
        if (Object* drop = boiling->child("Dye_Color"))
            if (auto* picture = drop->get<SpriteRenderer>())
                picture->picture =
                    TripleAssetManager::GetDyeShootingSprite(GameEnumFunc::colorStrToEnum(dye.color));
    playSound("DyeExplosionSound1");
    for (const LifeRef<Kw_Jewel>& target : findDyeTargets(dye, hitColor)) {
        dye.targetList.push_back(target);
        target->beDyeTarget = true;
    }
    show(dye.OrbBarEffect, true);

    for (size_t i = 0; i < dye.targetList.size(); ++i) {
        Kw_Jewel* target = dye.targetList[i].get();
        if (!target || target->IsDestroyed) continue;
        Object* shot = cloneEffect("dyeEffectPrefab", dye.object().position());
        auto* flight = shot ? shot->get<DyeEffectMove>() : nullptr;
        if (!flight) {
            destroy(shot);
            target->beDyeTarget = false;
            continue;
        }
        flight->ChangeColor(dye.color);
        flight->targetPos = target->object().position();
        // Counts as being in the air as long as the flight exists.
        const auto inAir = std::make_shared<BusyCount>(&KwMapData::isDyeShooting);
        flight->moveComplete = [dye = LifeRef<Kw_Jewel>(&dye), i, IsLeavesSpread, shot = Ref<Object>(shot),
                                inAir] {
            inAir->release();
            if (dye) dyeTarget(*dye, i, IsLeavesSpread);
            destroy(shot.get());
        };
        if (const float pause = flight->dyeShootInterval; pause > 0) co_await seconds(pause);
    }
    co_await seconds(0.8);
    destroy(boiling.get());
    hide(dye.OrbBarEffect);
}

Sequence clearDyed(Kw_Jewel& dye, LifeRef<Kw_Jewel> partner, bool IsLeavesSpread) {
    const float pause = Engine::Instance().engineConfig.Get("BounceWaitTime");
    JewelHit hit;
    hit.target = &dye;
    hit.IsLeavesSpread = IsLeavesSpread;
    hit.IsOrbShooting = true;
    for (size_t i = 0; i < dye.targetList.size(); ++i) {
        Kw_Jewel* target = dye.targetList[i].get();
        if (!target || target->IsDestroyed) continue;
        target->OnHit(hit);
        target->orbShooting = false;
        co_await seconds(pause);
    }
    if (partner) partner->OnHit(hit);  // unless it has gone off with the others
}

// Ring by ring outwards from the two cells.
Sequence ChangeAllJewelColor(Kw_Jewel& dye, KwVector2Int other) {
    const int bottom = KwMapData::Instance().bottom;
    const KwVector2Int seeds[] = {{dye.column, dye.row - bottom}, {other.x, other.y - bottom}};
    KwMapData::WaveMap rings{};
    const int last = KwMapData::CreateCenterToSides(seeds, rings);
    for (int ring = 2; ring <= last; ++ring) {
        for (int c = 0; c < int(rings.size()); ++c)
            for (int r = 0; r < int(rings[0].size()); ++r)
                if (rings[size_t(c)][size_t(r)] == ring)
                    if (Kw_Jewel* piece =
                            askPieces(&PoolManager::GetJewelAtCoordinationInView, c, r + bottom, true))
                        piece->ChangeJewelColor(dye.color);
        co_await seconds(0.1);
    }
    co_await nextFrame();
}

// With a colour bomb it clears the whole board; two dyes colour all of it.
Sequence fireDyePair(Kw_Jewel& dye, LifeRef<Kw_Jewel> partner, bool IsLeavesSpread) {
    const bool twoDyes = partner->powerUpType() == Kind::DYE;
    if (twoDyes) hide(partner->dyeGo);
    Object* preview = showPairPreview(dye, *partner, "dYEDYEShakePrefab", "JewelForwardDYEShake_A",
                                      "JewelForwardDYEShake2_A");
    if (preview) {
        preview->setPosition((dye.object().position() + partner->object().position()) * 0.5f);
        shakeScreen(true, 0);
        playSound("SpecComposeSound");
        if (auto* halves = preview->get<Kw_JewelForwardShakeCtrl>()) {
            if (twoDyes)
                halves->ShowTwoDyes(dye.color);
            else
                halves->ShowDye(
                    dye.column == partner->column ? dye.row < partner->row : dye.column < partner->column,
                    dye.color);
        }
    }
    co_await seconds(Engine::Instance().engineConfig.Get("JewelForwardDYEShakeTime"));
    if (!partner) co_return;
    if (twoDyes) {
        co_await dye.start(ChangeAllJewelColor(dye, partner->GetCurPos()));
        co_await seconds(0.5);
    } else {
        partner->IsDestroyed = false;
        co_await dye.start(hitWholeBoard(dye, partner, IsLeavesSpread));
    }
    push("EVENT_SET_SHAKE_ORB_WAITTIMEBOO", false);
}

Sequence fireDye(Kw_Jewel& dye, JewelHit hit) {
    dye.object().setPosition(Vec3(dye.object().position().xy(), -1));
    const LifeRef<Kw_Jewel> partner = hit.target;
    const std::string hitColor = partner ? partner->color : "";
    const int given = partner ? partner->PowerUp() : 0;
    const bool pair = hitColor == "orb" || given == int(Kind::DYE);
    if (pair) partner->IsDestroyed = true;  // nobody fires it meanwhile
    dye.targetPowerUp = given;
    dye.targetList.clear();
    co_await seconds(0.1);
    if (game().IsGameManagerNull()) co_return;
    if (hit.IsGameOnHit) dye.reportHit(hit, true, hit.is_effect_hit);

    if (pair) {
        hide(dye.dyeGo);
        co_await dye.start(fireDyePair(dye, partner, hit.IsLeavesSpread));
        if (partner) partner->DestroyJewel();
    } else {
        co_await dye.start(shootDye(dye, hitColor, hit.IsLeavesSpread));
        hide(dye.dyeGo);
        if (Object* vanishing = cloneEffect("dyeDisapperEffect", dye.cellPosition()))
            vanishing->setActive(true);
        if (given > 0) {
            dye.AddShatterEffect();
            co_await until([] { return !KwMapData::Instance().isDyeShooting; });
            co_await dye.start(clearDyed(dye, partner, hit.IsLeavesSpread));
        } else {
            co_await seconds(breakTime);
            playSound("OrbExplosionEndSound");
        }
    }

    // Its drops take their colour from it.
    co_await until([] { return !KwMapData::Instance().isDyeShooting; });
    if (hit.dontDestory && hit.powerup > 0) {
        // A match makes a power-up in this very cell: the piece stays as a plain one, and the match goes on.
        dye.IsDestroyed = false;
        dye.ResetPowerUp();
        dye.object().setPosition(Vec3(dye.object().position().xy(), 0));
        std::erase(Kw_Jewel::JewelLockIds, dye.id);
        dye.isDyeChanged = true;
        push("EVENT_PROCESS_MATCH_WAIT_2", dye.id);
        co_return;
    }
    dye.DestroyJewel(hit.dontDestory);
}

const PowerUpEffect dye(Kind::DYE, fireDye);

}  // namespace

}  // namespace engine
