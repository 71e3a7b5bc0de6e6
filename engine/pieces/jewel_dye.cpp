// Dyes, which shoot their colour at other pieces, and every other change of a piece's colour.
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

}  // namespace

Sequence Kw_Jewel::fireDye(JewelHit hit) {
    object().setPosition(Vec3(object().position().xy(), -1));
    const LifeRef<Kw_Jewel> partner = hit.target;
    const std::string hitColor = partner ? partner->color : "";
    const int given = partner ? partner->PowerUp() : 0;
    const bool pair = hitColor == "orb" || given == int(Kind::DYE);
    if (pair) partner->IsDestroyed = true;  // nobody fires it meanwhile
    targetPowerUp = given;
    targetList.clear();
    co_await seconds(0.1);
    if (game().IsGameManagerNull()) co_return;
    if (hit.IsGameOnHit) reportHit(hit, true, hit.is_effect_hit);

    if (pair) {
        hide(dyeGo);
        co_await start(fireDyePair(partner, hit.IsLeavesSpread));
        if (partner) partner->DestroyJewel();
    } else {
        co_await start(shootDye(hitColor, hit.IsLeavesSpread));
        hide(dyeGo);
        if (Object* vanishing = cloneEffect("dyeDisapperEffect", cellPosition())) vanishing->setActive(true);
        if (given > 0) {
            AddShatterEffect();
            co_await until([] { return !KwMapData::Instance().isDyeShooting; });
            co_await start(clearDyed(partner, hit.IsLeavesSpread));
        } else {
            co_await seconds(OrbDestroyEffectWait);
            playSound("OrbExplosionEndSound");
        }
    }

    // Its drops take their colour from it.
    co_await until([] { return !KwMapData::Instance().isDyeShooting; });
    if (hit.dontDestory && hit.powerup > 0) {
        // A match makes a power-up in this very cell: the piece stays as a plain one, and the match goes on.
        IsDestroyed = false;
        ResetPowerUp();
        object().setPosition(Vec3(object().position().xy(), 0));
        std::erase(JewelLockIds, id);
        isDyeChanged = true;
        push("EVENT_PROCESS_MATCH_WAIT_2", id);
        co_return;
    }
    DestroyJewel(hit.dontDestory);
}

Object* Kw_Jewel::cloneEffect(std::string_view key, Vec3 position) {
    return cloneAt(EngineAssetManager::Instance().GetPrefab(key), position);
}

// Without a partner, or with one of its own colour, it takes the most frequent of the other colours.
std::vector<LifeRef<Kw_Jewel>> Kw_Jewel::findDyeTargets(std::string_view hitColor) const {
    std::vector<LifeRef<Kw_Jewel>> targets;
    const auto add = [&](std::string_view wanted) {
        forEachPiece([&](Kw_Jewel& piece) {
            if (piece.color == wanted && piece.inView() && piece.IsLanded &&
                piece.powerUpType() != Kind::DYE && &piece != this)
                targets.push_back(&piece);
        });
    };
    if (!hitColor.empty() && hitColor != color) {
        add(hitColor);
    } else {
        OrderedMap<std::string_view, std::vector<LifeRef<Kw_Jewel>>> groups;
        forEachPiece([&](Kw_Jewel& piece) {
            if (!piece.inView() || piece.IsSpecialJewel() || piece.IsDirt || !piece.IsLanded ||
                &piece == this || piece.color == color || piece.isColorBomb())
                return;
            auto& group = groups[piece.color];
            group.push_back(&piece);
            if (group.size() > targets.size()) targets = group;
        });
    }
    if (targetPowerUp > 0) add(color);
    return targets;
}

