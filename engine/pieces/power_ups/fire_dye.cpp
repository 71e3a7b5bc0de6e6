// Dyes shoot their colour at other pieces. Two of them colour the whole board; with a colour bomb one clears
// it.
#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/play_sound.h"
#include "engine/level/flying_dye.h"
#include "engine/level/parts/matches.h"
#include "engine/level/piece_previews.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/claim.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/whole_board.h"
#include "platform/base/random.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

// What a dye shoots at. Its drops hold it, too, until the last one has landed.
struct Drops {
    struct Target {
        LifeRef<Jewel> piece;
        Claim claim;
    };
    Kind given = Kind::none;  // to the targets, with the colour
    std::vector<Target> targets;
};
using SharedDrops = std::shared_ptr<Drops>;

// Calls visit for each piece of the board, column by column from below.
template <class Visit>
void forEachPiece(Visit visit) {
    const Board& board = liveBoard();
    for (int c = 0; c < board.columns; ++c)
        for (int r = 0; r < board.rows; ++r)
            if (Jewel* piece = liveBoard().openJewelAt(c, r)) visit(*piece);
}

Object* cloneEffect(std::string_view key, Vec3 position) {
    return cloneAt(AssetPool::instance().templateOf(key), position);
}

// Without a partner's colour, or with one of its own colour, it takes the most frequent of the other colours.
std::vector<LifeRef<Jewel>> findDyeTargets(const Jewel& dye, PieceColor hitColor, bool alsoItsOwn) {
    std::vector<LifeRef<Jewel>> targets;
    const auto add = [&](PieceColor wanted) {
        forEachPiece([&](Jewel& piece) {
            if (piece.color == wanted && piece.inView() && piece.fall.landed &&
                piece.powerUp() != Kind::dye && &piece != &dye)
                targets.push_back(&piece);
        });
    };
    if (hitColor != PieceColor::none && hitColor != dye.color) {
        add(hitColor);
    } else {
        OrderedMap<PieceColor, std::vector<LifeRef<Jewel>>> groups;
        forEachPiece([&](Jewel& piece) {
            if (!piece.inView() || !piece.isPiece() || !piece.fall.landed || &piece == &dye ||
                piece.color == dye.color || piece.isColorBomb())
                return;
            auto& group = groups[piece.color];
            group.push_back(&piece);
            if (group.size() > targets.size()) targets = group;
        });
    }
    if (alsoItsOwn) add(dye.color);
    return targets;
}

// A drop has reached its target.
void dyeTarget(const Jewel& dye, Kind given, Drops::Target& drop, bool spreadsLeaves) {
    if (isCleared(drop.piece)) return;
    Jewel* const target = drop.piece.get();
    if (Object* splash = cloneEffect("dyeHitEffect", target->cellPosition()))
        if (auto* picture = splash->getInChildren<SpriteRenderer>(true))
            picture->picture = JewelPictures::dyeHitPicture(dye.color);
    target->addShatterEffect(dye.color);
    target->changeColor(dye.color, [target] { target->look.playClip("EffectAction_hszq_A"); });

    const PowerUpKind::Row& kind = PowerUpKind::of(given);
    if (given != Kind::none && !target->hasPowerUp() && !kind.isMark && !kind.needsFreePiece) {
        PowerUpMaking how;
        how.spreadsLeaves = spreadsLeaves;
        if (Jewel* made = target->setPowerUp(given, Random::shared().range(0, 2) == 0, how))
            drop.piece = made;
    } else if (spreadsLeaves) {
        LevelGame::current().spreadLeaves(true, target->column, target->row, false);
    }
    drop.claim.release();
}

Sequence shootDye(Jewel& dye, SharedDrops drops, PieceColor hitColor, bool spreadsLeaves) {
    const Ref<Object> boiling = cloneEffect("dyeShootingPrefab", dye.cellPosition());
    if (boiling)
        if (Object* drop = boiling->child("Dye_Color"))
            if (auto* picture = drop->get<SpriteRenderer>())
                picture->picture = JewelPictures::flyingDyePicture(dye.color);
    playSound("DyeExplosionSound1");
    for (const LifeRef<Jewel>& target : findDyeTargets(dye, hitColor, drops->given != Kind::none))
        drops->targets.push_back({target, Claim(*target, &JewelClaims::dye)});

    for (Drops::Target& target : drops->targets) {
        if (isCleared(target.piece)) continue;
        Object* shot = cloneEffect("dyeEffectPrefab", dye.object().position());
        auto* flight = shot ? shot->get<FlyingDye>() : nullptr;
        if (!flight) {
            destroy(shot);
            target.claim.release();
            continue;
        }
        flight->changeColor(dye.color);
        flight->targetPosition = target.piece->object().position();
        // Counts as being in the air as long as the flight exists.
        const auto inAir = std::make_shared<BusyCount>(&Holds::dyes);
        flight->moveComplete = [dye = LifeRef<Jewel>(&dye), drops, &target, spreadsLeaves,
                                shot = Ref<Object>(shot), inAir] {
            inAir->release();
            if (dye) dyeTarget(*dye, drops->given, target, spreadsLeaves);
            destroy(shot.get());
        };
        if (const float pause = flight->dyeShootInterval; pause > 0) co_await seconds(pause);
    }
    co_await seconds(0.8);
    destroy(boiling.get());
}

