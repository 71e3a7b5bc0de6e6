// Points at a possible move: the piece nudges the one it would change places with, glows and lies over the
// others, and lines around the match show what it would make. While a tutorial runs, a hand shows the way
// too. It stands on the play scene's hand object, and whatever it shows ends when that object is hidden.
#pragma once

#include "engine/rules/match.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/clip_player.h"

namespace game {

class GuideHand : public Component {
    COMPONENT(GuideHand, Component)
  public:
    static inline Ref<GuideHand> current;
    // Runs the present tutorial; set by it. Without one the hand itself stays hidden.
    static inline Ref<Component> tutorial;

    // Of a match the first piece changes places with the second; of one piece, it is a tap. With autoHide the
    // hint ends after 2.5 s, with `loop` it begins again as often.
    void showHint(const engine::Match& hint, bool autoHide, bool hideHand, bool loop);
    void stopLoop() { loop_.stop(); }
    void showIdleHint(const engine::Match& hint);  // when the player doesn't move
    void closeIdleHint();
    void showTap(Vec2 location, float rotation, bool asHand);
    // Beside an element of the interface, wherever that goes when the window changes its size.
    void showTap(Object& element, Vec2 beside, float rotation, bool asHand);
    void destroy() { object().setActive(false); }

    void onCreate() override { current = this; }
    void onLateUpdate() override;
    void onDisable() override;

  private:
    void showPictures(bool hand, bool arrow);
    void outline(const engine::Match& hint);
    void removeOutline();
    void nudge(engine::Jewel& jewel, const engine::Jewel& other);
    void placeAt(const engine::Match& hint);
    void lower();  // the pieces that lie over the others
    Sequence repeat(engine::Match hint, bool autoHide, bool hideHand);
    Sequence hideLater();
    Sequence removeOutlineLater();

    // From the scene.
    Ref<Object> handSprite_;
    Ref<SpriteRenderer> arrowSprite_;
    Picture arrowHandSprite_;  // a hand in place of the arrow
    Ref<ClipPlayer> clips_;    // with "tap"

    Ref<Object> element_;  // that it points at
    Vec2 beside_;
    std::vector<LifeRef<engine::Jewel>> raised_;
    std::vector<Ref<Object>> edges_;
    SequenceHandle loop_, hiding_, outlineEnd_;
};

}  // namespace game
