#include "engine/level/trophy_jewel.h"

namespace engine {

namespace {

constexpr std::string_view toTargetClips[] = {"TrophyJewelScale", "Fruit_NestEject_arrive"};

}  // namespace

DESCRIBE(TrophyJewel) {
    c.field("icon", &TrophyJewel::icon);
    c.field("shadow", &TrophyJewel::shadow);
    c.field("clips", &TrophyJewel::clips_);
    c.field("trail", &TrophyJewel::trail_);
}

void TrophyJewel::onEnable() {
    if (icon) icon->object().setActive(true);
    if (shadow) shadow->setEnabled(true);
    if (trail_) trail_->setActive(true);
}

void TrophyJewel::flyToTarget(int index) {
    if (clips_) clips_->play(toTargetClips[index]);
    if (shadow) shadow->setEnabled(false);
    if (trail_) trail_->setActive(false);
}

}  // namespace engine
