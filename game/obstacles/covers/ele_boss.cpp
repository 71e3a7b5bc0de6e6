// The boss of a level: a troll that stands over three by three cells and holds all that is below it. Pieces
// of the colours that it wears on its belly fly at it, wherever they are cleared, and power-ups that reach it
// hurt more. After each move of the player it walks to another place. Beaten, it counts for its target.
#include <cmath>

#include "engine/board/busy_count.h"
#include "engine/board/kw_map_data.h"
#include "engine/board/laid_ele.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/level_event_process.h"
#include "game/element_rules/opening_colors.h"
#include "game/element_rules/turn_step.h"
#include "game/hud/boss_life_bar_ctrl.h"
#include "game/hud/fly_go_manager.h"
#include "game/obstacles/fly_target.h"
#include "platform/base/clock.h"
#include "platform/base/random.h"
#include "platform/motion/state_machine.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::jewelColor;
using GameEnum::powerUpType;

// Life goes down in two ways: a jewel's picture that arrives takes its damage at once, while
// power-up hits are gathered by takePowerUps() and cost only the largest of them. A walk keeps two
// places apart: goal_ is claimed at the start, so that other bosses choose elsewhere, and cell_
// follows the picture and decides which cells are covered.
class EleBoss : public LaidEle {
    COMPONENT(EleBoss, LaidEle)
  public:
    int maxLife = 40;
    bool red = false, green = false, blue = false, pink = false, yellow = false, orange = false;
    float moveSpeed = 1;      // a walk lasts a second divided by this
    float beDamageCD = 0.2f;  // seconds in which power-ups hurt it once

    void Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) override;
    // Before Init the life is 0, so a boss counts as gone until then. It also counts as gone
    // during the second in which it dies, though its object is still there.
    bool IsGone() const override { return curLife_ < 1; }
    KwVector2Int GetCurPos() const override { return cell_; }
    SavedState GetStateData() const override { return {{"curLife", curLife_}}; }
    void SetStateData(const SavedState& state) override;

    int curLife() const { return curLife_; }
    // With cell_ at {4, 5} this is true for columns 3 to 5 and rows 4 to 6.
    bool IsCoverPos(KwVector2Int cell) const { return overlaps(cell - cell_, 1); }
    bool CanBeAttack(jewelColor color) const;
    void OnHit(jewelColor color);
    void OnHit(powerUpType powerUp);

    KwVector2Int GetDestination() const;
    Sequence Move(KwVector2Int destination);

  private:
    // Both axes must be within reach, so this tests a square and not a circle. With a reach of 2
    // it tells whether two areas of three by three share a cell: middles two columns apart still
    // do, three apart don't.
    static bool overlaps(KwVector2Int distance, int reach) {
        return std::abs(distance.x) <= reach && std::abs(distance.y) <= reach;
    }
    void UpdatePos(KwVector2Int cell);
    void showLife();
    void BeDamage(int damage);
    Sequence takePowerUps();
    Sequence Die();

    int curLife_ = 0;
    KwVector2Int cell_{-1, -1}, goal_{-1, -1};  // of its middle; it stands there when both are the same
    // The largest hit that waits for the end of the running interval, or 0 when none does.
    int maxDamageInLastInterval_ = 0;
    SequenceHandle interval_;
    Ref<StateMachine> ani_;                   // with "look", "walk", "Injured" and "die"
    std::vector<Ref<SpriteRenderer>> signs_;  // for the colours that hurt it
    Ref<Object> trophy_;                      // flies to the target
};

DESCRIBE(EleBoss) {
    using C = EleBoss;
    c.field("maxLife", &C::maxLife).field("moveSpeed", &C::moveSpeed).field("beDamageCD", &C::beDamageCD);
    c.field("red", &C::red).field("green", &C::green).field("blue", &C::blue);
    c.field("pink", &C::pink).field("yellow", &C::yellow).field("orange", &C::orange);
    c.field("ani", &C::ani_).field("signs", &C::signs_).field("trophy", &C::trophy_);
}

