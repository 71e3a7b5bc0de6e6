#include "engine/board/level_loader.h"
#include "engine/core/target_type.h"

#include <gmock/gmock.h>

#include "engine/board/level_property_info.h"
#include "engine/board/level_summary.h"
#include "engine/core/cipher.h"
#include "platform/storage/encoding.h"
#include "platform/storage/json.h"
#include "tests/engine/item_table.h"
#include "tests/platform/log_lines.h"
#include "tests/platform/temp_folder.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

LevelPropertyInfo properties;  // of level 3

class LevelLoading : public testing::Test {
  protected:
    LevelLoading() : application_(Files::shared().applicationFolder()) {
        Files::shared().setApplicationFolder(folder.path);
        N_LevelConfig level(1, 9, 9);
        level.baseConfig.easyMoves = 18;
        level.targetList = {{10005, 20}, {10005, 30}, {10777, 1}};
        text = level.GetJsonStr();
        Files::shared().writeUserFile("Levels/lev_2.json", text);
        Files::shared().writeUserFile("Levels/lev_3.json", text);
        ConfigManagerHandle::Instance().levelPropertyConfMan_GetInfo =
            [](int id) -> const LevelPropertyInfo* { return id == 3 ? &properties : nullptr; };
    }
    ~LevelLoading() override {
        Files::shared().setApplicationFolder(application_);
        ConfigManagerHandle::Instance() = {};
        LevelLoader::levelFormat = GameEnum::LevelFormat::Json;
    }

    ItemTable items;
    TempFolder folder;
    std::string text;

  private:
    std::filesystem::path application_;
};

}  // namespace

TEST_F(LevelLoading, TheTableOfPropertiesWins) {
    properties = {3, 5000, 9000, 25, 22, 20, GameEnum::levelDifficulty::hard};
    EXPECT_EQ(LevelLoader::LoadLevelConfig(2)->id, 2);  // whatever the file says
    EXPECT_EQ(LevelLoader::LoadLevelConfig(2)->baseConfig.easyMoves, 18);
    const N_LevBaseConfig base = LevelLoader::LoadLevelConfig(3)->baseConfig;
    EXPECT_EQ(base.easyMoves, 25);
    EXPECT_EQ(base.score3Star, 9000);
    EXPECT_EQ(base.difficultyLevelGrade, 2);
}

TEST_F(LevelLoading, AFileThatCannotBePlayedCountsAsMissing) {
    Files::shared().writeUserFile("Levels/lev_4.json", R"({"Id": 4, "Col": 12, "Row": 9})");
    LogLines log;
    EXPECT_FALSE(LevelLoader::LoadLevelConfig(4));
    EXPECT_THAT(log.lines,
                ElementsAre(HasSubstr("Load lev 4 failed! Levels/lev_4.json: a board has up to 9 columns")));
    EXPECT_FALSE(LevelSummary(5).levConfig);
    EXPECT_EQ(log.lines.back(), "Load lev 5 failed! Levels/lev_5.json: there is no such file");
}

TEST_F(LevelLoading, PhonesReadTheirLevelsFromABundle) {
    const Json bundle = {
        {"Assets/BuildTemp/Levels/lev_6.json", platform::base64Encode(ReplaceEncrypt::Encrypt(text))}};
    Files::shared().writeUserFile(LevelLoader::LEVEL_AB_NAME, bundle.dump());
    LevelLoader::levelFormat = GameEnum::LevelFormat::AssetBundle;
    ASSERT_TRUE(LevelLoader::LoadLevelConfig(6));
    EXPECT_FALSE(LevelLoader::LoadLevelConfig(2));
}

TEST_F(LevelLoading, TheEditorsLevelTakesThePlaceOfItsNumber) {
    const auto edited = std::make_shared<N_LevelConfig>(3, 3, 3);
    LevelLoader::editedLevel = [=](int id) { return id == edited->id ? edited : nullptr; };
    EXPECT_EQ(LevelLoader::LoadLevelConfig(3), edited);
    EXPECT_NE(LevelLoader::LoadLevelConfig(6), edited);
    LevelLoader::editedLevel = nullptr;
    EXPECT_NE(LevelLoader::LoadLevelConfig(3), edited);
}

TEST_F(LevelLoading, ASummaryTellsMovesScoresAndTargets) {
    properties = {3, 1001, 2001, 18, 16, 0, {}};
    const LevelSummary level(3);
    EXPECT_EQ(level.MaxMoves, 18);
    ASSERT_EQ(level.targetInfoDict.size(), 1);  // the first of a kind counts, unknown ones don't
    EXPECT_EQ(level.targetInfoDict.at(GameEnum::TargetType::red).currentNum, 20);

    auto& hooks = ConfigManagerHandle::Instance();
    static GameEnum::levelDifficulty difficulty;
    static int ofTable;
    hooks.towerDataGetLevelDifficult = [] { return difficulty; };
    hooks.GetLevelMaxMovesDelegateHandler = [](int, GameEnum::levelDifficulty) { return ofTable; };
    const struct {
        GameEnum::levelDifficulty difficulty;
        int ofTable, moves;
    } cases[] = {{GameEnum::levelDifficulty::easy, -1, 18},
                 {GameEnum::levelDifficulty::normal, -1, 16},
                 {GameEnum::levelDifficulty::hard, -1, 18},  // has none of its own
                 {GameEnum::levelDifficulty::hard, 12, 12}};
    hooks.loopLevelData_curLevelDifficulty = hooks.towerDataGetLevelDifficult;
    for (const auto& level : cases) {
        difficulty = level.difficulty, ofTable = level.ofTable;
        for (const auto category : {GameEnum::levelCategory::tower, GameEnum::levelCategory::loop})
            EXPECT_EQ(LevelSummary(3, category).MaxMoves, level.moves);
    }

    hooks.loopLevelData_GetCurScoreMul = [] { return 1.5f; };
    const LevelSummary loop(3, GameEnum::levelCategory::loop);
    EXPECT_EQ(loop.Score2Star, 1501);
    EXPECT_EQ(loop.Score3Star, 3001);
}
