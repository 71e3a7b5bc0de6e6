#include "game/live/level_event.h"

#include <algorithm>
#include <vector>

#include "engine/board/kw_map_data.h"
#include "engine/core/engine_config.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/switch_conf.h"
#include "game/live/switch_runtime_man.h"

namespace game {

using enum LevelEvent::switchType;

namespace {

// In the order in which the map shows what they got.
std::vector<const LevelEvent*>& events() {
    static std::vector<const LevelEvent*> all;
    return all;
}

bool isFestival(LevelEvent::switchType event) { return event >= Thanksgiving && event <= Festival9; }

int gainOf(LevelEvent::switchType event, const LevelResult& level) {
    const SwitchRuntimeMan& switches = SwitchRuntimeMan::Instance();
    if (!switches.IsOpen(event)) return 0;
    if (isFestival(event)) {
        const SwitchInfo* festival = switches.HaveFestivalDropItem();
        if (!festival || festival->ActivityID != event) return 0;
    }
    const bool doubled = engine::KwMapData::Instance().doubleCollectItem;
    const int items = doubled ? 2 : 1;
    if (level.tower) {
        if (event == collectJewelMission) return engine::KwMapData::Instance().canCollectJewelItem;
        if (event == makePowerUpJewelMission) return engine::KwMapData::Instance().canMakePowerUpItem;
        if (event != season || doubled) return event == season || isFestival(event) ? items : 0;
        return engine::Engine::Instance().engineConfig.GetInt("specailLevelSeasonItemDropNum");
    }
    if (event == moonAward) return level.opensNext && !level.loop ? items : 0;
    if (event == goldenPigCoin) return level.opensNext;
    if (!level.firstPass) return 0;
    if (event == season) return switches.IsInLevel(event, level.number) ? items : 0;
    if (event == GemVault) return level.hard ? 5 * items : items;  // pickaxes
    if (event == Merge) return level.hard && !level.loop ? 2 : 1;  // the better box for 2
    return isFestival(event) ? items : 1;
}

}  // namespace

LevelEvent::LevelEvent(switchType event, Acts acts) : event_(event), acts_(acts) {
    const auto later = std::ranges::find_if(events(), [=](const LevelEvent* e) { return e->event_ > event; });
    events().insert(later, this);
}

LevelEvent::~LevelEvent() { std::erase(events(), this); }

void LevelEvent::tellBegun() {
    for (const LevelEvent* event : events())
        if (event->acts_.begun) event->acts_.begun();
}

void LevelEvent::tellWon(const LevelResult& level) {
    for (const LevelEvent* event : events()) {
        if (!event->acts_.won) continue;
        const int shown = event->acts_.won(level, gainOf(event->event_, level));
        if (shown > 0)
            engine::VavaraZodadaData::Instance().AddToActivityCollectInfoList(event->event_, shown);
    }
}

void LevelEvent::tellLost(const LevelResult& level) {
    for (const LevelEvent* event : events())
        if (event->acts_.lost) event->acts_.lost(level);
}

std::optional<int> LevelEvent::atStake(switchType event) {
    for (const LevelEvent* one : events())
        if (one->event_ == event && one->acts_.atStake)
            if (const auto stake = one->acts_.atStake()) return stake;
    return std::nullopt;
}

void LevelEvent::showLosses() {
    for (const LevelEvent* event : events())
        if (event->acts_.showLoss) event->acts_.showLoss();
}

}  // namespace game
