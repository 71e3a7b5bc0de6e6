// A windmill with eight batteries in four columns of two. A match beside it charges a battery of its colour,
// whatever strikes harder any. When all are charged, it blows a storm over the whole board and is gone.
#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/config/item_records.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/opening_colors.h"
#include "game/obstacles/large/color_slots.h"
#include "game/obstacles/large/ele_large.h"
#include "platform/base/random.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;

class EleBigWindmill : public EleLarge {
    COMPONENT(EleBigWindmill, EleLarge)
  public:
    Ref<ClipPlayer> sails;  // turn the faster the more it is charged

    void OnHit(const BlockHit& hit) override;
    void onUpdate() override;
    SavedState GetStateData() const override;
    void SetStateData(const SavedState& state) override;
    OpeningColors::Colors GetAllUnCompleteColor() const { return batteries_.colorsLeft(); }

  protected:
    HitRule hitRule() const override;
    void Init(const ItemConfBase* dynamic) override;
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

DESCRIBE(EleBigWindmill) { c.field("sails", &EleBigWindmill::sails); }

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

std::string savedName(size_t battery) { return concat("childComplete", battery / 2, battery % 2); }

}  // namespace

HitRule EleBigWindmill::hitRule() const {
    HitRule rule = EleLarge::hitRule();
    rule.ropesProtect = true;
    rule.windmillsCount = rule.blowCountsOnce = false;
    rule.pauseFor = HitRule::none;
    return rule;
}

// Without a single battery it just stands there.
void EleBigWindmill::Init(const ItemConfBase* dynamic) {
    const auto* own = dynamic_cast<const BatteryItemConf*>(dynamic);
    const BatteryItemConf info = own ? *own : BatteryItemConf();
    batteries_.fill(std::array{info.row1_1_color, info.row2_1_color, info.row1_2_color, info.row2_2_color,
                               info.row1_3_color, info.row2_3_color, info.row1_4_color, info.row2_4_color});
    SetLives(batteries_.left());
}

void EleBigWindmill::showLives() {
    int charged = 0, count = 0;
    for (size_t i = 0; i < std::min(batteries_.all.size(), parts_.size()); ++i) {
        const auto [color, done] = batteries_.all[i];
        const bool there = color != GameEnum::jewelColor::NONE;
        count += there, charged += there && done;
        parts_[i]->setActive(there);
        if (there)
            parts_[i]->get<SpriteRenderer>()->picture =
                Picture(concat(done ? "batteryCharged_" : "battery_", enumName(color)));
    }
    constexpr float slowest = 0.3f, fastest = 4;
    if (sails && count > 0) sails->setSpeed(slowest + (fastest - slowest) * float(charged) / float(count));
}

void EleBigWindmill::OnHit(const BlockHit& hit) {
    if (!TakesHit(hit)) return;
    const bool strong = hit.DirectDestruction || hit.effectHit || hit.mortalStrikeIndex != -1;
    if (const std::optional<size_t> battery = strong ? drawBattery() : batteries_.match(hit))
        charge(*battery);
}

// The upper one in each column that still has any. That in the last column waits until it is alone.
std::optional<size_t> EleBigWindmill::drawBattery() const {
    std::vector<size_t> next;
    for (size_t i = 0; i < batteries_.all.size(); ++i)
        if (!batteries_.all[i].done && (next.empty() || next.back() / 2 != i / 2)) next.push_back(i);
    if (next.empty()) return {};
    return next[size_t(Random::shared().range(0, std::max(1, int(next.size()) - 1)))];
}

void EleBigWindmill::charge(size_t battery) {
    batteries_.all[battery].done = true;
    LoseLife();
    EngineAssetManager::Instance().ShowEffect("batteryCharge", parts_[battery]->position());
    playClip(*parts_[battery], "Charge");
    if (HitLives == 0) start(storm());
}

Sequence EleBigWindmill::storm() {
    const SettleHold still;
    const Ref<ClipPlayer> body = object().getInChildren<ClipPlayer>();
    body->play("Storm");
    co_await seconds(0.2f);
    bus().PushSynchronizationEvent("EVENT_SHAKE_BYJOLTIXEFFECT2", 1.2f, 20, 0.05f, 0.05f, 1.0f, 20, 0.5f,
                                   0.5f);
    bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 8);
    co_await seconds(0.4f);
    for (const Ref<Object>& battery : parts_) playClip(*battery, "Boom");
    playSound("BigWindmillDieSound", SoundWay::solo);
    co_await until([body] { return !body || !body->playing("Storm"); });
    EngineAssetManager::Instance().ShowEffect("windmillStorm", object().position());
    co_await start(sweep());
    start(end());
}

// Ring by ring, from around its own cells to the farthest corner of the view.
Sequence EleBigWindmill::sweep() {
    KwMapData& map = KwMapData::Instance();
    const BusyFlag sweeping(&KwMapData::hitingAllByBigWindmill);
    const BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    std::vector<KwVector2Int> own;
    for (KwVector2Int cell : GameDefine::BIGWINDMILL_BLOCK_COORDS)
        own.push_back(cell + KwVector2Int{column, row - map.bottom});
    KwMapData::WaveMap rings{};
    const int last = KwMapData::CreateCenterToSides(own, rings), effect = ++map.effectHitIndex;
    const float interval = Engine::Instance().engineConfig.Get("battery_hit_interval");
    for (int ring = 2; ring <= last; ++ring) {
        GameManager::current->HitCellByValue(rings, ring, false, effect);
        bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
        co_await seconds(interval);
    }
}

void EleBigWindmill::playHitSound() const { playSound("BigWindmillHitSound", SoundWay::solo); }

void EleBigWindmill::onUpdate() {
    EleLarge::onUpdate();
    batteries_.pass(frameTime);
}

SavedState EleBigWindmill::GetStateData() const {
    SavedState state;
    batteries_.write(state, savedName);
    return state;
}

// One at least is empty, or no hit would ever start the storm.
void EleBigWindmill::SetStateData(const SavedState& state) {
    const std::optional<size_t> first = batteries_.first();
    batteries_.read(state, savedName);
    if (first && batteries_.left() == 0) batteries_.all[*first].done = false;
    SetLives(batteries_.left());
}

static const MissileKind missiles(
    {GameEnum::itemType::BIG_WINDMILL}, livesOf, MissileTier::obstacles, nullptr,
    [](const EleBase& windmill) { return livesOf(windmill) == 1; }, MissileTier::machines);
static const OpeningColors colors(GameEnum::itemType::BIG_WINDMILL, [](const EleBase& element) {
    const auto* windmill = dynamic_cast<const EleBigWindmill*>(&element);
    return windmill ? windmill->GetAllUnCompleteColor() : OpeningColors::Colors();
});

}  // namespace game
