// The islands of the volcano trip (UI/Events/VolcanoWindow), one for each won level. It shows the players
// where they stood the last time and plays what has happened since: they jump on, and some into the water.
// Whoever lies there himself can come back for coins or a video.
#pragma once

#include "game/events/volcano/volcano_heads.h"
#include "platform/drawing/text.h"
#include "platform/motion/tween.h"
#include "platform/ui/scroll_view.h"

namespace game {

class VolcanoWindow : public Component {
    COMPONENT(VolcanoWindow, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;

    void playNextLevel();  // to the next level
    void comeBackForVideo();
    void comeBackForCoins();

  private:
    void updateButtons();
    void showCount(int people, int level);
    Sequence countDown();

    // --- the players (volcano_players.cpp) ---
    using Place = VolcanoHeads::Place;
    Place placeOn(int island, Vec2 offset) const;
    Place inWater(int island, size_t nth) const;  // beside that island
    static Place ofPlayer(Place place);           // larger than others
    VolcanoHeads* addHead(Place place, int headIcon, int headFrame);
    void addPlayers(int island);
    void addFallers(int island);
    float viewY() const;
    void setViewY(float y);
    float viewOf(int island) const;
    Sequence appear();
    Sequence showJumps();
    Sequence moveOn(int from);
    Sequence showFall();
    Sequence comeBack();

    std::vector<Ref<Object>> floatingIsland_;  // the first one is the beach
    Ref<ScrollView> scrollRect_;
    Ref<Object> content_, heads_;
    Ref<Text> endPeopleText_, levelNum_, timeText_, titleText_;
    Ref<Object> nextButton_, onLoseButtons_, videoButton_;

    std::vector<Ref<VolcanoHeads>> passing_;  // rivals who go on with the player, from the back
    std::vector<Ref<VolcanoHeads>> falling_;  // those who fall at the next jump
    Ref<VolcanoHeads> player_;
    bool out_ = false;   // the player is seen in the water
    bool busy_ = false;  // something is being played
};

}  // namespace game