Sequence Kw_Jewel::shootDye(std::string hitColor, bool IsLeavesSpread) {
    const Ref<Object> boiling = cloneEffect("dyeShootingPrefab", cellPosition());
    if (boiling)
        if (Object* drop = boiling->child("Dye_Color"))
            if (auto* picture = drop->get<SpriteRenderer>())
                picture->picture =
                    TripleAssetManager::GetDyeShootingSprite(GameEnumFunc::colorStrToEnum(color));
    playSound("DyeExplosionSound1");
    for (const LifeRef<Kw_Jewel>& target : findDyeTargets(hitColor)) {
        targetList.push_back(target);
        target->beDyeTarget = true;
    }
    show(OrbBarEffect, true);

    for (size_t i = 0; i < targetList.size(); ++i) {
        Kw_Jewel* target = targetList[i].get();
        if (!target || target->IsDestroyed) continue;
        Object* shot = cloneEffect("dyeEffectPrefab", object().position());
        auto* flight = shot ? shot->get<DyeEffectMove>() : nullptr;
        if (!flight) {
            destroy(shot);
            target->beDyeTarget = false;
            continue;
        }
        flight->ChangeColor(color);
        flight->targetPos = target->object().position();
        // Counts as being in the air as long as the flight exists.
        const auto inAir = std::make_shared<BusyCount>(&KwMapData::isDyeShooting);
        flight->moveComplete = [dye = LifeRef<Kw_Jewel>(this), i, IsLeavesSpread, shot = Ref<Object>(shot),
                                inAir] {
            inAir->release();
            if (dye) dye->dyeTarget(i, IsLeavesSpread);
            destroy(shot.get());
        };
        if (const float pause = flight->dyeShootInterval; pause > 0) co_await seconds(pause);
    }
    co_await seconds(0.8);
    destroy(boiling.get());
    hide(OrbBarEffect);
}

// A drop has reached its target.
void Kw_Jewel::dyeTarget(size_t slot, bool IsLeavesSpread) {
    Kw_Jewel* target = slot < targetList.size() ? targetList[slot].get() : nullptr;
    if (!target || target->IsDestroyed) return;
    if (Object* splash = cloneEffect("dyeHitEffect", target->cellPosition()))
        if (auto* picture = splash->getInChildren<SpriteRenderer>(true))
            picture->picture = TripleAssetManager::GetDyeHitSprite(color);
    target->AddShatterEffect(color);
    target->ChangeJewelColor(color, [target] { target->PlayAni("EffectAction_hszq_A"); });

    const Kind kind = Kind(targetPowerUp);
    if (targetPowerUp > 0 && target->PowerUp() == 0 && kind != Kind::POW && kind != Kind::DARTS &&
        kind != Kind::FLYTNT) {
        PowerUpMaking how;
        how.IsLeavesSpread = IsLeavesSpread;
        if (Kw_Jewel* made = target->SetPowerUp(targetPowerUp, Random::shared().range(0, 2) == 0, how)) {
            targetList[slot] = made;
            target = made;
        }
    } else if (IsLeavesSpread && !game().leavesBlockedAt(target->column, target->row)) {
        push("EVENT_ADD_PIECE", GameEnum::itemType::SPREAD, target->column, target->row);
    }
    target->beDyeTarget = false;
}

Sequence Kw_Jewel::clearDyed(LifeRef<Kw_Jewel> partner, bool IsLeavesSpread) {
    const float pause = Engine::Instance().engineConfig.Get("BounceWaitTime");
    JewelHit hit;
    hit.target = this;
    hit.IsLeavesSpread = IsLeavesSpread;
    hit.IsOrbShooting = true;
    for (size_t i = 0; i < targetList.size(); ++i) {
        Kw_Jewel* target = targetList[i].get();
        if (!target || target->IsDestroyed) continue;
        target->OnHit(hit);
        target->orbShooting = false;
        co_await seconds(pause);
    }
    if (partner) partner->OnHit(hit);  // unless it has gone off with the others
}

