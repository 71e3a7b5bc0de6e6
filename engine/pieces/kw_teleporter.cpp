/*
 * Takes pieces from a teleporter's entrance to its exit. setTarget pairs the ends and works out
 * once whether they lie in a straight line, so Column, Row and dir must be set before it. On each
 * update an exit for which works() holds looks at the piece in its entrance. A straight pair lets
 * it fall on across the gap and keeps track of it in FallJewels; other pairs set it down before
 * the exit and leave a copy behind at the entrance.
 */
#include "engine/pieces/kw_teleporter.h"

#include "engine/board/ask_board.h"
#include "engine/core/event_system.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/fall_step.h"
#include "engine/pieces/kw_drop_move.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/move_des_data.h"
#include "platform/scene/world.h"

namespace engine {

using GameEnum::eleDir;
using GameEnum::GameModes;

DESCRIBE(Kw_Teleporter) {
    c.field("IsDown", &Kw_Teleporter::IsDown);
    c.field("teleport_Effect", &Kw_Teleporter::teleport_Effect);
    c.field("Idle_Effect", &Kw_Teleporter::Idle_Effect);
    c.field("Idle_Mask", &Kw_Teleporter::Idle_Mask);
}

namespace {

// Bounds FreeFallPos, and with it the number of pieces that can cross one gap at a time.
constexpr size_t mostFreeFallCells = 10;

const KwMapDataDelegate& game() { return KwMapDataDelegate::Instance(); }

bool isStill(int column, int row) {
    const GravityInfo* link = KwMapData::Instance().GetGravityInfo(column, row);
    return link && link->still;
}

// How far `to` lies from `from` in the direction of the gravity.
float ahead(eleDir dir, Vec2 from, Vec2 to) {
    const KwVector2Int step = ChainItemInfo::GetNextOffset(dir);
    return (to.x - from.x) * float(step.x) + (to.y - from.y) * float(step.y);
}
Vec2 center(int column, int row) { return {float(column), float(row)}; }

bool isFree(const Kw_Jewel& jewel) {
    return jewel.CanDrop() && !jewel.swiping && !jewel.IsButterflyAttack && !jewel.IsEjecting;
}

}  // namespace

void Kw_Teleporter::setTarget(Kw_Teleporter* entrance) {
    target_ = entrance;
    // IsTeleporterDirStraight reads target_, so target_ is set first and a null entrance is ruled
    // out before the call.
    isDirStraight_ = entrance && IsTeleporterDirStraight();
    if (!isDirStraight_) return;
    CheckFreeFallPos();
    Hide();
    entrance->Hide();
}

void Kw_Teleporter::Hide() {
    if (auto* picture = object().get<SpriteRenderer>()) picture->visible = false;
    for (const Ref<Object>& part : {Idle_Effect, Idle_Mask})
        if (Object* shown = part.get()) shown->setActive(false);
}

bool Kw_Teleporter::IsTeleporterDirStraight() const {
    const KwVector2Int step = ChainItemInfo::GetNextOffset(dir);
    // An entrance at (2, 1), an exit at (2, 4) and a step of (0, 1) give a way of (0, 3) and a
    // length of 3, so (2, 2) and (2, 3) must be holes. With the exit at (3, 4) the length is 3 as
    // well, but (1, 3) is not (0, 3). Neighbours have no cells between them and count as straight.
    const KwVector2Int way{Column - target_->Column, Row - target_->Row};
    const int length = way.x * step.x + way.y * step.y;
    if (length <= 0 || way != KwVector2Int{step.x * length, step.y * length}) return false;
    for (int i = 1; i < length; ++i)
        if (KwMapData::Instance().GetCellType(target_->Column + i * step.x, target_->Row + i * step.y) !=
            int(GameEnum::cellType::NONE))
            return false;
    return true;
}

void Kw_Teleporter::CheckFreeFallPos() {
    const KwMapData& map = KwMapData::Instance();
    FreeFallPos.clear();
    // Follows the direction of the exit's own cell all the way, whatever the gravity of the cells
    // it passes.
    for (KwVector2Int cell{Column, Row};
         map.onBoard(cell.x, cell.y) && FreeFallPos.size() < mostFreeFallCells;
         cell = cell + ChainItemInfo::GetNextOffset(dir)) {
        if (map.GetCellType(cell.x, cell.y) == int(GameEnum::cellType::NONE)) break;
        FreeFallPos.push_back(cell);
    }
}

Kw_Jewel* Kw_Teleporter::GetJewel() const {
    return IsDown ? askPieces(&PoolManager::GetJewelAtCoordination, Column, Row, true) : nullptr;
}

bool Kw_Teleporter::IsTargetHaveVisibleJewel() const {
    const Kw_Teleporter* from = IsDown ? nullptr : target();
    const Kw_Jewel* jewel = from ? from->GetJewel() : nullptr;
    return jewel && jewel->CanDrop();
}

bool Kw_Teleporter::CanTeleport() const {
    const GameModes mode = KwMapData::Instance().gameMode();
    return (mode == GameModes::Play || mode == GameModes::Hint || mode == GameModes::LevelCleared) &&
           !isStill(Column, Row) && IsTargetHaveVisibleJewel() &&
           askLevel(&Level::IsCellEmpty, Column, Row) && !askLevel(&Level::IsBeCover, Column, Row) &&
           KwMapData::Instance().eventCountSkipJewelUpdate == 0;
}

// onUpdate relies on this for a target_ it can dereference. Ends with IsDown set fail the first
// test, so the exit alone acts.
bool Kw_Teleporter::works() const {
    const KwMapData& map = KwMapData::Instance();
    return !IsDown && target_ && map.allowMove && map.eventCountSkipJewelUpdate == 0 &&
           !map.IsEffectBombTime && !map.shakeOrbWaitTimeBoo && map.gameMode() != GameModes::Init &&
           map.gameMode() != GameModes::Paused && map.gameMode() != GameModes::MissionFailed &&
           !game().IsGameManagerNull() && !isStill(Column, Row) &&
           !MoveDesData::Instance().GetLockMap(Column, Row);
}

void Kw_Teleporter::onUpdate() {
    if (!works()) return;
    const Kw_Teleporter& from = *target_;
    Kw_Jewel* const jewel = from.GetJewel();
    if (!jewel || jewel->IsDestroyed || jewel->inMatch || !isFree(*jewel)) return;
    // It falls into the entrance first.
    if (ahead(dir, center(from.Column, from.Row), jewel->object().position().xy()) < 0) return;

    if (isDirStraight_) {
        const int room = FreeFallPosNum();
        // Pieces that are gone, destroyed or no longer bound to this exit must leave the list
        // first, or they would use up room. With room for 3 and 2 on their way, one more may
        // start; with 3 it waits.
        std::erase_if(FallJewels, [this](const auto& jewel) { return !isFalling(jewel); });
        if (int(FallJewels.size()) < room) FreeFallJewelThroughEntrance(*jewel);
    } else if (askLevel(&Level::IsCellEmpty, Column, Row) && !askLevel(&Level::IsBeCover, Column, Row)) {
        // Held still while the move is announced; TeleportJewel lets it go again once it has its
        // new place.
        jewel->SetAllowMove(false, true);
        EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
        jewel->IsLanded = false;
        TeleportJewel(*jewel);
    }
}

// Counts the empty cells from the exit on to the first obstacle. Empty, a moving piece, empty, a
// resting piece, empty gives 2: the moving piece adds nothing but doesn't end the count, the
// resting one does.
int Kw_Teleporter::FreeFallPosNum() const {
    using GameEnum::powerUpType;
    const auto makesWay = [](const Kw_Jewel* jewel) {
        if (!jewel || !isFree(*jewel) || jewel->beingAttackByWindmill()) return false;
        if (!jewel->IsDestroyed) return jewel->moving;
        // A destroyed piece gives up its cell, except for kinds that still act from it; a windmill
        // is one of them just while its cell is flagged in MoveDesData.
        const powerUpType kind = jewel->powerUpType();
        const bool stillFires = kind == powerUpType::LINE || kind == powerUpType::BOMB ||
                                kind == powerUpType::MISSILE ||
                                (kind == powerUpType::WIND_MILL &&
                                 MoveDesData::Instance().GetJewelFlag(jewel->column, jewel->row));
        return !stillFires;
    };
    int room = 0;
    for (KwVector2Int cell : FreeFallPos) {
        if (askLevel(&Level::IsBeCover, cell.x, cell.y) || askLevel(&Level::IsCellLocked, cell.x, cell.y))
            break;
        if (askLevel(&Level::IsCellEmpty, cell.x, cell.y))
            ++room;
        else if (!makesWay(askPieces(&PoolManager::GetJewelAtCoordination, cell.x, cell.y, true)))
            break;
    }
    return room;
}

bool Kw_Teleporter::isFalling(const LifeRef<Kw_Jewel>& jewel) const {
    return jewel && !jewel->IsDestroyed && jewel->ThroughTeleporter.get() == this;
}

bool Kw_Teleporter::isPassed() const {
    return std::ranges::any_of(FallJewels, [this](const auto& jewel) { return isFalling(jewel); });
}

void Kw_Teleporter::FreeFallJewelThroughEntrance(Kw_Jewel& jewel) {
    const KwVector2Int from{target_->Column, target_->Row};
    // This is a hole, or the exit itself if the two are neighbours; then there is no gap to keep
    // track of. The position on screen is left alone, so the piece falls on from where it is.
    const KwVector2Int next = from + ChainItemInfo::GetNextOffset(dir);
    jewel.SetAllowMove(true, true);
    jewel.IsLanded = false;
    jewel.moving = true;
    jewel.movingAtCell = false;
    jewel.moveDir = ChainItemInfo::GetMoveDir(from.x, from.y, next.x, next.y);
    if (next != KwVector2Int{Column, Row}) {
        // While it crosses the gap, the board finds it in the exit, which still counts as empty; but not in
        // the place of one that has yet to leave the exit, or there would seem to be room for another.
        if (!askPieces(&PoolManager::GetJewelAtCoordination, Column, Row, true))
            EventSystem::Instance().PushSynchronizationEvent("EVENT_UPDATE_JEWEL_ARRAY", &jewel, jewel.column,
                                                             jewel.row, Column, Row);
        jewel.ThroughTeleporter = this;
        FallJewels.push_back(&jewel);
    }
    // Last, since the event above has to name the cell that the piece leaves.
    jewel.SetCoordinate(next.x, next.y);
}

void Kw_Teleporter::TeleportJewel(Kw_Jewel& jewel) {
    // Comes first, as the copy takes its place from the piece's old column and row.
    CreateDropJewel(jewel);
    jewel.StopBounce();
    jewel.HideTipes();
    jewel.IsButterflyAttack = false;

    // The piece is placed one cell before the exit but already belongs to the exit's cell, and
    // falls into it from there: an exit at (5, 2) with an offset of (0, -1) puts it at (5, 1).
    const KwVector2Int above = KwVector2Int{Column, Row} + ChainItemInfo::GetPreOffet(dir);
    jewel.object().setPosition({float(above.x), float(above.y)});
    jewel.SetCoordinate(Column, Row);
    jewel.SetAllowMove(true, true);
    jewel.IsLanded = false;
    jewel.moving = true;
    jewel.GenerateByTeleporter = true;
    jewel.moveDir = ChainItemInfo::GetMoveDir(above.x, above.y, Column, Row);
    jewel.OnTeleport(jewel.moveDir, {float(Column), float(Row)});
    for (Kw_Teleporter* end : {this, target()})
        if (ClipPlayer* effect = end->teleport_Effect.get()) effect->play("Teleporter_Hit");
}

void Kw_Teleporter::CreateDropJewel(Kw_Jewel& jewel) {
    // Set on the piece itself just while it is cloned, so that the copy is marked from the start.
    jewel.isFakeJewel = true;
    Object* const made = clone(&jewel.object());
    jewel.isFakeJewel = false;
    Kw_Jewel* const copy = made->get<Kw_Jewel>();
    made->setPosition({float(jewel.column), float(jewel.row)});
    copy->ResetRenderList();
    copy->SetSpriteMaskInteraction(MaskInteraction::outside);
    copy->setEnabled(false);
    made->add<Kw_DropMove>().Create(jewel, *copy);
}

}  // namespace engine
