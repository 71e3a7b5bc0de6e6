// A crocodile lies in wait at a cell, that on which its object is put. When the board has come to rest and a
// piece lies there, it swallows it. It eats once in its life.
#include "engine/board/live_level.h"
#include "engine/core/play_sound.h"
#include "engine/level/level_controller.h"
#include "engine/level/settle_hold.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/claim.h"
#include "game/obstacles/play_clip.h"

namespace game {

using namespace engine;

class Crocodile : public Component {
    COMPONENT(Crocodile, Component)
  public:
    int column = 0, row = 0;
    Sound eatSound;

    bool hasPrey() const { return prey(); }
    void onStart() override;

  private:
    Jewel* prey() const;
    Sequence lieInWait();
    Sequence eatJewel(LifeRef<Jewel> jewel);
};

DESCRIBE(Crocodile) { c.field("eatSound", &Crocodile::eatSound); }

namespace {

void sink(const Jewel& jewel, float shrink, float drop) {
    Object& object = jewel.object();
    object.setLocalScale(object.localScale() - Vec2{shrink, shrink});
    object.setPosition(object.position() - Vec3{0, drop, 0});
}

}  // namespace

void Crocodile::onStart() {
    const Cell cell = cellAt(object().position());
    column = cell.x, row = cell.y;
    start(lieInWait());
}

Jewel* Crocodile::prey() const {
    const LevelController& controller = *LevelController::current;
    Jewel* jewel = liveBoard().openJewelAt(column, row);
    const bool fit = jewel && jewel->fall.landed && !jewel->claims.held;
    return fit && controller.mode() == GameEnum::LevelMode::Play ? jewel : nullptr;
}

Sequence Crocodile::lieInWait() {
    co_await until([this] { return LevelController::current->isPlayersTurn() && hasPrey(); });
    co_await start(eatJewel(prey()));
}

Sequence Crocodile::eatJewel(LifeRef<Jewel> jewel) {
    constexpr float untilItSnaps = 0.1f;
    const SettleHold still;
    const Vec2 scale = jewel->object().localScale();
    const Claim mouthful(*jewel, &JewelClaims::held);
    jewel->fall.landed = false;
    tellLevel(&LevelController::onJewelMoved);
    co_await seconds(untilItSnaps);
    if (jewel) jewel->fall.stop();
    playClip(object(), "Eat");
    for (int frame = 0; frame < 17 && jewel; ++frame) {
        frame < 7 ? sink(*jewel, 0.03f, 0.05f) : sink(*jewel, 0.05f, 0.07f);
        co_await nextFrame();
    }
    if (!jewel) co_return;
    playSound(eatSound.name());
    jewel->object().setLocalScale(scale);
    jewel->object().setActive(false);
    co_await nextFrame();
}

}  // namespace game
