// The islands of the volcano trip (UI/Events/VolcanoPanel), one for each won level. It shows the players
// where they stood the last time and plays what has happened since: they jump on, and some into the water.
// Whoever lies there himself can come back for coins or a video.
#pragma once

#include "game/events/volcano/volcan_heads.h"
#include "platform/drawing/text.h"
#include "platform/motion/tween.h"
#include "platform/ui/scroll_view.h"

namespace game {

class VolcanoPanel : public Component {
    COMPONENT(VolcanoPanel, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;

    void OnNextBtn();  // to the next level
    void OnWatchADBtnClick();
    void OnCostCoinsBtnClick();

  private:
    void UpdateButtons();
    void showCount(int people, int level);
    Sequence countDown();

    // --- the players (volcano_panel_players.cpp) ---
    using Place = VolcanHeads::Place;
    Place placeOn(int island, Vec2 offset) const;
    Place inWater(int island, size_t nth) const;  // beside that island
    static Place ofPlayer(Place place);           // larger than others
    VolcanHeads* addHead(Place place, int headIcon, int headFrame);
    void addPlayers(int island);
    void addFallers(int island);
    float viewY() const;
    void setViewY(float y);
    float viewOf(int island) const;
    Sequence appear();
    Sequence LevelAnima();
    Sequence moveOn(int from);
    Sequence LevelLoseAnim();
    Sequence comeBack();

    std::vector<Ref<Object>> FloatingIsland_;  // the first one is the beach
    Ref<ScrollView> scrollRect_;
    Ref<Object> content_, Heads_;
    Ref<Text> endPeopleText_, LevelNum_, TimeText_, TitleText_;
    Ref<Object> nextBtn_, onLoseBtns_, adBtn_;

    std::vector<Ref<VolcanHeads>> headsPass_;   // rivals who go on with the player, from the back
    std::vector<Ref<VolcanHeads>> headsClass_;  // those who fall at the next jump
    Ref<VolcanHeads> player_;
    bool out_ = false;   // the player is seen in the water
    bool busy_ = false;  // something is being played
};

}  // namespace game