Sequence clearDyed(Jewel& dye, SharedDrops drops, LifeRef<Jewel> partner, bool spreadsLeaves) {
    const float pause = Engine::instance().engineConfig.get("BounceWaitTime");
    JewelHit hit;
    hit.target = &dye;
    hit.spreadsLeaves = spreadsLeaves;
    hit.byColorBomb = true;
    for (const Drops::Target& target : drops->targets) {
        if (isCleared(target.piece)) continue;
        target.piece->onHit(hit);
        co_await seconds(pause);
    }
    if (partner) partner->onHit(hit);  // unless it has gone off with the others
}

// Ring by ring outwards from the two cells.
Sequence changeAllJewelColor(Jewel& dye, Cell other) {
    const int bottom = liveBoard().bottom;
    const Cell seeds[] = {{dye.column, dye.row - bottom}, {other.x, other.y - bottom}};
    Board::WaveMap rings{};
    const int last = Board::numberWaves(seeds, rings);
    for (int ring = 2; ring <= last; ++ring) {
        for (int c = 0; c < int(rings.size()); ++c)
            for (int r = 0; r < int(rings[0].size()); ++r)
                if (rings[size_t(c)][size_t(r)] == ring)
                    if (Jewel* piece = liveBoard().openJewelInViewAt(c, r + bottom))
                        piece->changeColor(dye.color);
        co_await seconds(0.1);
    }
    co_await nextFrame();
}

// The two shake, side by side or one above the other.
void showDyePair(Jewel& dye, Jewel& partner) {
    const bool twoDyes = partner.powerUp() == Kind::dye;
    if (twoDyes) partner.look.hidePowerUp();
    Object* preview = showPairPreview(dye, partner, "dYEDYEShakePrefab", "JewelForwardDYEShake_A",
                                      "JewelForwardDYEShake2_A");
    if (!preview) return;
    preview->setPosition((dye.object().position() + partner.object().position()) * 0.5f);
    shakeScreen(true, 0);
    playSound("SpecComposeSound");
    auto* halves = preview->get<ShakingHalves>();
    const bool first = dye.column == partner.column ? dye.row < partner.row : dye.column < partner.column;
    if (halves && twoDyes)
        halves->showTwoDyes(dye.color);
    else if (halves)
        halves->showDye(first, dye.color);
}

// A match makes a power-up in the very cell of the dye: the piece stays as a plain one, and the match goes
// on.
void becomePlain(Jewel& dye) {
    dye.claims.clearing = false;
    dye.removePowerUp();
    dye.object().setPosition(Vec3(dye.object().position().xy(), 0));
    tellLevel(&LevelMatches::resolveOf, dye.id);
}

// When its drops have landed, which take their colour from it.
Sequence endDye(Jewel& dye, JewelHit hit) {
    co_await until([] { return !liveLevel().holds.dyes; });
    if (hit.keepsPiece && hit.powerUp != Kind::none)
        becomePlain(dye);
    else
        dye.destroyJewel(hit.keepsPiece);
}

// With a colour bomb it clears the whole board; two dyes colour all of it.
Sequence fireDyePair(Jewel& dye, JewelHit hit) {
    const LifeRef<Jewel> partner = hit.target;
    Claim waits(*partner, &JewelClaims::clearing);  // nobody fires it meanwhile
    co_await seconds(0.1);
    if (hit.hitsCell) dye.reportHit(hit, true, hit.byEffect);
    dye.look.hidePowerUp();
    if (partner) {
        const BusyCount goesOff(&Holds::pairs);
        const bool twoDyes = partner->powerUp() == Kind::dye;
        showDyePair(dye, *partner);
        holdOthers();
        co_await seconds(Engine::instance().engineConfig.get("JewelForwardDYEShakeTime"));
        if (partner && twoDyes) {
            co_await dye.start(changeAllJewelColor(dye, partner->currentCell()));
            co_await seconds(0.5);
        } else if (partner) {
            waits.release();
            co_await dye.start(hitWholeBoard(dye, partner, hit.spreadsLeaves));
        }
    }
    if (partner) partner->destroyJewel();
    co_await dye.start(endDye(dye, hit));
}

Sequence fireOneDye(Jewel& dye, JewelHit hit) {
    const LifeRef<Jewel> partner = hit.target;
    const auto drops = std::make_shared<Drops>();
    const PieceColor hitColor = partner ? partner->color : PieceColor::none;
    drops->given = partner ? partner->powerUp() : Kind::none;
    co_await seconds(0.1);
    if (hit.hitsCell) dye.reportHit(hit, true, hit.byEffect);
    co_await dye.start(shootDye(dye, drops, hitColor, hit.spreadsLeaves));
    dye.look.hidePowerUp();
    if (Object* vanishing = cloneEffect("dyeDisapperEffect", dye.cellPosition())) vanishing->setActive(true);
    if (drops->given != Kind::none) {
        dye.addShatterEffect();
        co_await until([] { return !liveLevel().holds.dyes; });
        co_await dye.start(clearDyed(dye, drops, partner, hit.spreadsLeaves));
    } else {
        co_await seconds(breakTime);
        playSound("ColorBombEndSound");
    }
    co_await dye.start(endDye(dye, hit));
}

Sequence fireDye(Jewel& dye, JewelHit hit) {
    dye.object().setPosition(Vec3(dye.object().position().xy(), -1));
    const Jewel* partner = hit.target.get();
    const bool pair = partner && (partner->color == PieceColor::colorBomb || partner->powerUp() == Kind::dye);
    return pair ? fireDyePair(dye, hit) : fireOneDye(dye, hit);
}

const PowerUpKind dye({.type = Kind::dye,
                       .fire = fireDye,
                       .picture = "dye",
                       .inColors = true,
                       .ornament = "Star",
                       .sound = "dyeCreationSound",
                       .sign = '~',
                       .scores = true,
                       .needsPartner = true});

}  // namespace

}  // namespace engine
