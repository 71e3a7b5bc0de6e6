#include "engine/level/piece_previews.h"

#include <algorithm>

#include "engine/board/item_configs.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/power_up_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "platform/base/log.h"
#include "platform/ui/layout_rect.h"

namespace engine {

using GameEnum::powerUpType;

DESCRIBE(Kw_JewelForwardShakeControl) {
    c.field("side1", &Kw_JewelForwardShakeControl::side1_);
    c.field("side2", &Kw_JewelForwardShakeControl::side2_);
}

void Kw_JewelForwardShakeControl::Init(const Side& one, const Side& two) {
    const auto show = [](const Ref<SpriteRenderer>& sprite, const Side& side) {
        const bool pair =
            side.kind == powerUpType::MISSILE && KwMapDataDelegate::Instance().IsDoubleMissile();
        if (sprite)
            sprite->picture =
                TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(side.color), side.kind,
                                                   pair ? "dualrocket" : "", side.Horizontal);
    };
    show(side1_, one);
    show(side2_, two);
}

DESCRIBE(Kw_JewelForwardShakeCtrl) {
    c.field("left", &Kw_JewelForwardShakeCtrl::leftRender_);
    c.field("right", &Kw_JewelForwardShakeCtrl::rightRender_);
    c.field("picture", &Kw_JewelForwardShakeCtrl::initPicture_);
}

void Kw_JewelForwardShakeCtrl::ShowDye(bool left, std::string_view color) {
    SpriteRenderer& dye = left ? *leftRender_ : *rightRender_;
    SpriteRenderer& other = left ? *rightRender_ : *leftRender_;
    dye.picture = TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(color), powerUpType::DYE);
    dye.order = 2;
    other.order = 3;
}

void Kw_JewelForwardShakeCtrl::ShowTwoDyes(std::string_view color) {
    for (const auto& half : {leftRender_, rightRender_})
        half->picture =
            TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(color), powerUpType::DYE);
}

void Kw_JewelForwardShakeCtrl::onDisable() {
    for (const auto& half : {leftRender_, rightRender_})
        if (half) half->picture = initPicture_;
}

DESCRIBE(Kw_SpawnCtrl) {
    c.field("oneIcon", &Kw_SpawnCtrl::oneIcon_);
    c.field("twoIcon", &Kw_SpawnCtrl::twoIcon_);
    c.field("threeIcon", &Kw_SpawnCtrl::threeIcon_);
}

void Kw_SpawnCtrl::ShowIcon(std::span<const int> idList) {
    for (const auto* icons : {&oneIcon_, &twoIcon_, &threeIcon_})
        for (size_t i = 0; i < icons->size(); ++i) {
            const bool chosen = icons == (idList.size() == 1   ? &oneIcon_
                                          : idList.size() == 2 ? &twoIcon_
                                                               : &threeIcon_);
            const auto item =
                chosen && i < idList.size() ? N_ItemConfigs::Instance().GetItemConfig(idList[i]) : nullptr;
            const Picture picture = item ? EngineAssetManager::GetSprite(item->icon) : Picture();
            if (!(*icons)[i]) continue;
            (*icons)[i]->picture = picture;
            (*icons)[i]->object().setActive(bool(picture));
        }
}

DESCRIBE(CollectGetCtrl) {
    c.field("numText", &CollectGetCtrl::numText_);
    c.field("iconImage", &CollectGetCtrl::iconImage_);
}

void CollectGetCtrl::show(KwVector2Int cell, GameEnum::switchType event, int num,
                          GameEnum::jewelColor color) {
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    Object* effect =
        scene ? EngineAssetManager::Instance().GetGameObject("collectItemEffect", true) : nullptr;
    if (!effect) return;
    Object& canvas = *scene->mainCanvs;
    effect->setParent(&canvas);
    effect->setLocalScale({1, 1});
    effect->setPosition({float(cell.x), float(cell.y), 1});
    const float room = (canvas.rect()->width() - effect->rect()->width()) / 2;
    const Vec3 place = effect->localPosition();
    effect->setLocalPosition({std::clamp(place.x, -room, room), place.y, place.z});
    effect->get<CollectGetCtrl>()->Set(event, num, color);
    effect->setActive(true);
}

void CollectGetCtrl::Set(GameEnum::switchType event, int num, GameEnum::jewelColor color) {
    if (numText_) numText_->setText(concat("+", num));
    if (!iconImage_) return;
    if (event == GameEnum::switchType::makePowerUpJewelMission)
        iconImage_->picture = TripleAssetManager::GetJewelSprite(color, powerUpType::MISSILE);
    if (event == GameEnum::switchType::collectJewelMission)
        iconImage_->picture = TripleAssetManager::GetJewelSprite(color, powerUpType::NONE);
}

}  // namespace engine
