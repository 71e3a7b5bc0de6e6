// A fuse that lies over the board as a path of cells, with a bomb at its beginning. Each cell has lives of
// its own. The one that loses its last goes off, and after it all that lie behind it on the path, one by one;
// the cells before it stay. So a hit bomb takes the whole path with it, and only that counts for the target.
#include <algorithm>

#include "engine/board/ask_board.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "engine/level/board_outline.h"
#include "engine/level/settle_hold.h"
#include "game/config/item_records.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/ele_crate.h"
#include "game/obstacles/large/ele_large.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

class EleChainBomb : public EleCrate {
    COMPONENT(EleChainBomb, EleCrate)
  public:
    int Group = -1, Index = -1;  // its path, and its place there from the bomb on

    void onStart() override { SetGround(); }
    void OnHit(const BlockHit& hit) override;

    Ref<SpriteRenderer> ground;
    Ref<Object> Head;  // the bomb

  protected:
    HitRule hitRule() const override {
        return {.ropesProtect = false,
                .blowCountsOnce = true,
                .beside = HitRule::Beside::always,
                .pauseAfter = HitRule::all,
                .pauseFor = HitRule::all};
    }
    void Init(const ItemConfBase* dynamic) override;
    void playHitSound() const override;

  private:
    static Sequence burnOn(Ref<EleChainBomb> first);
    bool isTiedTo(int otherColumn, int otherRow) const;
    void SetGround();
    void ChainBombDestroy();
};

DESCRIBE(EleChainBomb) { c.field("ground", &EleChainBomb::ground).field("Head", &EleChainBomb::Head); }

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

std::vector<EleChainBomb*> pathOf(int group) {
    auto cells = EleManager::Instance().all<EleChainBomb>(GameEnum::itemType::CHAIN_BOMB);
    std::erase_if(cells, [group](const EleChainBomb* cell) { return cell->Group != group; });
    std::ranges::sort(cells, {}, &EleChainBomb::Index);
    return cells;
}

// Whoever wants the target needs the bomb.
const MissileKind missiles({GameEnum::itemType::CHAIN_BOMB}, [](const EleBase& element) {
    const auto& cell = static_cast<const EleChainBomb&>(element);
    return cell.Index == 0 ? cell.HitLives : 0;
});
const RemainingWork work({GameEnum::itemType::CHAIN_BOMB}, livesOf);

}  // namespace

void EleChainBomb::Init(const ItemConfBase* dynamic) {
    const auto* place = dynamic_cast<const EleChainBombDynamicInfo*>(dynamic);
    Group = place ? place->group : -1;
    Index = place ? place->index : -1;
    if (Head) Head->setActive(Index == 0);
}

void EleChainBomb::OnHit(const BlockHit& hit) {
    if (!TakesHit(hit)) return;
    if (HitLives > 1 && hit.mortalStrikeIndex == -1) return LoseLife();
    HitLives = 0;
    playHitSound();
    LevelEventProcess::current->start(burnOn(this));
}

// Goes on while the cells that it has reached are going.
Sequence EleChainBomb::burnOn(Ref<EleChainBomb> first) {
    constexpr float interval = 0.1f;
    const SettleHold still;
    co_await seconds(interval);
    if (!first) co_return;

    // Without lives they take no more hits, and no other fire reaches them.
    std::vector<Ref<EleChainBomb>> behind;
    const std::vector<EleChainBomb*> path = pathOf(first->Group);
    for (EleChainBomb* cell : path)
        if (cell->Index > first->Index) cell->HitLives = 0, behind.emplace_back(cell);
    first->ChainBombDestroy();
    for (EleChainBomb* cell : path)
        if (cell->HitLives > 0) cell->SetGround();
    for (const Ref<EleChainBomb>& cell : behind) {
        co_await seconds(interval);
        if (!cell) continue;
        cell->playHitSound();
        cell->ChainBombDestroy();
    }
}

void EleChainBomb::ChainBombDestroy() {
    leaveCells();
    bus().PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
    if (Index == 0)
        bus().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_DIRECT_DX", GameEnum::TargetType::ChainBomb, 1);
    bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
    CreateHitEff(1);
    constexpr float fadesFor = 0.2f;
    playClip(object(), "Break");
    destroy(&object(), fadesFor);
}

bool EleChainBomb::isTiedTo(int otherColumn, int otherRow) const {
    const auto* other =
        dynamic_cast<const EleChainBomb*>(askLevel(&Level::GetMiddleBlockAtLocation, otherColumn, otherRow));
    return other && other->Group == Group && std::abs(other->Index - Index) == 1;
}

// The fuse runs to the cells before and behind it.
void EleChainBomb::SetGround() {
    if (!ground) return;
    CellSet tied;
    tied.set(column, row, true);
    for (const auto& [x, y] : {KwVector2Int{1, 0}, {0, 1}, {-1, 0}, {0, -1}})
        if (isTiedTo(column + x, row + y)) tied.set(column + x, row + y, true);
    const AreaCell look = areaCell(tied, GetCurPos());
    static constexpr std::string_view pictures[] = {"", "fuseAlone", "fuseCorner", "fuseEnd", "fuseStraight"};
    ground->picture = Picture(pictures[size_t(look.picture)]);
    ground->object().setLocalRotation(look.rotation);
}

void EleChainBomb::playHitSound() const {
    if (HitLives > 0)
        playSound(Index == 0 ? "ChainBombBaseHitSound" : "SoilHitSound", SoundWay::solo);
    else
        playSound(Index == 0 ? "ChainBombBaseDieSound" : "SoilDieSound", SoundWay::repeat);
}

}  // namespace game
