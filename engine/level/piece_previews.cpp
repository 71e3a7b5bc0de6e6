#include "engine/level/piece_previews.h"

#include <algorithm>

#include "engine/board/item_configs.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/feature.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/power_up_type.h"
#include "engine/level/play_scene.h"
#include "platform/base/log.h"
#include "platform/ui/layout_rect.h"

namespace engine {

using GameEnum::PowerUpType;

DESCRIBE(CirclingPowerUps) {
    c.field("side1", &CirclingPowerUps::side1_);
    c.field("side2", &CirclingPowerUps::side2_);
}

void CirclingPowerUps::init(const Side& one, const Side& two) {
    const auto show = [](const Ref<SpriteRenderer>& sprite, const Side& side) {
        if (sprite) sprite->picture = JewelPictures::jewelPicture(side.color, side.kind, side.isHorizontal);
    };
    show(side1_, one);
    show(side2_, two);
}

DESCRIBE(ShakingHalves) {
    c.field("left", &ShakingHalves::leftRender_);
    c.field("right", &ShakingHalves::rightRender_);
    c.field("picture", &ShakingHalves::initPicture_);
}

void ShakingHalves::showDye(bool left, PieceColor color) {
    SpriteRenderer& dye = left ? *leftRender_ : *rightRender_;
    SpriteRenderer& other = left ? *rightRender_ : *leftRender_;
    dye.picture = JewelPictures::jewelPicture(color, PowerUpType::dye);
    dye.order = 2;
    other.order = 3;
}

void ShakingHalves::showTwoDyes(PieceColor color) {
    for (const auto& half : {leftRender_, rightRender_})
        half->picture = JewelPictures::jewelPicture(color, PowerUpType::dye);
}

void ShakingHalves::onDisable() {
    for (const auto& half : {leftRender_, rightRender_})
        if (half) half->picture = initPicture_;
}

DESCRIBE(SpawnerPreview) {
    c.field("oneIcon", &SpawnerPreview::oneIcon_);
    c.field("twoIcon", &SpawnerPreview::twoIcon_);
    c.field("threeIcon", &SpawnerPreview::threeIcon_);
}

void SpawnerPreview::showIcon(std::span<const int> idList) {
    for (const auto* icons : {&oneIcon_, &twoIcon_, &threeIcon_})
        for (size_t i = 0; i < icons->size(); ++i) {
            const bool chosen = icons == (idList.size() == 1   ? &oneIcon_
                                          : idList.size() == 2 ? &twoIcon_
                                                               : &threeIcon_);
            const auto item = chosen && i < idList.size() ? ItemConfigs::instance().find(idList[i]) : nullptr;
            const Picture picture = item ? AssetPool::picture(item->icon) : Picture();
            if (!(*icons)[i]) continue;
            (*icons)[i]->picture = picture;
            (*icons)[i]->object().setActive(bool(picture));
        }
}

DESCRIBE(EventGainNote) {
    c.field("numText", &EventGainNote::numText_);
    c.field("iconImage", &EventGainNote::iconImage_);
}

void EventGainNote::show(Cell cell, GameEnum::Feature event, int num, PieceColor color) {
    const PlayScene* scene = PlayScene::instance();
    Object* effect = scene ? AssetPool::instance().take("collectItemEffect", true) : nullptr;
    if (!effect) return;
    Object& canvas = *scene->mainCanvas;
    effect->setParent(&canvas);
    effect->setLocalScale({1, 1});
    effect->setPosition({float(cell.x), float(cell.y), 1});
    const float room = (canvas.rect()->width() - effect->rect()->width()) / 2;
    const Vec3 place = effect->localPosition();
    effect->setLocalPosition({std::clamp(place.x, -room, room), place.y, place.z});
    effect->get<EventGainNote>()->set(event, num, color);
    effect->setActive(true);
}

void EventGainNote::set(GameEnum::Feature event, int num, PieceColor color) {
    if (numText_) numText_->setText(concat("+", num));
    if (!iconImage_) return;
    if (event == GameEnum::Feature::makePowerUpJewelMission)
        iconImage_->picture = JewelPictures::jewelPicture(color, PowerUpType::missile);
    if (event == GameEnum::Feature::collectJewelMission)
        iconImage_->picture = JewelPictures::jewelPicture(color, PowerUpType::none);
}

}  // namespace engine
