// A windmill with eight batteries in four columns of two. A match beside it charges a battery of its colour,
// whatever strikes harder any. When all are charged, it blows a storm over the whole board and is gone.
#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/core/vibration.h"
#include "engine/level/camera_shake.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/effects.h"
#include "engine/level/settle_hold.h"
#include "game/config/item_records.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/opening_colors.h"
#include "game/obstacles/large/color_slots.h"
#include "game/obstacles/large/large_obstacle.h"
#include "items/largeWindmill_type.h"
#include "platform/base/random.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;

class BigWindmill : public LargeObstacle {
    COMPONENT(BigWindmill, LargeObstacle)
  public:
    Ref<ClipPlayer> sails;  // turn the faster the more it is charged

    void onHit(const BlockHit& hit) override;
    void onUpdate() override;
    SavedState stateData() const override;
    void readState(const SavedState& state) override;
    OpeningColors::Colors colorsLeft() const { return batteries_.colorsLeft(); }

  protected:
    HitRule hitRule() const override;
    void init(const ItemRecord* dynamic) override;
    void showLives() override;
    void playHitSound() const override;
    void leave() override { collect(); }

  private:
    std::optional<size_t> drawBattery() const;
    void charge(size_t battery);
    Sequence storm();
    Sequence sweep();

    ColorSlots batteries_;  // column by column, the upper one first, as in parts
};

DESCRIBE(BigWindmill) { c.field("sails", &BigWindmill::sails); }

namespace {

std::string savedName(size_t battery) { return concat("childComplete", battery / 2, battery % 2); }

}  // namespace

HitRule BigWindmill::hitRule() const {
    HitRule rule = LargeObstacle::hitRule();
    rule.ropesProtect = true;
    rule.colorBombsCount = rule.blowCountsOnce = false;
    rule.pauseFor = HitRule::none;
    return rule;
}

// Without a single battery it just stands there.
void BigWindmill::init(const ItemRecord* dynamic) {
    const auto* own = dynamic_cast<const BatteryRecord*>(dynamic);
    const BatteryRecord info = own ? *own : BatteryRecord();
    batteries_.fill(std::array{info.row1Color1, info.row2Color1, info.row1Color2, info.row2Color2,
                               info.row1Color3, info.row2Color3, info.row1Color4, info.row2Color4});
    setLives(batteries_.left());
}

void BigWindmill::showLives() {
    int charged = 0, count = 0;
    for (size_t i = 0; i < std::min(batteries_.all.size(), parts_.size()); ++i) {
        const auto [color, done] = batteries_.all[i];
        const bool there = color != PieceColor::none;
        count += there, charged += there && done;
        parts_[i]->setActive(there);
        if (there)
            parts_[i]->get<SpriteRenderer>()->picture =
                Picture(concat(done ? "batteryCharged_" : "battery_", enumName(color)));
    }
    constexpr float slowest = 0.3f, fastest = 4;
    if (sails && count > 0) sails->setSpeed(slowest + (fastest - slowest) * float(charged) / float(count));
}

void BigWindmill::onHit(const BlockHit& hit) {
    if (!takesHit(hit)) return;
    const bool strong = hit.destroysAtOnce || hit.byEffect || hit.blowIndex != -1;
    if (const std::optional<size_t> battery = strong ? drawBattery() : batteries_.match(hit))
        charge(*battery);
}

// The upper one in each column that still has any. That in the last column waits until it is alone.
std::optional<size_t> BigWindmill::drawBattery() const {
    std::vector<size_t> next;
    for (size_t i = 0; i < batteries_.all.size(); ++i)
        if (!batteries_.all[i].done && (next.empty() || next.back() / 2 != i / 2)) next.push_back(i);
    if (next.empty()) return {};
    return next[size_t(Random::shared().range(0, std::max(1, int(next.size()) - 1)))];
}

void BigWindmill::charge(size_t battery) {
    batteries_.all[battery].done = true;
    loseLife();
    AssetPool::instance().showEffect("batteryCharge", parts_[battery]->position());
    playClip(*parts_[battery], "Charge");
    if (livesLeft == 0) start(storm());
}

Sequence BigWindmill::storm() {
    const SettleHold still;
    const Ref<ClipPlayer> body = object().getInChildren<ClipPlayer>();
    body->play("Storm");
    co_await seconds(0.2f);
    CameraShake::trembleTwice({1.2f, {0.05f, 0.05f}, 20}, {1, {0.5f, 0.5f}, 20});
    vibrate(8);
    co_await seconds(0.4f);
    for (const Ref<Object>& battery : parts_) playClip(*battery, "Boom");
    playSound("BigWindmillDieSound", SoundWay::solo);
    co_await until([body] { return !body || !body->playing("Storm"); });
    AssetPool::instance().showEffect("windmillStorm", object().position());
    co_await start(sweep());
    start(end());
}

// Ring by ring, from around its own cells to the farthest corner of the view.
Sequence BigWindmill::sweep() {
    LiveLevel& live = liveLevel();
    const BusyFlag sweeping(&Holds::bigWindmill);
    const BusyCount noFalls(&Holds::falls);
    std::vector<Cell> own;
    for (Cell cell : GameDefine::twoByTwoCells) own.push_back(cell + Cell{column, row - live.board.bottom});
    Board::WaveMap rings{};
    const int last = Board::numberWaves(own, rings), effect = ++live.effectIndex;
    const float interval = Engine::instance().engineConfig.get("battery_hit_interval");
    for (int ring = 2; ring <= last; ++ring) {
        LevelController::current->effects.hitWave(rings, ring, false, effect);
        vibrate();
        co_await seconds(interval);
    }
}

void BigWindmill::playHitSound() const { playSound("BigWindmillHitSound", SoundWay::solo); }

void BigWindmill::onUpdate() {
    LargeObstacle::onUpdate();
    batteries_.pass(frameTime);
}

SavedState BigWindmill::stateData() const {
    SavedState state;
    batteries_.write(state, savedName);
    return state;
}

// One at least is empty, or no hit would ever start the storm.
void BigWindmill::readState(const SavedState& state) {
    const std::optional<size_t> first = batteries_.first();
    batteries_.read(state, savedName);
    if (first && batteries_.left() == 0) batteries_.all[*first].done = false;
    setLives(batteries_.left());
}

static const MissileKind missiles(
    {ItemTypes::largeWindmill}, livesOf, MissileTier::obstacles, nullptr,
    [](const Element& windmill) { return livesOf(windmill) == 1; }, MissileTier::machines);
static const OpeningColors colors(ItemTypes::largeWindmill, [](const Element& element) {
    const auto* windmill = dynamic_cast<const BigWindmill*>(&element);
    return windmill ? windmill->colorsLeft() : OpeningColors::Colors();
});

}  // namespace game
