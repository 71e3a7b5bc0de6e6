#include "game/map/level_stars_effect.h"

#include "engine/core/vibration.h"
#include "game/map/level_button.h"
#include "game/map/map_scene.h"
#include "game/ui/rising_notes.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(LevelStarsEffect) {
    using C = LevelStarsEffect;
    c.field("stars", &C::stars).field("starShowClip", &C::starShowClip_);
    c.field("flyTime", &C::flyTime).field("waitTime", &C::waitTime);
}

void LevelStarsEffect::flyTo(int count, LevelButton& button) {
    constexpr Vec3 overMarker{0, 3.3f, 0};
    object().setPosition(button.object().position() + overMarker);
    object().setActive(true);
    for (int i = 0; i < int(stars.size()); ++i) stars[i]->setActive(i < count);
    start(flyToButton(count, &button));
}

Sequence LevelStarsEffect::flyToButton(int count, Ref<LevelButton> button) {
    const std::string clip = concat("LevelStarsEffect", count);
    starShowClip_->play(clip);
    co_await seconds(starShowClip_->length(clip));
    for (int i = 0; i < count; ++i) {
        const Vec2 place = button->stars[i]->position().xy();
        chain()
            .add(moveTo(*stars[i], place, flyTime).ease(Ease::inBack))
            .with(scaleTo(*stars[i], 0.35f, flyTime).ease(Ease::inQuad))
            .call([this, i, button] {
                stars[i]->setActive(false);
                engine::vibrate();
                if (button) button->showStar(i);
            });
        co_await seconds(waitTime);
    }
    co_await seconds(flyTime);
    if (MapScene* map = MapScene::instance.get()) map->flyStarsToTopBar(count, *button);
    object().setActive(false);
}

void LevelStarsEffect::flyToTopBar(int count, LevelButton& button) {
    object().setActive(true);
    for (const Ref<Object>& star : stars) star->setActive(false);
    start(flyOneByOne(count, &button));
}

Sequence LevelStarsEffect::flyOneByOne(int count, Ref<LevelButton> button) {
    for (int i = 0; i < count; ++i) {
        Object& star = *stars[i];
        star.setPosition(button->stars[i]->position());
        star.setLocalScale({0.3f, 0.3f});
        star.setActive(true);
        const Vec3 from = star.position(), to = MapScene::instance->starTarget->position();
        const Vec3 bend{to.x + (i - 1) * 1.5f - 2, (from.y + to.y) / 2, 0};
        chain().add(moveAlong(star, bend, to, flyTime).ease(Ease::inQuad)).call([this, i] {
            stars[i]->setActive(false);
            arrivalNotes().play();
            engine::vibrate();
            if (MapScene* map = MapScene::instance.get()) map->showStarArrived();
        });
        co_await seconds(waitTime);
    }
    co_await seconds(flyTime);
    object().setActive(false);
}

}  // namespace game
