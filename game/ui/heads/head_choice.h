// A head or a frame to choose (content/templates/keys/widgets/headIconPrefab.xml), and which heads are new:
// two of them carry a mark until the player has looked at them.
#pragma once

#include "engine/core/goods_item.h"
#include "engine/core/message.h"
#include "platform/drawing/image.h"

namespace game {

inline const engine::Message<engine::GameEnum::GoodsType, bool /*locked*/> headTapped;
inline const engine::Message<> newHeadsSeen;

namespace NewHeads {

bool isNew(engine::GameEnum::GoodsType head);
void markSeen(engine::GameEnum::GoodsType chosen);  // who chooses one of them has seen both
int count();

}  // namespace NewHeads

class HeadChoice : public Component {
    COMPONENT(HeadChoice, Component)
  public:
    // Not chosen, and locked until it is said otherwise.
    void show(const engine::GoodsItem& itemInfo);
    void setState(bool selected, bool locked);
    void choose();

    const engine::GoodsItem& good() const { return itemConfig_; }
    bool selected() const { return selected_; }
    bool locked() const { return lock_; }

  private:
    engine::GoodsItem itemConfig_;
    bool selected_ = false, lock_ = true;
    Ref<Image> icon_;
    Ref<Object> selectedMark_, lockMark_, newMark_;
};

}  // namespace game
