// Soil lies in patches of many cells with one border around them. When one of them has lost its last life,
// the whole patch crumbles from there on in waves.
#include <algorithm>
#include <map>

#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/vibration.h"
#include "engine/level/border_display.h"
#include "engine/level/settle_hold.h"
#include "game/config/item_records.h"
#include "game/element_rules/element_host.h"
#include "game/element_rules/element_rule.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/crate.h"
#include "items/soil_type.h"

namespace game {

using namespace engine;

class Soil : public Crate {
    COMPONENT(Soil, Crate)
  public:
    int index = 0;                   // its patch
    bool crumbles = false;           // which goes, wave by wave
    bool isBeingHitByIndex = false;  // and has reached it: the next hit breaks it

    void onHit(const BlockHit& hit) override;
    void onTouch() override;

  protected:
    HitRule hitRule() const override {
        return {.effectCountsOnce = false,
                .pauseAfter = HitRule::all,
                .pauseFor = HitRule::plain | HitRule::effects,
                .pauseAfterRefused = true};
    }
    void init(const ItemRecord* dynamic) override;
    void playHitSound() const override;
    void onBroken() override;
};

DESCRIBE(Soil) {}

namespace {

std::map<int, std::vector<Soil*>> patches() {
    std::map<int, std::vector<Soil*>> byIndex;
    for (Soil* soil : Elements::live().all<Soil>(ItemTypes::soil)) byIndex[soil->index].push_back(soil);
    return byIndex;
}

const MissileKind missiles({ItemTypes::soil}, livesOf, MissileTier::obstacles, nullptr,
                           [](const Element& soil) { return livesOf(soil) == 1; });

// A patch goes with its first cell: it is as much work as that one, and a little for the waves.
const RemainingWork work(ItemTypes::soil, [](const Board&) {
    int sum = 0;
    for (const auto& [index, soils] : patches()) {
        int most = 5;
        for (const Soil* soil : soils)
            if (soil->livesLeft > 1) most = std::min(most, soil->livesLeft);
        sum += most - 1;
    }
    return sum;
});

const ElementRule borders({.dealt = [] {
    for (const auto& [index, soils] : patches()) {
        std::vector<BorderDisplay::Part> parts;
        for (Soil* soil : soils) parts.push_back({soil->currentCell(), &soil->object()});
        BorderDisplay().create(parts);
    }
}});

bool touches(Cell cell, const std::vector<Cell>& others) {
    return std::ranges::any_of(others, [cell](Cell other) {
        return std::abs(other.x - cell.x) < 2 && std::abs(other.y - cell.y) < 2;
    });
}

// Each wave takes what touches the one before it; what none of them reaches goes last.
Sequence crumble(int index, Cell from) {
    const SettleHold still;
    std::vector<Ref<Soil>> left;
    const std::vector<Soil*> patch = patches()[index];
    for (Soil* soil : patch) soil->crumbles = true, left.emplace_back(soil);
    std::vector<Cell> wave{from};
    while (!left.empty()) {
        co_await seconds(Engine::instance().engineConfig.get("soilHitInterval"));
        auto next = std::ranges::stable_partition(
            left, [&](const Ref<Soil>& soil) { return !soil || !touches(soil->currentCell(), wave); });
        if (next.empty()) next = {left.begin(), left.end()};
        const std::vector<Ref<Soil>> reached(next.begin(), next.end());
        left.erase(next.begin(), next.end());
        wave.clear();
        for (const Ref<Soil>& soil : reached) {
            if (!soil) continue;
            wave.push_back(soil->currentCell());
            BlockHit hit;
            hit.powerUp = GameEnum::PowerUpType::line;
            hit.column = soil->column, hit.row = soil->row;
            soil->isBeingHitByIndex = true;
            soil->hits = {};  // a hit just before doesn't protect it
            soil->onHit(hit);
        }
    }
}

}  // namespace

void Soil::init(const ItemRecord* dynamic) {
    if (const auto* own = dynamic_cast<const SoilRecord*>(dynamic)) index = own->index;
    crumbles = isBeingHitByIndex = false;
}

void Soil::onHit(const BlockHit& hit) {
    if (!takesHit(hit)) return;
    if (livesLeft > 1 && hit.blowIndex == -1 && !isBeingHitByIndex) return loseLife();
    breakUp(hit.blowIndex);
}

void Soil::onBroken() {
    vibrate();
    if (!crumbles) ElementHost::current->start(crumble(index, currentCell()));
}

void Soil::playHitSound() const {
    if (livesLeft > 0)
        playSound("SoilHitSound", SoundWay::solo);
    else
        playSound("SoilDieSound", SoundWay::repeat);
}

void Soil::onTouch() {
    Crate::onTouch();
    AssetPool::instance().showEffect("soilTouch", object().position());
}

}  // namespace game
