// An ice ejector can't be broken: hits fill it up, and the one that finds it full throws ice onto free cells
// of the board. Once there lies as much as the GrassEjected target asks for, all of them close.
#pragma once

#include "game/obstacles/ele_crate.h"
#include "platform/motion/clip_player.h"

namespace game {

class EleIceEjector : public EleCrate {
    COMPONENT(EleIceEjector, EleCrate)
  public:
    bool targetEnough = false;

    void Close();
    void OnHit(const engine::BlockHit& hit) override;
    void OnTouch() override;
    engine::SavedState GetStateData() const override;
    void SetStateData(const engine::SavedState& state) override;

  protected:
    void showLives() override;

  private:
    void play(std::string_view clip, std::string_view sound);

    Ref<ClipPlayer> iceEjectorAni_;  // "Fill", "Eject", "Touch" and "Close"
    Ref<Object> lid_;                // over a closed one
};

}  // namespace game
