#include "tests/game/items.h"

#include <gmock/gmock.h>

#include "engine/board/level_json.h"
#include "engine/board/level_loader.h"
#include "engine/board/level_summary.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/item_type.h"
#include "engine/core/power_up_type.h"
#include "engine/core/target_type.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/rules/game_define.h"
#include "game/config/item_config_factory.h"
#include "game/config/item_records.h"
#include "platform/storage/json.h"
#include "tests/platform/log_lines.h"
#include "tests/platform/world_fixture.h"

using namespace game;
using engine::Json;
using engine::LevelLoader;
using engine::N_ItemConfigs;
using engine::GameEnum::powerUpType;
using engine::GameEnum::TargetType;
using testing::IsEmpty;

namespace {

// The items that the game comes with.
class Items : public WorldTest {
  protected:
    Items() { useItems(); }
    const N_ItemConfigs& items = N_ItemConfigs::Instance();
};

}  // namespace

TEST_F(Items, RulesFindWhatTheyAskForByNumber) {
    for (const std::string_view color : {"red", "green", "blue", "pink", "yellow", "orange"}) {
        const auto kind = engine::GameEnumFunc::GetItemTypeByColor(color);
        for (const auto upgrade :
             {powerUpType::NONE, powerUpType::BOMB, powerUpType::DYE, powerUpType::MISSILE, powerUpType::POW,
              powerUpType::DARTS, powerUpType::CHANGE_COLOR, powerUpType::FLYTNT}) {
            const auto jewel = items.GetJewel(color, int(upgrade));
            ASSERT_TRUE(jewel) << color << ' ' << int(upgrade);
            EXPECT_EQ(jewel->itemType, kind);
        }
        for (const int direction : {1, 2})
            EXPECT_TRUE(items.GetJewel(color, int(powerUpType::LINE), direction)) << color;
    }
    const std::pair<int, itemType> fixed[] = {{4, itemType::NONE},
                                              {105, itemType::RANDOM_COLOR},
                                              {engine::GameDefine::defaultLinkId, itemType::WIND_MILL},
                                              {engine::GameDefine::GetJumpItemId(), itemType::JUMPLINE},
                                              {engine::GameDefine::GetGravityDownId(), itemType::GRAVITY},
                                              {1740, itemType::TELEPORTER},
                                              {1741, itemType::TELEPORTER}};
    for (const auto& [id, kind] : fixed) {
        ASSERT_TRUE(items.GetItemConfig(id)) << id;
        EXPECT_EQ(items.GetItemConfig(id)->itemType, kind) << id;
    }
    for (int target = 1; target <= int(TargetType::Owl); ++target) {
        const auto& item = items.GetItemConfig(engine::GameDefine::TARGET_ID_OFFSET + target);
        ASSERT_TRUE(item) << target;
        EXPECT_EQ(int(item->itemType), target);
    }
}

// The save of a running level keeps pieces as ids.
TEST_F(Items, APieceIsDescribedByAnItem) {
    const struct {
        int made, power;
        std::string_view color;
        bool horizontal;
        int id;
    } cases[] = {
        {12, 0, "blue", true, 12},
        {12, int(powerUpType::BOMB), "powerup", true, 42},
        {12, int(powerUpType::LINE), "blue", true, 22},
        {12, int(powerUpType::LINE), "blue", false, 32},
        {112, int(powerUpType::WIND_MILL), "orb", true, 112},
        {128, 0, "", true, 128},
    };
    for (const auto& piece : cases) {
        auto& jewel = platform::createObject("piece").add<engine::Kw_Jewel>();
        jewel.setItemConfig(items.GetItemConfig(piece.made).get());
        jewel.setPowerUp(piece.power);
        jewel.color = piece.color;
        jewel.Horizontal = piece.horizontal;
        EXPECT_EQ(items.GetItemIdInConfig(jewel), piece.id);
    }
    auto& unknown = platform::createObject("piece").add<engine::Kw_Jewel>();
    EXPECT_EQ(items.GetItemIdInConfig(unknown), -1);
}

