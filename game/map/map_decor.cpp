#include "game/map/map_decor.h"

#include "game/map/map_scene.h"
#include "platform/base/random.h"

namespace game {

DESCRIBE(MapCloud) {
    using C = MapCloud;
    c.field("machine", &C::machine_).field("look", &C::look_);
    c.field("laterClips", &C::laterClips_).field("firstClips", &C::firstClips_);
}

void MapCloud::onStart() {
    if (const MapScene* map = MapScene::instance.get(); map && look_)
        look_->picture = map->landPicture("mapCloud");
    play(firstClips_);
}

void MapCloud::play(const std::vector<std::string>& states) {
    if (machine_ && !states.empty()) machine_->play(states[Random::shared().range(0, int(states.size()))]);
}

void MapCloud::onUpdate() {
    refreshTime_ += frameTime;
    if (refreshTime_ < 1) return;
    refreshTime_ = 0;
    if (machine_ && machine_->normalizedTime() >= 1) play(laterClips_);
}

DESCRIBE(MapGround) { c.field("pictures", &MapGround::pictures_).field("tiles", &MapGround::tiles_); }

void MapGround::onCreate() {
    constexpr size_t order[] = {2, 0, 1, 0, 2, 1, 0};  // the first two have room for buildings
    for (size_t i = 0; i < tiles_.size() && !pictures_.empty(); ++i)
        tiles_[i]->picture = pictures_[order[i % std::size(order)] % pictures_.size()];
}

DESCRIBE(NextMapButton) {
    using C = NextMapButton;
    c.field("lockedLook", &C::lockedLook_).field("openLook", &C::openLook_);
    c.operation("TurnPage", &C::turnPage);
}

void NextMapButton::show(bool open) {
    lockedLook_->setActive(!open);
    openLook_->setActive(open);
}

void NextMapButton::turnPage() {
    if (MapScene* map = MapScene::instance.get()) map->turnPage(false);
}

}  // namespace game
