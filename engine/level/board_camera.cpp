#include "engine/core/engine_config.h"
#include "engine/level/board_camera.h"
#include "platform/drawing/screen.h"

namespace engine {

namespace {

constexpr float cameraDepth = -9;
constexpr float tallLevelBottomBand = 0.0125f;

Vec2 screenSize() { return BoardCamera::test ? Vec2{900, 1600} : Screen::shared().size(); }

}  // namespace

DESCRIBE(BoardCamera) {
    c.field("topBand", &BoardCamera::topBand);
    c.field("bottomBand", &BoardCamera::bottomBand);
    c.field("sideBand", &BoardCamera::sideBand);
    c.field("uiCamera", &BoardCamera::uiCamera);
}

void BoardCamera::measure() {
    screen_ = screenSize();
    shape_ = ScreenShape::of(screen_, {topBand, bottomBand}, sideBand);
    usedBands_ = shape_.bands;
}

void BoardCamera::onUpdate() {
    if (screen_ == screenSize()) return;
    const float before = cameraHeightOver(0);
    measure();
    if (lastFit_.column == 0) return;
    changeSize(lastFit_);
    if (!lastFit_.tallLevel) return;
    usedBands_.bottom += tallLevelBottomBand;
    Object& camera = uiCamera->object();
    camera.setPosition(camera.position() + Vec3{0, cameraHeightOver(0) - before});
}

void BoardCamera::changeSize(const Fit& fit) {
    lastFit_ = fit;
    const int minimum = Engine::instance().engineConfig.getInt("FixedMinColForCameraSize");
    const BoardFit found = fitBoard(shape_, fit.column, fit.row, minimum, fit.shrinkTall, usedBands_);
    usedBands_ = found.bands;
    halfHeight_ = found.halfHeight * distance;
    growing_.stop();
    uiCamera->setHalfHeight(halfHeight_);
}

void BoardCamera::growIn() {
    const EngineConfig& settings = Engine::instance().engineConfig;
    const float scale = settings.get("ShowScale"), time = settings.get("ShowMoveTime");
    if (scale <= 0 || time <= 0) return;
    uiCamera->setHalfHeight(halfHeight_ / scale);
    growing_ =
        change(*uiCamera, &Camera::halfHeight, &Camera::setHalfHeight, halfHeight_, time).ease(Ease::outQuad);
}

void BoardCamera::fitCamera(const CellRect& visibleBox, float offsetY, bool shrinkTall) {
    const int rows = int(visibleBox.height());
    changeSize({int(visibleBox.width()), rows, shrinkTall, false});
    currentY_ = visibleBox.yMin() + float(rows) * 0.5f - 0.5f + offsetY;
    uiCamera->object().setPosition({-10, currentY_, cameraDepth});
}

void BoardCamera::fitCameraToTallLevel(int bottom, int top, int columnCount, float offsetY, bool keepX,
                                       bool shrinkTall) {
    changeSize({columnCount, top - bottom + 1, shrinkTall, true});
    currentY_ = cameraHeightOver(bottom) + tallLevelStartOffset + offsetY;
    Object& camera = uiCamera->object();
    const float x = keepX ? camera.position().x : -float(columnCount) * 0.5f - 1.5f;
    camera.setPosition({x, currentY_, cameraDepth});
    usedBands_.bottom += tallLevelBottomBand;
}

void BoardCamera::centreCamera(int screenIndex, const CellRect& visibleBox, int columnCount) {
    Object& camera = uiCamera->object();
    Vec3 position = camera.position();
    position.x = screenIndex == -1 ? float(int(visibleBox.width())) * 0.5f - 0.5f + visibleBox.xMin()
                                   : float(columnCount) * 0.5f - 0.5f;
    camera.setPosition(position);
}

}  // namespace engine
