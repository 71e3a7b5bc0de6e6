// How large the camera's view must be for a board to fit between the bars of the screen, and where the camera
// stands over the screens of a tall level. Plain rules; BoardCamera applies them.
#pragma once

#include "platform/base/geometry.h"

namespace engine {

using platform::Vec2;

// Shares of the screen's height that the top bar and the bottom bar keep free.
struct ScreenBands {
    float top = 0, bottom = 0;
};

struct ScreenShape {
    float heightByWidth = 1;
    ScreenBands bands;
    float side = 0;       // share of the width kept free on each side
    float tallBoard = 1;  // rows by columns above which the height decides the view's size

    // The bars are as high on long screens as on one of 9:16: they take a smaller share there.
    static ScreenShape of(Vec2 screen, ScreenBands bands, float side);
};

struct BoardFit {
    float halfHeight = 1;  // of the view
    ScreenBands bands;     // with what the board leaves free below and above it
};

// `minimum` is the least number of columns and rows that a board counts for. `shrinkTall` shows boards of ten
// rows and more smaller. `before` are the bands of the last fit, which stay when the board leaves nothing
// free.
BoardFit fitBoard(const ScreenShape& shape, int columns, int rows, int minimum, bool shrinkTall,
                  ScreenBands before);

// The camera's height that puts a row right above the bottom band.
constexpr float heightOverRow(int row, float halfHeight, float bottomBand) {
    return (0.5f - bottomBand) * halfHeight * 2 - 0.5f + float(row);
}

}  // namespace engine
