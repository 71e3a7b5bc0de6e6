#include "game/obstacles/throwers/little_snake.h"

#include "engine/core/play_sound.h"
#include "game/element_rules/added_kind.h"
#include "game/obstacles/fly_target.h"
#include "game/obstacles/large/large_obstacle.h"
#include "items/snake_type.h"

namespace game {

using namespace engine;

DESCRIBE(LittleSnake) {}

static const AddedKind littleSnakes(
    ItemTypes::snake, [](int) { return 307; },
    [](Object& snake, int colorIndex) { snake.get<LittleSnake>()->setColor(colorIndex); });

Picture LittleSnake::picture(int colorIndex) {
    constexpr std::string_view names[] = {"littleSnake_green", "littleSnake_red", "littleSnake_blue"};
    return Picture(names[std::clamp(colorIndex, 0, int(std::size(names)) - 1)]);
}

void LittleSnake::show(int colorIndex) {
    colorIndex_ = colorIndex;
    if (spriteRenderer_) spriteRenderer_->picture = picture(colorIndex);
}

void LittleSnake::setColor(int colorIndex) {
    show(colorIndex);
    playClip(object(), "SnakeLittle_Drop");
}

HitRule LittleSnake::hitRule() const {
    return {.ropesProtect = false,
            .handsOn = false,
            .beside = HitRule::Beside::always,
            .pauseAfter = HitRule::none};
}

void LittleSnake::onHit(const BlockHit& hit) {
    if (!takesHit(hit)) return;
    livesLeft = 0;
    leaveCells();
    showShards(1);
    playSound("snakeHitSound");
    if (auto* flight = object().get<FlyTarget>()) flight->leave();
}

SavedState LittleSnake::stateData() const {
    SavedState state = Crate::stateData();
    state.set("_colorIndex", colorIndex_);
    return state;
}

void LittleSnake::readState(const SavedState& state) { show(state.getInt("_colorIndex", colorIndex_)); }

}  // namespace game
