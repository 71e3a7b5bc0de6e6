// A node in the window of a pass (UI/Events/passNode): its number, a prize for everybody and one for who has
// bought the pass (UI/Events/passPrize).
#pragma once

#include "game/events/passes/pass.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace platform;

class PassPrizeControl : public Component {
    COMPONENT(PassPrizeControl, Component)
  public:
    void SetInfo(const PassNodeInfo& node, bool vip);
    const PassNodeInfo* node() const { return node_; }
    void UpdateState(Pass::itemState state);
    void ItemClick();  // takes the goods, or tells what they are

  private:
    const Pass::Goods& goods() const { return vip_ ? node_->vipAwardInfo : node_->normalAwardInfo; }
    Sequence ShowGetAwardEffect(Pass::Goods taken);

    const PassNodeInfo* node_ = nullptr;  // a row of the table
    bool vip_ = false;
    Pass::itemState state_ = Pass::itemState::normal;
    Ref<Image> back_, chest_;  // several goods are in a chest
    Ref<Object> inside_, icons_;
    Ref<Object> LockPic_, IsGetPic_, CanGetPic_;
    Ref<ClipPlayer> clips_;
};

class PassNodeControl : public Component {
    COMPONENT(PassNodeControl, Component)
  public:
    void Set(const PassNodeInfo& node, Pass& pass);
    void UpdateState(int items);

  private:
    const PassNodeInfo* node_ = nullptr;
    Pass* pass_ = nullptr;
    Ref<Image> badge_;
    Ref<Text> CurLevelText_;
    Ref<Object> start_;  // in place of the first number
    Ref<PassPrizeControl> ItemCommon_, ItemVip_;
};

}  // namespace game
