// What stands in a cell and loses a life with each hit that counts: crates, rocks, walls, chains. Kinds that
// do more derive from it. A template says how one looks, a row in crate_kinds.cpp has the lives and sounds of
// each kind, and its HitRule which hits count.
#pragma once

#include "engine/board/block.h"
#include "game/obstacles/hit_rule.h"
#include "platform/assets/asset.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/state_machine.h"

namespace game {

using namespace platform;

class EleCrate : public engine::Block {
    COMPONENT(EleCrate, Block)
  public:
    bool AllowNeighborHit = true;      // matches beside it count
    bool ColorSensitive = false;       // but only of its own colour; power-ups always do
    float hitCooldown = 0.15f;         // seconds in which one hit counts
    int LeavesLevel = 0;               // of the ice that it leaves in its cell; 0 for none
    int createdByRocketGunIndex = -1;  // the blow that made it, and doesn't break it
    HitMemory hits;                    // what breaks into others hands it on to them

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
    virtual void showBase() {}  // on which it stands together with its neighbours, once all are there

    const EleCrate* vines() const { return Child.get(); }  // or a chain, that takes its hits; or none
    virtual int hitsLeft() const { return HitLives + (Child ? Child->hitsLeft() : 0); }

  protected:
    // --- for kinds that do more ---
    virtual void SetItemConfig(const engine::N_ItemConfig& config);  // its lives, then Init
    virtual void Init(const engine::ItemConfBase*) {}                // its settings in this level
    virtual void SetLives(int lives);                                // and shows them
    virtual void DestoryCallBack() {}                                // its last life is gone
    virtual void Remove(int mortalStrikeIndex);                      // its object, after all that
    virtual HitRule hitRule() const { return {}; }                   // in its present state
    virtual void showLives();

    // In view, with nothing on top of it or around it, and a hit that counts by its rule. It is noted as
    // taken then.
    bool TakesHit(const engine::BlockHit& hit);
    void keepVines(int hits);  // as many as they still took when they were saved
    void LoseLife();
    void BreakUp(int mortalStrikeIndex);
    void collect();     // it counts for its target
    void leaveCells();  // those that are still its own
    virtual void playHitSound() const;
    void CreateHitEff(int lives) const;  // the shards of a life, of the others that there were

    Ref<StateMachine> animator;  // with "lev", "behit" and "anirandom", which says how it idles
    Ref<EleCrate> Child;         // a vine or chain on it, which takes its hits
    Ref<SpriteRenderer> spriteRenderer_;
    std::string color_;  // of the pieces that open it

  private:
    bool isProtected(const engine::BlockHit& hit, const HitRule& rule) const;
    bool handOn(const engine::BlockHit& hit) const;
    bool suits(const engine::BlockHit& hit, const HitRule& rule) const;
    bool takeFor(const engine::BlockHit& hit);  // for what it lies on; false when it is broken
    bool liesOnTop() const { return itemConfig()->dataType == engine::GameEnum::itemDataType::topJewel; }

    std::vector<Picture> HitSprites_;                // by the lives left; the last one for more
    std::vector<Ref<Object>> HitDynamic_;            // the same, with objects
    std::vector<Ref<Object>> colorCaseGameObjects_;  // layers over it: one for each life beyond the first
    std::vector<std::string> hitEffName_;            // keys of shards, by the lives before; the last for more
    Ref<Object> CollectGo_;                          // flies to the top bar in its place
    std::string HitSound_, CrackSound_;  // in place of its kind's; the second one for its last life
    Ref<EleCrate> Parent_;               // on which it lies
    float updateAniTime_ = 0;
};

}  // namespace game
