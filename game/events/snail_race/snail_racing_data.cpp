#include "game/events/snail_race/snail_racing_data.h"

#include <algorithm>

#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/snail_race/snail_racing_conf.h"
#include "game/events/winning_streak_data.h"
#include "game/home/gift_control.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/player/game_day.h"
#include "game/player/user_data_handle.h"
#include "platform/base/text.h"

namespace game {

using engine::GameEnum::switchType;

namespace {

SnailRacingData& race() { return SnailRacingData::Instance(); }
const SwitchRuntimeMan& switches() { return SwitchRuntimeMan::Instance(); }
int openedLevel() { return engine::VavaraZodadaData::Instance().openedLevel; }

// The level that opens the event doesn't count yet: its first race begins on the map.
int won(const LevelResult& level, int gain) {
    const bool counts = level.loop || level.number >= switches().GetOpenLevel(switchType::snailRacing);
    return gain > 0 && counts && race().AddWinningStreak();
}

void lost(const LevelResult& level) {
    if (level.highest && switches().IsOpen(switchType::snailRacing)) race().ReduceWinningStreak();
}

std::optional<int> atStake() {
    const bool counts =
        WinningStreakData::IsWinningStreakEffective() && switches().IsOpen(switchType::snailRacing);
    return counts && !race().InCurFloorBottom() ? std::optional(1) : std::nullopt;
}

bool opensItself(LiveEvent::Moment moment) {
    if (moment == LiveEvent::Moment::launch) return !race().wasSeenToday() && !race().isAtTop();
    if (moment == LiveEvent::Moment::next) return race().autoOpen;
    return LiveEvent::atFirstLevel<switchType::snailRacing>(moment);
}

void give(int steps) {
    while (steps-- > 0 && race().AddWinningStreak()) {
    }
    race().lastInfoForActvityBtnDisplay.reset();  // nothing flies
}

const LiveEvent event(switchType::snailRacing, {.window = "UI/Events/snailRacingDlg",
                                                .picture = "snailRacingDropItem",
                                                .extra = "UI/Events/snailRacingWay",
                                                .opensItself = opensItself,
                                                .waiting = [] { return race().GetAwardUnGetCount(); },
                                                .hasEnough = [] { return race().isAtTop(); },
                                                .newPeriod = [] { race().OpenActivity(); },
                                                .wiped = [] { race().Reset(); },
                                                .levels = {.won = won, .lost = lost, .atStake = atStake},
                                                .give = give});

}  // namespace

const SnailRacingInfo* SnailRacingData::CurSnailRacingInfo() const {
    return SnailRacingConfMan::Instance().GetInfo(CurRacingIndex);
}

bool SnailRacingData::InCurFloorBottom() const {
    const SnailRacingInfo* info = CurSnailRacingInfo();
    return !info || SnailClimb::isSafe(*info, state());
}

bool SnailRacingData::isAtTop() const {
    const SnailRacingInfo* info = CurSnailRacingInfo();
    return !info || curFloorIndex >= info->maxCount;
}

void SnailRacingData::change(SnailState now) {
    const SnailState before = state();
    if (!lastInfoForDlgDisplay) lastInfoForDlgDisplay = before;
    if (!lastInfoForActvityBtnDisplay) lastInfoForActvityBtnDisplay = before;
    BalloonCount = now.balloonCount;
    curFloorIndex = now.floorIndex;
}

bool SnailRacingData::AddWinningStreak() {
    if (isAtTop()) return false;
    change(SnailClimb::won(*CurSnailRacingInfo(), state()));
    if (InCurFloorBottom()) autoOpen = true;
    return true;
}

void SnailRacingData::ReduceWinningStreak() {
    if (InCurFloorBottom()) return;
    change(SnailClimb::lost(*CurSnailRacingInfo(), state()));
    lastInfoForActvityBtnDisplay.reset();  // nothing flies to the button
}

bool SnailRacingData::IsAwardGot(int platformIndex) const {
    const std::string taken = awardGotList_;
    return std::ranges::any_of(platform::split(taken, ','), [=](std::string_view word) {
        return platform::parseInt(word) == platformIndex;
    });
}

bool SnailRacingData::waits(const SnailRacingFloorInfo& floor) const {
    return floor.maxCount <= curFloorIndex && !IsAwardGot(floor.platformIndex);
}

int SnailRacingData::GetAwardUnGetCount() const {
    const SnailRacingInfo* info = CurSnailRacingInfo();
    if (!info || curFloorIndex == 0) return 0;
    return int(
        std::ranges::count_if(info->floorInfoList, [this](const auto& floor) { return waits(floor); }));
}

void SnailRacingData::GetAward(int platformIndex) {
    const SnailRacingInfo* info = CurSnailRacingInfo();
    const SnailRacingFloorInfo* floor = info ? info->GetFloorInfoByPlatformIndex(platformIndex) : nullptr;
    if (!floor || !waits(*floor)) return;
    awardGotList_ += platform::concat(",", platformIndex);
    UserDataHandle::count(UserDataHandle::balloonSnail);
    GiftControl::Give({.window = rewardChest,
                       .goods = floor->awardList,
                       .source = engine::GameEnum::OutputType::snailRacing,
                       .title = "IDS_SNAIL_RACING_TITLE"});
}

void SnailRacingData::OpenActivity() {
    std::vector<engine::GameItemConf> left;
    if (const SnailRacingInfo* info = CurSnailRacingInfo())
        for (const SnailRacingFloorInfo& floor : info->floorInfoList)
            if (waits(floor)) engine::GameItemConf::MergeGameItemConf(left, floor.awardList);
    Reset();
    if (const SnailRacingInfo* next = SnailRacingConfMan::Instance().GetInfoByLevel(openedLevel()))
        CurRacingIndex = next->index;
    if (!left.empty())
        GiftControl::Give({.goods = left,
                           .source = engine::GameEnum::OutputType::snailRacing,
                           .title = "IDS_SNAIL_RACING_TITLE"});
}

void SnailRacingData::Reset() {
    CurRacingIndex.reset();
    curFloorIndex.reset();
    BalloonCount.reset();
    awardGotList_.reset();
    lastInfoForDlgDisplay.reset();
    lastInfoForActvityBtnDisplay.reset();
    autoOpen = false;
}

bool SnailRacingData::wasSeenToday() const { return daySeen_.get() == todayKey(); }
void SnailRacingData::seeToday() { daySeen_ = todayKey(); }

}  // namespace game
