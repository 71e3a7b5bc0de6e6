#include "game/events/moon_award/moon_award_runtime_man.h"

#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "game/live/live_event.h"
#include "game/online/fire_base_warp.h"
#include "game/player/user_data_handle.h"
#include "platform/base/log.h"
#include "platform/storage/settings.h"

namespace game {

namespace {

MoonAwardRuntimeMan& moons() { return MoonAwardRuntimeMan::Instance(); }
const MoonAwardConfMan& ladder() { return ConfigManager::Instance().moonAwardConfMan; }

std::string takenKey(int id) { return concat("MoonAwardGet_", id); }

// How many rungs of the ladder are so.
template <class Is>
int count(Is is) {
    int found = 0;
    for (int i = 0; const MoonAwardInfo* award = ladder().GetInfo(i); ++i) found += is(*award);
    return found;
}

const LiveEvent event(LiveEvent::switchType::moonAward,
                      {.window = "UI/Events/CollectPopup",
                       .picture = "dropItemMoon",
                       .side = EventButton::Side::left,
                       .leavesWhenIdle = true,
                       .waiting = [] { return moons().AwardCountNotGet(); },
                       .complete = [] { return moons().hasAll(); },
                       .hasEnough =
                           [] { return count([](auto& award) { return !moons().isReached(award); }) == 0; },
                       .wiped = [] { moons().wipe(); },
                       .levels = {.won =
                                      [](const LevelResult&, int gain) {
                                          moons().AddMoonGetNum(gain);
                                          return gain;
                                      }},
                       .give = [](int levels) { moons().AddMoonGetNum(levels); }});

}  // namespace

void MoonAwardRuntimeMan::AddMoonGetNum(int moons) {
    for (; moons > 0; --moons) {
        moonCount += 1;
        hasNewAward |= ladder().GetJustReachedId(moonCount) >= 0;
    }
}

bool MoonAwardRuntimeMan::isReached(const MoonAwardInfo& award) const {
    return moonCount >= std::max(award.moonCount, 1);
}

bool MoonAwardRuntimeMan::GetMoonGetAward(int id) const {
    return Settings::shared().getInt(takenKey(id)) == 1;
}

int MoonAwardRuntimeMan::AwardCountNotGet() const {
    return count(
        [this](const MoonAwardInfo& award) { return isReached(award) && !GetMoonGetAward(award.id); });
}

bool MoonAwardRuntimeMan::hasAll() const {
    return count([this](const MoonAwardInfo& award) { return !GetMoonGetAward(award.id); }) == 0;
}

void MoonAwardRuntimeMan::take(const MoonAwardInfo& award) {
    if (!isReached(award) || GetMoonGetAward(award.id)) return;
    Settings::shared().setInt(takenKey(award.id), 1);
    GiftControl::Give({.goods = award.awardItemList,
                       .source = engine::GameEnum::OutputType::moon,
                       .title = "IDS_MOON_AWARD_1"});
    UserDataHandle::count(UserDataHandle::moonRaceReward);
    FireBaseWarp::FireBaseLogEvent(FireBaseWarp::ACTIVITY_MOONCONTEST, award.id, 0);
}

void MoonAwardRuntimeMan::wipe() {
    moonCount.reset();
    hasNewAward = false;
    for (int i = 0; const MoonAwardInfo* award = ladder().GetInfo(i); ++i)
        Settings::shared().remove(takenKey(award->id));
}

}  // namespace game
