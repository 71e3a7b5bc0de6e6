// What stands in a cell and loses a life with each hit that counts: crates, rocks, walls, chains. Kinds that
// do more derive from it. A template says how one looks and what it lets count; a row in ele_crate.cpp has
// the lives and sounds of each kind.
#pragma once

#include <array>

#include "engine/board/block.h"
#include "platform/assets/asset.h"
#include "platform/drawing/sprite_renderer.h"

namespace game {

using namespace platform;

class EleCrate : public engine::Block {
    COMPONENT(EleCrate, Block)
  public:
    bool AllowNeighborHit = true;      // matches beside it count
    bool ColorSensitive = false;       // but only of its own colour; power-ups always do
    float hitCooldown = 0.15f;         // seconds in which one hit counts
    std::string ObstacleName;          // the target that it counts for
    int createdByRocketGunIndex = -1;  // the blow that made it, and doesn't break it

    void OnHit(const engine::BlockHit& hit) override;
    void SetLocation(int _column, int _row) override;
    void AddCirrus(engine::Block* cirrus, int lev) override;
    void OnItemGetBlock(const engine::N_ItemConfig& config, engine::GameEnum::itemType type,
                        int dynamicValue = -1) override;
    void SetStateData(const engine::SavedState& state) override;
    void GetEleTargetNumAndType(int& targetNum, engine::GameEnum::TargetType& targetType) const override;
    bool CanBeReset() const override;
    bool IsBlockScreenSwitch() const override;
    void onUpdate() override;

  protected:
    virtual void Init(const engine::ItemConfBase*) {}  // its settings in this level
    virtual void SetLives(int lives);                  // and shows them
    virtual void DestoryCallBack() {}

  private:
    bool counts(const engine::BlockHit& hit) const;
    void lose();
    void breakUp();
    void collect();
    void leaveCells();
    void burst() const;
    void playHitSound() const;

    std::vector<Picture> HitSprites_;                // by the lives left; the last one for more
    std::vector<Ref<Object>> colorCaseGameObjects_;  // layers over it: one for each life beyond the first
    Ref<SpriteRenderer> spriteRenderer_;
    Ref<Object> CollectGo_;                                  // flies to the top bar in its place
    std::string hitEffName_;                                 // key of the shards
    std::string color_;                                      // of a crate that only its colour opens
    Ref<EleCrate> Child_;                                    // a vine on it, which takes its hits
    std::array<int, 5> effectHitCache_{-1, -1, -1, -1, -1};  // effects that have hit it
    size_t nextEffect_ = 0;
    float curHitCooldown_ = 0;
};

}  // namespace game
