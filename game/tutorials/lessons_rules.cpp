// Rules that nobody can guess: one sentence for each, on the first level that has it.
#include "engine/core/item_type.h"
#include "game/tutorials/lesson.h"

namespace game::lessons {

using enum engine::GameEnum::ItemType;

std::vector<Lesson> rules() {
    constexpr bool andPowerUps = true;
    return {
        show(28, "28_1", {cabbage}),
        show(33, "33_3", {randomJewel}),  // boxes of several colours
        show(37, "37_1", {hardRock}),     // of a tall level
        show(38, "38_2", {flower}),
        show(39, "39_1", {lawn}),
        show(43, "43_1", {penguin}),
        show(46, "46_1", {lilyPad}),
        show(47, "47_1", {shark}),
        show(52, "52_1", {jellyfish}),
        show(54, "54_1", {pufferfish}),
        show(67, "67_1", {crystalStone}, andPowerUps),
        show(73, "73_1", {rollCarpet}),
        show(82, "82_1", {armorPenguin}),
        show(86, "86_1", {torch, torchSwitch}),
        show(87, "87_1", {woolSheep}, andPowerUps),
        show(90, "87_1", {iceChest}),
        show(94, "94_1", {cookieBox}),
        show(98, "87_1", {slotMachine}),
        show(99, "99_1", {moleBox}),
        show(105, "105_1", {ladybird}),
        show(109, "109_1", {jumpLine}, andPowerUps),  // acorns
        show(112, "112_1", {kingCrab}, andPowerUps),
        show(114, "114_1", {eye}),
        show(117, "117_1", {inkFish}),
        show(119, "119_1", {dogFoodCan}),
        show(231, "231_1", {ghostWall}),
        show(261, "261_1", {fallDirection}),
    };
}

}  // namespace game::lessons
