#include "engine/pieces/jewel_fall.h"

#include "engine/board/ask_board.h"
#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/level/parts/matches.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/fall_step.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/teleport_copy.h"
#include "engine/pieces/teleporter.h"
#include "platform/base/clock.h"

namespace engine {

namespace {

void playOfFruit(const Jewel& piece, std::string_view state) {
    if (StateMachine* machine = piece.look.animator.get(); machine && piece.leavesBelow())
        machine->play(state);
}

}  // namespace

JewelFall::JewelFall(Jewel& piece) : piece_(&piece) { resetSpeed(); }

void JewelFall::resetSpeed() {
    const JewelMoveConfig& config = moveSettings();
    velocity = startVelocity = config.dropSpeed.y;
    gravity = config.dropGravity;
}

void JewelFall::update() {
    if (!moving || arrived) {
        if (exit && exitIsHeld()) return;
        chooseNextMove();
    }
    if (moving) travel();
}

Cell JewelFall::nextCell() const { return FallMap::live().nextCell(piece_->column, piece_->row); }

// The piece ahead was on its way out of the exit when this one set off, and may have been stopped there
// since.
bool JewelFall::exitIsHeld() const {
    const Cell end{exit->column, exit->row};
    return piece_->currentCell() + stepOf(direction) == end &&
           askPieces(&JewelPool::restingJewelAt, end.x, end.y);
}

void JewelFall::chooseNextMove() {
    const Cell cell = piece_->currentCell(), next = nextCell();
    const bool targeted = piece_->claims.colorBomb || piece_->claims.missile;
    if (next != cell && !targeted && liveLevel().holds.falls == 0) {
        if (landed && (restBeforeFall_ -= frameTime) > 0) return;
        direction = ChainLink::directionBetween(cell.x, cell.y, next.x, next.y);
        startMove(next);
        tellLevel(&LevelController::onJewelMoved);
        playOfFruit(*piece_, "Fruit_drop");
        piece_->onDropping();
    } else if (exit && !piece_->claims.colorBomb) {
        // Across the gap between the ends, where the board has no cells.
        const Cell end{exit->column, exit->row}, beyond = cell + stepOf(direction);
        startMove(beyond);
        if (beyond == end) exit = nullptr;
    } else if (!landed && !targeted) {
        land();
    }
}

// The piece owns the next cell while it is still on its way there.
void JewelFall::startMove(Cell next) {
    leavingCell_ = piece_->currentCell();
    arrived = false;
    piece_->setCell(next.x, next.y);
    if (isCleared(ahead)) ahead = findPieceAhead();
    landed = false;
    moving = true;
}

void JewelFall::land() {
    ahead = nullptr;
    bouncing = true;
    moving = arrived = false;
    playLanding();
    playLandingClip();
    resetSpeed();
    velocity = 0;
    tellLevel(&LevelMatches::onJewelLanded);
    stop();
    restBeforeFall_ = moveSettings().dropStopTime;
    playOfFruit(*piece_, "Fruit_arrive");
    piece_->onDroppingEnd();
    tellLevelLater(&LevelMatches::matchLanded, Ref<Jewel>(piece_));
}

void JewelFall::playLandingClip() const {
    ClipPlayer* player = piece_->look.clipPlayer.get();
    if (!player || moveSettings().dropContinuity || piece_->iceLevel() > 0) return;
    for (std::string_view longer :
         {PowerUpKind::of(piece_->powerUp()).clip, std::string_view("JewelShake_A")})
        if (player->playing(longer)) return;
    const std::string_view clip = velocity > moveSettings().dropSpeedMax ? "Down" : "Down_far";
    if (!player->has(clip)) return;
    constexpr JewelMoveConfig drawnFor;
    const JewelMoveConfig& now = moveSettings();
    player->setSpeed(clip, now.bounceTime > 0 ? drawnFor.bounceTime / now.bounceTime : 1);
    player->setStrength(clip, now.bounceHeight / drawnFor.bounceHeight);
    player->play(clip);
}

void JewelFall::stop() {
    bouncing = false;
    landed = true;
    velocity = 0;
    piece_->object().setPosition(piece_->cellPosition());
}

void JewelFall::travel() {
    if (fromRefill || fromTeleporter) {
        if (isCleared(ahead)) ahead = findPieceAhead();
        fromRefill = fromTeleporter = false;
    }

    PieceAhead inFront;
    const bool follows = followsPieceAhead();
    if (follows) {
        const Jewel& piece = *ahead.get();
        inFront = {piece.object().position().xy(), piece.fall.velocity, piece.isTeleportCopy,
                   !piece.claims.colorBomb};
    } else if (const Jewel* piece = ahead.get();
               piece && !liveBoard().hasTeleporterEntrance(piece->column, piece->row)) {
        ahead = nullptr;
    }

    const Jewel* inWay = findPieceInWay();
    const Vec2 leaving = inWay ? inWay->object().position().xy() : Vec2();
    const JewelMoveConfig& config = moveSettings();
    const float gain = velocity < config.gravityRegion ? gravity + config.gravityAdd : gravity;
    const FallStep step = fallStep(
        {piece_->object().position().xy(), velocity, piece_->currentCell(), direction, startVelocity, gain},
        {config.dropSpeedMax, config.dropDistanceMin, config.dropDistanceMax}, follows ? &inFront : nullptr,
        inWay ? &leaving : nullptr, frameTime);
    velocity = step.velocity;
    arrived = step.arrived;
    leaveCell(step.waits);
    piece_->object().setPosition(step.arrived ? placeAfterArrival(step.position) : Vec3(step.position));
}

// One that waits on its way out of the cell.
const Jewel* JewelFall::findPieceInWay() const {
    FallMap& map = FallMap::live();
    const Cell cell = piece_->currentCell();
    const Jewel* piece = map.leavingJewel(cell.x, cell.y);
    if (!piece) return nullptr;
    const Vec2 off = piece->object().position().xy() - piece_->cellPosition().xy();
    if (piece != piece_ && !piece->claims.clearing && std::abs(off.x) <= 1 && std::abs(off.y) <= 1)
        return piece;
    map.setLeavingJewel(cell.x, cell.y, nullptr);
    return nullptr;
}

// The cell that it comes from stays covered while it waits.
void JewelFall::leaveCell(bool waits) {
    if (waits) return FallMap::live().setLeavingJewel(leavingCell_.x, leavingCell_.y, piece_);
    freeLeftCell();
    if (TeleportCopy* left = copy.get()) {
        left->advanceToNextCell();
        left->setVelocity(velocity);
        if (arrived) copy = nullptr;
    }
}

void JewelFall::freeLeftCell() {
    FallMap::live().setLeavingJewel(leavingCell_.x, leavingCell_.y, nullptr);
    leavingCell_ = {-1, -1};
}

// On a straight way what it moved too far carries over into the next cell.
Vec3 JewelFall::placeAfterArrival(Vec3 moved) {
    const Cell cell = piece_->currentCell(), next = nextCell();
    const bool ends = next == cell && !exit;
    if (ends || piece_->claims.colorBomb || piece_->claims.missile) moving = false;
    const GameEnum::Direction8 turn =
        exit ? direction : ChainLink::directionBetween(cell.x, cell.y, next.x, next.y);
    const bool straight = turn == direction && (!isDiagonal(turn) || ahead);
    return moving && straight ? moved : piece_->cellPosition();
}

bool JewelFall::followsPieceAhead() const {
    const Jewel* piece = ahead.get();
    if (!piece || piece->claims.clearing || piece->claims.swap || piece->fall.direction != direction)
        return false;
    if (!piece->fall.moving && !(piece->fall.exit && piece->claims.colorBomb)) return false;
    if (piece->isTeleportCopy) return true;
    const Cell step = stepOf(direction);
    const int x = (piece->column - piece_->column) * step.x, y = (piece->row - piece_->row) * step.y;
    return (step.x ? x == 1 || x == 2 : piece->column == piece_->column) &&
           (step.y ? y == 1 || y == 2 : piece->row == piece_->row);
}

Jewel* JewelFall::findPieceAhead() const {
    const auto pieceAt = [](Cell cell) { return askPieces(&JewelPool::openJewelAt, cell.x, cell.y); };
    const Cell own = piece_->currentCell(), step = stepOf(direction);
    Cell cell = own + step;
    if (Jewel* piece = pieceAt(cell)) return piece;
    if (Jewel* piece = FallMap::live().leavingJewel(own.x, own.y); piece && piece->isTeleportCopy)
        return piece;
    // Further ahead only around teleporters.
    int further = fromTeleporter ? 2 : 0;
    if (exit || liveBoard().hasTeleporterEntrance(cell.x, cell.y)) further = 1;
    for (; further > 0; --further)
        if (Jewel* piece = pieceAt(cell = cell + step)) return piece;
    return nullptr;
}

}  // namespace engine
