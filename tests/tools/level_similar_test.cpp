// How alike levels are, on small boards.
#include <gmock/gmock.h>

#include "platform/base/log.h"
#include "platform/storage/files.h"
#include "tests/game/expected_errors.h"
#include "tests/game/items.h"
#include "tests/platform/temp_folder.h"
#include "tools/levels/symbols.h"
#include "tools/similar/similar_levels.h"

namespace tools {
namespace {

using enum LevelLayer;
using testing::ElementsAre;

class LevelSimilar : public testing::Test, UsesItems {
  protected:
    LevelSimilar() {
        game::ItemConfigsLoader::loadForEditor();
        platform::Files::shared().setUserFolder(folder.path);
    }
    // A piece in every cell, and crates with so many lives in the first ones of the lowest row.
    static engine::LevelConfig level(int id, std::initializer_list<int> crates, int rows = 4) {
        engine::LevelConfig level(id, 5, rows);
        int column = 0;
        for (const int lives : crates)
            level.placeItem(column++, 0, levels::itemNamed(platform::concat("Crate ", lives))->id, {1, 1});
        return level;
    }
    static Similarity compare(const engine::LevelConfig& one, const engine::LevelConfig& other) {
        return SimilarLevels::compare(ComparedLevel(one), ComparedLevel(other));
    }

    TempFolder folder;
};

TEST_F(LevelSimilar, CountsWhatDiffersInEachLayer) {
    const auto same = compare(level(1, {1, 1}), level(2, {1, 1}));
    EXPECT_EQ(same.value, 1);
    EXPECT_FALSE(same.byLayer.contains(cover)) << "nothing lies there";

    // 20 cells; a crate with other lives is half as different as a piece.
    const auto lives = compare(level(1, {1, 1}), level(2, {2, 1}));
    EXPECT_DOUBLE_EQ(lives.similarityIn(middleJewel), 1 - 0.5 / 20);
    const auto pieces = compare(level(1, {1, 1}), level(2, {1}));
    EXPECT_DOUBLE_EQ(pieces.similarityIn(middleJewel), 1 - 1.0 / 20);
    EXPECT_LT(pieces.value, lives.value);

    // Beyond the smaller board there is nothing.
    const auto taller = compare(level(1, {}), level(2, {}, 8));
    EXPECT_DOUBLE_EQ(taller.similarityIn(fixBackground), 0.5);
    EXPECT_DOUBLE_EQ(taller.similarityIn(middleJewel), 0.5);
}

TEST_F(LevelSimilar, ShowsGroupsAlsoAfterARestart) {
    SimilarLevels first;
    for (const auto& added : {level(3, {1}), level(12, {1, 1}), level(7, {1}), level(20, {}, 9)})
        first.add(added);
    EXPECT_TRUE(first.save());

    SimilarLevels again;
    EXPECT_TRUE(again.load());
    for (const SimilarLevels* levels : {&first, &again}) {
        EXPECT_THAT(levels->similarGroups(1, {}), ElementsAre(ElementsAre(3, 7)));
        EXPECT_THAT(levels->similarGroups(0.9, {}), ElementsAre(ElementsAre(3, 7, 12)));
        EXPECT_THAT(levels->similarGroups(1, fixBackground), ElementsAre(ElementsAre(3, 7, 12)));
    }
    EXPECT_EQ(platform::Files::shared().readUserFile("BackgroundSimilarResult.txt"), "[0]: 3,7,12,\n");
}

TEST_F(LevelSimilar, ReadsWhatIsWholeOfADamagedFile) {
    const ExpectedErrors faults("Formart error");
    platform::Files::shared().writeUserFile("SimilarData.json",
                                            "3:3,7,0.95,|0|1|2|0.9;3,8;3,9,1,|99|1;\nnonsense\n7:\n");
    SimilarLevels levels;
    EXPECT_TRUE(levels.load());
    EXPECT_THAT(levels.similarGroups(0, {}), ElementsAre(ElementsAre(3, 7)));
}

}  // namespace
}  // namespace tools
