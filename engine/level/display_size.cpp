/*
 * Fits the camera to a board: from the screen's shape and the columns and rows asked for comes
 * half the view's height, then the place of the camera. Both ChangeCameraSize methods go through
 * ChangeSize first, as heights on a tall level depend on the size and bands that it finds.
 * onUpdate repeats the last request when the screen's size has changed.
 */
#include "engine/level/display_size.h"

#include "engine/core/engine_config.h"
#include "platform/drawing/renderer.h"
#include "platform/drawing/screen.h"

namespace engine {

namespace {

constexpr float cameraDepth = -9;
constexpr float bandMargin = 0.008f;  // what hides the rows of other screens lies this much outside the board
constexpr float BOTTOMGRID_OFFSET_MulDisplay_Pencent = 0.0125f;

Vec2 screenSize() { return DisplaySize::test ? Vec2{900, 1600} : Screen::shared().size(); }

}  // namespace

DESCRIBE(DisplaySize) {
    c.field("topGirdPercent", &DisplaySize::topGirdPercent);
    c.field("bottomGirdPercent", &DisplaySize::bottomGirdPercent);
    c.field("horizontalGirdPercent", &DisplaySize::horizontalGirdPercent);
    c.field("uiCamera", &DisplaySize::uiCamera);
}

void DisplaySize::measure() {
    screen_ = screenSize();
    shape_ = ScreenShape::of(screen_, {topGirdPercent, bottomGirdPercent}, horizontalGirdPercent);
    usedBands_ = shape_.bands;
}

void DisplaySize::onUpdate() {
    if (screen_ == screenSize()) return;
    // Read before measure(), which resets the bands that this height depends on.
    const float before = GetYMulDisplay(0);
    measure();
    // No column means that no fit has been asked for yet.
    if (lastFit_.col == 0) return;
    ChangeSize(lastFit_);
    if (!lastFit_.tallLevel) return;
    // Before the height is read again: the first reading had the extra bottom band in it, too. The
    // camera then moves by the difference alone and keeps its offset.
    SetMulDisplayMat();
    Object& camera = uiCamera->object();
    camera.setPosition(camera.position() + Vec3{0, GetYMulDisplay(0) - before});
}

void DisplaySize::ChangeSize(const Fit& fit) {
    lastFit_ = fit;
    const int minimum = Engine::Instance().engineConfig.GetInt("FixedMinColForCameraSize");
    const BoardFit found = fitBoard(shape_, fit.col, fit.row, minimum, fit.modify, usedBands_);
    usedBands_ = found.bands;
    _size = found.halfHeight * distance;
    // A growth still under way would go on towards the old size.
    growing_.stop();
    uiCamera->setHalfHeight(_size);
}

void DisplaySize::growIn() {
    const EngineConfig& settings = Engine::Instance().engineConfig;
    const float scale = settings.Get("ShowScale"), time = settings.Get("ShowMoveTime");
    if (scale <= 0 || time <= 0) return;
    // With a scale of 0.8 the view starts 1.25 times as high, so the board looks smaller and grows
    // to its fitted size. Needs a fit before it.
    uiCamera->setHalfHeight(_size / scale);
    growing_ =
        change(*uiCamera, &Camera::halfHeight, &Camera::setHalfHeight, _size, time).ease(Ease::outQuad);
}

void DisplaySize::ChangeCameraSize(const KwRect& visibleBox, float offsetY, bool modifyWhenRowBiggerThen9) {
    const int rows = int(visibleBox.height());
    ChangeSize({int(visibleBox.width()), rows, modifyWhenRowBiggerThen9, false});
    // The middle row: 9 rows from 0 give 0 + 4.5 - 0.5 = 4.
    _currentY = visibleBox.yMin() + float(rows) * 0.5f - 0.5f + offsetY;
    uiCamera->object().setPosition({-10, _currentY, cameraDepth});
    setBoardBand(-bandMargin, 1 + bandMargin);
}

void DisplaySize::ChangeCameraSizeMulDisplay(int bottom, int top, int col, float offsetY, bool keepX,
                                             bool modifyWhenRowBiggerThen9) {
    // Both rows count: 9 to 17 are 9 rows.
    ChangeSize({col, top - bottom + 1, modifyWhenRowBiggerThen9, true});
    _currentY = GetYMulDisplay(bottom) + Y_OFFSET_MulDisplay_START + offsetY;
    Object& camera = uiCamera->object();
    const float x = keepX ? camera.position().x : -float(col) * 0.5f - 1.5f;
    camera.setPosition({x, _currentY, cameraDepth});
    SetMulDisplayMat();
}

void DisplaySize::SetMulDisplayMat() {
    // Added to what the last fit found, so this runs once after each fit.
    usedBands_.bottom += BOTTOMGRID_OFFSET_MulDisplay_Pencent;
    setBoardBand(usedBands_.bottom - bandMargin, 1 - usedBands_.top + bandMargin);
}

void DisplaySize::StartGameCameraMoveIn(int levelindex, const KwRect& visibleBox, int col) {
    Object& camera = uiCamera->object();
    Vec3 position = camera.position();
    // Columns 0 to 8 have their middle at 9 * 0.5 - 0.5 = 4.
    position.x = levelindex == -1 ? float(int(visibleBox.width())) * 0.5f - 0.5f + visibleBox.xMin()
                                  : float(col) * 0.5f - 0.5f;
    camera.setPosition(position);
}

}  // namespace engine
