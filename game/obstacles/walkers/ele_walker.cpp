#include "game/obstacles/walkers/ele_walker.h"

#include <algorithm>

#include "engine/board/curtain_base.h"
#include "engine/core/event_system.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/level/game_manager.h"
#include "engine/level/jumper_line_display.h"
#include "engine/level/settle_hold.h"
#include "engine/pieces/kw_teleporter.h"
#include "game/element_rules/ele_manager.h"
#include "platform/base/log.h"
#include "platform/motion/tween.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

DESCRIBE(EleWalker) {}

namespace {

KwMapData& map() { return KwMapData::Instance(); }

// The cell that a walker is about to enter: nothing falls into it or out of it, the player can't swap its
// piece, nobody else goes there, and the board waits.
class ClaimedCell {
  public:
    ClaimedCell(Level& level, KwVector2Int cell)
        : generation_(map().generation), cell_(cell), still_(level, cell) {
        map().AddJumperLock(cell);
        map().AddJumperLockCell(cell.x, cell.y);
    }
    ClaimedCell(const ClaimedCell&) = delete;
    ~ClaimedCell() {
        still_.release();
        if (generation_ != map().generation) return;
        map().RemoveJumperLock(cell_);
        map().RemoveJumperLockCell(cell_.x, cell_.y);
    }

  private:
    SettleHold settling_;  // the last to go: what the step has moved may match
    uint32_t generation_;
    KwVector2Int cell_;
    LandingPlace still_;
};

// It falls, changes places, or is about to be cleared. The last piece to land begins the walkers' turn, and has
// arrived by then.
bool isUnderWay(const Kw_Jewel& piece) {
    const bool arrived = piece.IsLanded || piece.IsBouncing;
    return !arrived || piece.swiping || piece.inMatch || piece.IsDestroyed || piece.willBeDestroy ||
           piece.isToghtering || piece.IsPoweruping || piece.orbShooting || piece.beDyeTarget ||
           piece.IsButterflyAttack || piece.ThroughTeleporter || !piece.AllowMove();
}

// What has lost its last life, but still holds the board up, will soon leave the cell.
bool isBreaking(const Block* block) {
    return block && block->HitLives < 1 && map().eventCountSkipNoMoveCheck > 0;
}

std::vector<EleWalker*> all(itemType kind) { return EleManager::Instance().all<EleWalker>(kind); }

}  // namespace

Level& EleWalker::level() { return *GameManager::current->level; }

// --- its line ---

void EleWalker::takeLine(int number) {
    const N_LevelConfig* file = map().levConfig.get();
    const std::vector<int>* way = file ? findValue(file->jumpLineDict, number) : nullptr;
    if (way) Init(*way, number);
}

void EleWalker::SetLocation(int _column, int _row) {
    MoveEle::SetLocation(_column, _row);
    if (!line().empty()) return;
    takeLine(ownLine());
    const N_LevelConfig* file = map().levConfig.get();
    if (!line().empty() || !file) return;
    for (const auto& [number, way] : file->jumpLineDict)
        if (std::ranges::find(way, Utils::Coordinate2Int(_column, _row)) != way.end())
            return takeLine(number);
    logInfo("Can't find line!");
}

void EleWalker::SetStateData(const SavedState& state) {
    takeLine(state.getInt("lineIndex", lineIndex));  // others may cross its cell
    MoveEle::SetStateData(state);
    HitLives = 1;
}

// --- its steps ---

void EleWalker::earnStep() {
    AddMoveCount();
    if (GetTheNumberOfStepsLeft() == 0) MoveNext();
    EventSystem::Instance().PushEvent("PROCESS_MATCH");  // a board at rest begins the walkers' turn with it
}

int EleWalker::stepsLeft(const EleBase& walker) {
    return static_cast<const EleWalker&>(walker).GetTheNumberOfStepsLeft();
}

KwVector2Int EleWalker::nextCell() const { return Utils::Int2Coordinate(line()[size_t(curIndex) + 1]); }

bool EleWalker::canStep() const {
    if (complete || GetMoveCount() < 1 || curIndex + 1 >= int(line().size()) || !inView()) return false;
    const KwVector2Int to = nextCell();
    if (to.y < map().bottom || to.y > map().top || map().IsJumperLock(to) ||
        level().GetTrophyRejectFlag(to.x, to.y))
        return false;
    const Kw_Jewel* piece = level().GetJewel(to.x, to.y, false);
    const Kw_Teleporter* exit = level().GetOutTeleporter(to.x, to.y);
    return !(piece && isUnderWay(*piece)) && !(exit && exit->isPassed()) &&
           !isBreaking(level().GetBlockAtLocation(to.x, to.y));
}

