// What shows beside or behind pieces: the two power-ups that are about to be combined, the glow of a hint,
// what a spawner will bring, a reward that was earned.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "engine/core/piece_color.h"
#include "platform/drawing/image.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/drawing/text.h"

namespace engine {

class Spawn;

// Two power-ups circling one another before they go off.
class CirclingPowerUps : public Component {
    COMPONENT(CirclingPowerUps, Component)
  public:
    struct Side {
        GameEnum::PowerUpType kind{};
        PieceColor color;
        bool isHorizontal = false;
    };
    void init(const Side& one, const Side& two);

  private:
    Ref<SpriteRenderer> side1_, side2_;
};

// Two halves of a colour bomb and a dye, shaking before they combine. The half of the dye takes its picture.
class ShakingHalves : public Component {
    COMPONENT(ShakingHalves, Component)
  public:
    // The dye's half lies behind the other one.
    void showDye(bool left, PieceColor color);
    void showTwoDyes(PieceColor color);

    void onDisable() override;

  private:
    Ref<SpriteRenderer> leftRender_, rightRender_;
    Picture initPicture_;  // what both go back to
};

// Says what a spawner brings next. It lies on whatever still fills the spawner's cell, else on the edge where
// pieces come in, so that none of them looks like more than it is.
class SpawnerSign : public Component {
    COMPONENT(SpawnerSign, Component)
  public:
    static constexpr float fadeTime = 0.25f;

    void show(int item, const Spawn& spawner);  // in each frame; -1: nothing that is known

  private:
    int item_ = -1;
    Ref<SpriteRenderer> icon_;
};

// "+2" and what was collected for an event.
class EventGainNote : public Component {
    COMPONENT(EventGainNote, Component)
  public:
    // Rises from the cell; at the border of the screen, from beside it.
    static void show(Cell cell, GameEnum::Feature event, int num, PieceColor color);
    void set(GameEnum::Feature event, int num, PieceColor color);

  private:
    Ref<Text> numText_;
    Ref<Image> iconImage_;
};

}  // namespace engine
