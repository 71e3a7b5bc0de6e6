#include "game/obstacles/falling/ele_cloud_jar.h"

#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/covers/high_clouds.h"

namespace game {

using namespace engine;
using GameEnum::ItemType;
using GameEnum::TargetType;

DESCRIBE(EleCloudJar) {}

namespace {

const CountedTarget counted(TargetType::HighCloud, {ItemType::CLOUNDJAR}, [](const EleBase& element) {
    return int(static_cast<const EleCloudJar&>(element).isWhole());
});
const RemainingWork work({ItemType::CLOUNDJAR}, [](const EleBase& element) {
    return static_cast<const EleCloudJar&>(element).lives() + 4;
});

}  // namespace

void EleCloudJar::onEnable() {
    EleDropLives::onEnable();
    whole_ = true;
    start(announce());
}

// It may come in while the level runs.
Sequence EleCloudJar::announce() {
    co_await nextFrame();
    CountedTarget::update(TargetType::HighCloud);
}

void EleCloudJar::onTouched() {
    playClip("Touched");
    playSound("CloudJarClick", SoundWay::solo);
}

void EleCloudJar::onCleared() {
    EleDropLives::onCleared();
    whole_ = false;
    HighClouds::createHighCloud(column, row);
}

}  // namespace game
