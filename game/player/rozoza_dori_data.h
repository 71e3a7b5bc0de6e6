// What the game keeps beyond a level and a scene, and rules that many ask: the goods of the player, what the
// last level brought, when advertisements are allowed, and the reports to the game's server. Engine data such
// as coins and levels are in VavaraZodadaData. Its files: rozoza_dori_data.cpp, ad_rules.cpp,
// web_reports.cpp.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/game_enum.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/player/props.h"
#include "platform/storage/json_forward.h"

namespace engine {
struct UserEndData;
}

namespace game {

class RozozaDoriData : public engine::Singleton<RozozaDoriData> {
  public:
    using propsType = engine::GameEnum::propsType;

    RozozaDoriData();

    // --- goods ---
    // None for what nobody can hold, such as coins, which are elsewhere.
    Props* GetProp(propsType type);
    std::vector<Props>& propsDict() { return props_; }  // by ascending type
    void SetPropsCount(propsType type, int count);
    void SetPropsTime(propsType type, int seconds);
    // Grants goods and minutes of free use, or uses them with a negative count. A use costs nothing while it
    // is free, and nothing happens when there are too few.
    void ChangePropsCount(propsType type, int count, int addMinute);
    enum class PropsState {
        normal = 0,
        limit = 1,  // free for a while
        free = 2,   // free in the level that teaches the good
    };
    PropsState CheckPropsState(propsType type);
    bool CheckPropsFree(propsType type) { return CheckPropsState(type) != PropsState::normal; }
    bool CheckPropsFree_ForHintLevel(propsType type) const;
    // The booster of a name that the board uses: "Lightening", "HVHit", "Glove", "Storm".
    void ResetPropsData();
    // Tells the cloud how long each is still free.
    void SavePropsDataLastTime() const;
    void AddPropsInfoToDict(platform::Json& record);
    void ReadPropsDataFromDict(const platform::Json& record);

    struct BoosterUnlock {
        propsType type;
        int level;
    };
    // The level that teaches a booster and in which it is free.
    static const std::array<BoosterUnlock, 7> BoosterUnlockLevels;
    static int unlockLevel(propsType type);  // 0 for none
    static inline bool allUnlocked = false;  // while the maker of a level tries it out

    // What the map gives when a level is chosen for the first time.
    struct LevelGift {
        int level;
        propsType good;
        int count;
    };
    static const std::array<LevelGift, 7> GiftLevelList;
    static bool IsShowGiftEffect(int level);

    // --- the level ---
    // On the map's road: no level of a live event. A tower level counts as one, too.
    bool IsNormalLevel() const;
    bool IsNewNormalLevel() const;  // and not won yet
    // Its number in reports, where crown levels and those of the tower have numbers of their own.
    int GetLevelLogID() const;
    static int GetLoopLevelLogID();
    static int GetTowerLevelLogID();

    // Coins that the running level has given so far: "LEVELCOMPLETE_TARGET_GOLD_ADD" counts one more,
    // "LEVELCOMPLETE_TARGET_GOLD_ADD_NUM" says how many they are. They are credited when the level is booked.
    int levelGold = 0;
    // The last level won (LevelHandle::UpdateDataWhenLevelComplete).
    int levelStarNum = 0;
    bool isLevelFirstPass = false;
    // Coins that the map has yet to show. The player has them already: count up from the coins less these.
    int LevelEndGold = 0;

    // What was played counts towards the tasks of the day, once.
    void AddTasksWithQuit();

    // --- advertisements (ad_rules.cpp) ---
    bool isRemoveAd() const;      // the player paid for seeing none
    bool AdMobIsHide() const;     // no banner now
    int hideBannerAdFlag = 0;     // open windows that must not have one
    bool IsAdReady() const;       // a video can be watched
    bool IsVideoCanUseInLevel();  // one may be offered before a level
    void UpdateVideoUseTimeInLevel() { UseLevelVideoTimes += 1; }
    // Of a booster, taken for videos today; none for what videos don't bring.
    static engine::Stored<int>* AdForItemCount(propsType type);
    bool CanWatchAdForGold() const;                                      // the coin shop's video
    double timeToCoinVideo() const;                                      // seconds
    void SaveWatchAdGetGoldTime();                                       // the next one in 8 hours
    engine::Stored<int> UseLevelVideoTimes{"string_video_times_level"};  // today, before levels

    // --- reports (web_reports.cpp) ---
    // The first start of all was in this run.
    bool SendFirstLgoinToFirebase = false;
    void FirebaseFirstLogin();
    void SendUserLoginData(bool isFbLogined);
    void SendUserRegisterData();
    void SendUserConsumeDataToWeb(engine::GameEnum::ConsumeType type, int good, int num, bool limit);
    void SendUserOutputDataToWeb(engine::GameEnum::OutputType type, int good, int num, int minutes);
    void SendUserEndDataToWeb(engine::UserEndData& data);

    // --- small things ---
    // A name for a new player, in the player's language.
    std::string GetInitialName() const;
    // The picture that this player sees instead, in a test of pictures.
    std::string AssetGetJewelSpriteABstring(std::string name) const;

  private:
    std::string heldGoods();

    std::vector<Props> props_;
    engine::Stored<std::string> UseLevelVideoDay{"string_video_level_day_date"};
    engine::Stored<std::string> watchAdGetGoldTime{"string_watch_ad_get_gold_time"};
};

}  // namespace game