// With a colour bomb it clears the whole board; two dyes colour all of it.
Sequence Kw_Jewel::fireDyePair(LifeRef<Kw_Jewel> partner, bool IsLeavesSpread) {
    const bool twoDyes = partner->powerUpType() == Kind::DYE;
    if (twoDyes) hide(partner->dyeGo);
    Object* preview =
        showPairPreview(*partner, "dYEDYEShakePrefab", "JewelForwardDYEShake_A", "JewelForwardDYEShake2_A");
    if (preview) {
        preview->setPosition((object().position() + partner->object().position()) * 0.5f);
        shakeScreen(true, 0);
        playSound("SpecComposeSound");
        if (auto* halves = preview->get<Kw_JewelForwardShakeCtrl>()) {
            if (twoDyes)
                halves->ShowTwoDyes(color);
            else
                halves->ShowDye(column == partner->column ? row < partner->row : column < partner->column,
                                color);
        }
    }
    co_await seconds(Engine::Instance().engineConfig.Get("JewelForwardDYEShakeTime"));
    if (!partner) co_return;
    if (twoDyes) {
        co_await start(ChangeAllJewelColor(partner->GetCurPos()));
        co_await seconds(0.5);
    } else {
        partner->IsDestroyed = false;
        co_await start(hitWholeBoard(partner, IsLeavesSpread));
    }
    push("EVENT_SET_SHAKE_ORB_WAITTIMEBOO", false);
}

// Ring by ring outwards from the two cells.
Sequence Kw_Jewel::ChangeAllJewelColor(KwVector2Int other) {
    const int bottom = KwMapData::Instance().bottom;
    const KwVector2Int seeds[] = {{column, row - bottom}, {other.x, other.y - bottom}};
    KwMapData::WaveMap rings{};
    const int last = KwMapData::CreateCenterToSides(seeds, rings);
    for (int ring = 2; ring <= last; ++ring) {
        for (int c = 0; c < int(rings.size()); ++c)
            for (int r = 0; r < int(rings[0].size()); ++r)
                if (rings[size_t(c)][size_t(r)] == ring)
                    if (Kw_Jewel* piece =
                            askPieces(&PoolManager::GetJewelAtCoordinationInView, c, r + bottom, true))
                        piece->ChangeJewelColor(color);
        co_await seconds(0.1);
    }
    co_await nextFrame();
}

void Kw_Jewel::ChangeJewelColor(std::string_view colorName, std::function<void()> changed) {
    if (colorName == color || isColorBomb()) return;
    SetColor(colorName);
    changePicture([this, look = std::string(colorName), changed = std::move(changed)] {
        if (changed) changed();
        // It may have become a power-up meanwhile, which counts as of no colour but shows this one.
        const std::string own = std::exchange(color, look);
        UpdatePic();
        color = own;
    });
}

// Its picture turns pale, becomes another one, and comes back.
void Kw_Jewel::changePicture(std::function<void()> change) {
    constexpr float time = 0.2f, palest = 0.5f;
    Object* part = JewelPic.get();
    SpriteRenderer* picture = part ? part->get<SpriteRenderer>() : nullptr;
    if (!picture) return;
    fade_.stop();
    const auto changed = [change = std::move(change)] {
        change();
        // The board may have waited for this with its work after a move.
        KwMapData& map = KwMapData::Instance();
        if (std::exchange(map.updateOnce, false) && !map.isDyeShooting) push("EVENT_START_AUTO_PROCESSCO");
    };
    fade_ = chain().add(fadeTo(*picture, palest, time)).call(changed).add(fadeTo(*picture, 1, time));
}

void Kw_Jewel::SetColorToChangeJewel(std::string_view colorName) {
    SetColor(colorName);
    Object* part = JewelPic.get();
    if (SpriteRenderer* picture = part ? part->get<SpriteRenderer>() : nullptr)
        picture->picture = TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(colorName),
                                                              Kind::CHANGE_COLOR, "change");
}

void Kw_Jewel::SetRandomColor(std::string_view colorName) {
    if (colorName.empty())
        start(takeRandomColor());
    else
        SetColorToChangeJewel(colorName);
}

Sequence Kw_Jewel::takeRandomColor() {
    co_await until([] { return KwMapData::Instance().IsMapLanded() && KwMapData::Instance().allowMove; });
    std::string next(game().GameManager_GetRandomColorWithoutTriple(column, row));
    if (next.empty()) next = color;
    show(RandomColorEffect, true);
    SetColor(next);
    changePicture([this, next] { SetColorToChangeJewel(next); });
}

}  // namespace engine
