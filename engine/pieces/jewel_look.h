// What a piece looks like: the parts that its template gives it, and the clips, glows and drawing order that
// the board gives them. It changes nothing of the game.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/piece_color.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"
#include "platform/motion/tween.h"

namespace engine {

class Jewel;

class JewelLook {
  public:
    explicit JewelLook(Jewel& piece);

    // --- parts of the template; any may be missing ---
    Ref<Object> picture, powerUpPicture;
    Ref<Object> iceShell;
    Ref<Object> hintGlow;        // lights it up while the hint points at it
    Ref<Object> twinkle;         // shown now and then while it rests; hides itself
    Ref<Object> wheel, charge;   // of a colour bomb: its wheel, and what shows while it shoots
    Ref<Object> colorChange;     // of a bubble
    Ref<ClipPlayer> clipPlayer;  // plays the piece's named clips on its own object
    Ref<StateMachine> animator;  // with "beHit", "lev", "idle_ran"

    void reset();             // to that of a fresh piece
    void collectRenderers();  // after parts were added or taken away

    // --- pictures ---
    void setColor(PieceColor color);  // also of a power-up, which counts as of none
    void showBubble(PieceColor color);
    // Turns pale, becomes another by that call, and comes back.
    void change(std::function<void()> change);
    bool stopFade();  // true when there was one
    void showPicture(bool visible);
    void showPowerUp();  // in place of the plain picture
    void hidePowerUp();
    Picture light() const;  // in the shape of what it shows; none for pieces without one

    // --- movement ---
    void playClip(std::string_view clip);
    void playRestClip() { playClip("JewelNormal_A"); }
    void resetScale();
    void setTouched(bool touched);
    void showHint();  // the idle hint points at it
    void hideHint();
    void rest();    // in each frame in which the board does
    void vanish();  // fades away and is switched off, for a deal

    // --- drawing order ---
    void liftOverHint(bool aboveHint);  // above the hint's overlay or back
    void bringToFront();                // in front of its neighbours, for a swap
    void sendBack();                    // and back
    void setMask(MaskInteraction interaction);
    // Hidden by masks until it has reached the place: out of a teleporter, or into the board.
    void comeThrough(GameEnum::Direction8 dir, Vec3 to);

  private:
    void drawPowerUp();
    void glow(bool on, float rate);
    Sequence endHint();
    Sequence waitBehindMask(GameEnum::Direction8 dir, Vec3 to);
    Sequence fadeAway();

    Jewel& piece_;
    PieceColor color_;  // that it shows
    std::vector<Ref<Renderer>> renderers_;
    SequenceHandle maskSequence_, hintSequence_;
    TweenHandle glow_, fade_;
};

}  // namespace engine
