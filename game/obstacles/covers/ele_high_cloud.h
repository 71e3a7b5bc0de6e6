// A high cloud: the piece below it falls and is seen, but can't be used until the cloud is hit away. Clouds
// side by side are one picture (GrownArea).
#pragma once

#include "engine/board/ele_cover_base.h"
#include "platform/scene/object.h"

namespace game {

using namespace platform;

class EleHighCloud : public engine::EleCoverBase {
    COMPONENT(EleHighCloud, EleCoverBase)
  public:
    void Init(int c, int r, std::shared_ptr<engine::N_ItemConfig> pItemConfig) override;
    void OnHit(bool is_effect_hit = false) override;
    void BeDestroy() override;

  private:
    Sequence part();

    Ref<Object> CloudLine1_, CloudLine2_;  // one of them on half of the clouds
};

}  // namespace game
