// The wall in the window of the gem vault: bricks, the gems behind them, and what a blow looks like.
#pragma once

#include "game/events/gem_vault/gem_vault_wall.h"
#include "platform/drawing/image.h"
#include "platform/motion/clip_player.h"

namespace game {

struct GemVaultInfo;

class GemVaultBrick : public Component {
    COMPONENT(GemVaultBrick, Component)
  public:
    int index = 0;
    void strike();
};

class GemVaultBricks : public Component {
    COMPONENT(GemVaultBricks, Component)
  public:
    void build(const GemVaultInfo& stage, const GemVaultWall& wall);  // as large as its parent has room
    Sequence fall();  // its bricks come down from above; what they hide isn't seen before
    Object& brick(int index) const { return *bricks_[size_t(index)]; }
    Object* gem(int id) const { return gems_[size_t(id)].get(); }  // none when it isn't behind this wall

    Sequence strike(int index);                   // the pickaxe comes down; over when it hits
    void breakOne(int index);                     // and the brick bursts
    Sequence breakAll(std::vector<int> indexes);  // one after the other, without a pickaxe
    void collapse();                              // all that are left fall down

    void onUpdate() override { fit(); }

  private:
    Vec2 placeOf(float column, float row) const;
    void fit();
    Object& makeEffect(std::string_view name, int brickIndex);  // over it; it goes by itself
    void burst(int index);                                      // what flies

    GemVaultWall wall_;  // as it was when it was built
    Vec2 room_;          // to which it is fitted
    Picture shard_;
    Ref<Object> gemLayer_, brickLayer_, effects_;
    std::vector<Ref<Object>> bricks_, gems_;
};

}  // namespace game
