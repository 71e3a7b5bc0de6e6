// The volcano trip among the live events: when it is open, what levels do to it, and which window shows it.
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/events/volcano/volcano_data.h"
#include "game/events/winning_streak_data.h"
#include "game/live/event_times.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/fire_base_ab_version.h"
#include "game/ui/popup_create.h"

namespace game {

using engine::GameEnum::switchType;

namespace {

VolcanoData& trip() { return VolcanoData::Instance(); }
const SwitchRuntimeMan& switches() { return SwitchRuntimeMan::Instance(); }
platform::DateTime now() { return platform::Clock::shared().local(); }

bool isAllowed() { return FireBaseABVersion::GetABValue(FireBaseABVersion::AB_VOLCANO) != 0; }

// A trip goes on when the event's days are over.
int timeLeft() {
    if (trip().ActivityState() == VolcanoRun::Started) return trip().lastTime();
    const SwitchInfo* row = ConfigManager::Instance().switchConfMan.GetInfo(switchType::Volcano);
    const EventPeriod::Times times = EventTimes::read(switchType::Volcano);
    const bool open = row && EventPeriod::isInTime(*row, times, now());
    return open ? EventPeriod::timeLeft(*row, times, now()) : EventPeriod::over;
}

// A level that was begun in time counts.
void begun() { trip().levelIsLate = trip().ActivityState() == VolcanoRun::TimeOut; }

int won(const LevelResult& level, int /*gain*/) {
    if (level.highest && isAllowed() && !trip().levelIsLate) trip().PassOneLevel();
    return 0;  // nothing flies: its window shows it
}

void lost(const LevelResult& level) {
    if (level.highest) trip().LoseOneLevel();
}

std::optional<int> atStake() {
    const bool counts = WinningStreakData::IsWinningStreakEffective() && isAllowed() && trip().takesPart();
    return counts ? std::optional(trip().PassLevel.get()) : std::nullopt;
}

void showLoss() {
    if (trip().lossToShow()) PopupCreate::OpenOnce(VolcanoData::panel, "CanvasH");
}

void openWindow() {
    const bool runs = trip().ActivityState() == VolcanoRun::Started || trip().prizeToShow() > 0;
    PopupCreate::OpenOnce(runs ? VolcanoData::panel : VolcanoData::tip, "CanvasH");
}

// The invitation comes by itself once a day.
bool opensItself(LiveEvent::Moment moment) {
    if (moment == LiveEvent::Moment::next) return trip().hasNews();
    return moment == LiveEvent::Moment::level && trip().ActivityState() == VolcanoRun::NotStart &&
           switches().IsOpen(switchType::Volcano) && trip().offered != now().date();
}

void give(int levels) {
    if (trip().ActivityState() != VolcanoRun::Started) trip().SetResidueTime();
    while (levels-- > 0) trip().PassOneLevel();
}

const LiveEvent event(
    switchType::Volcano,
    {.window = VolcanoData::panel,
     .picture = "volcano",
     .pressed = openWindow,
     .extra = "UI/Events/volcanoWay",
     .opensItself = opensItself,
     .waiting = [] { return int(trip().hasNews()); },
     .complete = [] { return trip().isOver(); },
     .coinsToShow = [] { return switches().NeedShow(switchType::Volcano) ? trip().prizeToShow() : 0; },
     .allowed = isAllowed,
     .timeLeft = timeLeft,
     .newPeriod = [] { trip().Clear(); },
     .wiped = [] { trip().Clear(), trip().helpWasSeen.reset(); },
     .levels = {.begun = begun, .won = won, .lost = lost, .atStake = atStake, .showLoss = showLoss},
     .give = give});

}  // namespace

}  // namespace game