TEST_F(Items, PartsOfLargeItemsAreMarked) {
    for (const auto& [id, item] : items.itemCofingDict()) {
        if (item->dataType == itemDataType::target) continue;
        for (const auto& part : item->GetNeedsGirds()) {
            if (part.id == -1 || part.id == id) continue;
            ASSERT_TRUE(items.GetItemConfig(part.id)) << id << " has a part " << part.id;
            // Or they are the other tiles of a picture.
            EXPECT_TRUE(items.GetItemConfig(part.id)->IsPlaceHolder() || item->itemType == itemType::PUZZLE)
                << part.id;
        }
    }
}

TEST_F(Items, KindsHaveTheirOwnAnswers) {
    EXPECT_TRUE(ItemConfigFactory::CreateItemConfig(itemType::GOLD)->IsFallingBlock());
    EXPECT_FALSE(ItemConfigFactory::CreateItemConfig(itemType::RED_JEWEL)->IsFallingBlock());
    EXPECT_FALSE(ItemConfigFactory::CreateItemConf(itemType::RED_JEWEL));

    const auto snake = ItemConfigFactory::CreateItemConfig(itemType::GLUTTONOUS_SNAK);
    snake->lev = 1;
    const auto record = ItemConfigFactory::CreateItemConf(itemType::GLUTTONOUS_SNAK);
    static_cast<GluttonousSnakeItemConf&>(*record).length = 2;
    snake->dynamicValue = record;
    std::vector<std::array<int, 3>> cells;
    for (const auto& cell : snake->GetNeedsGirds()) cells.push_back({cell.column, cell.row, cell.id});
    EXPECT_THAT(cells,
                testing::ElementsAre(std::array{0, 0, 2001}, std::array{0, 1, 2002}, std::array{0, 2, 2002}));
}

TEST_F(Items, EveryRecordReadsWhatItWrote) {
    for (const auto& kind : engine::enumMembers<itemType>) {
        const auto record = ItemConfigFactory::CreateItemConf(kind.value);
        if (!record) continue;
        EXPECT_EQ(record->itemType, kind.value);
        Json fields = record->GetJsonDict();
        int value = 1;  // each field another one, as far as there are colours
        for (auto& [key, field] : fields.items())
            if (key != "DT" && key != "IT") field = key == "TELSHOW" ? 0 : value = value % 5 + 1;
        const auto again = ItemConfigFactory::CreateItemConf(kind.value);
        again->Set(fields);
        EXPECT_EQ(again->GetJsonDict().dump(), fields.dump()) << kind.name;

        const auto copy = ItemConfigFactory::CreateItemConf(kind.value);
        copy->Clone(*again, 7, 8);
        fields["C"] = 7, fields["R"] = 8;
        EXPECT_EQ(copy->GetJsonDict().dump(), fields.dump()) << kind.name;
    }
}

TEST_F(Items, RecordsRefuseWhatTheirEnumerationsLack) {
    Json tank = FishTankItemConf().GetJsonDict();
    for (const int colour : {-1, 6, 8}) {
        tank["FTC"] = colour;
        EXPECT_THROW(FishTankItemConf().Set(tank), engine::LevelFileError) << colour;
    }
}

TEST_F(Items, FieldsThatAFileLacksKeepTheirDefaults) {
    EleMoleDynamicInfo mole;
    mole.Set({{"C", 3}, {"R", 4}, {"W", 1}, {"H", 1}, {"DT", 2}, {"IT", 52}});
    EXPECT_EQ(mole.outProbability, 50);
    RocketGunItemConf gun;
    gun.SetPos(3, 4, {1, 1});
    EXPECT_EQ(gun.GetJsonDict().dump(), R"({"C":3,"R":4,"W":1,"H":1,"DT":2,"IT":57,"RG_D":1,"RG_T":3})");
}

TEST_F(Items, EveryLevelOpens) {
    LogLines log;
    int count = 0;
    for (const std::string& name : platform::Files::shared().listApplicationFolder("Levels")) {
        if (!name.starts_with("lev_") || !name.ends_with(".json")) continue;
        ++count;
        const engine::LevelSummary level(std::stoi(name.substr(4)));
        ASSERT_TRUE(level.levConfig) << name;
        EXPECT_EQ(level.levConfig->GetJsonStr(),
                  *platform::Files::shared().readApplicationFile("Levels/" + name));
        EXPECT_FALSE(level.targetInfoDict.empty()) << name;
        EXPECT_TRUE((level.MaxMoves > 0) != (level.TimeLimit > 0)) << name;
    }
    EXPECT_GE(count, 30);
    EXPECT_THAT(log.lines, IsEmpty());
}
