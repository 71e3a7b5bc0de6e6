#include "engine/board/kw_map_data.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/map/level_stars_effect.h"
#include "game/map/map_scene.h"
#include "game/map/ui_level.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup_create.h"

namespace game {

namespace {

// Heads that only players with many stars can choose.
void giveHeads(int stars) {
    using enum engine::GameEnum::propsType;
    constexpr std::pair<int, engine::GameEnum::propsType> heads[] = {{3000, headIcon6}, {6000, headIcon7}};
    RozozaDoriData& goods = RozozaDoriData::Instance();
    for (const auto& [from, head] : heads)
        if (stars >= from && goods.GetProp(head) && goods.GetProp(head)->count() < 1)
            goods.SetPropsCount(head, 1);
}

}  // namespace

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
    const bool full = all > 0 && stars >= all;
    if (all > 0) starSlider_->setValue(float(stars) / float(all) * 0.85f + 0.15f);
    starSlider_->object().setActive(!full);
    starFullEffect_->setActive(full);
    giveHeads(stars);

    const StarAwardConfMan& chests = ConfigManager::Instance().starAwardConfMan;
    const StarAwardInfo* next = chests.GetInfo(player.startAwardId);
    const int open = next ? chests.GetCanGetAwardCount(stars, next->starCount) : 0;
    StarRed_->setActive(open > 0);
    StarRedText_->setText(std::to_string(open));
    ClipPlayer& clips = *StarBtn_->object().get<ClipPlayer>();
    if (open == 0)
        clips.stop();
    else if (player.PassLevelAddStarNum == 0 && !clips.playing())
        clips.play("StarAniCanGet");
}

}  // namespace game
