// "Values": those by which features differ for groups of players (FireBaseABVersion). Most act from the next
// scene on.
#ifdef JEWELS_QA

#include "game/online/fire_base_ab_version.h"
#include "platform/base/log.h"
#include "platform/storage/settings.h"
#include "platform/ui/developer_panels.h"

namespace game {

using namespace platform;

namespace {

using AB = FireBaseABVersion;

struct ABValue {
    const char* name;
    std::string_view key;
    int highest = 1;
};
constexpr ABValue values[] = {
    {"Second forms of levels", AB::LEVEL},
    {"Help by the refill", AB::LEVEL_FUUU, 2},
    {"Easier levels after lost tries", AB::LEVEL_PROTECTION},
    {"Movement of pieces", AB::JEWEL_MOVE},
    {"Pictures of pieces", AB::JEWEL_PICTURE, 2},
    {"Second look of colour bombs", AB::JEWEL_3DMODLE},
    {"Save of the running level", AB::AB_GAME_LEVEL_SAVE, 2},
    {"Figure in lessons", AB::SHOW_GUIDE_CHARACTER},
    {"Buildings on the map", AB::CONSTRUCT},
    {"Winning streak", AB::WIN_STREAK},
    {"12 turns of the wheel a day, not 6", AB::LUCKY_SPIN},
    {"Volcano", AB::AB_VOLCANO},
    {"King's cup", AB::AB_kING_CUP_RACE},
    {"Gem vault", AB::AB_GEM_VAULT},
    {"Merge game", AB::AB_MERGE_TWO},
    {"Login", AB::FACEBOOK_SIGNIN},
    {"Gift codes", AB::GIFT_CODE},
    {"Question for a rating", AB::SHOW_PINGJIA},
    {"Notifications", AB::AB_LOCAL_NOTIFICATION},
    {"Vibration", AB::AB_Vibrate},
    {"Boosters for videos", AB::VIDEOAD_FOR_ITEM},
    {"Five moves for a video", AB::WATCHAD_BUY_FIVE_MOVES},
    {"Coins twice for a video", AB::DOUBLE_COIN_AD},
    {"Advertisements between levels", AB::SHOW_INTERSTITIAL_AD, 3},
    {"Their kind", AB::SHOW_INTERSTITIAL_AD_TYPE, 3},
    {"Banner in levels", AB::AB_SHOW_BANNER_LEVEL, 2},
    {"No advertisements after a purchase", AB::ANY_PAY_OFF_AD, 2},
    {"Pack after a lost level", AB::AB_SHOW_FAIL_PACK},
};

std::string stored(std::string_view key) { return concat("ABTest", key); }

const DeveloperPanel panel("Values", [] {
    ImGui::PushItemWidth(90);
    for (const ABValue& value : values) {
        int now = AB::GetABValue(value.key);
        if (ImGui::SliderInt(value.name, &now, 0, value.highest))
            Settings::shared().setInt(stored(value.key), now);
    }
    ImGui::PopItemWidth();
    if (ImGui::Button("The game's own"))
        for (const ABValue& value : values) Settings::shared().remove(stored(value.key));
});

}  // namespace

}  // namespace game

#endif
