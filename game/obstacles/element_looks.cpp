// Small parts that only change how an element looks. Templates carry them; no code asks for them.
#include "game/obstacles/look_chance.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/state_machine.h"

namespace game {

using namespace platform;

// A clip calls it at a moment of its own; with a chance it leads to another idle movement.
class RandomAniEvent : public Component {
    COMPONENT(RandomAniEvent, Component)
  public:
    int randomNum = 0;  // per cent, less one

    void SETRandomAnimatorTrigger() {
        if (randomNum >= lookChance().range(0, 100)) object().get<StateMachine>()->setTrigger("idle2");
    }
};

// Each of its kind begins with one of several pictures.
class RandomJewelPic : public Component {
    COMPONENT(RandomJewelPic, Component)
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
    float Alpha = 1;

    void onStart() override { ChangeChildrenAlpha(); }
    void onLateUpdate() override {
        if (Alpha != alphaCache_) ChangeChildrenAlpha();
    }

  private:
    void ChangeChildrenAlpha() {
        alphaCache_ = Alpha;
        for (SpriteRenderer* sprite : object().getAllInChildren<SpriteRenderer>(true))
            sprite->color = Color{1, 1, 1, Alpha};
    }
    float alphaCache_ = 1;
};

DESCRIBE(RandomAniEvent) {
    c.field("randomNum", &RandomAniEvent::randomNum);
    c.operation("SETRandomAnimatorTrigger", &RandomAniEvent::SETRandomAnimatorTrigger);
}
DESCRIBE(RandomJewelPic) { c.field("sprites", &RandomJewelPic::sprites); }
DESCRIBE(SpriteRenderGroup) { c.field("Alpha", &SpriteRenderGroup::Alpha); }

}  // namespace game
