#include "engine/level/camera_fit.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(CameraFit, Sizes) {
    const struct {
        Vec2 screen;
        int columns, rows;
        float side;
        float halfHeight;
        float bottomBand;
    } cases[] = {
        {{1080, 1920}, 9, 9, 0, 8, 0.20375f},          // wide: fills the width; the rest is shared
        {{1080, 1920}, 9, 9, 0.02f, 8.3333f, 0.215f},  // with a margin on each side
        {{1080, 1920}, 5, 5, 0, 6.2222f, 0.1234f},     // counts for 7 by 7
        {{1080, 1920}, 9, 11, 0, 8.6376f, 0.2245f},    // shrunk a little
        {{1080, 1920}, 7, 10, 0, 6.8493f, 0.12f},      // tall: fills the height
        {{1080, 2340}, 9, 9, 0, 9.75f, 0.2569f},       // long screens: the bars are as high as before
        {{1080, 1440}, 9, 9, 0, 7.0890f, 0.12f},       // nearly square ones
    };
    for (const auto& c : cases) {
        const ScreenShape shape = ScreenShape::of(c.screen, {0.15f, 0.12f}, c.side);
        const BoardFit fit = fitBoard(shape, c.columns, c.rows, 7, true, shape.bands);
        SCOPED_TRACE(testing::Message() << c.columns << " x " << c.rows << " on " << c.screen.y);
        EXPECT_NEAR(fit.halfHeight, c.halfHeight, 0.001f);
        EXPECT_NEAR(fit.bands.bottom, c.bottomBand, 0.001f);
    }
}

TEST(CameraFit, EveryBoardFitsBetweenTheBars) {
    for (const float height : {1440, 1620, 1920, 2160, 2340, 2520})
        for (int columns = 1; columns <= 9; ++columns)
            for (int rows = 1; rows <= 11; ++rows) {
                const ScreenShape shape = ScreenShape::of({1080, height}, {0.165f, 0.165f}, 0.02f);
                const float view = 2 * fitBoard(shape, columns, rows, 7, true, shape.bands).halfHeight;
                SCOPED_TRACE(testing::Message() << columns << " x " << rows << " on " << height);
                EXPECT_GE(view / shape.heightByWidth, float(columns));
                EXPECT_GE(view * (1 - shape.bands.top - shape.bands.bottom), float(rows) - 0.001f);
            }
}

}  // namespace
