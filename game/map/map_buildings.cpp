#include "engine/core/player.h"
#include "game/config/tables.h"
#include "game/home/map_pages.h"
#include "game/map/buildings/construction.h"
#include "game/map/level_button.h"
#include "game/map/map_scene.h"
#include "platform/base/text.h"
#include "platform/drawing/pictures.h"
#include "platform/scene/world.h"

namespace game {

namespace {

// They may not have reached the page.
int levelsWonOn(int page) {
    const engine::Player& player = engine::Player::instance();
    return std::max<int>(player.openedLevel - 1, player.completedLevel) - MapPages::lastLevel(page - 1);
}

ConstructAwardTable& awards() { return Tables::instance().constructAwardTable; }

}  // namespace

Picture MapScene::landPicture(std::string_view name) const {
    const Picture own(concat(name, "_", land));
    return Pictures::shared().has(own) ? own : Picture(name);
}

void MapScene::updateConstructions() {
    const int won = levelsWonOn(page()), shown = awards().hasBuildingToShow ? won - 1 : won;
    for (const Ref<Construction>& building : constructions_) {
        building->object().setActive(Construction::areBuilt());
        if (Construction::areBuilt())
            building->showStage(Construction::stageOf(building->constructIndex, shown), false);
    }
}

bool MapScene::boxOpened() const {
    return std::ranges::any_of(constructions_, [](const auto& building) { return building->showsAward(); });
}

Construction* MapScene::boxToTap() const {
    for (const Ref<Construction>& building : constructions_)
        if (guideHandObject_->active() && guideHandObject_->isInside(&building->object()))
            return building.get();
    return nullptr;
}

void MapScene::closeBoxes() {
    for (const Ref<Construction>& building : constructions_) building->closeBox();
}

// The hand stays until the box was tapped.
Sequence MapScene::showFirstBox(Ref<Construction> building) {
    scrollTo(scrollPositionOf(building->object()));
    guideHandObject_->setParent(&building->box(), Keep::localPlacement);
    guideHandObject_->setLocalPosition({70, -50, 0});
    guideHandObject_->setActive(true);
    co_await until([building] { return building->showsAward(); });
    guideHandObject_->setActive(false);
}

Sequence MapScene::upgradeConstruction(Ref<LevelButton> from) {
    if (!std::exchange(awards().hasBuildingToShow, false) || !Construction::areBuilt()) co_return;
    const int won = levelsWonOn(page());
    const int index = won < 1 ? -1 : (won - 1) / Construction::lastStage;
    if (index < 0 || index >= int(constructions_.size())) co_return;
    const Ref<Construction> building = constructions_[index];
    const Ref<Object> tools = clone(Template("UI/LevelMap/ConstructTools"), levels->parent());
    tools->setPosition(from->object().position());
    auto* flight = tools->get<ToolFlight>();
    co_await flight->start(flight->flyTo(building));
    destroy(tools.get());
    const int stage = Construction::stageOf(index, won);
    building->showStage(stage, true);
    co_await seconds(stage == Construction::lastStage ? 2.2 : 0.7);  // the last one brings a box, which hops
    if (building->hasFirstBox()) co_await start(showFirstBox(building));
}

}  // namespace game
