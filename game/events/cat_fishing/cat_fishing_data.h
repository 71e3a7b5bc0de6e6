// Cat fishing: a line of rewards hangs below a cat's boat. The next one is for a video, one every two
// minutes, or all that are left are for money (game/CatFishing.tsv). With the last one the cat is gone for
// good.
#pragma once

#include <vector>

#include "engine/core/goods_item.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

struct CashShopInfo;

struct CatFishingInfo {
    int productId = 0;  // in the cash shop
    std::vector<engine::GoodsItem> awards;

    static const CatFishingInfo& instance();
    int awardCount() const { return int(awards.size()); }
};

class CatFishingData : public engine::Singleton<CatFishingData> {
  public:
    engine::Stored<int> rewardIndex{"CatFishingDlgRewardIndex", 0, {0, 30}};  // of the next reward
    engine::Stored<int> firstIn{"CatFish_First_In", 1};                       // 0: its window was seen

    bool isComplete() const { return rewardIndex >= CatFishingInfo::instance().awardCount(); }
    int secondsToVideo() const;  // until there may be the next one
    bool canWatch() const;
    static const CashShopInfo* product();

    void watch();  // a video for the next reward
    // Answers. They may come when the window is closed.
    void watched();
    void bought();

    void pass(int rewards);  // for testers: as if they had been taken
    void reset();

  private:
    void take(int rewards, std::string_view window);

    engine::Stored<std::string> expirationTime_{"CatFishingDlgExpirationTime"};  // of the pause; ticks, UTC
    bool watching_ = false;                                                      // a video runs for it
};

}  // namespace game
