#include "game/map/level_stars_effect.h"

#include "engine/core/event_system.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"
#include "game/ui/rising_notes.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(LevelStarsEffectControl) {
    using C = LevelStarsEffectControl;
    c.field("stars", &C::stars).field("starShowAni", &C::starShowAni_);
    c.field("flyTime", &C::flyTime).field("waitTime", &C::waitTime);
}

void LevelStarsEffectControl::PlayAni(int count, UILevel& button) {
    constexpr Vec3 overMarker{0, 3.3f, 0};
    object().setPosition(button.object().position() + overMarker);
    object().setActive(true);
    for (int i = 0; i < int(stars.size()); ++i) stars[i]->setActive(i < count);
    start(flyToButton(count, &button));
}

Sequence LevelStarsEffectControl::flyToButton(int count, Ref<UILevel> button) {
    const std::string clip = concat("LevelStarsEffect", count);
    starShowAni_->play(clip);
    co_await seconds(starShowAni_->length(clip));
    for (int i = 0; i < count; ++i) {
        const Vec2 place = button->stars[i]->position().xy();
        chain()
            .add(moveTo(*stars[i], place, flyTime).ease(Ease::inBack))
            .with(scaleTo(*stars[i], 0.35f, flyTime).ease(Ease::inQuad))
            .call([this, i, button] {
                stars[i]->setActive(false);
                engine::EventSystem::Instance().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
                if (button) button->SetStarPic(i);
            });
        co_await seconds(waitTime);
    }
    co_await seconds(flyTime);
    if (MapScene* map = MapScene::instance.get()) map->ShowStarFlyToBtnAnim(count, *button);
    object().setActive(false);
}

void LevelStarsEffectControl::FlyToTopBar(int count, UILevel& button) {
    object().setActive(true);
    for (const Ref<Object>& star : stars) star->setActive(false);
    start(flyToTopBar(count, &button));
}

Sequence LevelStarsEffectControl::flyToTopBar(int count, Ref<UILevel> button) {
    for (int i = 0; i < count; ++i) {
        Object& star = *stars[i];
        star.setPosition(button->stars[i]->position());
        star.setLocalScale({0.3f, 0.3f});
        star.setActive(true);
        const Vec3 from = star.position(), to = MapScene::instance->StarAdd->position();
        const Vec3 bend{to.x + (i - 1) * 1.5f - 2, (from.y + to.y) / 2, 0};
        chain().add(moveAlong(star, bend, to, flyTime).ease(Ease::inQuad)).call([this, i] {
            stars[i]->setActive(false);
            arrivalNotes().play();
            engine::EventSystem::Instance().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
            if (MapScene* map = MapScene::instance.get()) map->AddStarNum();
        });
        co_await seconds(waitTime);
    }
    co_await seconds(flyTime);
    object().setActive(false);
}

}  // namespace game
