#include "platform/drawing/screen.h"

#include <algorithm>
#include <cmath>

#include "platform/drawing/canvas.h"

namespace platform {
namespace {

constexpr float screenWidth = 1080;
constexpr float lowest = 4.0f / 3;  // height / width
constexpr float highest = 21.6f / 9;

}  // namespace

Screen& Screen::shared() {
    static Screen screen;
    return screen;
}

Rect Screen::safeArea() const { return {0, safeBottom_, size_.x, size_.y - safeBottom_ - safeTop_}; }

void Screen::setSafeInsets(float bottom, float top) {
    safeBottom_ = bottom;
    safeTop_ = top;
}

void Screen::setWindowSize(int width, int height) {
    const Vec2 window{float(std::max(width, 1)), float(std::max(height, 1))};
    const float shape = std::clamp(window.y / window.x, lowest, highest);
    const Vec2 area{std::round(std::min(window.x, window.y / shape)),
                    std::round(std::min(window.y, window.x * shape))};
    windowArea_ = {std::floor((window.x - area.x) / 2), std::floor((window.y - area.y) / 2), area.x, area.y};
    size_ = {screenWidth, std::round(screenWidth * area.y / area.x)};
    Canvas::fitAll();
}

Vec2 Screen::fromWindow(Vec2 point) const {
    const float scale = windowPixelScale();
    return {(point.x - windowArea_.x) / scale, (windowArea_.top() - point.y) / scale};
}

}  // namespace platform
