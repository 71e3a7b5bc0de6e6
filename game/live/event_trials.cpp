#include "game/live/event_trials.h"

#include "engine/core/feature.h"
#include "game/home/open_map.h"
#include "game/live/event_messages.h"
#include "game/live/event_times.h"
#include "game/live/features.h"
#include "game/live/live_event.h"
#include "game/player/player.h"
#include "platform/base/log.h"

namespace game {

namespace {

std::map<EventTrials::Feature, Features::Trial>& trials() { return Features::instance().trials; }

void call(void (*act)()) {
    if (act) act();
}

}  // namespace

void EventTrials::open(Feature event) {
    constexpr double twoDays = 2 * 86400;
    trials()[event] = {Clock::shared().local().addSeconds(twoDays)};
}

// What is left of it is given to the player, as when the map opens.
void EventTrials::end(Feature event) {
    trials()[event] = {Clock::shared().local()};
    if (const LiveEvent* live = LiveEvent::find(event)) Features::instance().beginPeriodIfDue(*live);
}

void EventTrials::next(Feature event) {
    if (const LiveEvent* live = LiveEvent::find(event)) call(live->record.newPeriod);
    open(event);
}

void EventTrials::reset(Feature event) {
    const LiveEvent* live = LiveEvent::find(event);
    if (live) call(live->record.wiped ? live->record.wiped : live->record.newPeriod);
    EventTimes::forget(event);
}

void EventTrials::release(Feature event) { trials().erase(event); }

bool EventTrials::act(Feature event, std::string_view word, int count) {
    constexpr struct {
        std::string_view word;
        void (*act)(Feature);
    } acts[] = {{"on", open}, {"end", end}, {"next", next}, {"reset", reset}, {"auto", release}};
    const LiveEvent* live = LiveEvent::find(event);
    if (word == "open") {
        EventButton::open(event);
    } else if (word == "give") {
        if (!live || !live->record.give) return false;
        live->record.give(count);
        goodsChanged.sendLater();
    } else {
        const auto* found = std::ranges::find(acts, word, [](const auto& row) { return row.word; });
        if (found == std::end(acts)) return false;
        found->act(event);
    }
    eventsChanged.send();
    return true;
}

}  // namespace game
