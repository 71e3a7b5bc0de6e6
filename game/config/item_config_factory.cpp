#include "game/config/item_config_factory.h"

#include "engine/board/cell_record.h"
#include "engine/core/item_type.h"
#include "game/config/item_records.h"

namespace game {

using engine::ItemConfig;
using engine::ItemRecord;

namespace {

class DropBlockConfig : public ItemConfig {
  public:
    bool isFallingBlock() const override { return true; }
};

class SoilItemConfig : public ItemConfig {
  public:
    int soilIndex() const override { return record ? static_cast<const SoilRecord&>(*record).index : -1; }
};

// Covers as many cells as the level says.
class GluttonousSnakeItemConfig : public ItemConfig {
  public:
    std::vector<FootprintCell> footprintCells() const override {
        if (!record) return footprint ? *footprint : std::vector<FootprintCell>();
        const auto& snake = static_cast<const GluttonousSnakeRecord&>(*record);
        const int right = (snake.dir == Direction4::right) - (snake.dir == Direction4::left);
        const int up = (snake.dir == Direction4::up) - (snake.dir == Direction4::down);
        std::vector<FootprintCell> cells;
        for (int i = 0; i <= std::min(snake.length, snake.longest); ++i)
            cells.push_back({i * right, i * up, i == 0 ? 2000 + level : 2002});
        return cells;
    }
};

template <class Base>
using Make = std::shared_ptr<Base> (*)();

template <class T, class Base>
std::shared_ptr<Base> make() {
    return std::make_shared<T>();
}

// A kind without a row is an ItemConfig without settings.
struct Kind {
    ItemType type;
    Make<ItemConfig> config;
    Make<ItemRecord> record;
};
template <class Config, class Record = void>
constexpr Kind kind(ItemType type) {
    if constexpr (std::is_void_v<Record>)
        return {type, make<Config, ItemConfig>, nullptr};
    else
        return {type, make<Config, ItemConfig>, make<Record, ItemRecord>};
}

constexpr Kind kinds[] = {
    kind<ItemConfig, PuzzleRecord>(ItemType::PUZZLE),
    kind<ItemConfig, engine::ChainRecord>(ItemType::CHAIN),
    kind<ItemConfig, engine::TeleporterRecord>(ItemType::TELEPORTER),
    kind<ItemConfig, GhostWallRecord>(ItemType::GHOSTWALL),
    kind<ItemConfig, MoleRecord>(ItemType::MOLE),
    kind<ItemConfig, RocketGunRecord>(ItemType::ROCKETGUN),
    kind<SoilItemConfig, SoilRecord>(ItemType::SOIL),
    kind<ItemConfig, BatteryRecord>(ItemType::BIG_WINDMILL),
    kind<ItemConfig, FishTankRecord>(ItemType::FISH_TANK),
    kind<GluttonousSnakeItemConfig, GluttonousSnakeRecord>(ItemType::GLUTTONOUS_SNAK),
    kind<ItemConfig, SharkRecord>(ItemType::SHARK),
    kind<DropBlockConfig>(ItemType::DROPBLOCK),
    kind<DropBlockConfig>(ItemType::ROCKMINE),
    kind<DropBlockConfig, CatBagRecord>(ItemType::CATBAG),
    kind<DropBlockConfig, JellyFishRecord>(ItemType::JELLY_FISH),
    kind<ItemConfig, ColorJarRecord>(ItemType::COLORJAR),
    kind<DropBlockConfig>(ItemType::GOLD),
    kind<DropBlockConfig>(ItemType::CRYSTAL_STONE),
    kind<ItemConfig, ChainBombRecord>(ItemType::CHAIN_BOMB),
    kind<DropBlockConfig>(ItemType::ARMOR_PENGUIN),
    kind<DropBlockConfig>(ItemType::MISSILE_LAUNCHER),
    kind<DropBlockConfig>(ItemType::WEDDINGRING),
    kind<DropBlockConfig>(ItemType::HAWAIINUT),
    kind<DropBlockConfig>(ItemType::CLOUNDJAR),
    kind<DropBlockConfig>(ItemType::PUMPKIN),
    kind<DropBlockConfig>(ItemType::CABBAGE),
    kind<ItemConfig, DrillRecord>(ItemType::Drill),
    kind<ItemConfig, ButterflyBoxRecord>(ItemType::Butterfly),
    kind<ItemConfig, RetractableCurtainRecord>(ItemType::RetractableCurtain),
    kind<DropBlockConfig>(ItemType::BearCookie),
};

const Kind* find(ItemType type) {
    for (const Kind& kind : kinds)
        if (kind.type == type) return &kind;
    return nullptr;
}

}  // namespace

std::shared_ptr<ItemConfig> ItemConfigFactory::createItemConfig(ItemType type) {
    const Kind* kind = find(type);
    return kind ? kind->config() : std::make_shared<ItemConfig>();
}

std::shared_ptr<ItemRecord> ItemConfigFactory::createItemRecord(ItemType type) {
    const Kind* kind = find(type);
    return kind && kind->record ? kind->record() : nullptr;
}

}  // namespace game