namespace {

constexpr int jewelColors = 6;
// Indexed by the number of the jewelColor, as is the list in CanBeAttack, so both must keep the
// same order.
constexpr std::string_view damageSettings[jewelColors] = {
    "DamageToBossRedJewel",  "DamageToBossGreenJewel",  "DamageToBossBlueJewel",
    "DamageToBossPinkJewel", "DamageToBossYellowJewel", "DamageToBossOrangeJewel"};

EventSystem& bus() { return EventSystem::Instance(); }
int setting(std::string_view name) { return int(Engine::Instance().engineConfig.Get(name)); }
std::vector<EleBoss*> bosses() { return EleManager::Instance().all<EleBoss>(itemType::BOSS); }

// The first one on the screen that the piece hurts; a picture of the piece follows it.
bool attack(FlyGoManager& manager, Kw_Jewel& jewel) {
    const jewelColor color = GameEnumFunc::colorStrToEnum(jewel.color);
    for (EleBoss* boss : bosses()) {
        if (!boss->CanBeAttack(color) || !KwMapData::Instance().isShown(boss->GetCurPos().y)) continue;
        // The boss may be destroyed while the picture is on its way, so the callback keeps a Ref
        // and tests it before the hit.
        manager.FollowGo(TripleAssetManager::GetJewelSprite(color, powerUpType::NONE),
                         jewel.object().position(), *boss, [goal = Ref<EleBoss>(boss), color] {
                             if (goal) goal->OnHit(color);
                         });
        return true;
    }
    return false;
}

std::optional<BossLifeBarCtrl::Life> lifeOfFirst() {
    const std::vector<EleBoss*> all = bosses();
    if (all.empty()) return {};
    return BossLifeBarCtrl::Life{all.front()->curLife(), all.front()->maxLife};
}

// Exists for its initializer, which sets both hooks when the program's static objects are made;
// the comma expression then yields true.
const bool connected = (FlyGoManager::boss = attack, BossLifeBarCtrl::ofLevel = lifeOfFirst, true);

const ElementEvents events = {
    {"EVENT_BOSS_HIT",
     [](LevelEventProcess&, const Payload& p) {
         // The payload holds the power-up's type, then column and row. A blast that reports
         // several cells below one boss calls OnHit several times; the interval there makes one
         // hit of them.
         for (EleBoss* boss : bosses())
             if (boss->IsCoverPos({p[1].asInt(), p[2].asInt()})) boss->OnHit(powerUpType(p[0].asInt()));
     }},
};

const OpeningColors colors(itemType::BOSS, [](const EleBase& element) {
    OpeningColors::Colors hurting;
    for (int color = 0; color < jewelColors; ++color)
        if (static_cast<const EleBoss&>(element).CanBeAttack(jewelColor(color)))
            hurting.push_back(jewelColor(color));
    return hurting;
});

// All at once, while nothing else moves: pieces of a match would be covered on their way.
Sequence walkAll(Component&) {
    const SettleHold still;  // what they free may match
    // The condition of the turn step reads this flag. Left set, it would still hold after the walk
    // and the bosses could walk again without a new move.
    GameManager::current->someJewelMoved = false;
    const PoolManager& pool = *GameManager::current->poolManager;
    co_await until([&] { return pool.AllJewelsLanded() && !pool.IsJewelDestroying(); });
    // Taken only after the wait above, which needs the pieces in the air to land first. Both last
    // until this coroutine ends, and so through all the walks.
    const BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate),
        noSwaps(&KwMapData::eventCountSkipJewelSwip);
    std::vector<SequenceHandle> walks;
    // GetDestination looks at the goals of the other bosses, and Move sets its own goal before its
    // first wait. The walks then run side by side, so the step takes as long as one walk and not
    // the sum of them.
    for (EleBoss* boss : bosses()) walks.push_back(boss->start(boss->Move(boss->GetDestination())));
    for (const SequenceHandle& walk : walks) co_await walk;
}
const TurnStep turn(
    TurnStep::Place::bosses, [] { return !bosses().empty() && GameManager::current->someJewelMoved; },
    &walkAll);

}  // namespace

