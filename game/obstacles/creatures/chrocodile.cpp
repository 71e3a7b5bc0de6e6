// A crocodile lies in wait at a cell, that on which its object is put. When the board has come to rest and a
// piece lies there, it swallows it. It eats once in its life.
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/obstacles/play_clip.h"

namespace game {

using namespace engine;

class Chrocodile : public Component {
    COMPONENT(Chrocodile, Component)
  public:
    int Column = 0, Row = 0;
    std::string EatSound;

    bool HasJewel() const { return prey(); }
    void onStart() override;

  private:
    Kw_Jewel* prey() const;
    Sequence lieInWait();
    Sequence EatJewel(LifeRef<Kw_Jewel> jewel);
};

DESCRIBE(Chrocodile) { c.field("EatSound", &Chrocodile::EatSound); }

namespace {

// Lets the fall and the rest of the board know that the piece isn't free, or is again.
void hold(Kw_Jewel& jewel, bool held) {
    jewel.SetAllowMove(!held, true);
    jewel.IsLanded = false;
    EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
}

void sink(const Kw_Jewel& jewel, float shrink, float drop) {
    Object& object = jewel.object();
    object.setLocalScale(object.localScale() - Vec2{shrink, shrink});
    object.setPosition(object.position() - Vec3{0, drop, 0});
}

}  // namespace

void Chrocodile::onStart() {
    const Vec2 place = object().position().xy();
    Column = int(std::lround(place.x)), Row = int(std::lround(place.y));
    start(lieInWait());
}

Kw_Jewel* Chrocodile::prey() const {
    const GameManager& controller = *GameManager::current;
    Kw_Jewel* jewel = controller.level->GetJewel(Column, Row, true);
    const bool fit = jewel && jewel->IsLanded && jewel->AllowMove() && !jewel->IsDirt;
    return fit && controller.GameMode() == GameEnum::GameModes::Play ? jewel : nullptr;
}

Sequence Chrocodile::lieInWait() {
    co_await until([this] { return GameManager::current->isPlayersTurn() && HasJewel(); });
    co_await start(EatJewel(prey()));
}

Sequence Chrocodile::EatJewel(LifeRef<Kw_Jewel> jewel) {
    constexpr float untilItSnaps = 0.1f;
    const SettleHold still;
    const Vec2 scale = jewel->object().localScale();
    hold(*jewel, true);
    co_await seconds(untilItSnaps);
    if (jewel) jewel->StopBounce();
    playClip(object(), "Eat");
    for (int frame = 0; frame < 17 && jewel; ++frame) {
        frame < 7 ? sink(*jewel, 0.03f, 0.05f) : sink(*jewel, 0.05f, 0.07f);
        co_await nextFrame();
    }
    if (!jewel) co_return;
    playSound(EatSound);
    if (jewel->IsFruit) ++KwMapData::Instance().BananaLeft;  // another one comes for it
    hold(*jewel, false);
    jewel->object().setLocalScale(scale);
    jewel->object().setActive(false);
    co_await nextFrame();
}

}  // namespace game
