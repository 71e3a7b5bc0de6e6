#include "engine/level/parts/effects.h"

#include <cmath>

#include "engine/board/ask_board.h"
#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/vibration.h"
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/level/line_beam.h"
#include "engine/level/parts/hits.h"
#include "engine/level/parts/matches.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/cell_locks.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/scene/world.h"

namespace engine {

namespace {

// Effects are numbered, so that an obstacle of several cells takes one hit from each.
int effectNumber(int given) { return given == -1 ? ++liveLevel().effectIndex : given; }

// Something lies over the cell that takes every hit.
bool isUnderCover(Cell cell) {
    return liveBoard().coverAt(cell.x, cell.y) || liveBoard().curtainAt(cell.x, cell.y);
}

// A piece that is being shot at or cleared already takes no further hits.
bool takesEffects(const Jewel& piece) { return !piece.claims.detonation && !piece.claims.match; }

}  // namespace

// --- lines ---

Sequence LevelEffects::lineExplosion(LifeRef<Jewel> jewel, Cell center, Ref<LineBeam> beam, bool horizontal,
                                     bool spreadsLeaves, int effectHitIndex) {
    struct Side {
        int way;
        bool leaves;  // carried on from cell to cell
        bool ended = false, outside = false;
        Cell cell;  // that the sweep has reached
    };
    const int reach = horizontal ? GameDefine::maxColumns : GameDefine::rowsOnScreen;
    const int effect = effectNumber(effectHitIndex);
    const bool leaves = spreadsLeaves || LevelGame::current().bombSpreadsLeavesAt(center.x, center.y);
    Side sides[] = {{-1, leaves}, {1, leaves}};
    CellLocks locks;
    for (int i = 1; i < reach; ++i) {
        for (Side& side : sides) {
            const int far = side.way * i;
            const Cell cell = center + (horizontal ? Cell{far, 0} : Cell{0, far});
            locks.add(cell);
            side.outside = side.way < 0 ? cell.y < 0 : cell.y >= GameDefine::rowsOnScreen;
            if (!side.ended) side.cell = cell;
        }
        for (Side& side : sides) {
            if (side.ended) continue;
            side.ended = !hitCellByLine(jewel, side.cell, side.leaves, effect);
            if (beam && side.ended) beam->stopAt(side.way > 0, side.cell);
        }
        if (!sides[0].outside || !sides[1].outside) co_await seconds(lineStepTime);
        if (i == 2 || i == 3) vibrate();
    }
    co_await seconds(0.12);
}

// False where the sweep ends: at a lily pad that cuts lines off. `leaves` tells whether they spread along.
bool LevelEffects::hitCellByLine(const LifeRef<Jewel>& from, Cell cell, bool& leaves, int effect) {
    if (!liveBoard().onBoard(cell.x, cell.y)) return true;
    Jewel* piece = pieces().restingJewelInViewAt(cell.x, cell.y);
    const bool cover = liveBoard().coverAt(cell.x, cell.y);
    const bool curtain = liveBoard().curtainAt(cell.x, cell.y);
    const bool covered = liveBoard().isCovered(cell.x, cell.y);
    const bool goesOn = !piece || !piece->stopsLines() || piece->claims.clearing || (cover && curtain);
    const bool hasLeaves = LevelGame::current().carriesLeavesAt(cell.x, cell.y);
    const bool open = piece && !cover && !curtain && !covered;
    if (!open && !hasLeaves) leaves = leaves && !covered && !liveBoard().blockAt(cell.x, cell.y);
    if (!open || piece->claims.clearing || liveBoard().topBlockInViewAt(cell.x, cell.y)) {
        controller.hits.hitCell(effectHit(cell, Kind::line, leaves, from, effect));
        return goesOn;
    }
    leaves = !piece->isLocked() && !piece->stopsLines() && (leaves || hasLeaves);
    if (takesEffects(*piece)) {
        JewelHit hit = effectHit(leaves, from, Kind::line);
        hit.playsSound = false;
        piece->onHit(hit);
    }
    return goesOn;
}

// --- bombs ---

Sequence LevelEffects::bombExplosion(BombArea area) {
    const Cell center{area.column, area.row};
    const int effect = effectNumber(area.effectIndex);
    bool leaves = area.spreadsLeaves;
    if (area.hitsCell) controller.hits.hitCell(effectHit(center, Kind::bomb, leaves, area.jewel));
    leaves = leaves || LevelGame::current().bombSpreadsLeavesAt(center.x, center.y);

    const bool combined = area.powerUp == Kind::combinedBomb;
    const auto cells = liveBoard().bombCells(center.x, center.y, combined);
    const CellLocks locks(cells);
    for (const Cell cell : cells) {
        const LifeRef<Jewel> piece = askPieces(&JewelPool::restingJewelAt, cell.x, cell.y);
        if (!piece || piece->claims.clearing || isUnderCover(cell) || liveBoard().isCovered(cell.x, cell.y) ||
            liveBoard().blockAt(cell.x, cell.y)) {
            controller.hits.hitCell(effectHit(cell, Kind::bomb, leaves, area.jewel, effect));
            continue;
        }
        if (!combined && piece->effectivePowerUp() == Kind::bomb) co_await nextFrame();
        if (piece && takesEffects(*piece)) piece->onHit(effectHit(leaves, area.jewel, Kind::bomb));
    }
    if (leaves) LevelGame::current().spreadLeaves(true, center.x, center.y, false);
    co_await seconds(0.2);
}

// --- missiles ---

Sequence LevelEffects::hitCrossByMissile(LifeRef<Jewel> jewel, Cell center, bool spreadsLeaves) {
    co_await seconds(0.1);
    const int effect = effectNumber(-1);
    controller.hits.hitCell(effectHit(center, Kind::missile, spreadsLeaves, jewel, effect));
    for (Cell offset : {Cell{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        hitOneCell(jewel.get(), center.x + offset.x, center.y + offset.y, spreadsLeaves, effect);
    tellLevelLater(&LevelMatches::resolveBest);
    const CellLocks lock({&center, 1});
    co_await seconds(0.2);
}

void LevelEffects::hitOneCell(Jewel* jewel, int column, int row, bool spreadsLeaves, int effectHitIndex) {
    const Cell cell{column, row};
    if (!liveBoard().onBoard(column, row)) return;
    const bool boss = liveBoard().underBoss.get(column, row);
    if (!isUnderCover(cell) && !boss) {
        if (liveBoard().isCovered(column, row)) return;
        Jewel* piece = askPieces(&JewelPool::restingJewelAt, column, row);
        if (piece && takesEffects(*piece) && !liveBoard().blockAt(column, row))
            return piece->onHit(effectHit(spreadsLeaves, jewel, Kind::missile));
    }
    controller.hits.hitCell(effectHit(cell, Kind::missile, spreadsLeaves, jewel, effectHitIndex));
}

void LevelEffects::launchMissiles(PieceColor color, Vec3 from, Cell cell, MissileInfo info, int count) {
    start(fireMissiles(color, from, cell, info, count));
}

// Launches them one after another; the game flies them to targets of its choice. The first one that carries
// something also hits the cells around its start.
Sequence LevelEffects::fireMissiles(PieceColor color, Vec3 pos, Cell cell, MissileInfo info, int count) {
    for (int i = 0; i < count; ++i) {
        if (i > 0) co_await seconds(betweenShots);
        Object* made = AssetPool::instance().take("missileEffectPrefab", false);
        if (!made) continue;
        const BusyCount inTheAir(&Holds::missiles);  // until the flight counts it itself
        const Ref<Object> missile = made;
        if (auto* picture = made->getInChildren<SpriteRenderer>(true))
            picture->picture = JewelPictures::jewelPicture(color, Kind::missile);
        made->setPosition(pos);
        const bool leaves = LevelGame::current().hasLeavesAt(cell.x, cell.y);
        if (i == 0 && info.type != GameEnum::MissileType::clone) {
            cloneAt(AssetPool::instance().templateOf("rocketLaunchCross"), pos);
            start(hitCrossByMissile(nullptr, cell, leaves));
            co_await seconds(0.1);
        }
        LevelGame::current().flyMissile(missile, leaves, info);
        vibrate();
    }
}

// --- the whole board ---

Sequence LevelEffects::hitInRings(Cell center, bool spreadsLeaves, int effHitIndex) {
    constexpr float ringWidth = 0.6f;
    BusyCount noFalls(&Holds::falls);
    BusyFlag hitting(&Holds::wholeBoard);
    const auto distance = [center](int column, int row) {
        return std::hypot(float(column - center.x), float(row - center.y));
    };
    const int columns = liveBoard().columns, bottom = liveBoard().bottom, top = liveBoard().top;
    // The effect takes the same time on small boards.
    constexpr int last = GameDefine::rowsOnScreen - 1;
    float farthest = 1;
    for (int column : {0, last})
        for (int row : {bottom, bottom + last}) farthest = std::max(farthest, distance(column, row));
    float inner = -1;
    for (float outer = 1; outer <= farthest + ringWidth; outer += ringWidth) {
        for (int column = 0; column < columns; ++column)
            for (int row = bottom; row <= top; ++row)
                if (const float d = distance(column, row); d > inner && d <= outer)
                    hitOneCell(nullptr, column, row, spreadsLeaves, effHitIndex);
        inner = outer;
        co_await seconds(0.05);
    }
    noFalls.release();
    hitting.release();
    controller.matches.resolveBest();
}

void LevelEffects::hitWave(const Board::WaveMap& jewelMap, int value, bool spreadsLeaves, int effHitIndex) {
    for (size_t column = 0; column < jewelMap.size(); ++column)
        for (size_t row = 0; row < jewelMap[column].size(); ++row)
            if (const int boardRow = liveBoard().bottom + int(row);
                jewelMap[column][row] == value && boardRow <= liveBoard().top)
                hitOneCell(nullptr, int(column), boardRow, spreadsLeaves, effHitIndex);
}

PieceColor LevelEffects::pickColor(PieceColor wanted) {
    const PieceColor picked = isPlain(wanted) ? wanted : mostFrequentColor();
    colorsPicked_.add(picked);
    return picked;
}

PieceColor LevelEffects::mostFrequentColor() const {
    std::array<int, enumMembers<PieceColor>.size()> counts{};
    for (int column = 0; column < liveBoard().columns; ++column)
        for (int row = 0; row < liveBoard().rows; ++row) {
            const Jewel* jewel = liveBoard().openJewelAt(column, row);
            if (jewel && jewel->inView() && !jewel->hasPowerUp() && jewel->isPiece() &&
                !jewel->claims.wasShotAt)
                ++counts[size_t(jewel->color)];
        }
    // In the order that decides between equal counts.
    constexpr PieceColor colors[] = {PieceColor::red, PieceColor::blue, PieceColor::green, PieceColor::yellow,
                                     PieceColor::pink};
    PieceColor most = PieceColor::red;
    int mostCount = 0;
    for (PieceColor color : colors) {
        const int count = colorsPicked_.has(color) ? 0 : counts[size_t(color)];
        if (count > mostCount) most = color, mostCount = count;
    }
    return most;
}

void LevelEffects::releaseColor(PieceColor color) { colorsPicked_.remove(color); }

void LevelEffects::explodeLine(Vec3 endPosition, int column, int row, bool leavesSpread, bool horizontal) {
    LineBeam* beam = BoardEffects::addLineBeams(endPosition, horizontal, true);
    start(lineExplosion(nullptr, {column, row}, beam, horizontal, leavesSpread));
}

}  // namespace engine
