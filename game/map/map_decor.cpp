#include "game/map/map_decor.h"

#include "game/map/map_scene.h"
#include "platform/base/random.h"

namespace game {

DESCRIBE(MapcloudControl) {
    using C = MapcloudControl;
    c.field("Ani", &C::Ani_);
    c.field("RandomAniName", &C::RandomAniName_).field("RandomAniName2", &C::RandomAniName2_);
}

void MapcloudControl::onStart() { play(RandomAniName2_); }

void MapcloudControl::play(const std::vector<std::string>& states) {
    if (Ani_ && !states.empty()) Ani_->play(states[Random::shared().range(0, int(states.size()))]);
}

void MapcloudControl::onUpdate() {
    RefreshTime_ += frameTime;
    if (RefreshTime_ < 1) return;
    RefreshTime_ = 0;
    if (Ani_ && Ani_->normalizedTime() >= 1) play(RandomAniName_);
}

DESCRIBE(MapGround) { c.field("pictures", &MapGround::pictures_).field("tiles", &MapGround::tiles_); }

void MapGround::onCreate() {
    constexpr size_t order[] = {2, 0, 1, 0, 2, 1, 0};  // the first two have room for buildings
    for (size_t i = 0; i < tiles_.size() && !pictures_.empty(); ++i)
        tiles_[i]->picture = pictures_[order[i % std::size(order)] % pictures_.size()];
}

DESCRIBE(NextMapBtnControl) {
    using C = NextMapBtnControl;
    c.field("LockBtn", &C::LockBtn_).field("OpenBtn", &C::OpenBtn_);
    c.operation("BtnClick", &C::BtnClick);
}

void NextMapBtnControl::show(bool open) {
    LockBtn_->setActive(!open);
    OpenBtn_->setActive(open);
}

void NextMapBtnControl::BtnClick() {
    if (MapScene* map = MapScene::instance.get()) map->MapDeliveryBtn(false);
}

}  // namespace game
