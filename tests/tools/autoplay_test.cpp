#include <gmock/gmock.h>

#include "engine/board/level_summary.h"
#include "tests/game/played_level.h"
#include "tests/game/started_game.h"
#include "tools/autoplay/ai_move_manager.h"
#include "tools/autoplay/auto_test_robot.h"
#include "tools/autoplay/level_test.h"

using namespace platform;
using namespace tools;
using engine::GameEnum::powerUpType;
using enum engine::GameEnum::powerUpType;

TEST(AutoPlay, KnowsWhatAMatchWillMake) {
    struct Case {
        std::vector<engine::KwVector2Int> cells;
        powerUpType made;
    };
    const Case cases[] = {
        {{{0, 0}, {1, 0}, {2, 0}}, NONE},
        {{{1, 0}, {0, 0}, {2, 0}, {3, 0}}, LINE},
        {{{2, 4}, {2, 2}, {2, 3}, {2, 5}, {2, 6}}, WIND_MILL},
        {{{3, 3}, {2, 3}, {3, 4}, {2, 4}}, MISSILE},
        {{{0, 0}, {1, 0}, {2, 0}, {0, 1}, {0, 2}}, BOMB},
    };
    for (const Case& c : cases)
        EXPECT_EQ(AIOperationStrategy::GetPowerUpTypeOfVector2IntList(c.cells), c.made) << c.cells.size();
}

TEST(LevelTest, ReadsListsOfLevels) {
    EXPECT_EQ(readLevels("3"), std::vector{3});
    EXPECT_EQ(readLevels("1-3,7"), (std::vector{1, 2, 3, 7}));
    for (const char* wrong : {"", "x", "3-1", "0", "1-"}) EXPECT_TRUE(readLevels(wrong).empty()) << wrong;
}

class AutoPlayMoves : public PlayedLevel {
  protected:
    // "column,row>column,row" of the chosen move.
    std::string choice() {
        const std::vector<engine::Match> moves = controller().level->GetHintList();
        const engine::Match* move = AIMoveManager::AIGetMatch(moves);
        if (!move) return "none";
        const auto cell = [&](int i) {
            return concat(move->jewels[size_t(i)]->column, ",", move->jewels[size_t(i)]->row);
        };
        return cell(0) + ">" + cell(1);
    }
    void give(int column, int row, powerUpType kind) {
        controller().level->GetJewel(column, row, true)->SetPowerUp(int(kind), true);
    }
};

TEST_F(AutoPlayMoves, CollectColoursElseMakePowerUpsButFirePairsFirst) {
    using engine::GameEnum::TargetType;
    for (const auto& [target, expected] :
         {std::pair(TargetType::green, "1,1>0,1"), std::pair(TargetType::Ice, "3,2>3,3")}) {
        restart();
        targets = {{target, 30}};
        open(
            "r g b p r g\n"
            "b r r y r b\n"  // the red piece below the gap makes four in a line
            "g y b r y g\n"
            "b g y b g y\n"  // the green one makes a column of three
            "g y g b b r");
        settle();
        EXPECT_EQ(choice(), expected);
        give(5, 4, LINE);
        give(5, 3, BOMB);
        EXPECT_THAT(choice(), testing::AnyOf("5,4>5,3", "5,3>5,4"));
    }
}

class AutoPlayRuns : public StartedGame {};

TEST_F(AutoPlayRuns, WinWithTheLevelsOwnMoves) {
    AutoTestRobot::prepare(7);
    const LevelRun run = AutoTestRobot(autoTestType::difficulty).play(2, 7);
    EXPECT_EQ(run.end, LevelRun::End::won) << run.reason;
    EXPECT_EQ(run.limit, engine::LevelSummary(2).MaxMoves);
    EXPECT_LE(run.moves, run.limit);
    EXPECT_GE(run.stars, 1);
}
