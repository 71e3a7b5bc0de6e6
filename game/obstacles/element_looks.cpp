// Small parts that only change how an element looks. Templates carry them; no code asks for them.
#include "game/obstacles/look_chance.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/state_machine.h"

namespace game {

// A clip calls it at a moment of its own; with a chance it leads to another idle movement.
class RandomClipEvent : public Component {
    COMPONENT(RandomClipEvent, Component)
  public:
    int randomNum = 0;  // per cent, less one

    void playIdleByChance() {
        if (randomNum >= lookChance().range(0, 100)) object().get<StateMachine>()->setTrigger("idle2");
    }
};

// Each of its kind begins with one of several pictures.
class RandomJewelPicture : public Component {
    COMPONENT(RandomJewelPicture, Component)
  public:
    std::vector<Picture> sprites;

    void onStart() override {
        auto* renderer = object().get<SpriteRenderer>();
        if (renderer && !sprites.empty())
            renderer->picture = sprites[size_t(lookChance().range(0, int(sprites.size())))];
    }
};

// How clear all pictures of an object are, also the hidden ones. A tint of their own is lost.
class SpriteRenderGroup : public Component {
    COMPONENT(SpriteRenderGroup, Component)
  public:
    float alpha = 1;

    void onStart() override { changeChildrenAlpha(); }
    void onLateUpdate() override {
        if (alpha != alphaCache_) changeChildrenAlpha();
    }

  private:
    void changeChildrenAlpha() {
        alphaCache_ = alpha;
        for (SpriteRenderer* sprite : object().getAllInChildren<SpriteRenderer>(true))
            sprite->color = Color{1, 1, 1, alpha};
    }
    float alphaCache_ = 1;
};

DESCRIBE(RandomClipEvent) {
    c.field("randomNum", &RandomClipEvent::randomNum);
    c.operation("PlayIdleByChance", &RandomClipEvent::playIdleByChance);
}
DESCRIBE(RandomJewelPicture) { c.field("sprites", &RandomJewelPicture::sprites); }
DESCRIBE(SpriteRenderGroup) { c.field("alpha", &SpriteRenderGroup::alpha); }

}  // namespace game
