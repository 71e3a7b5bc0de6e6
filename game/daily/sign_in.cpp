#include "game/daily/sign_in.h"

#include <algorithm>

#include "engine/core/props_type.h"
#include "engine/core/stored_value.h"
#include "engine/core/switch_type.h"
#include "game/config/config_manager.h"
#include "game/daily/daily_rewards.h"
#include "game/live/event_button.h"
#include "game/player/game_day.h"

namespace game {

namespace {

using Goods = std::vector<engine::GameItemConf>;

engine::Stored<int> lastTaken{"string_seven_day_num", 1, {1, SignIn::days}};
engine::Stored<int> wasTaken{"string_seven_day_isget"};
engine::Stored<std::string> lastDay{"string_seven_day_date"};
engine::Stored<int> signIns{"string_sign30_cur_day", 0, {0, SignIn30::giftDays.back()}};
engine::Stored<int> giftsGot{"string_sign30_gift_get_state"};  // a bit for each

const EventButton button({.event = engine::GameEnum::switchType::dailyCheckIn,
                          .window = "UI/Daily/DailyRewardsPopup",
                          .picture = "calendarIcon",
                          .waiting = [] { return SignIn::canTake() ? 1 : 0; },
                          .leavesWhenIdle = true});

Goods goodsOf(int day) {
    const DailyAwardInfo* row = ConfigManager::Instance().dailyCheckInConfMan.GetInfo(day);
    return row ? row->awardItemList : Goods();
}

}  // namespace

bool SignIn::canTake() { return lastDay.get() != todayKey(); }
int SignIn::day() { return canTake() && wasTaken == 1 ? lastTaken % days + 1 : lastTaken.get(); }

Goods SignIn::take() {
    if (!canTake()) return {};
    lastTaken = day();
    wasTaken = 1;
    lastDay = todayKey();
    Goods goods = goodsOf(lastTaken);
    engine::GameItemConf::MergeGameItemConf(goods, SignIn30::SignIn30Add());
    if (const int coins = DailyRewards::ClaimPrize())
        engine::GameItemConf::MergeGameItemConf(goods, {{int(engine::GameEnum::propsType::gold), coins}});
    return goods;
}

int SignIn30::SignIn30CurDay() { return signIns; }

bool SignIn30::IsSignIn30GiftGot(int day) {
    const auto found = std::ranges::find(giftDays, day);
    return found != giftDays.end() && (giftsGot >> (found - giftDays.begin()) & 1) != 0;
}

Goods SignIn30::SignIn30Add() {
    signIns = std::min(signIns + 1, giftDays.back());
    Goods goods;
    for (size_t i = 0; i < giftDays.size(); ++i) {
        if (giftDays[i] > signIns || IsSignIn30GiftGot(giftDays[i])) continue;
        giftsGot = giftsGot | 1 << i;
        engine::GameItemConf::MergeGameItemConf(goods, goodsOf(giftDays[i]));
    }
    if (signIns == giftDays.back()) signIns = giftsGot = 0;
    return goods;
}

}  // namespace game
