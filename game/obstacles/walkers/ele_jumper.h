// A snail: every hit earns it a step on its line, and it runs over the pieces there. Its goal is the house at
// the end of that line, where it counts for the level. Snails and houses show by their colour and pattern
// which line is whose.
#pragma once

#include "engine/core/item_type.h"
#include "game/obstacles/walkers/ele_walker.h"
#include "platform/motion/clip_player.h"

namespace game {

class EleJumper : public EleWalker {
    COMPONENT(EleJumper, EleWalker)
  public:
    void OnItemGetBlock(const engine::N_ItemConfig& config, engine::GameEnum::itemType type,
                        int dynamicValue) override;
    void OnHit(const engine::BlockHit& hit) override;
    void bump() override;
    void GetEleTargetNumAndType(int& targetNum, engine::GameEnum::TargetType& targetType) const override;
    void onStart() override;

  protected:
    int ownLine() const override { return ownLine_; }
    std::string_view stepSound() const override { return "snailStepSound"; }
    engine::GameEnum::itemType goal() const override { return engine::GameEnum::itemType::JUMPEREND; }
    bool isBlocked(engine::KwVector2Int cell) const override;
    void strike(engine::KwVector2Int cell) override;
    Sequence enter(engine::KwVector2Int cell) override;
    void rest() override;

  private:
    void feelHit();

    int ownLine_ = -1;
    int bumpedInMove_ = -1;
    Ref<ClipPlayer> effAnimation_;  // shows that it has steps to go
    Ref<SpriteRenderer> jumperPicSide_, jumperPicBack_, jumperPicFront_;
    std::vector<Picture> jumperPics_;  // by the number of its line, and again from the first
};

}  // namespace game
