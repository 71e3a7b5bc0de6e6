#include "tools/editor/target_count.h"

#include <algorithm>
#include <map>

#include "engine/board/collected_part.h"
#include "engine/core/enum_facts.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "engine/rules/game_define.h"
#include "game/obstacles/falling_obstacle.h"
#include "game/obstacles/fly_target.h"
#include "platform/scene/templates.h"

namespace tools {

using engine::LevelConfig;
using engine::GameEnum::ItemType;
using engine::GameEnum::TargetType;

namespace {

// Those whose templates don't say it, or that count more than once (none here).
constexpr struct Other {
    ItemType item;
    TargetType target;
} others[] = {
    {ItemType::DROPBLOCK, TargetType::DropBlock},
    {ItemType::ROCKMINE, TargetType::RockMine},
    {ItemType::CRYSTAL_STONE, TargetType::CrystalStone},
    {ItemType::LADYBIRD, TargetType::Ladybird},
    {ItemType::DRAGON, TargetType::Dragon},
    {ItemType::LILIPAD, TargetType::lilipad},
    {ItemType::PUZZLE, TargetType::Puzzle},
    {ItemType::ICE, TargetType::Ice},
    {ItemType::PENGUIN, TargetType::Penguin},
    {ItemType::HIGH_CLOUND, TargetType::HighCloud},
    {ItemType::HONEY, TargetType::Tile},
    {ItemType::RetractableCurtain, TargetType::RetractableCurtain},
    {ItemType::JUMPER, TargetType::Jumper},
    {ItemType::DOG, TargetType::DogEnd},
    {ItemType::SNAKE, TargetType::None},
    {ItemType::DOGFOOD, TargetType::None},
    {ItemType::DogFoodCan, TargetType::None},
};

std::string nameOfTarget(const engine::ItemConfig& item) {
    const platform::Template name(item.prefab);
    platform::Templates& templates = platform::Templates::shared();
    const platform::Object* made =
        item.prefab.empty() || !templates.exists(name) ? nullptr : templates.find(name);
    if (!made) return {};
    if (const auto* standing = made->getInChildren<engine::CollectedPart>(true))
        return standing->obstacleName;
    const auto* falling = made->getInChildren<game::FallingObstacle>(true);
    if (falling && !falling->collectName().empty()) return falling->collectName();
    const auto leaving = made->getAllInChildren<game::FlyTarget>(true);
    return leaving.size() == 1 ? leaving[0]->target : "";
}

}  // namespace

TargetType targetOf(const engine::ItemConfig& item) {
    static std::map<int, TargetType> known;
    const auto [target, isNew] = known.try_emplace(item.id);
    if (!isNew) return target->second;
    const auto* other = std::ranges::find(others, item.itemType, &Other::item);
    return target->second = other != std::end(others)
                                ? other->target
                                : engine::EnumFacts::strToTargetType(nameOfTarget(item));
}

TargetType kindOf(const engine::TargetConfig& target) {
    return TargetType(target.targetId - engine::GameDefine::targetIdOffset);
}

int targetsOnBoard(const LevelConfig& level, TargetType target) {
    if (target == TargetType::sewage) return level.sewageTargetCount();
    if (target == TargetType::LeavesSpread) return level.visibleCellCount();  // it grows over all of them
    int count = 0;
    for (int layer = 1; layer < LevelConfig::layerCount; ++layer)
        for (int column = 0; column < level.columns; ++column)
            for (int row = 0; row < level.rows; ++row) {
                const auto& item = level.itemAt(engine::GameEnum::CellLayer(layer), column, row);
                if (!item || item->isPlaceholder()) continue;
                count += targetOf(*item) == target;
            }
    return count;
}

}  // namespace tools
