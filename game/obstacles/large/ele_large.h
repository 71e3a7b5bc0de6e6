// The base of what fills several cells: jars, chests, animals. It has as many lives as its item's Lev and
// loses one for each hit that counts, also for a blow that breaks others at once. Its template shows them
// with a picture for each number of lives (HitSprites) or with as many things (parts). When the last one is
// gone, the board waits until its cells are free. A kind says what comes of a life, and of the end.
#pragma once

#include "game/obstacles/ele_crate.h"

namespace game {

class EleLarge : public EleCrate {
    COMPONENT(EleLarge, EleCrate)
  public:
    void OnHit(const engine::BlockHit& hit) override;
    bool IsMultiGridEle() const override { return true; }

  protected:
    virtual void lifeLost(const engine::BlockHit&) {}  // the last one, too; HitLives is lower already
    virtual void leave() {}                            // its cells are free, its object will soon go

    HitRule hitRule() const override;
    void SetItemConfig(const engine::N_ItemConfig& config) override;
    void showLives() override;
    Sequence end();
    void playClip(std::string_view name) const;  // if it has one of that name

    std::vector<Ref<Object>> parts_;  // the first ones stand for the lives left

  private:
    float cellsAfter_ = 0.1f;  // seconds from the last hit until its cells are free
    float goneAfter_ = 1;      // and from then on until its object is
};

}  // namespace game
