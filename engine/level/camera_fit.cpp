#include "engine/level/camera_fit.h"

#include <algorithm>

namespace engine {

ScreenShape ScreenShape::of(Vec2 screen, ScreenBands bands, float side) {
    const float longScreen = std::min(1.0f, 1600 * screen.x / (900 * screen.y));
    ScreenShape shape;
    shape.heightByWidth = screen.y / screen.x;
    shape.bands = {bands.top * longScreen, bands.bottom * longScreen};
    shape.side = side;
    shape.tallBoard = shape.heightByWidth * (1 - shape.bands.top - shape.bands.bottom) * (1 - 2 * side);
    return shape;
}

BoardFit fitBoard(const ScreenShape& shape, int columns, int rows, int minimum, bool shrinkTall,
                  ScreenBands before) {
    const float cols = float(std::max(columns, minimum)), height = float(std::max(rows, minimum));
    const ScreenBands bars = shape.bands;
    const float squareScreen = shape.heightByWidth < 1.35f ? 1.15f : 1;

    if (height / cols > shape.tallBoard) {
        float size = height / (1 - bars.top - bars.bottom) * 0.5f;
        if (2 * size / shape.heightByWidth < cols) size += 1;
        return {size * squareScreen, bars};
    }

    float size = shape.heightByWidth * (cols / (1 - 2 * shape.side)) * 0.5f * squareScreen;
    if (height >= 10 && shrinkTall) size *= height / 9 / 1.132f;
    const float left = 1 - 9 / (2 * size) - bars.top - bars.bottom;
    if (left > 0) before = {bars.top + left / 2, bars.bottom + left / 2};
    return {size, before};
}

}  // namespace engine
