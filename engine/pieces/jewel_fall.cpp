// The fall of pieces: each finds its next cell, claims it at once, travels there smoothly behind the piece
// ahead, and lands when it can go no further.
#include "engine/board/ask_board.h"
#include "engine/board/level.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/fall_step.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/teleport_copy.h"
#include "engine/pieces/teleporter.h"
#include "platform/base/clock.h"

namespace engine {

namespace {

bool isGone(const LifeRef<Jewel>& jewel) { return !jewel || jewel.get()->isDestroyed; }

}  // namespace

void Jewel::onUpdate() {
    const BoardState& board = BoardState::instance();
    if (isLanded && board.isAtRest()) return twinkle();
    if (isDestroyed || swiping || inMatch || isEjecting || !allowMove_ || !board.allowMove ||
        board.holds.dyes || game().isWithoutController())
        return;
    if (!inView() && isLanded) return;  // a fall that began in view still ends, or the board never rests
    if (!moving || movingAtCell) {
        if (isFruit() && leaveBoardAsFruit()) return;
        if (teleporterExit && exitIsHeld()) return;
        chooseNextMove();
    }
    if (moving) travel();
}

Cell Jewel::nextCell() const { return FallMap::instance().nextCell(column, row); }

// The piece ahead was on its way out of the exit when this one set off, and may have been stopped there
// since.
bool Jewel::exitIsHeld() const {
    const Cell exit{teleporterExit->column, teleporterExit->row};
    return currentCell() + stepOf(moveDir) == exit && askPieces(&JewelPool::restingJewelAt, exit.x, exit.y);
}

void Jewel::chooseNextMove() {
    const bool targeted = windmillTarget_ || isButterflyTarget;
    const Cell next = nextCell();
    if (next != currentCell() && !targeted && BoardState::instance().holds.falls == 0) {
        if (isLanded && (restBeforeFall_ -= frameTime) > 0) return;
        moveDir = ChainLink::directionBetween(column, row, next.x, next.y);
        startMove(next);
        tellLevel(&LevelController::onJewelMoved);
        if (StateMachine* machine = animator.get(); machine && isFruit()) machine->play("Fruit_drop");
        onDropping();
    } else if (const Teleporter* exit = teleporterExit.get(); exit && !windmillTarget_) {
        // Across the gap between the ends, where the board has no cells.
        const Cell beyond = currentCell() + stepOf(moveDir);
        startMove(beyond);
        if (beyond == Cell{exit->column, exit->row}) teleporterExit = nullptr;
    } else if (!isLanded && !targeted) {
        land();
    }
}

// The piece owns the next cell while it is still on its way there.
void Jewel::startMove(Cell next) {
    leavingCell_ = currentCell();
    movingAtCell = false;
    setCell(next.x, next.y);
    if (isGone(pieceAhead)) pieceAhead = findPieceAhead();
    isLanded = false;
    moving = true;
}

void Jewel::land() {
    pieceAhead = nullptr;
    isBouncing = true;
    moving = movingAtCell = false;
    onLanded();
    playLandingClip();
    onBounce();
    resetSpeed();
    velocity = 0;
    tellLevel(&LevelMatches::onJewelLanded);
    object().setPosition(cellPosition());
    isBouncing = false;
    isLanded = true;
    restBeforeFall_ = moveSettings().dropStopTime;
    if (StateMachine* machine = animator.get(); machine && isFruit()) machine->play("Fruit_arrive");
    onDroppingEnd();
    tellLevelLater(&LevelMatches::matchLanded, Ref<Jewel>(this));
}

void Jewel::playLandingClip() {
    ClipPlayer* player = clipPlayer.get();
    if (!player || moveSettings().dropContinuity || iceShellLevel_ > 0) return;
    for (std::string_view longer : {PowerUpKind::of(powerUpType()).clip, std::string_view("JewelShake_A")})
        if (player->playing(longer)) return;
    const std::string_view clip = velocity > moveSettings().dropSpeedMax ? "Down" : "Down_far";
    if (!player->has(clip)) return;
    constexpr JewelMoveConfig drawnFor;
    const JewelMoveConfig& now = moveSettings();
    player->setSpeed(clip, now.bounceTime > 0 ? drawnFor.bounceTime / now.bounceTime : 1);
    player->setStrength(clip, now.bounceHeight / drawnFor.bounceHeight);
    player->play(clip);
}

void Jewel::onLanded() { playLanding(); }

void Jewel::stopBounce() {
    isBouncing = false;
    isLanded = true;
    velocity = 0;
    object().setPosition(cellPosition());
}

void Jewel::resetSpeed() {
    const JewelMoveConfig& config = moveSettings();
    velocity = startVelocity = config.dropSpeed.y;
    gravity = config.dropGravity;
}

void Jewel::travel() {
    if (comesFromRefill || comesFromTeleporter) {
        if (isGone(pieceAhead)) pieceAhead = findPieceAhead();
        comesFromRefill = comesFromTeleporter = false;
    }

    PieceAhead ahead;
    const bool follows = followsPieceAhead();
    if (follows) {
        const Jewel& piece = *pieceAhead.get();
        ahead = {piece.object().position().xy(), piece.velocity, piece.isTeleportCopy,
                 !piece.windmillTarget_};
    } else if (const Jewel* piece = pieceAhead.get();
               piece && !BoardState::instance().hasTeleporterEntrance(piece->column, piece->row)) {
        pieceAhead = nullptr;
    }

    const Jewel* inWay = findPieceInWay();
    const Vec2 leaving = inWay ? inWay->object().position().xy() : Vec2();
    const JewelMoveConfig& config = moveSettings();
    const float gain = velocity < config.gravityRegion ? gravity + config.gravityAdd : gravity;
    const FallStep step =
        fallStep({object().position().xy(), velocity, currentCell(), moveDir, startVelocity, gain},
                 {config.dropSpeedMax, config.dropDistanceMin, config.dropDistanceMax},
                 follows ? &ahead : nullptr, inWay ? &leaving : nullptr, frameTime);
    velocity = step.velocity;
    movingAtCell = step.arrived;
    leaveCell(step.waits, step.arrived);
    object().setPosition(step.arrived ? placeAfterArrival(step.position) : Vec3(step.position));
}

// One that waits on its way out of the cell.
const Jewel* Jewel::findPieceInWay() {
    FallMap& map = FallMap::instance();
    const Jewel* piece = map.leavingJewel(column, row);
    if (!piece) return nullptr;
    const Vec2 off = piece->object().position().xy() - cellPosition().xy();
    if (piece != this && !piece->isDestroyed && std::abs(off.x) <= 1 && std::abs(off.y) <= 1) return piece;
    map.setLeavingJewel(column, row, nullptr);
    return nullptr;
}

// The cell that it comes from stays covered while it waits.
void Jewel::leaveCell(bool waits, bool arrived) {
    FallMap::instance().setLeavingJewel(leavingCell_.x, leavingCell_.y, waits ? this : nullptr);
    if (waits) return;
    leavingCell_ = {-1, -1};
    if (TeleportCopy* copy = teleportedCopy.get()) {
        copy->advanceToNextCell();
        copy->setVelocity(velocity);
        if (arrived) teleportedCopy = nullptr;
    }
}

// On a straight way what it moved too far carries over into the next cell.
Vec3 Jewel::placeAfterArrival(Vec3 moved) {
    const Cell next = nextCell();
    const bool ends = next == currentCell() && !teleporterExit;
    if (ends || windmillTarget_ || isButterflyTarget) moving = false;
    const GameEnum::Direction8 turn =
        teleporterExit ? moveDir : ChainLink::directionBetween(column, row, next.x, next.y);
    const bool straight = turn == moveDir && (!isDiagonal(turn) || pieceAhead);
    return moving && straight ? moved : cellPosition();
}

bool Jewel::followsPieceAhead() const {
    const Jewel* piece = pieceAhead.get();
    if (!piece || piece->isDestroyed || piece->swiping || piece->moveDir != moveDir) return false;
    if (!piece->moving && !(piece->teleporterExit && piece->windmillTarget_)) return false;
    if (piece->isTeleportCopy) return true;
    const Cell step = stepOf(moveDir);
    const int x = (piece->column - column) * step.x, y = (piece->row - row) * step.y;
    return (step.x ? x == 1 || x == 2 : piece->column == column) &&
           (step.y ? y == 1 || y == 2 : piece->row == row);
}

Jewel* Jewel::findPieceAhead() const {
    const auto pieceAt = [](Cell cell) { return askPieces(&JewelPool::jewelAt, cell.x, cell.y, true); };
    const Cell step = stepOf(moveDir);
    Cell cell = currentCell() + step;
    if (Jewel* piece = pieceAt(cell)) return piece;
    if (Jewel* piece = FallMap::instance().leavingJewel(column, row); piece && piece->isTeleportCopy)
        return piece;
    // Further ahead only around teleporters.
    int further = comesFromTeleporter ? 2 : 0;
    if (teleporterExit || BoardState::instance().hasTeleporterEntrance(cell.x, cell.y)) further = 1;
    for (; further > 0; --further)
        if (Jewel* piece = pieceAt(cell = cell + step)) return piece;
    return nullptr;
}

bool Jewel::isAtRest() const {
    return !isDestroyed && allowMove_ && !moving && !swiping && (isLanded || isBouncing) &&
           nextCell() == currentCell();
}

bool Jewel::isCellLocked() const { return askLevel(&Level::isCellLocked, column, row); }

bool Jewel::canDrop() const {
    const Level* level = game().level();
    return level && level->canDropInto(column, row);
}

}  // namespace engine
