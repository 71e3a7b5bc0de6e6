#include "engine/level/trophy_jewel.h"

namespace engine {

namespace {

constexpr std::string_view TO_TARGET_ANI_NAME[] = {"TrophyJewelScale", "Fruit_NestEject_arrive"};

}  // namespace

DESCRIBE(Kw_TrophyJewel) {
    c.field("icon", &Kw_TrophyJewel::icon);
    c.field("shadow", &Kw_TrophyJewel::shadow);
    c.field("ani", &Kw_TrophyJewel::ani_);
    c.field("trail", &Kw_TrophyJewel::Jewel_trail_);
}

void Kw_TrophyJewel::onEnable() {
    if (icon) icon->object().setActive(true);
    if (shadow) shadow->setEnabled(true);
    if (Jewel_trail_) Jewel_trail_->setActive(true);
}

void Kw_TrophyJewel::ToTarget(int index) {
    if (ani_) ani_->play(TO_TARGET_ANI_NAME[index]);
    if (shadow) shadow->setEnabled(false);
    if (Jewel_trail_) Jewel_trail_->setActive(false);
}

}  // namespace engine
