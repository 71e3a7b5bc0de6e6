#include "engine/board/kw_map_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/map/level_stars_effect.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"

namespace game {

void MapScene::ShowStarFlyToBtnAnim(int stars, UILevel& from) {
    if (!LevelStarsFlyToBtn || LevelStarsFlyToBtn->object().active()) return;
    LevelStarsFlyToBtn->FlyToTopBar(stars, from);
}

void MapScene::AddStarNum() {
    int& flying = engine::VavaraZodadaData::Instance().PassLevelAddStarNum;
    flying = std::max(flying - 1, 0);
    if (ClipPlayer* clips = StarAdd->get<ClipPlayer>()) clips->play("StarAniAdd");
    updateStarAward();
}

// Stars on their way don't count yet.
void MapScene::updateStarAward() {
    const engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    const int stars = player.StarAllNumber() - player.PassLevelAddStarNum;
    const int all = engine::KwMapData::Instance().maxLevel * 3;
    starTextNew_->setText(std::to_string(stars));
    if (starSlider_ && all > 0) starSlider_->setValue(float(stars) / float(all) * 0.85f + 0.15f);
}

}  // namespace game
