#include "game/live/features.h"

#include <algorithm>

#include "engine/core/feature.h"
#include "game/config/feature_table.h"
#include "game/config/tables.h"
#include "game/hooks.h"
#include "game/live/event_times.h"
#include "game/live/live_event.h"
#include "game/online/feature_values.h"
#include "game/online/server_client.h"
#include "game/player/player.h"
#include "platform/base/to_int.h"

namespace game {

namespace {

const Hooks::Fill open(Hooks::isEventOpen,
                       [](engine::GameEnum::Feature event) { return Features::instance().isOpen(event); });
const Hooks::Fill shown(Hooks::isEventShown, [](engine::GameEnum::Feature event) {
    return Features::instance().hasButton(event);
});

using Feature = Features::Feature;

const FeatureInfo* switchedOn(Feature t) {
    const FeatureInfo* info = Tables::instance().featureTable.find(t);
    return info && info->isOn ? info : nullptr;
}

int openedLevel() { return Player::instance().openedLevel; }
platform::DateTime now() { return platform::Clock::shared().local(); }

// What a live event's record answers; `otherwise` where it doesn't say, or where there is none.
template <class Answer>
Answer ask(Feature t, Answer (*LiveEvent::Record::*question)(), Answer otherwise) {
    const LiveEvent* event = LiveEvent::find(t);
    return event && event->record.*question ? (event->record.*question)() : otherwise;
}

// Of those that have a clock of their own, as the game's server.
std::optional<int> ownTimeLeft(Feature t) {
    const int left = ask(t, &LiveEvent::Record::timeLeft, EventPeriod::asInTable);
    return left == EventPeriod::asInTable ? std::nullopt : std::optional(left);
}

bool isComplete(Feature t) { return ask(t, &LiveEvent::Record::complete, false); }
int waiting(Feature t) {
    const LiveEvent* event = LiveEvent::find(t);
    return event && event->record.button.waiting ? event->record.button.waiting() : 0;
}

}  // namespace

bool Features::admits(Feature t) const {
    if (const auto trial = trials.find(t); trial != trials.end()) return !trial->second.ended;
    return isOpenAtLevel(t, openedLevel()) && ask(t, &LiveEvent::Record::allowed, true);
}

bool Features::isInTime(Feature t) const {
    if (secondsLeft(t) == EventPeriod::over) return false;
    const FeatureInfo* info = switchedOn(t);
    return trials.contains(t) ||
           (info && EventPeriod::isInTime(*info, EventTimes::read(t), now(), ServerClient::hasServer()));
}

bool Features::isOpen(Feature t) const { return admits(t) && isInTime(t) && !isComplete(t); }

bool Features::hasButton(Feature t) const {
    return admits(t) && (isInTime(t) || waiting(t) > 0 || ask(t, &LiveEvent::Record::goesOn, false)) &&
           !isComplete(t);
}

bool Features::takesItems(Feature t) const {
    return isOpen(t) && !ask(t, &LiveEvent::Record::hasEnough, false);
}

const FeatureInfo* Features::festivalWithDrops() const {
    for (const FeatureInfo* festival : Tables::instance().featureTable.activeFestivals())
        if (takesItems(festival->event)) return festival;
    return nullptr;
}

bool Features::isOpenAtLevel(Feature t, int level) const {
    const FeatureInfo* info = switchedOn(t);
    if (!info) return false;
    constexpr int earlySeason = 15;  // for a part of the players
    const bool early =
        t == Feature::season && info->minLevel > 0 && FeatureValues::valueOf(FeatureValues::earlySeason) == 1;
    return level >= (early ? earlySeason : info->minLevel) &&
           (info->maxLevel == 0 || level <= info->maxLevel);
}

int Features::secondsLeft(Feature t) const {
    if (const auto trial = trials.find(t); trial != trials.end())
        return std::max(platform::toInt(trial->second.until.secondsSince(now())), EventPeriod::over);
    const FeatureInfo* info = Tables::instance().featureTable.find(t);
    if (!info) return EventPeriod::over;
    if (const auto left = ownTimeLeft(t)) return *left;
    return EventPeriod::timeLeft(*info, EventTimes::read(t), now());
}

int Features::firstLevelOf(Feature t) const {
    if (trials.contains(t)) return 0;  // for testers, any
    const FeatureInfo* info = switchedOn(t);
    return info ? info->minLevel : -1;
}

bool Features::canOpenDailyTasks() const {
    const FeatureInfo* info = Tables::instance().featureTable.find(Feature::dailyTask);
    return !info || (info->isOn && openedLevel() >= info->minLevel);
}

std::string_view Features::secondName(Feature t) const {
    const FeatureInfo* info = Tables::instance().featureTable.find(t);
    return info ? EventPeriod::secondName(*info, now()) : "";
}

void Features::beginPeriodIfDue(const LiveEvent& event) {
    const Feature t = event.event;
    const FeatureInfo* info = Tables::instance().featureTable.find(t);
    bool begins = false;
    if (const auto trial = trials.find(t); trial != trials.end()) {
        const bool over = !isInTime(t);
        begins = over && !trial->second.ended && waiting(t) > 0;
        trial->second.ended = over;
    } else if (info && !isOpenAtLevel(t, openedLevel())) {
        EventTimes::forget(t);
    } else if (info && !ownTimeLeft(t)) {
        const EventPeriod::Times times = EventTimes::read(t);
        if (event.record.otherPeriod) {
            constexpr double longestPause = 2 * 86400;  // between two periods
            const engine::Moment& began = times.began;
            if (began.date() > now().addSeconds(longestPause))
                event.record.otherPeriod(true);
            else if (began.isAhead() && began.date() <= now())
                event.record.otherPeriod(false);
        }
        const EventPeriod::Next next = EventPeriod::next(*info, times,
                                                         {.waiting = waiting(t),
                                                          .complete = isComplete(t),
                                                          .used = ask(t, &LiveEvent::Record::used, false),
                                                          .due = ask(t, &LiveEvent::Record::due, false)},
                                                         now());
        if (next.times != times) EventTimes::store(t, next.times);
        begins = next.begins;
    }
    if (begins && event.record.newPeriod) event.record.newPeriod();
}

}  // namespace game
