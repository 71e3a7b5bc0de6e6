#include "game/live/level_event.h"

#include <algorithm>
#include <vector>

#include "game/home/map_memory.h"
#include "game/live/features.h"

namespace game {

namespace {

// In the order in which the map shows what they got.
std::vector<const LevelEvent*>& events() {
    static std::vector<const LevelEvent*> all;
    return all;
}

}  // namespace

LevelEvent::LevelEvent(Feature event, Acts acts) : event_(event), acts_(acts) {
    const auto later = std::ranges::find_if(events(), [=](const LevelEvent* e) { return e->event_ > event; });
    events().insert(later, this);
}

LevelEvent::~LevelEvent() { std::erase(events(), this); }

int LevelEvent::gainOf(const LevelResult& level) const {
    if (!Features::instance().isOpen(event_)) return 0;
    if (!acts_.worth) return !level.tower && level.firstPass;
    return acts_.worth(level, level.collectedTwice ? 2 : 1);
}

void LevelEvent::tellBegun() {
    for (const LevelEvent* event : events())
        if (event->acts_.begun) event->acts_.begun();
}

void LevelEvent::tellWon(const LevelResult& level) {
    for (const LevelEvent* event : events()) {
        if (!event->acts_.won) continue;
        const int shown = event->acts_.won(level, event->gainOf(level));
        if (shown > 0) MapMemory::instance().eventGains[event->event_] += shown;
    }
}

void LevelEvent::tellLost(const LevelResult& level) {
    for (const LevelEvent* event : events())
        if (event->acts_.lost) event->acts_.lost(level);
}

std::optional<int> LevelEvent::atStake(Feature event) {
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
