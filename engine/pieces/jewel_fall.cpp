// The fall of pieces: each finds its next cell, claims it at once, travels there smoothly behind the piece
// ahead, and lands when it can go no further.
#include "engine/board/ask_board.h"
#include "engine/board/level.h"
#include "engine/core/engine_config.h"
#include "engine/pieces/fall_step.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/kw_drop_move.h"
#include "engine/pieces/kw_teleporter.h"
#include "engine/pieces/move_des_data.h"
#include "platform/base/clock.h"

namespace engine {

namespace {

bool isGone(const LifeRef<Kw_Jewel>& jewel) { return !jewel || jewel.get()->IsDestroyed; }

}  // namespace

void Kw_Jewel::onUpdate() {
    const KwMapData& map = KwMapData::Instance();
    if (IsLanded && map.IsMapLanded()) return twinkle();
    if (IsDestroyed || swiping || inMatch || IsEjecting || !allowMove_ || !map.allowMove ||
        map.isDyeShooting || game().IsGameManagerNull())
        return;
    if (!inView() && IsLanded) return;  // a fall that began in view still ends, or the board never rests
    if (!moving || movingAtCell) {
        if (IsFruit && leaveBoardAsFruit()) return;
        if (ThroughTeleporter && exitIsHeld()) return;
        chooseNextMove();
    }
    if (moving) travel();
}

KwVector2Int Kw_Jewel::GetNextFallPositionGravity() const {
    return MoveDesData::Instance().GetNextFallPositionGravity(column, row);
}

// The piece ahead was on its way out of the exit when this one set off, and may have been stopped there
// since.
bool Kw_Jewel::exitIsHeld() const {
    const KwVector2Int exit{ThroughTeleporter->Column, ThroughTeleporter->Row};
    return GetCurPos() + stepOf(moveDir) == exit &&
           askPieces(&PoolManager::GetJewelAtLocation, exit.x, exit.y);
}

void Kw_Jewel::chooseNextMove() {
    const bool targeted = beingAttackByWindmill_ || IsButterflyAttack;
    const KwVector2Int next = GetNextFallPositionGravity();
    if (next != GetCurPos() && !targeted && KwMapData::Instance().eventCountSkipJewelUpdate == 0) {
        moveDir = ChainItemInfo::GetMoveDir(column, row, next.x, next.y);
        startMove(next);
        push("EVENT_GAMEMANAGER_ONJEWELMOVE");
        if (StateMachine* machine = animator.get(); machine && IsFruit && !IsLadybird)
            machine->play("Fruit_drop");
        OnDroping();
    } else if (const Kw_Teleporter* exit = ThroughTeleporter.get(); exit && !beingAttackByWindmill_) {
        // Across the gap between the ends, where the board has no cells.
        const KwVector2Int beyond = GetCurPos() + stepOf(moveDir);
        startMove(beyond);
        if (beyond == KwVector2Int{exit->Column, exit->Row}) ThroughTeleporter = nullptr;
    } else if (!IsLanded && !targeted) {
        land();
    }
}

// The piece owns the next cell while it is still on its way there.
void Kw_Jewel::startMove(KwVector2Int next) {
    leavingCell_ = GetCurPos();
    movingAtCell = false;
    SetCoordinate(next.x, next.y);
    if (isGone(forwardJewel)) forwardJewel = findPieceAhead();
    IsLanded = false;
    moving = true;
}

void Kw_Jewel::land() {
    forwardJewel = nullptr;
    IsBouncing = true;
    moving = movingAtCell = false;
    OnLanded();
    playLandingClip();
    OnBounce();
    ResetMove();
    velocity = 0;
    push("EVENT_ON_JEWEL_LAND");
    object().setPosition(cellPosition());
    IsBouncing = false;
    IsLanded = true;
    if (StateMachine* machine = animator.get(); machine && IsFruit && !IsLadybird)
        machine->play("Fruit_arrive");
    OnDropingEnd();
    queue("EVENT_GAMEMANAGER_JEWEL_LAND_MATCH", this);
}

void Kw_Jewel::playLandingClip() {
    ClipPlayer* player = JewelTipsAni.get();
    if (!player || EleMoveParams().drop_continuity || iceShellLevel_ > 0) return;
    for (std::string_view longer :
         {"Appear", "EffectAction_LINE_appear", "EffectAction_BOMB_appear", "EffectAction_MISSILE_appear",
          "EffectAction_WINDMILL_appear", "JewelShake_A"})
        if (player->playing(longer)) return;
    const std::string_view clip = velocity > EleMoveParams().drop_speed_max ? "Down" : "Down_far";
    if (player->has(clip)) player->play(clip);
}

void Kw_Jewel::OnLanded() { push("EVENT_AUDIO_JEWEL_LAND", column, row); }

void Kw_Jewel::StopBounce() {
    IsBouncing = false;
    IsLanded = true;
    velocity = 0;
    object().setPosition(cellPosition());
}

void Kw_Jewel::ResetMove() {
    const JewelMoveConfig& config = EleMoveParams();
    velocity = velocity_initial = config.drop_speed.y;
    gravity = config.drop_gravity;
}

void Kw_Jewel::travel() {
    if (GenerateByGamemanager || GenerateByTeleporter) {
        if (isGone(forwardJewel)) forwardJewel = findPieceAhead();
        GenerateByGamemanager = GenerateByTeleporter = false;
    }

    PieceAhead ahead;
    const bool follows = followsPieceAhead();
    if (follows) {
        const Kw_Jewel& piece = *forwardJewel.get();
        ahead = {piece.object().position().xy(), piece.velocity, piece.isFakeJewel,
                 !piece.beingAttackByWindmill_};
    } else if (const Kw_Jewel* piece = forwardJewel.get();
               piece && !KwMapData::Instance().HaveTeleportesEntrance(piece->column, piece->row)) {
        forwardJewel = nullptr;
    }

    const Kw_Jewel* inWay = findPieceInWay();
    const Vec2 leaving = inWay ? inWay->object().position().xy() : Vec2();
    const JewelMoveConfig& config = EleMoveParams();
    const FallStep step =
        fallStep({object().position().xy(), velocity, GetCurPos(), moveDir, velocity_initial, gravity},
                 {config.drop_speed_max, config.drop_distance_min, config.drop_distance_max},
                 follows ? &ahead : nullptr, inWay ? &leaving : nullptr, frameTime);
    velocity = step.velocity;
    movingAtCell = step.arrived;
    leaveCell(step.waits, step.arrived);
    object().setPosition(step.arrived ? placeAfterArrival(step.position) : Vec3(step.position));
}

// One that waits on its way out of the cell.
const Kw_Jewel* Kw_Jewel::findPieceInWay() {
    MoveDesData& map = MoveDesData::Instance();
    const Kw_Jewel* piece = map.GetJewelMoveCover(column, row);
    if (!piece) return nullptr;
    const Vec2 off = piece->object().position().xy() - cellPosition().xy();
    if (piece != this && !piece->IsDestroyed && std::abs(off.x) <= 1 && std::abs(off.y) <= 1) return piece;
    map.SetJewelMoveCover(column, row, nullptr);
    return nullptr;
}

// The cell that it comes from stays covered while it waits.
void Kw_Jewel::leaveCell(bool waits, bool arrived) {
    MoveDesData::Instance().SetJewelMoveCover(leavingCell_.x, leavingCell_.y, waits ? this : nullptr);
    if (waits) return;
    leavingCell_ = {-1, -1};
    if (Kw_DropMove* copy = TeleporterFakeJewel.get()) {
        copy->AdvanceToNextCell();
        copy->UpdateVelocity(velocity);
        if (arrived) TeleporterFakeJewel = nullptr;
    }
}

// On a straight way what it moved too far carries over into the next cell.
Vec3 Kw_Jewel::placeAfterArrival(Vec3 moved) {
    const KwVector2Int next = GetNextFallPositionGravity();
    const bool ends = next == GetCurPos() && !ThroughTeleporter;
    if (ends || beingAttackByWindmill_ || IsButterflyAttack) moving = false;
    const GameEnum::moveDir turn =
        ThroughTeleporter ? moveDir : ChainItemInfo::GetMoveDir(column, row, next.x, next.y);
    const bool straight = turn == moveDir && (!isDiagonal(turn) || forwardJewel);
    return moving && straight ? moved : cellPosition();
}

bool Kw_Jewel::followsPieceAhead() const {
    const Kw_Jewel* piece = forwardJewel.get();
    if (!piece || piece->IsDestroyed || piece->swiping || piece->moveDir != moveDir) return false;
    if (!piece->moving && !(piece->ThroughTeleporter && piece->beingAttackByWindmill_)) return false;
    if (piece->isFakeJewel) return true;
    const KwVector2Int step = stepOf(moveDir);
    const int x = (piece->column - column) * step.x, y = (piece->row - row) * step.y;
    return (step.x ? x == 1 || x == 2 : piece->column == column) &&
           (step.y ? y == 1 || y == 2 : piece->row == row);
}

Kw_Jewel* Kw_Jewel::findPieceAhead() const {
    const auto pieceAt = [](KwVector2Int cell) {
        return askPieces(&PoolManager::GetJewelAtCoordination, cell.x, cell.y, true);
    };
    const KwVector2Int step = stepOf(moveDir);
    KwVector2Int cell = GetCurPos() + step;
    if (Kw_Jewel* piece = pieceAt(cell)) return piece;
    if (Kw_Jewel* piece = MoveDesData::Instance().GetJewelMoveCover(column, row); piece && piece->isFakeJewel)
        return piece;
    // Further ahead only around teleporters.
    int further = GenerateByTeleporter ? 2 : 0;
    if (ThroughTeleporter || KwMapData::Instance().HaveTeleportesEntrance(cell.x, cell.y)) further = 1;
    for (; further > 0; --further)
        if (Kw_Jewel* piece = pieceAt(cell = cell + step)) return piece;
    return nullptr;
}

bool Kw_Jewel::IsJewelLanded() const {
    return !IsDestroyed && allowMove_ && JewelLockIds.empty() && !moving && !swiping &&
           (IsLanded || IsBouncing) && GetNextFallPositionGravity() == GetCurPos();
}

bool Kw_Jewel::IsCellLock() const { return askLevel(&Level::IsCellLocked, column, row); }

bool Kw_Jewel::CanDrop() const {
    const Level* level = game().GetLevelHander();
    return level && level->IsCellCanDrop(column, row);
}

}  // namespace engine