void EleBoss::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    LaidEle::Init(c, r, std::move(pItemConfig));
    cell_ = goal_ = {c, r};
    // Signs are filled in the order of the colours, and those left over are hidden below. With two
    // colours and three signs the third goes; a colour beyond the last sign still hurts but isn't
    // shown.
    size_t next = 0;
    for (int color = 0; color < jewelColors; ++color)
        if (CanBeAttack(jewelColor(color)) && next < signs_.size())
            signs_[next++]->picture =
                TripleAssetManager::GetJewelSprite(jewelColor(color), powerUpType::NONE);
    for (; next < signs_.size(); ++next) signs_[next]->object().setActive(false);
    // Full life has to be set before the saved state is read, because SetStateData keeps the
    // present value where nothing was saved.
    curLife_ = maxLife;
    SetStateData(itemConfig()->saveData);
    itemConfig()->saveData.clear();
    const auto cells =
        std::make_shared<std::vector<N_ItemConfig::FootprintCell>>(itemConfig()->GetNeedsGirds());
    bus().PushEvent("ADD_BECOVER_FLAG", c, r, cells);  // the level is still being made
}

// Nothing could beat one without life any more.
void EleBoss::SetStateData(const SavedState& state) {
    // With a maxLife of 40, a saved 0 becomes 1 and a saved 55 becomes 40. maxLife must be at
    // least 1, since std::clamp needs its lower bound not to be above the upper one.
    curLife_ = std::clamp(state.getInt("curLife", curLife_), 1, maxLife);
    showLife();
}

void EleBoss::showLife() {
    constexpr int looks = 3;
    // Integer division gives thirds of the life. Of 40, 27 and more give look 2, 14 to 26 give 1,
    // and 13 or less give 0. Full life would give 3, which std::min brings down to 2.
    if (ani_) ani_->setInt("look", std::min(looks - 1, looks * curLife_ / maxLife));
}

// --- what hurts it ---

bool EleBoss::CanBeAttack(jewelColor color) const {
    const bool hurts[jewelColors] = {red, green, blue, pink, yellow, orange};
    // The number is compared first, so a colour from beyond the six answers false and the array
    // isn't read past its end.
    return int(color) < jewelColors && hurts[int(color)];
}

// The index isn't tested here: callers must have asked CanBeAttack first, as attack() does.
void EleBoss::OnHit(jewelColor color) { BeDamage(setting(damageSettings[int(color)])); }

void EleBoss::OnHit(powerUpType powerUp) {
    using enum powerUpType;
    if (powerUp != LINE && powerUp != BOMB && powerUp != WIND_MILL && powerUp != MISSILE) return;
    maxDamageInLastInterval_ = std::max(maxDamageInLastInterval_, setting("damageToBossEffect"));
    // The first hit opens the interval and later ones can only raise the maximum. With a setting
    // of 3, four hits within 0.2 seconds cost 3 life and not 12.
    if (!interval_.running()) interval_ = start(takePowerUps());
}

Sequence EleBoss::takePowerUps() {
    const SettleHold still;
    co_await seconds(beDamageCD);
    EngineAssetManager::Instance().ShowEffect("bossHit", object().position());
    // The exchange empties the maximum as it is read, so the next interval doesn't begin with the
    // damage of this one.
    BeDamage(std::exchange(maxDamageInLastInterval_, 0));
}

void EleBoss::BeDamage(int damage) {
    // Pictures of jewels may still arrive, or an interval end, while the boss is dying. Without
    // this test they would start Die() a second time and send another trophy.
    if (IsGone() || damage < 1) return;
    curLife_ = std::max(0, curLife_ - damage);
    bus().PushEvent("EVENT_CHANGE_BOSS_LIFE", curLife_, maxLife);
    showLife();
    if (IsGone()) {
        start(Die());
        return;
    }
    if (ani_) ani_->setTrigger("Injured");
    playSound("BossInjuredSound");
}

Sequence EleBoss::Die() {
    const SettleHold still;
    constexpr float dyingTime = 1;
    if (ani_) ani_->setBool("die", true);
    playSound("BossDieSound");
    co_await seconds(dyingTime);
    EngineAssetManager::Instance().ShowEffect("bossGone", object().position());
    FlyTarget::send(trophy_.get());
    // Frees the cells where it stands. It has to come before the object is destroyed, as UpdatePos
    // still needs its item and its last cell.
    UpdatePos({-1, -1});
    bus().PushEvent("EVENT_BOSS_DIE");
    destroy(&object());
}

