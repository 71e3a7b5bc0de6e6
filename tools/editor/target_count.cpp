#include "tools/editor/target_count.h"

#include <algorithm>
#include <map>

#include "engine/board/kw_obstacle_collect.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/rules/game_define.h"
#include "game/obstacles/ele_drop_block.h"
#include "game/obstacles/fly_target.h"
#include "platform/scene/templates.h"

namespace tools {

using engine::N_LevelConfig;
using engine::GameEnum::itemType;
using engine::GameEnum::TargetType;

namespace {

// Those whose templates don't say it, or that count more than once (none here).
constexpr struct Other {
    itemType item;
    TargetType target;
} others[] = {
    {itemType::DROPBLOCK, TargetType::DropBlock},
    {itemType::ROCKMINE, TargetType::RockMine},
    {itemType::CRYSTAL_STONE, TargetType::CrystalStone},
    {itemType::LADYBIRD, TargetType::Ladybird},
    {itemType::DRAGON, TargetType::Dragon},
    {itemType::LILIPAD, TargetType::lilipad},
    {itemType::PUZZLE, TargetType::Puzzle},
    {itemType::ICE, TargetType::Ice},
    {itemType::PENGUIN, TargetType::Penguin},
    {itemType::HIGH_CLOUND, TargetType::HighCloud},
    {itemType::HONEY, TargetType::Tile},
    {itemType::RetractableCurtain, TargetType::RetractableCurtain},
    {itemType::JUMPER, TargetType::Jumper},
    {itemType::DOG, TargetType::DogEnd},
    {itemType::SNAKE, TargetType::None},
    {itemType::DOGFOOD, TargetType::None},
    {itemType::DogFoodCan, TargetType::None},
};

std::string nameOfTarget(const engine::N_ItemConfig& item) {
    const platform::Template name(item.prefab);
    platform::Templates& templates = platform::Templates::shared();
    const platform::Object* made =
        item.prefab.empty() || !templates.exists(name) ? nullptr : templates.find(name);
    if (!made) return {};
    if (const auto* standing = made->getInChildren<engine::Kw_ObstacleCollect>(true))
        return standing->ObstacleName;
    const auto* falling = made->getInChildren<game::EleDropBlock>(true);
    if (falling && !falling->CollectName().empty()) return falling->CollectName();
    const auto leaving = made->getAllInChildren<game::FlyTarget>(true);
    return leaving.size() == 1 ? leaving[0]->target : "";
}

TargetType targetOf(const engine::N_ItemConfig& item) {
    static std::map<int, TargetType> known;
    const auto [target, isNew] = known.try_emplace(item.id);
    if (!isNew) return target->second;
    const auto* other = std::ranges::find(others, item.itemType, &Other::item);
    return target->second = other != std::end(others)
                                ? other->target
                                : engine::GameEnumFunc::strToTargetType(nameOfTarget(item));
}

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
                count += targetOf(*item) == target;
            }
    return count;
}

}  // namespace tools