bool EleWalker::MoveNext() {
    if (busing() || !canStep()) return false;
    walk_ = start(walk());
    return true;
}

Sequence EleWalker::walk() {
    constexpr float unhurried = 1.5f;  // steps; more of them take hardly longer
    while (canStep()) {
        setPace(std::clamp(unhurried / float(GetMoveCount()), 0.4f, pace()));
        co_await start(step(nextCell()));
        PlayEndAni();
        co_await nextFrame();
    }
    setPace(1);
    rest();
}

Sequence EleWalker::step(KwVector2Int to) {
    constexpr double mostBreakIn = 0.12;  // seconds
    const ClaimedCell claimed(level(), to);
    SubMoveCount();
    playSound(stepSound());
    EventSystem::Instance().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
    const Vec2 own = placeOf(GetCurPos()), next = placeOf(to);
    co_await start(Jump(Vec3(own), Vec3(next)));

    if (auto* end = dynamic_cast<EleLineEnd*>(level().GetMiddleBlockAtLocation(to.x, to.y));
        end && end->itemType == goal()) {
        co_await start(arrive(end));
        co_return;
    }
    if (isBlocked(to)) {
        const bool covered = level().IsBeCover(to.x, to.y);  // it waits, even when that folds up
        const bool overPiece = level().GetBlockAtLocation(to.x, to.y) && level().GetJewel(to.x, to.y, false);
        co_await moveTo(object(), (own + next) * 0.5f, stepTime() / 2).ease(jumpMoveEase);
        strike(to);
        const double latest = gameClock().now() + mostBreakIn;
        co_await until([&] {
            const Block* block = level().GetBlockAtLocation(to.x, to.y);
            return !block || block->HitLives > 0 || !isBlocked(to) || gameClock().now() > latest;
        });
        if (covered || overPiece || isBlocked(to)) {
            co_await moveTo(object(), own, stepTime() / 2).ease(jumpMoveEase);
            co_return;
        }
    }
    ++curIndex;
    co_await start(enter(to));
}

Sequence EleWalker::moveInto(KwVector2Int cell, bool leavesPowerUp) {
    GameManager& controller = *GameManager::current;
    const KwVector2Int own = GetCurPos();
    const SequenceHandle move =
        controller.start(controller.SwipBlockAndPosMove(this, cell, stepTime(), jumpMoveEase));
    if (leavesPowerUp)
        controller.CreatePowerUpJewel(own.x, own.y);
    else
        controller.SpawnAJewel(own.x, own.y);
    co_await move;
}

Sequence EleWalker::arrive(Ref<EleLineEnd> end) {
    co_await moveTo(object(), placeOf(end->GetCurPos()), stepTime()).ease(jumpMoveEase);
    complete = true;
    HitLives = 0;
    end->Complete(*this);
    level().SetBlockLocation(nullptr, column, row);
    GameManager::current->SpawnAJewel(column, row);
    GameManager::current->jumpLines().Clear(lineIndex);
}

// --- what is in its way ---

bool EleWalker::isBlocked(KwVector2Int cell) const {
    return level().IsBeCover(cell.x, cell.y) ||
           (level().GetBlockAtLocation(cell.x, cell.y) && !level().IsExistDelaySetBlock(cell.x, cell.y));
}

void EleWalker::strike(KwVector2Int cell) {
    if (level().IsBeCover(cell.x, cell.y)) return CurtainBase::HitAt(cell.x, cell.y);
    Block* block = level().GetBlockAtLocation(cell.x, cell.y);
    if (!block) return;
    if (EleCoverBase* cover = map().GetEleCoverBaseAtLocation(cell.x, cell.y)) return cover->OnHit(true);
    if (auto* other = dynamic_cast<EleWalker*>(block)) return other->bump();
    BlockHit hit;
    hit.powerup = int(GameEnum::powerUpType::LINE);
    hit.DirectDestruction = hit.effectHit = true;
    hit.column = cell.x, hit.row = cell.y;
    block->OnHit(hit);
}

// --- their turn ---

bool EleWalker::anyCanStep(GameEnum::itemType kind) {
    return std::ranges::any_of(all(kind), &EleWalker::canStep);
}

// Whoever finds another one in its way tries again as long as others walk; then it keeps its steps.
Sequence EleWalker::walkAll(GameEnum::itemType kind) {
    const auto walks = [](EleWalker* walker) { return walker->MoveNext() || walker->busing(); };
    while (std::ranges::count_if(all(kind), walks) > 0) co_await nextFrame();
}

}  // namespace game