// --- its ways ---

// The cells below it are free as soon as it has left them. Where two meet, both hold them.
void EleBoss::UpdatePos(KwVector2Int cell) {
    const auto cells =
        std::make_shared<std::vector<N_ItemConfig::FootprintCell>>(itemConfig()->GetNeedsGirds());
    // Must go out while cell_ is still the old place. The removal also uncovers cells that another
    // boss shares, which is why each boss sets its flags again below. The footprint of this one
    // serves for all, so they need to be of the same size.
    bus().PushSynchronizationEvent("DEL_BECOVER_FLAG", cell_.x, cell_.y, cells);
    cell_ = cell;
    for (const EleBoss* boss : bosses())
        bus().PushSynchronizationEvent("ADD_BECOVER_FLAG", boss->cell_.x, boss->cell_.y, cells);
}

// Somewhere else on the screen that is shown, and clear of other bosses. It stays where there is no such
// place.
KwVector2Int EleBoss::GetDestination() const {
    const KwMapData& map = KwMapData::Instance();
    if (!map.isShown(cell_.y)) return cell_;
    const KwVector2Int size = itemConfig()->GetSize();
    struct Range {
        int first, last;
    };
    const auto range = [](int from, int length, int taken, int now) {
        // Where the board has no more cells than the boss takes, the present coordinate is the
        // only choice. With three columns and a size of 3 it can still change its row.
        return length > taken ? Range{from + 1, from + length - taken} : Range{now, now};
    };
    // Rows count from the lowest shown one up to the top one, but not past the end of the board: a
    // bottom of 2, a top of 10 and 20 rows in all leave a length of 9.
    const Range columns = range(0, map.col, size.x, cell_.x),
                rows = range(map.bottom, std::min(map.top + 1, map.row) - map.bottom, size.y, cell_.y);
    const std::vector<EleBoss*> all = bosses();
    std::vector<KwVector2Int> places;
    for (int column = columns.first; column <= columns.last; ++column)
        for (int row = rows.first; row <= rows.last; ++row) {
            const KwVector2Int place{column, row};
            const bool taken = std::ranges::any_of(all, [&](const EleBoss* other) {
                // Its own place is left out only exactly, so it may step to one that overlaps it.
                // Others are judged by where they will stand and not by where they are. Only the
                // ends are kept apart; on the way two may cross.
                return other == this ? place == cell_ : overlaps(place - other->goal_, size.x - 1);
            });
            if (!taken) places.push_back(place);
        }
    return places.empty() ? cell_ : places[size_t(Random::shared().range(0, int(places.size())))];
}

Sequence EleBoss::Move(KwVector2Int destination) {
    if (destination == cell_) co_return;
    goal_ = destination;
    const Vec2 from{float(cell_.x), float(cell_.y)}, to{float(goal_.x), float(goal_.y)};
    playSound("BossMoveSound");
    if (ani_) ani_->setBool("walk", true);
    // The share of the way grows by moveSpeed each second, so a long walk takes no longer than a
    // short one. moveSpeed must be above 0 or the loop wouldn't end. Death breaks the walk off
    // where it is.
    for (float share = 0; share < 1 && !IsGone();) {
        co_await nextFrame();
        share = std::min(1.0f, share + moveSpeed * frameTime);
        const Vec2 place = from + (to - from) * share;
        object().setPosition(place);
        // The nearest cell counts, so the cover moves on halfway between two cells: on the way
        // from column 2 to 4 it changes to 3 at 2.5, a quarter of the way.
        const KwVector2Int cell{int(std::lround(place.x)), int(std::lround(place.y))};
        if (cell != cell_) UpdatePos(cell);
    }
    if (ani_) ani_->setBool("walk", false);
    // After a full walk both are the same already. After one that was broken off this gives up the
    // claim on a place that it never reached.
    goal_ = cell_;
}

}  // namespace game
