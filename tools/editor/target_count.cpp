#include "tools/editor/target_count.h"

#include <algorithm>

#include "engine/board/game_define.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"

namespace tools {

using engine::N_LevelConfig;
using engine::GameEnum::itemType;
using engine::GameEnum::TargetType;

namespace {

// Each of these counts once.
constexpr struct {
    itemType item;
    TargetType target;
} kinds[] = {
    {itemType::CASE, TargetType::Crate},
    {itemType::MINE, TargetType::HardRock},
    {itemType::BIRDCAGE, TargetType::BirdCage},
    {itemType::SKULL, TargetType::Skull},
    {itemType::EYE, TargetType::Eye},
    {itemType::FLOWER, TargetType::Flower},
    {itemType::FIRE, TargetType::Fire},
    {itemType::PUZZLE, TargetType::Puzzle},
    {itemType::SOIL, TargetType::Soil},
    {itemType::Fossil, TargetType::Fossil},
    {itemType::DROPBLOCK, TargetType::DropBlock},
    {itemType::CABBAGE, TargetType::Cabbage},
    {itemType::HAWAIINUT, TargetType::HawaiiNut},
    {itemType::WEDDINGRING, TargetType::WeddingRing},
    {itemType::ROCKMINE, TargetType::RockMine},
    {itemType::GOLD, TargetType::Gold},
    {itemType::JELLY_FISH, TargetType::JellyFish},
    {itemType::CRYSTAL_STONE, TargetType::CrystalStone},
    {itemType::ARMOR_PENGUIN, TargetType::ArmorPenguin},
    {itemType::CATBAG, TargetType::CatBackpack},
    {itemType::LADYBIRD, TargetType::Ladybird},
    {itemType::DRAGON, TargetType::Dragon},
    {itemType::LILIPAD, TargetType::lilipad},
    {itemType::KING_CRAB, TargetType::KingCrab},
    {itemType::FISH_TANK, TargetType::FishTank},
    {itemType::BIG_WINDMILL, TargetType::BigWindMill},
    {itemType::SLOTMACHINE, TargetType::SlotMachine},
    {itemType::ICE, TargetType::Ice},
    {itemType::PENGUIN, TargetType::Penguin},
    {itemType::HIGH_CLOUND, TargetType::HighCloud},
    {itemType::HONEY, TargetType::Tile},
    {itemType::RetractableCurtain, TargetType::RetractableCurtain},
    {itemType::BOSS, TargetType::Boss},
    {itemType::JUMPER, TargetType::Jumper},
    {itemType::DOG, TargetType::DogEnd},
    {itemType::GLUTTONOUS_SNAK, TargetType::GluttonousSnake},
};

}  // namespace

TargetType kindOf(const engine::N_TargetConfig& target) {
    return TargetType(target.targetId - engine::GameDefine::TARGET_ID_OFFSET);
}

int targetsOnBoard(const N_LevelConfig& level, TargetType target) {
    if (target == TargetType::sewage) return level.GetSewageTargetCount();
    if (target == TargetType::LeavesSpread) return level.GetVisibleGirdCount();  // it grows over all of them
    int count = 0;
    for (int layer = 1; layer < N_LevelConfig::layerCount; ++layer)
        for (int column = 0; column < level.col; ++column)
            for (int row = 0; row < level.row; ++row) {
                const auto& item =
                    level.GetItemConfigInGird(engine::GameEnum::itemDataType(layer), column, row);
                if (!item || item->IsPlaceHolder()) continue;
                count += std::ranges::any_of(kinds, [&](const auto& kind) {
                    return kind.item == item->itemType && kind.target == target;
                });
            }
    return count;
}

}  // namespace tools
