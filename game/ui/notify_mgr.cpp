#include "game/ui/notify_mgr.h"

#include <algorithm>

#include "engine/core/configure.h"
#include "engine/core/stored_value.h"
#include "game/config/localization.h"
#include "game/online/fire_base_ab_version.h"
#include "platform/base/log.h"
#include "platform/services/notifications.h"

namespace game {

DESCRIBE(NotifyMgr) {}

namespace {

engine::Stored<int> notifyOpen{"NotifyOpen", 1};

constexpr char channelId[] = "reminders";
constexpr int mostOnOneDate = 3;
constexpr int nightBegins = 21, nightEnds = 8;  // hours
constexpr double hour = 3600, day = 24 * hour;
constexpr double untilLivesAreFull = 2.5 * hour;
constexpr int daysAway[] = {1, 2, 3, 4, 5, 6, 15, 30};

}  // namespace

DateTime NotifyMgr::GetNextTime(DateTime due) {
    // Late notices are spread over the morning instead of all coming at its beginning.
    if (due.hour() >= nightBegins) due = due.addSeconds((24 - nightBegins + nightEnds) * hour);
    if (due.hour() < nightEnds) due = due.addSeconds((nightEnds - due.hour()) * hour);
    return due;
}

bool NotifyMgr::HasMoreThanThreeTimesInSameDay(std::span<const Accepted> notices, DateTime at, int replaced) {
    return std::ranges::count_if(notices, [&](const Accepted& notice) {
               return notice.id != replaced && notice.at.date() == at.date();
           }) >= mostOnOneDate;
}

void NotifyMgr::onStart() { start(prepare()); }

Sequence NotifyMgr::prepare() {
    Notifications::shared().requestPermission();
    co_await until([] { return Notifications::shared().permission() != Notifications::Permission::pending; });
    Notifications& device = Notifications::shared();
    device.cancelScheduled();
    device.cancelShown();
    device.openChannel({channelId, "Reminders", "Game reminders"});
    prepared_ = true;
}

void NotifyMgr::onFocus(bool focus) {
    if (focus && prepared_) Notifications::shared().cancelShown();
}

int NotifyMgr::GenerateCalendarNotify(const NotifyInfo& info, int replaced) {
    if (!canSend()) return none;
    const DateTime at = GetNextTime(Clock::shared().local().addSeconds(info.seconds));
    if (HasMoreThanThreeTimesInSameDay(accepted_, at, replaced)) {
        logInfo("Same day ", at.text(), " already has ", mostOnOneDate, " times");
        return none;
    }
    Notifications& device = Notifications::shared();
    if (replaced != none) {
        device.cancel(replaced);
        std::erase_if(accepted_, [&](const Accepted& notice) { return notice.id == replaced; });
    }
    const int id = device.schedule(channelId, {info.title, info.text, at});
    accepted_.push_back({id, at});
    return id;
}

void NotifyMgr::ScheduleLifeFullNotify() {
    if (engine::Configure::Instance().canPlay()) return;
    const NotifyInfo info{Localization::Get("IDS_NOTIFY_LIFEFULL_TITLE"),
                          Localization::Get("IDS_NOTIFY_LIFEFULL_TEXT"), untilLivesAreFull};
    // Where there is no room for a new one, the old one stays.
    if (const int id = GenerateCalendarNotify(info, lifeFullNotify_); id != none) lifeFullNotify_ = id;
}

void NotifyMgr::ScheduleAFKDaysNotify() {
    if (awayNotified_ || !canSend()) return;
    for (const int days : daysAway)
        GenerateCalendarNotify({Localization::Get("IDS_NOTIFY_AFKDAYS_TITLE"),
                                Localization::Get("IDS_NOTIFY_AFKDAYS_TEXT"), days * day});
    awayNotified_ = true;
}

bool NotifyMgr::IsOffered() {
    return FireBaseABVersion::GetABValue(FireBaseABVersion::AB_LOCAL_NOTIFICATION) != 0;
}

bool NotifyMgr::IsOpen() { return notifyOpen != 0; }

void NotifyMgr::SetOpen(bool open) {
    notifyOpen = open;
    if (open || !prepared_) return;
    Notifications::shared().cancelScheduled();
    accepted_.clear();
    lifeFullNotify_ = none;
    awayNotified_ = false;
}

}  // namespace game
