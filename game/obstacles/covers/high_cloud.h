// A high cloud: the piece below it falls and is seen, but can't be used until the cloud is hit away. Clouds
// side by side are one picture (GrownArea).
#pragma once

#include "engine/board/cover.h"
#include "platform/scene/object.h"

namespace game {

class HighCloud : public engine::Cover {
    COMPONENT(HighCloud, Cover)
  public:
    void init(int c, int r, std::shared_ptr<engine::ItemConfig> config) override;
    void onHit(bool byEffect = false) override;
    void destroyCover() override;

  private:
    Sequence part();

    Ref<Object> cloudLine1_, cloudLine2_;  // one of them on half of the clouds
};

}  // namespace game
