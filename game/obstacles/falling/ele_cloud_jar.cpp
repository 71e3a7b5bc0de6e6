#include "game/obstacles/falling/ele_cloud_jar.h"

#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/covers/high_cloud_handle.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

DESCRIBE(EleCloudJar) {}

namespace {

const CountedTarget counted(TargetType::HighCloud, {itemType::CLOUNDJAR}, [](const EleBase& element) {
    return int(static_cast<const EleCloudJar&>(element).isWhole());
});
const RemainingWork work({itemType::CLOUNDJAR}, [](const EleBase& element) {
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
    CountedTarget::Update(TargetType::HighCloud);
}

void EleCloudJar::OnTouchDropBlock() {
    PlayAni("Touched");
    playSound("CloudJarClick", SoundWay::solo);
}

void EleCloudJar::OnDestroyCallBack() {
    EleDropLives::OnDestroyCallBack();
    whole_ = false;
    HighCloudHandle::CreateHighCloud(column, row);
}

}  // namespace game
