#include "game/hud/mini_scene.h"

#include "platform/base/log.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(MiniScene) {
    c.field("sheep", &MiniScene::sheep).field("lasso", &MiniScene::lasso).field("post", &MiniScene::post);
}

// They take turns in levels that have none of their own.
MiniScene* MiniScene::make(int level, Object& parent) {
    constexpr int first = 8001, scenes = 3;
    const int number = 1 + std::max(level - first, 0) % scenes;
    return clone(Template(concat("UI/Play/MiniScene", number)), &parent)->get<MiniScene>();
}

void MiniScene::show(float progress) { object().get<ClipPlayer>()->sample("Progress", progress); }

float MiniScene::save() {
    ClipPlayer& clips = *object().get<ClipPlayer>();
    clips.play("SheepOut");
    sheep->get<ClipPlayer>()->play("Saved");
    return clips.length("SheepOut");
}

}  // namespace game
