// The window of a treasure (UI/Events/superTreasureDlg, endlessTreasureDlg): the next steps of its chain, as
// many as the template has places for. Only the first can be taken; the others move up then.
#pragma once

#include "game/events/treasure_chains/treasure_step.h"

namespace game {

class TreasureChainWindow : public Component {
    COMPONENT(TreasureChainWindow, Component)
  public:
    void onStart() override;

    // The player has got it. False when it isn't the first one here, or another one is still leaving.
    bool showTaken(const TreasureInfo& step);

  private:
    void showAll();
    bool addNext();  // at the first free place, if there is a next one
    Sequence takeFirst();
    Sequence flyOut(Ref<TreasureStep> taken);
    Sequence countDown();

    std::string event_;
    Template step_;
    Ref<Object> places_, steps_, emptyTip_, time_;
    Ref<Text> timeText_;

    TreasureChain* chain_ = nullptr;
    std::vector<Ref<TreasureStep>> shown_;
    bool moving_ = false;
};

}  // namespace game
