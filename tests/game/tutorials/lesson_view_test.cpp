// Where lessons put their light and their words.
#include <gmock/gmock.h>

#include "game/tutorials/lesson_player.h"
#include "platform/base/random.h"

using namespace game;

TEST(LessonView, LightsExactlyTheCellsOfALesson) {
    Random random;
    for (int shape = 0; shape < 60; ++shape) {
        std::vector<engine::Cell> cells;
        for (int i = 0; i <= shape; ++i) cells.push_back({random.range(0, 9), random.range(0, 11)});
        const std::vector<LitPart> parts = litParts(cells);
        const auto lit = [&](Vec2 point) {
            return std::ranges::any_of(parts, [&](const LitPart& part) { return part.rect.contains(point); });
        };
        // Each cell is asked near its corners, where joints between two of them lie.
        for (int column = 0; column < 10; ++column)
            for (int row = 0; row < 12; ++row)
                for (Vec2 corner : {Vec2{-0.45f, -0.45f}, {0.45f, -0.45f}, {-0.45f, 0.45f}, {0.45f, 0.45f}})
                    ASSERT_EQ(lit(Vec2{float(column), float(row)} + corner),
                              std::ranges::find(cells, engine::Cell{column, row}) != cells.end())
                        << shape << ": " << column << "," << row;
    }
}

TEST(LessonView, MessagesHideNothingOfWhatIsShown) {
    constexpr Rect screen{0, 0, 9, 16}, message{0, -1, 9, 2};
    const struct {
        float wished;
        Rect shown;
        float place;
    } cases[] = {
        {12, {0, 2, 9, 6}, 12},                               // there is room
        {7.5f, {0, 2, 9, 6}, 9.1f},                           // the nearer side
        {3, {0, 3, 9, 6}, 1.9f},    {3, {0, 1, 9, 6}, 8.1f},  // the only side with room
        {8, {0, 1, 9, 14}, 8},                                // none has
    };
    for (const auto& [wished, shown, place] : cases)
        EXPECT_NEAR(placeMessage(wished, message, shown, screen), place, 0.001f) << wished;
}
