#include "game/config/item_config_factory.h"

#include "engine/board/cell_record.h"
#include "engine/core/item_type.h"
#include "game/config/item_records.h"

namespace game {

using engine::ItemConfBase;
using engine::N_ItemConfig;

namespace {

class DropBlcokConfig : public N_ItemConfig {
  public:
    bool IsFallingBlock() const override { return true; }
};

class SoilItemConfig : public N_ItemConfig {
  public:
    int GetSoilIndex() const override {
        return dynamicValue ? static_cast<const EleSoilDynamicInfo&>(*dynamicValue).index : -1;
    }
};

// Covers as many cells as the level says.
class GluttonousSnakeItemConfig : public N_ItemConfig {
  public:
    std::vector<FootprintCell> GetNeedsGirds() const override {
        if (!dynamicValue) return girdsInfo ? *girdsInfo : std::vector<FootprintCell>();
        const auto& snake = static_cast<const GluttonousSnakeItemConf&>(*dynamicValue);
        const int right = (snake.dir == eleDir::right) - (snake.dir == eleDir::left);
        const int up = (snake.dir == eleDir::up) - (snake.dir == eleDir::down);
        std::vector<FootprintCell> cells;
        for (int i = 0; i <= std::min(snake.length, snake.longest); ++i)
            cells.push_back({i * right, i * up, i == 0 ? 2000 + lev : 2002});
        return cells;
    }
};

template <class Base>
using Make = std::shared_ptr<Base> (*)();

template <class T, class Base>
std::shared_ptr<Base> make() {
    return std::make_shared<T>();
}

// A kind without a row is an N_ItemConfig without settings.
struct Kind {
    itemType type;
    Make<N_ItemConfig> config;
    Make<ItemConfBase> record;
};
template <class Config, class Record = void>
constexpr Kind kind(itemType type) {
    if constexpr (std::is_void_v<Record>)
        return {type, make<Config, N_ItemConfig>, nullptr};
    else
        return {type, make<Config, N_ItemConfig>, make<Record, ItemConfBase>};
}

constexpr Kind kinds[] = {
    kind<N_ItemConfig, PuzzleItemConf>(itemType::PUZZLE),
    kind<N_ItemConfig, engine::ChainItemConf>(itemType::CHAIN),
    kind<N_ItemConfig, engine::Teleporterconf>(itemType::TELEPORTER),
    kind<N_ItemConfig, GhostWallItemConf>(itemType::GHOSTWALL),
    kind<N_ItemConfig, EleMoleDynamicInfo>(itemType::MOLE),
    kind<N_ItemConfig, RocketGunItemConf>(itemType::ROCKETGUN),
    kind<SoilItemConfig, EleSoilDynamicInfo>(itemType::SOIL),
    kind<N_ItemConfig, BatteryItemConf>(itemType::BIG_WINDMILL),
    kind<N_ItemConfig, FishTankItemConf>(itemType::FISH_TANK),
    kind<GluttonousSnakeItemConfig, GluttonousSnakeItemConf>(itemType::GLUTTONOUS_SNAK),
    kind<N_ItemConfig, SharkItemConf>(itemType::SHARK),
    kind<DropBlcokConfig>(itemType::DROPBLOCK),
    kind<DropBlcokConfig>(itemType::ROCKMINE),
    kind<DropBlcokConfig, EleCatbagDynamicInfo>(itemType::CATBAG),
    kind<DropBlcokConfig, EleJellyFishDynamicInfo>(itemType::JELLY_FISH),
    kind<N_ItemConfig, ColorJarInfo>(itemType::COLORJAR),
    kind<DropBlcokConfig>(itemType::GOLD),
    kind<DropBlcokConfig>(itemType::CRYSTAL_STONE),
    kind<N_ItemConfig, EleChainBombDynamicInfo>(itemType::CHAIN_BOMB),
    kind<DropBlcokConfig>(itemType::ARMOR_PENGUIN),
    kind<DropBlcokConfig>(itemType::MISSILE_LAUNCHER),
    kind<DropBlcokConfig>(itemType::WEDDINGRING),
    kind<DropBlcokConfig>(itemType::HAWAIINUT),
    kind<DropBlcokConfig>(itemType::CLOUNDJAR),
    kind<DropBlcokConfig>(itemType::PUMPKIN),
    kind<DropBlcokConfig>(itemType::CABBAGE),
    kind<N_ItemConfig, DrillDynamicConf>(itemType::Drill),
    kind<N_ItemConfig, ButterflyBoxDynamicInfo>(itemType::Butterfly),
    kind<N_ItemConfig, RetractableCurtainItemConf>(itemType::RetractableCurtain),
    kind<DropBlcokConfig>(itemType::BearCookie),
};

const Kind* find(itemType type) {
    for (const Kind& kind : kinds)
        if (kind.type == type) return &kind;
    return nullptr;
}

}  // namespace

std::shared_ptr<N_ItemConfig> ItemConfigFactory::CreateItemConfig(itemType type) {
    const Kind* kind = find(type);
    return kind ? kind->config() : std::make_shared<N_ItemConfig>();
}

std::shared_ptr<ItemConfBase> ItemConfigFactory::CreateItemConf(itemType type) {
    const Kind* kind = find(type);
    return kind && kind->record ? kind->record() : nullptr;
}

}  // namespace game
