// The window of a pass (parts/pass; each pass builds its own on it): its nodes one below the other, with a
// bar that fills towards the next one. It begins with what it has shown last and plays from there.
#pragma once

#include "game/events/passes/pass.h"
#include "game/ui/goods/preview_bubble.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/slider.h"

namespace game {

class PassPrize;
class PassNode;

class PassWindow : public Component {
    COMPONENT(PassWindow, Component)
  public:
    void onCreate() override;
    void onStart() override;

    Pass& pass() const { return *pass_; }
    void buy();       // offers the pass, or tells about it when there is nothing to buy
    void showHelp();  // what it is all about
    void showTips(const Object& card, std::string_view title, const Pass::Goods& goods);
    void touch();  // the player does something himself

  private:
    void hideTip();
    void makeNodes();
    void updateNodes();
    void updateVipOffer();
    void updateLockEffect();
    void fitToFree();  // there is only one prize for each node

    // How many things it shows; the bar, the prize beside it and the way between the nodes follow.
    float count() const { return count_; }
    void setCount(float count);
    const PassNodeInfo* next() const { return info_->nextNode(int(count_)); }

    // The view, from the upper end of the nodes downwards.
    float centreOf(int index) const;
    float placeOf(int index) const;
    int inFocus() const;  // the first node with something to take, else the next one
    float contentY() const;
    void setContentY(float y);

    Object* openHelp();
    Sequence play(int items);
    Sequence followTime();           // until the pass is over
    Sequence open();                 // the nodes that were reached
    Sequence introduce(bool first);  // once up from the last prize
    void celebrate();                // it was bought, and no gift window shows that

    Pass* pass_ = nullptr;
    const PassInfo* info_ = nullptr;  // rows of the table
    float step_ = 0;                  // from node to node
    float count_ = 0;
    bool touched_ = false;  // nothing more moves by itself
    bool asked_ = true;     // the player has opened it: at first it explains itself then, and not before

    std::string event_;  // its name in Switch.tsv
    Template help_;
    float nodeDistance_ = 300;
    std::vector<Picture> scenes_;  // for one season after the other, or only one
    std::vector<Color> grounds_;   // as many, below them
    Ref<Image> scene_, ground_;
    Ref<Text> nameText_, what_, barText_, price_, bought_, tipTitle_;
    Ref<Slider> bar_;
    Ref<PassPrize> nextPrize_;  // beside the bar
    Ref<ScrollView> scrollView_;
    Ref<Object> content_, itemList_;  // all that scrolls, and the nodes in it
    Ref<Object> line_, way_;          // from the first to the last, and how far it is filled
    Ref<Object> heads_, buyVipButton_, trailsEffect_;
    Ref<ClipPlayer> lockEffect_;  // on the way to the next node
    Ref<PreviewBubble> tip_;
    std::vector<Ref<PassNode>> nodes_;  // by node
};

}  // namespace game
