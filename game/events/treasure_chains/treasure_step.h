// One step in the window of a treasure: its goods, and the button that says what it costs. All but the first
// are locked.
#pragma once

#include "game/events/treasure_chains/treasure_chain.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/button.h"

namespace game {

class TreasureStep : public Component {
    COMPONENT(TreasureStep, Component)
  public:
    void init(const TreasureInfo& step, TreasureChain& chain);
    void setLocked(bool locked);
    void hideButton() { claimButton_->object().setActive(false); }
    const TreasureInfo& step() const { return *step_; }
    Object* goodAt(int index) const { return goods_->child(index); }

    void onUpdate() override;
    void claim();

  private:
    void showLockTip();

    const TreasureInfo* step_ = nullptr;  // a row of the table
    TreasureChain* chain_ = nullptr;
    bool locked_ = true;
    Ref<Image> back_, buttonBack_;
    Ref<Object> goods_, adIcon_, tip_;
    Ref<Button> claimButton_;
    Ref<Text> claimText_;
    Ref<ClipPlayer> lock_;
};

}  // namespace game
