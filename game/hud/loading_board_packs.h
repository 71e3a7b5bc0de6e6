// A pack for money below the board of a level that has run out of moves: goods, and moves to go on with. The
// first pack is offered once a day, the dearer one after it.
#pragma once

#include "platform/drawing/text.h"
#include "platform/scene/world.h"

namespace game {

using namespace platform;

struct CashShopInfo;
struct FailShopConf;

class LoadingBoardPacks : public Component {
    COMPONENT(LoadingBoardPacks, Component)
  public:
    // The next one for this player; none where nothing is sold.
    struct Offer {
        const FailShopConf* pack = nullptr;
        const CashShopInfo* product = nullptr;
    };
    static Offer next();

    void onCreate() override;
    void OnFailShopPackBuy();

  private:
    Offer offer_;
    Ref<Object> goods_;  // where they are shown
    Template good_;
    Ref<Text> MoneyText_;
};

}  // namespace game
